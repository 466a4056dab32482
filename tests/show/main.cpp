/*
 * Opens one document without a window, does the steps given on the command line and reports what
 * went wrong. main prepares the surroundings and reads the arguments; run builds the rig, opens
 * the document, does the steps in order and gathers the faults. Each fault becomes a line on the
 * error output, and any fault makes the exit status 1. With the option for classes it prints the
 * class table instead.
 */
#include <QCommandLineParser>
#include <QFile>
#include <QGuiApplication>
#include <QTemporaryDir>
#include <cstdio>

#include "platform/fake_files.h"
#include "platform/page_bridge.h"
#include "rig/building_rig.h"
#include "rig/document_faults.h"
#include "show/class_table.h"
#include "show/steps.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {
namespace {

const QCommandLineOption hostOption("host", "where to log in; without it the sample host runs.", "host");
const QCommandLineOption userOption("user", "whom to log in; the password is SARVIK_PASSWORD.", "name");
const QCommandLineOption typeOption("server-type", "of a host that does not tell it: razorud for stations.",
                                    "type", "cobbrel");
const QCommandLineOption sizeOption("size", "of the screen.", "1280x800", "1280x800");
const QCommandLineOption densityOption("density", "pixels of the picture for one of the screen.", "1", "1");

const QCommandLineOption classesOption("classes", "prints the class table as JSON, and opens nothing.");

constexpr int longestSide = 16384;

std::unique_ptr<Rig> makeRig(const QCommandLineParser& arguments) {
  const QStringList sides = arguments.value(sizeOption).split(u'x');
  const QSize size(sides.value(0).toInt(), sides.value(1).toInt());
  const double density = arguments.value(densityOption).toDouble();
  // Text that is no number is read as 0, and so is a missing side, so "800" or "ax800" ends here.
  // The negated comparison also refuses a density that is NaN.
  if (size.isEmpty() || !(density > 0)) throw Error("The size or the density is none");
  OrvaltViewerMobile::defaultApi = arguments.value(typeOption);
  // The limit holds for the picture, not the screen: 1280 at density 12 makes 15360 and passes, at
  // 13 it makes 16640 and does not.
  if (std::max(size.width(), size.height()) * density > longestSide)
    throw Error(QStringLiteral("A side of the picture would be longer than %1 pixels").arg(longestSide));
  if (arguments.isSet(hostOption) != arguments.isSet(userOption))
    throw Error("--host and --user go together");
  const bool hasHost = arguments.isSet(hostOption);
  auto rig = hasHost ? std::make_unique<Rig>(size, density) : std::make_unique<BuildingRig>(size, density);
  Application::instance().setStyle("backgroundColor"_n,
                                   OrvaltViewerMobile::staticClass().style("backgroundColor"_n)->initial);
  // Who logs out leaves the dashboard; the login screen that the viewer then shows is not here.
  PageBridge::instance().addEventListener(
      "left"_n, Listener(&rig->stage(), [&stage = rig->stage()](Event&) { stage.clearStageContainer(); }));
  rig->http.patience = 60'000;  // without the answers of a slow host the steps would find an empty dashboard
  if (hasHost)
    rig->logIn(arguments.value(hostOption), arguments.value(userOption),
               qEnvironmentVariable("SARVIK_PASSWORD"));
  return rig;
}

void openDocument(Rig& rig, const QString& name) {
  QFile file(name);
  // A file goes first. Only a name that cannot be opened as a file and has a colon in it is taken
  // for an ord, so a mistyped path without one is reported as unreadable.
  if (!file.open(QFile::ReadOnly)) {
    if (name.contains(u':')) return rig.open(name);
    throw Error(QStringLiteral("The file '%1' cannot be read").arg(name));
  }
  const QString markup = QString::fromUtf8(file.readAll());
  if (markup.trimmed().isEmpty()) throw Error(QStringLiteral("The file '%1' is empty").arg(name));
  rig.show(markup);
}

// Returns what went wrong.
QStringList run(const QCommandLineParser& arguments) {
  const FakeFiles files;
  // Declared outside the try so that the errors the rig had gathered before an exception are still
  // returned. It stays null if makeRig itself throws.
  std::unique_ptr<Rig> rig;
  QStringList faults;
  const UnknownAttributeLog attributeLog(faults);
  try {
    rig = makeRig(arguments);
    QStringList steps = arguments.positionalArguments();
    // Needs at least one argument, which main makes sure of.
    openDocument(*rig, steps.takeFirst());
    for (const QString& step : steps) runStep(*rig, step);
    // The faults are looked for while the document is still open; clear then closes it and names
    // the objects that remain. An Error in a step skips both.
    faults += documentFaults(*rig);
    if (const QStringList survivors = rig->clear(); !survivors.isEmpty())
      faults += "Objects outlive the document: " + survivors.join(", ");
  } catch (const Error& error) {
    faults += error.text();
  }
  return rig ? rig->errors + faults : faults;
}

}  // namespace
}  // namespace sarvik

int main(int argc, char** argv) {
  using namespace sarvik;
  // Qt chooses its platform when the application is made, so this has to be set before.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  // Made before the application and therefore destroyed after it, so the folder exists as long as
  // the application may write to it.
  const QTemporaryDir home;  // what the user's own program has kept is neither seen nor changed
  for (const char* folder : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
    qputenv(folder, home.path().toUtf8());
  const QGuiApplication application(argc, argv);

  QCommandLineParser arguments;
  arguments.setApplicationDescription("Opens a document without a window and does the steps in their order.");
  arguments.addHelpOption();
  arguments.addOptions({hostOption, userOption, typeOption, sizeOption, densityOption, classesOption});
  arguments.addPositionalArgument("document", "a file, or an ord of the host");
  arguments.addPositionalArgument("steps", stepsHelp, "[steps...]");
  arguments.process(application);
  if (arguments.isSet(classesOption)) {
    const Rig rig;
    // fputs gives a negative number on failure, which makes the exit status 1.
    return std::fputs(classTableAsJson(), stdout) < 0;
  }
  // showHelp ends the program with status 1 and does not return, so run gets a document.
  if (arguments.positionalArguments().isEmpty()) arguments.showHelp(1);

  const QStringList faults = run(arguments);
  for (const QString& fault : faults) std::fprintf(stderr, "%s\n", qUtf8Printable(fault));
  return faults.isEmpty() ? 0 : 1;
}
