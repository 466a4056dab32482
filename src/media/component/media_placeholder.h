#pragma once

#include "toolkit/node.h"

namespace sarvik {

// Stands, with the file's name, where a picture or a widget cannot be shown.
class MediaPlaceholder : public Node {
  KV_OBJECT(MediaPlaceholder)
  KV_MEMBER_THEN(QString, text, setText, damage)

 public:
  QRectF drawnBounds() const override { return QRectF(QPointF(), ownSize()); }
  bool containsPoint(QPointF local) const override { return drawnBounds().contains(local); }
  void paint(QPainter& painter) const override;
};

}  // namespace sarvik
