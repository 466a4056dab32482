/*
 * Runs the section named by the argument, or without one starts itself again for each section, so
 * that none inherits the memory or state of another.
 */
#include <QGuiApplication>
#include <QProcess>
#include <QTemporaryDir>
#include <cstdio>

#include "dashboard/section.h"

// bench_dashboard [SECTION]
int main(int argc, char** argv) {
  using sarvik::Section;
  // The platform and the folders must be set before the application is made.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  const QTemporaryDir home;
  for (const char* folder : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
    qputenv(folder, home.path().toUtf8());
  const QGuiApplication application(argc, argv);

  if (argc > 1) {
    const auto section = Section::all().find(argv[1]);
    if (section == Section::all().end()) {
      std::fprintf(stderr, "There is no section \"%s\".\n", argv[1]);
      return 2;
    }
    section->second();
    return 0;
  }
  int failures = 0;
  // A section that throws or crashes counts as failed too, and the rest still run.
  for (const auto& [name, run] : Section::all())
    failures += QProcess::execute(QCoreApplication::applicationFilePath(), {name.c_str()}) != 0;
  return failures > 0;
}
