#include <QGuiApplication>
#include <QRandomGenerator>

#include "core/error.h"
#include "fuzz/generated_document.h"
#include "fuzz/targets.h"
#include "viewer/assembly.h"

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
  sarvik::assembleProgram();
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

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t room);

// Changing bytes mostly breaks markup, and makes a list of choices grow only slowly. So markup is mostly
// changed by whole members and objects, and every second list of choices is a new one.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t room, unsigned seed) {
  using namespace sarvik::fuzz;
  const bool isMarkup = target == tryMarkup;
  if (target == tryPicture || target == tryText || seed % (isMarkup ? 8 : 2) == 0)
    return LLVMFuzzerMutate(data, size, room);

  QRandomGenerator random(seed);
  QByteArray next(400, 0);
  std::ranges::generate(next, [&] { return char(random()); });
  if (isMarkup) {
    Choices choices(next);
    next = alterDocument(QString::fromUtf8(QByteArrayView(data, qsizetype(size))), choices).toUtf8();
  }
  if (size_t(next.size()) > room) return LLVMFuzzerMutate(data, size, room);
  std::ranges::copy(next, data);
  return next.size();
}
