/*
 * Runs the test host as a program of its own, set up from the command line. It first takes the
 * port, then adds the files and the kind, and only then prints the address. After that it serves
 * until it is ended or, with the clock option, until its input ends.
 */
#include <QCommandLineParser>
#include <QCoreApplication>
#include <QFileInfo>
#include <QTextStream>
#include <iostream>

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
  options.addOption(
      {"file", "Also serves this file, in the folder kvml/; may be given several times.", "path"});
  options.addOption(
      {"time-from-input", "Each line of the input sets its clock, in milliseconds since 1970."});
  options.process(application);

  // A value that is no number reads as 0, which means any free port.
  sarvik::host::TestHost host(options.value("port").toUShort());
  if (!host.isRunning()) {
    QTextStream(stderr) << "The port is taken." << Qt::endl;
    return 1;
  }
  for (const QString& path : options.values("file")) {
    QFile file(path);
    if (!file.open(QFile::ReadOnly)) {
      QTextStream(stderr) << "The file '" << path << "' cannot be read." << Qt::endl;
      return 1;
    }
    // Only the file's name is kept, so two files of the same name from different folders get the
    // same address.
    host.setFile("kvml/" + QFileInfo(path).fileName(), file.readAll());
  }
  if (options.isSet("kind")) host.setKind(options.value("kind").toUtf8());
  // Qt::endl also flushes, so that a program waiting on a pipe gets the address at once.
  QTextStream(stdout) << host.address() << Qt::endl;
  if (options.isSet("scram")) host.useScram();
  if (options.isSet("https")) {
    const auto secure = host.serveTls(options.value("https").toUShort());
    QTextStream(stdout) << secure.address << Qt::endl << secure.certificate;
  }
  if (!options.isSet("time-from-input")) return application.exec();
  // This takes the place of the event loop, which works because the host has its own thread. The
  // end of the input, or anything but a number, ends the program.
  for (qint64 time = 0; std::cin >> time;) host.setTime(time);
  return 0;
}
