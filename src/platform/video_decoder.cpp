/*
 * Finds the video module's one entry function and makes decoders through it. prepare() and open()
 * share the same single load, whichever comes first.
 */
#include "platform/video_decoder.h"

#include <QCoreApplication>
#include <QDebug>
#include <QLibrary>
#include <QLibraryInfo>

#include "platform/background.h"

namespace sarvik {

static QFunctionPointer loadVideoModule() {
  QLibrary library(QCoreApplication::applicationDirPath() + "/../lib/sarvik-viewer/sarvik-video.so");
  const QFunctionPointer entry = library.resolve("sarvikOpenVideo");
  // The library stays loaded when `library` goes out of scope, so the entry remains valid.
  if (!entry) qWarning().noquote() << "Videos cannot be played:" << library.errorString();
  // Most of the libraries come with this one, which the first player would load.
  QLibrary(QLibraryInfo::path(QLibraryInfo::PluginsPath) + "/multimedia/libffmpegmediaplugin.so").load();
  return entry;
}

static auto videoModuleEntry() {
  // Loaded once, even if two threads ask together: the second waits. A failure is kept too and not
  // tried again.
  static const auto entry = reinterpret_cast<decltype(&sarvikOpenVideo)>(loadVideoModule());
  return entry;
}

void VideoDecoder::prepare(std::function<void()> done) {
  inBackground(videoModuleEntry, std::move(done));
}

std::unique_ptr<VideoDecoder> VideoDecoder::open(const QString& path, const Client& client) {
  const auto entry = videoModuleEntry();
  return std::unique_ptr<VideoDecoder>(entry ? entry(path, client) : nullptr);
}

}  // namespace sarvik
