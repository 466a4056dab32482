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
  options.addOption({"scram", "Its station asks for SCRAM-SHA-256, not for a token."});
  options.addOption({"https", "Also serves HTTPS on that port, and prints its certificate.", "number"});
  options.process(application);

  sarvik::host::TestHost host(options.value("port").toUShort());
  if (!host.isRunning()) {
    QTextStream(stderr) << "The port is taken." << Qt::endl;
    return 1;
  }
  if (options.isSet("kind")) host.setKind(options.value("kind").toUtf8());
  QTextStream(stdout) << host.address() << Qt::endl;
  if (options.isSet("scram")) host.useScram();
  if (options.isSet("https")) {
    const auto secure = host.serveTls(options.value("https").toUShort());
    QTextStream(stdout) << secure.address << Qt::endl << secure.certificate;
  }
  return application.exec();
}
