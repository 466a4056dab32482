/*
 * Starts the viewer: it reads the command line, lets the launcher decide whether this process goes
 * on, assembles the program and runs the event loop. The viewer is opened by the lambda "begin",
 * which is reached directly, through the preloader or by a "launch" event. These lambdas refer to
 * local variables of main(), which stay alive because the loop runs inside it.
 */
#include <QCommandLineParser>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QIcon>
#include <span>

#include "platform/launcher.h"
#include "runtime/settings/icons.h"
#include "runtime/settings/settings.h"
#include "toolkit/display.h"
#include "toolkit/painting/compositing.h"
#include "viewer/assembly.h"
#include "viewer/looks/app_preloader.h"
#include "viewer/preparation.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

using namespace sarvik;

namespace {

void readCommandLine(QCommandLineParser& line) {
  line.setApplicationDescription("Shows the dashboards of a building-automation host, live.");
  line.addHelpOption();
  line.addVersionOption();
  line.addPositionalArgument("address",
                             "A host to log in to (plant:8080, https://plant), or a dashboard to open "
                             "(orvalt://plant:8080/?kvml=kvml/overview.kvml).",
                             "[address]");
  line.addOptions(
      {{"user", "Whom to log in; the password is read from SARVIK_PASSWORD.", "name"},
       {"server-type", "The type of hosts that do not tell theirs: cobbrel, mango, or razorud for stations.",
        "type", OrvaltViewerMobile::defaultApi},
       {"feedback-server", "Where feedback is sent; without it, it can only be saved.", "address"},
       {"full-screen", "For wall screens and tablets."}});
  // Qt ends the process in here after --help, --version or an option that it does not know, so
  // nothing below runs in those cases.
  line.process(*QCoreApplication::instance());
}

// --help and --version are answered also where there is no screen.
bool onlyAsks(std::span<char*> arguments) {
  return std::ranges::any_of(arguments, [](const char* argument) {
    return QByteArrayList{"-h", "--help", "-v", "--version"}.contains(argument);
  });
}

bool namesHost(const QString& address) {
  return !address.contains(u"://") || address.startsWith(u"http", Qt::CaseInsensitive);
}

void openWindow(bool fullScreen) {
  constexpr int side = 128;
  QGuiApplication::setWindowIcon(
      QPixmap::fromImage(renderToImage(*makeIcon(Picture::Sarvik, side), {side, side})));
  sarvik::Display::instance().open(QGuiApplication::applicationName(), {1280, 800}, fullScreen);
}

}  // namespace

int main(int argc, char** argv) {
  QElapsedTimer sinceStart;
  sinceStart.start();
  // Qt picks its platform when the application object is made, so this has to be set before.
  if (onlyAsks({argv, size_t(argc)})) qputenv("QT_QPA_PLATFORM", "minimal");
  QGuiApplication application(argc, argv);
  QGuiApplication::setApplicationName("Sarvik Viewer");
  QGuiApplication::setApplicationVersion(OrvaltViewerMobile::version);
  QGuiApplication::setDesktopFileName("sarvik-viewer");
  QCommandLineParser line;
  readCommandLine(line);
  const QString address = line.positionalArguments().value(0);
  const QString password = qEnvironmentVariable("SARVIK_PASSWORD");
  qunsetenv("SARVIK_PASSWORD");  // a browser that a dashboard starts would inherit it
  const auto launcher = make<Launcher>();
  // The launcher gets the address of a dashboard but not that of a host, which is kept for the
  // login below. If start() says no, the process ends here without an error.
  if (!launcher->start(namesHost(address) ? QStringList() : QStringList(address))) return 0;

  assembleProgram();
  prepareForDashboards();
  // The option's default was taken from this same variable, so leaving the option out keeps the
  // type.
  OrvaltViewerMobile::defaultApi = line.value("server-type");
  SarvikSettings::feedbackServer = line.value("feedback-server");
  const auto viewer = make<OrvaltViewerMobile>();
  const auto begin = [&] {
    // A "launch" event can arrive before the preloader has reached this step. Whichever comes
    // second finds the viewer on the stage and does nothing.
    if (viewer->stage()) return;
    Application::open(viewer);
    viewer->startWith([&] {
      if (!namesHost(address)) viewer->launch(address);
      // A host in the address is logged in to directly. With a dashboard's address, --user asks
      // for a login to the host that the viewer has after launch(), so the launch must come first.
      // Without any address the host stays empty and nobody is logged in.
      const QString host = namesHost(address) ? address : line.isSet("user") ? viewer->host() : QString();
      if (!host.isEmpty()) viewer->logIn({host, line.value("user"), password});
    });
  };
  launcher->addEventListener("launch"_n, Listener(viewer, [&](Event&) {
                               // The viewer has to be open before it can be brought to the front
                               // and given the address.
                               begin();
                               sarvik::Display::instance().window()->bringToFront();
                               viewer->startWith([&] { viewer->launch(launcher->address()); });
                             }));
  // On a quick machine the preloader would take longer than what it waits for.
  constexpr int slowStart = 250;
  // showDuring() returns at once, and its steps wait for the event loop. The window below is
  // therefore open before the first of them runs. Opening and layout are separate steps, so that
  // the percentage moves between them.
  if (sinceStart.hasExpired(slowStart))
    AppPreloader::showDuring({begin, [&] { viewer->validateNow(); }});
  else
    begin();

  openWindow(line.isSet("full-screen"));
  const int result = QGuiApplication::exec();
  sarvik::Display::instance().close();
  Application::close();
  return result;
}
