#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QTemporaryDir>

#include "core/class_info.h"

// What Qt keeps until the process ends is none of our leaks; nor are the 52 bytes of options that its
// multimedia module loses with each decoder.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libQt6Core\nleak:libQt6Network\nleak:libavutil\n";
}

int main(int argc, char** argv) {
  // Whether such a lookup finds the class whole depends on the linker.
  for (const sarvik::ClassInfo* type : sarvik::ClassInfo::all())
    if (type->wasAsked()) type->refuse("was asked for its members before main()");
  if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  const QTemporaryDir home;  // tests neither see nor change what the user's own program has kept
  for (const char* folder : {"XDG_DATA_HOME", "XDG_CONFIG_HOME"}) qputenv(folder, home.path().toUtf8());
  QGuiApplication application(argc, argv);
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
