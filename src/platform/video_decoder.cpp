#include "platform/video_decoder.h"

#include <QCoreApplication>
#include <QDebug>
#include <QLibrary>

namespace sarvik {

static QFunctionPointer loadVideoModule() {
  QLibrary library(QCoreApplication::applicationDirPath() + "/../lib/sarvik-viewer/sarvik-video.so");
  const QFunctionPointer entry = library.resolve("sarvikOpenVideo");
  if (!entry) qWarning().noquote() << "Videos cannot be played:" << library.errorString();
  return entry;
}

std::unique_ptr<VideoDecoder> VideoDecoder::open(const QString& path, const Client& client) {
  static const auto entry = reinterpret_cast<decltype(&sarvikOpenVideo)>(loadVideoModule());
  return std::unique_ptr<VideoDecoder>(entry ? entry(path, client) : nullptr);
}

}  // namespace sarvik
