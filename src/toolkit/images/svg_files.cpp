/*
 * Turns SVG bytes into a renderer and estimates what painting it takes. readSvg unpacks the bytes
 * where needed, lets SvgFilter write the markup anew, and loads only that text. The drawing is
 * then rendered onto PaintingTrial, which sums a cost in pieces_: above one bound the drawing is
 * refused, above a lower one it is marked slow. SvgSize is fed along with the filter and can
 * refuse the markup as too long.
 */
#include "toolkit/images/svg_files.h"

#include <QCoreApplication>
#include <QPaintEngine>
#include <QPainterPath>
#include <QXmlStreamReader>

#include "platform/compression.h"
#include "toolkit/images/raster_files.h"
#include "toolkit/images/svg_size.h"
#include "toolkit/painting/dashes.h"

namespace sarvik {

namespace {

constexpr qint64 longestSvg = 32 << 20;

// Writes a drawing anew from what a parser makes of it: elements, attributes and texts only, so that no
// document type, entity or instruction has a say afterwards.
class SvgFilter {
 public:
  SvgFilter(const QByteArray& markup, qint64 mostPixels) : reader_(markup), room_(mostPixels) {
    // Prefixes stay part of the names and xmlns comes as a plain attribute, so both are copied
    // unchanged.
    reader_.setNamespaceProcessing(false);
  }

  QByteArray read() {
    constexpr int deepest = 200;
    for (int depth = 0; !reader_.atEnd(); reader_.readNext()) {
      if (reader_.isStartElement()) {
        ++depth;
        size_.open(reader_.qualifiedName(), reader_.attributes());
        copyStart();
      } else if (reader_.isEndElement()) {
        --depth;
        size_.close();
        writer_.writeEndElement();
      } else if (reader_.isCharacters() && depth > 0) {
        size_.addText(reader_.text().size());
        writer_.writeCharacters(reader_.text().toString());
      }
      // Checked at each token, so the output stops growing soon after the limit. Elements 200 deep
      // pass, while 201 gives up the whole drawing.
      if (depth > deepest || result_.size() > longestSvg) return {};
    }
    // The loop also ends at an error, with only part of the drawing written.
    return reader_.hasError() || size_.isTooLong() ? QByteArray() : result_;
  }

  qint64 room() const { return room_; }  // the pixels that its pictures have left

 private:
  void copyStart() {
    writer_.writeStartElement(reader_.qualifiedName().toString());
    for (const QXmlStreamAttribute& attribute : reader_.attributes()) {
      const QString name = attribute.qualifiedName().toString(), value = attribute.value().toString();
      // Covers href and xlink:href alike. Where harmless refuses the address, the element stays
      // and loses only this attribute.
      if (!name.endsWith(u"href"))
        writer_.writeAttribute(name, value);
      else if (const QString address = harmless(value.trimmed()); !address.isNull())
        writer_.writeAttribute(name, address);
    }
  }

  // Pictures may hold pixels; other elements may refer to each other.
  QString harmless(const QString& address) {
    if (!reader_.qualifiedName().endsWith(u"image")) return address.startsWith(u'#') ? address : QString();
    if (!address.startsWith(u"data:")) return {};
    const QByteArray bytes = QByteArray::fromBase64(address.section(u',', 1).toLatin1());
    // Only pixel files pass, so a drawing within a drawing is dropped. room_ is shared: of
    // 50,000,000 pixels, a picture of 6000 by 5000 leaves 20,000,000, and a second such is
    // dropped.
    const std::vector<RasterFrame> frames = readRaster(bytes, room_);
    if (frames.empty()) return {};
    for (const RasterFrame& frame : frames) room_ -= qint64(frame.image.width()) * frame.image.height();
    // The type is named after the bytes, whatever the address said.
    return QLatin1String("data:image/" + rasterFormat(bytes) + ";base64," + bytes.toBase64());
  }

  QXmlStreamReader reader_;
  SvgSize size_{longestSvg};
  qint64 room_;
  QByteArray result_;
  // Declared after result_, which must exist when the writer takes hold of it.
  QXmlStreamWriter writer_{&result_};
};

// A surface that paints nothing, and adds up what painting would take.
class PaintingTrial : public QPaintDevice, private QPaintEngine {
 public:
  static constexpr int side = 1000;

  PaintingTrial() : QPaintEngine(AllFeatures) {}
  bool isAffordable() const { return pieces_ <= 2e6; }  // false for NaN
  bool isSlow() const { return pieces_ > 5000; }
  QPaintEngine* paintEngine() const override { return const_cast<PaintingTrial*>(this); }

 private:
  int metric(PaintDeviceMetric metric) const override {
    if (metric == PdmWidth || metric == PdmHeight) return side;
    if (metric == PdmDevicePixelRatioScaled) return int(devicePixelRatioFScale());
    return metric == PdmDevicePixelRatio ? 1 : 96;
  }
  bool begin(QPaintDevice*) override { return true; }
  bool end() override { return true; }
  Type type() const override { return User; }
  void updateState(const QPaintEngineState&) override {}
  void drawPixmap(const QRectF& rect, const QPixmap&, const QRectF&) override { drawRects(&rect, 1); }
  void drawImage(const QRectF& rect, const QImage&, const QRectF&, Qt::ImageConversionFlags) override {
    drawRects(&rect, 1);
  }
  void drawPolygon(const QPointF* points, int count, PolygonDrawMode) override {
    QPainterPath path;
    path.addPolygon(QList<QPointF>(points, points + count));
    drawPath(path);
  }
  void drawPath(const QPainterPath& path) override {
    constexpr double piecesADash = 10, pixelsAPiece = 100, filledAPiece = 2000;
    const QPen pen = painter()->pen();
    const double width = pen.style() == Qt::NoPen ? 0 : pen.widthF();
    const QRectF place =
        painter()->transform().mapRect(path.controlPointRect().adjusted(-width, -width, width, width));
    // A shape of 100 elements without pen or dashes that just fills the surface costs 100 + 2000 /
    // 100 + 1,000,000 / 2000 = 620. Nine of them make 5580, and the drawing slow.
    pieces_ += path.elementCount() + piecesADash * dashCount(path, pen.dashPattern(), pen.widthF()) +
               (place.width() + place.height()) / pixelsAPiece;
    // Only the part on the surface counts as filled, while the extent above counts in full.
    const QRectF filled = painter()->brush() == Qt::NoBrush ? QRectF() : place & QRectF(0, 0, side, side);
    pieces_ += filled.width() * filled.height() / filledAPiece;
  }

  double pieces_ = 0;
};

}  // namespace

Svg readSvg(const QByteArray& bytes, qint64 mostPixels) {
  const QByteArray markup = bytes.startsWith("\x1F\x8B") ? decompress(bytes, longestSvg) : bytes;
  SvgFilter filter(markup, mostPixels);
  const QByteArray filtered = filter.read();
  auto drawing = std::make_unique<QSvgRenderer>();
  drawing->setFramesPerSecond(0);  // shown still, so it needs no timer
  if (filtered.isEmpty() || !drawing->load(filtered)) return {};

  PaintingTrial trial;
  QPainter painter(&trial);
  drawing->render(&painter, QRectF(0, 0, PaintingTrial::side, PaintingTrial::side));
  if (!trial.isAffordable()) return {};
  // A Qt object can be moved away only by the thread it lives in, and this may be a background
  // one.
  drawing->moveToThread(QCoreApplication::instance()->thread());
  // 10,000 bytes of markup with a picture of 200 by 100 count as 4 * 30,000 = 120,000 bytes.
  return {std::move(drawing), 4 * (filtered.size() + mostPixels - filter.room()), trial.isSlow()};
}

// What is packed, or refers to pictures or to its own parts, may be far longer than it looks.
bool isQuicklyReadAsSvg(const QByteArray& bytes) {
  // This says nothing of painting: a short file can still come out of readSvg as slow.
  return bytes.size() <= 64 << 10 && !bytes.contains('\0') && !bytes.contains("href");
}

}  // namespace sarvik
