#include <QApplication>
#include <QCommandLineParser>

#include "toolkit/application.h"
#include "toolkit/display.h"
#include "viewer/assembly.h"
#include "viewer/viewer.h"

int main(int argc, char** argv) {
  QApplication application(argc, argv);
  QApplication::setApplicationName("Sarvik Viewer");
  QCommandLineParser arguments;
  arguments.setApplicationDescription("Shows the dashboards of a building-automation host, live.");
  arguments.addHelpOption();
  arguments.addPositionalArgument("host", "where to log in, such as 127.0.0.1:8080", "[host]");
  const QCommandLineOption user("user", "whom to log in; the password is read from SARVIK_PASSWORD.", "name");
  const QCommandLineOption fullScreen("full-screen", "for wall screens and tablets.");
  arguments.addOptions({user, fullScreen});
  arguments.process(application);

  sarvik::assembleProgram();
  auto viewer = sarvik::make<sarvik::Viewer>();
  sarvik::Application::instance().add(viewer);
  const QString password = qEnvironmentVariable("SARVIK_PASSWORD");
  viewer->login().fill(arguments.positionalArguments().value(0), arguments.value(user), password);
  if (!password.isEmpty()) viewer->login().logIn();

  sarvik::Display::instance().open("Sarvik Viewer", {1280, 800}, arguments.isSet(fullScreen));
  const int result = QApplication::exec();
  sarvik::Display::instance().close();
  sarvik::Application::close();
  return result;
}
