#pragma once

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

#include "toolkit/node.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

// A document that is written page after page, as shapes and texts that can be searched and enlarged. Lengths
// are points from the top left corner of the page.
class PdfDocument {
 public:
  static QStringList sizeNames();
  static QPageSize sizeNamed(const QString& name);  // A4 when there is none of that name
  PdfDocument(const QString& sizeName, QPageLayout::Orientation orientation, const QString& title);

  QSizeF pageSize() const { return writer_.pageLayout().fullRectPoints().size(); }
  void addPage();
  QPainter& painter() { return painter_; }

  void addText(QPointF baseline, const QString& text, const TextFormat& format);
  // At its own size in the middle of the room, or shrunk until it fits.
  void addComponent(const Node& node, const QRectF& room);

  QByteArray finish();  // the file, which opens zoomed to one page; throws when it could not be written

 private:
  QBuffer file_;
  QPdfWriter writer_{&file_};
  QPainter painter_;
};

}  // namespace sarvik
