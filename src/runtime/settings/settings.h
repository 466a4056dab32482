#pragma once

#include <QStringList>

#include "core/xml.h"

namespace sarvik {

// What the product is called, looks like and offers. It starts with these values; the application writes some
// at start-up, and each login writes those that its kind of server has an opinion on. The rest stays as an
// earlier login left it. Read them when they are needed: nobody tells of a change.
struct SarvikSettings {
  // --- the product ---
  static inline QString sarvikName = QStringLiteral("Sarvik");
  static inline QString version = QStringLiteral("2.5");
  static inline QString sarvikMXML = QStringLiteral("Sarvik.mxml");  // tells editions apart
  static inline QString sarvikType;  // which published builds fit; null: none do
  static inline QString copyrightStr;
  static inline QString makerAddress = QStringLiteral("https://sarvik.example");

  // --- looks ---
  static Value& icon();  // a class or factory of a picture of 16 pixels
  static const ClassInfo* loadingAnimationClass;
  static const ClassInfo* loadingProgressAnimationClass;
  static const ClassInfo* loadingProgressAnimationClassUIPriority;  // when reading leaves time to the user
  static inline QString defaultIconPath = QStringLiteral("module://wendaxsarvik/rsc/sarvik_x16.png");
  static inline QString absoluteDefaultIconPath = defaultIconPath;  // an address with it means `icon`

  // --- servers and places ---
  static inline QString apiHost = QStringLiteral("localhost");
  static Ref<Xml>& defaultNavFile();  // for users without a navigation file of their own
  static inline QString pwmRoot = QStringLiteral("sarvikHome:");
  static inline QString iconRoot = QStringLiteral("module:");
  static inline QString defaultHelpPage =
      makerAddress + QStringLiteral("/sarvik/help/videos/sarvikNavBuilder.html");
  static inline QString updatePath = makerAddress + QStringLiteral("/sarvik/builds/");
  // Of the list of builds; "": never look for new ones.
  static inline QString updateUrl = updatePath + QStringLiteral("sarvikBuildsManifest2.xml");
  static inline QString updateTestingUrl = makerAddress;
  static inline QStringList trustedLoginDomains;  // "https://plant": where the viewer's own login may be sent

  // Of a new Open Web action.
  static inline QString defaultWebPage = QStringLiteral("https://duckduckgo.com");
  // Protects the passwords that documents hold: a long random text, the same wherever they are read.
  static inline QString documentKey = qEnvironmentVariable("SARVIK_DOCUMENT_KEY");
  static inline QString updateServer = makerAddress;  // from which logins make the other update addresses
  // Scheme and host of the maker's service; without one no feedback is sent.
  static inline QString feedbackServer;
  static inline QString webCtrlServer;  // the host that the building-controller edition works with

  // The online video service.
  static inline QString videoSiteName = QStringLiteral("YouTube");
  static inline QString videoSite = QStringLiteral("https://www.youtube.com");
  static inline QString videoDataServer = QStringLiteral("https://gdata.youtube.com");
  static inline QString videoImageServer = QStringLiteral("https://i.ytimg.com");
  static inline QString videoShortLinkHost = QStringLiteral("youtu.be");
  // The addresses under which documents know the standard elements, and those of the chart and gauge kit; the
  // first is written. They are read once, before the first document.
  static inline QStringList standardNamespaces = {QStringLiteral("http://www.orvalt.com/kvml/mx")};
  static inline QStringList chartKitNamespaces = {QStringLiteral("http://www.orvalt.com/kvml/varnix")};

  // --- what is offered ---
  static inline bool allowFilesOnly = false;
  static inline bool isRazorud = true;
  static inline bool showView = true;
  static inline bool showUserManager = true;
  static inline bool showLogout = true;
  static inline bool showUpdate = true;
  static inline bool allowChangeDateRange = true;
  static inline bool useCanvasAsDefault = true;
  static inline bool showFugueIcons = false;
};

}  // namespace sarvik
