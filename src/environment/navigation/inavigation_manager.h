#pragma once

#include "core/record.h"
#include "core/xml.h"
#include "environment/navigation/idocument_navigator.h"

namespace sarvik {

// Leads from one dashboard to the next: it knows the server in use and the user's navigation file, and opens
// what either of them names. Everybody reaches it through NavigationManagerAdapter. This class itself does
// nothing.
class INavigationManager : public Object {
  KV_OBJECT(INavigationManager)
  KV_MEMBER(QString, host, setHost)
  KV_MEMBER(Ref<Xml>, navigationXml, setNavigationXml)
  KV_MEMBER(QString, lastNavOrd, setLastNavOrd)  // of that file; null for the default one
  KV_MEMBER(Ref<ISarvikDocumentNavigator>, sarvikDocumentNavigator, setSarvikDocumentNavigator)
  KV_MEMBER(bool, languagesLoaded, setLanguagesLoaded, false)
  KV_MEMBER(bool, fontLoaded, setFontLoaded, false)

 public:
  using Parameters = std::optional<Ref<Record>>;

  // "view", "design", "edit" or "kiosk": see NavigationManagerAdapter.
  virtual QString applicationMode() const { return QStringLiteral("view"); }
  virtual void setApplicationMode(const QString&) {}
  virtual bool editMode() const { return false; }
  virtual void setEditMode(bool) {}
  virtual bool designEnabled() const { return false; }
  virtual void setDesignEnabled(bool) {}

  virtual void start() {}
  virtual void registerKVMLContexts() {}  // the classes of documents; only the first call counts
  virtual void getNavFile(const QString& /*ord*/) {}
  virtual void newNavFile() {}
  virtual QString getNodeIconPath(const QString& /*iconOrd*/) const { return ""; }  // an address

  // Opens a dashboard or a web page. Returns the container that shows it, none when something else does.
  // With parameters, none included, the dashboard opens anew and takes them in place of the ones before.
  virtual Ref<Container> loadResource(const QString& /*target*/, const QString& /*name*/ = "Document",
                                      const Xml* /*options*/ = nullptr,
                                      const Parameters& /*parameters*/ = {}) {
    return {};
  }
  // Whether it logs in to web pages with the "usr" and "pwd" of the options. No other is given them.
  virtual bool logsInToPages() const { return false; }

  virtual Ref<Object> defaultAbsoluteContainer() const { return {}; }  // a new canvas for new content
  virtual Ref<Object> newRendererComponentEditor() { return {}; }
  virtual bool isContextMenuAllowed(Object* /*object*/) const { return false; }
};

}  // namespace sarvik
