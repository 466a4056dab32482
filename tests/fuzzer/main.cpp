#include <QGuiApplication>

#include "core/error.h"
#include "fuzz/targets.h"

// The entry of libFuzzer. SARVIK_FUZZ names the target; see tools/fuzz.

static sarvik::fuzz::Target target = nullptr;

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  static const auto* application = new QGuiApplication(*argc, *argv);
  Q_UNUSED(application);
  qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString& text) {
    if (type == QtFatalMsg) std::fprintf(stderr, "SUMMARY: %s\n", qUtf8Printable(text));
  });
  const auto found = sarvik::fuzz::targets().find(qEnvironmentVariable("SARVIK_FUZZ"));
  if (found == sarvik::fuzz::targets().end()) qFatal("SARVIK_FUZZ names no target");
  target = found->second;
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    target(QByteArray(reinterpret_cast<const char*>(data), qsizetype(size)));
  } catch (const sarvik::Error& error) {
    qFatal("%s", error.what());
  }
  return 0;
}
