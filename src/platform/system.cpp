/*
 * Tells the program about its screen and device, and hands addresses to the desktop to open.
 * Callers share one object, reached through instance(), which replace() swaps. The screen queries
 * and open() are virtual, so densityClass(), facts() and openInBrowser() follow whatever a
 * replacement answers.
 */
#include "platform/system.h"

#include <QDesktopServices>
#include <QGuiApplication>
#include <QScreen>
#include <QUrl>
#include <QUuid>

#include "platform/locale.h"

namespace sarvik {

namespace {
// Made at first use and left alive at exit, so code that runs late can still call it. The
// reference lets replace() change the pointer itself.
System*& currentSystem() {
  static System* system = new System;
  return system;
}
}  // namespace

System& System::instance() {
  return *currentSystem();
}

System* System::replace(System* system) {
  return std::exchange(currentSystem(), system);
}

QSize System::screenSize() const {
  const QScreen* screen = QGuiApplication::primaryScreen();
  // Qt counts in device-independent pixels: a width of 1280 at a ratio of 1.5 gives 1920.
  return screen ? screen->size() * screen->devicePixelRatio() : QSize();
}

double System::dotsPerInch() const {
  const QScreen* screen = QGuiApplication::primaryScreen();
  // Without a screen, 96 puts densityClass() at 160.
  return screen ? screen->physicalDotsPerInch() * screen->devicePixelRatio() : 96;
}

int System::densityClass() const {
  const double density = dotsPerInch();
  // A limit belongs to the class above it: 199 gives 160, 200 gives 240 and 280 gives 320.
  return density < 200 ? 160 : density < 280 ? 240 : 320;
}

bool System::openInBrowser(const QString& address) {
  static const QStringList schemes = {"http", "https", "mailto", "tel"};
  const QUrl url(address);
  // QUrl puts the scheme in small letters, so "HTTP:" passes; an address without a scheme is
  // refused.
  return url.isValid() && schemes.contains(url.scheme()) && open(url);
}

bool System::open(const QUrl& address) {
  return QDesktopServices::openUrl(address);
}

std::vector<System::Fact> System::facts() const {
#ifdef NDEBUG
  constexpr bool isDebugging = false;
#else
  constexpr bool isDebugging = true;
#endif
  // The language is what stands before the first underscore: "de_DE" gives "de".
  std::vector<Fact> facts = {{"version", qVersion()},
                             {"playerType", "Desktop"},
                             {"isDebugger", isDebugging},
                             {"manufacturer", QSysInfo::kernelType()},
                             {"os", QSysInfo::prettyProductName()},
                             {"language", localeName().section('_', 0, 0)},
                             {"screenResolutionX", screenSize().width()},
                             {"screenResolutionY", screenSize().height()},
                             {"avHardwareDisable", true}};
  for (const char* facility :
       {"hasAccessibility", "hasAudio", "hasAudioEncoder", "hasEmbeddedVideo", "hasMP3", "hasPrinting",
        "hasScreenBroadcast", "hasScreenPlayback", "hasStreamingAudio", "hasVideoEncoder"})
    facts.push_back({facility, false});
  facts.push_back({"localFileReadDisable", false});
  facts.push_back({"pixelAspectRatio", 1});
  facts.push_back({"screenColor", "color"});
  facts.push_back({"screenDPI", std::round(dotsPerInch())});
  return facts;
}

QString uniqueId() {
  return QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
}

}  // namespace sarvik
