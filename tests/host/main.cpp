#include <QCommandLineParser>
#include <QCoreApplication>
#include <QTextStream>

#include "host/test_host.h"

int main(int argc, char** argv) {
  QCoreApplication application(argc, argv);
  QCommandLineParser options;
  options.setApplicationDescription("A sample building-automation host on this machine.");
  options.addHelpOption();
  options.addOption({"port", "Where it listens; any free port without this.", "number", "0"});
  options.addOption({"kind", "php (file service) or phpData (data service); else the appliance.", "kind"});
  options.process(application);

  sarvik::host::TestHost host(options.value("port").toUShort());
  if (!host.isRunning()) {
    QTextStream(stderr) << "The port is taken." << Qt::endl;
    return 1;
  }
  if (options.isSet("kind")) host.setKind(options.value("kind").toUtf8());
  QTextStream(stdout) << host.address() << Qt::endl;
  return application.exec();
}
