/*
 * Hands out the file service, cleans file names and encodes images. A replacement set by replace()
 * takes effect from the next instance() call, and null brings the device's service back.
 */
#include "platform/files.h"

#include <QBuffer>
#include <QPainter>
#include <QRegularExpression>

namespace sarvik {

namespace {

Files* replacedFiles = nullptr;

QByteArray encode(const QImage& image, const char* format, int quality) {
  QBuffer buffer;
  return image.save(&buffer, format, quality) ? buffer.data() : QByteArray();
}

}  // namespace

Files& Files::instance() {
  return replacedFiles ? *replacedFiles : deviceFiles();
}

Files* Files::replace(Files* files) {
  return std::exchange(replacedFiles, files);
}

QString cleanFileName(const QString& name) {
  // For example, ".a/b" becomes "_a_b".
  static const QRegularExpression forbidden(QStringLiteral(R"([/\\:*?"<>|\p{C}]|^\.)"));
  return QString(name).replace(forbidden, "_");
}

QByteArray encodePng(const QImage& image) {
  return encode(image, "PNG", -1);
}

QByteArray encodeJpeg(const QImage& image, int quality) {
  // JPEG has no alpha channel, so the image is painted over white first.
  QImage opaque(image.size(), QImage::Format_RGB32);
  opaque.fill(Qt::white);
  QPainter(&opaque).drawImage(0, 0, image);
  return encode(opaque, "JPEG", quality);
}

}  // namespace sarvik
