#pragma once

#include "toolkit/node.h"
#include "toolkit/text/text_format.h"

namespace sarvik {

// One line in the middle of a box, at any scale. A line that is too long is set smaller, and at half of its
// size cut short.
void paintFitted(QPainter& painter, const QRectF& box, const QString& text, const TextFormat& format);

// Such a line as a part of a clip.
class ClipText : public Node {
  KV_OBJECT(ClipText)
  KV_MEMBER_THEN(QString, text, setText, damage, "")

 public:
  explicit ClipText(const QRectF& box = {}, const TextFormat& format = {}) : box_(box), format_(format) {}

  QRectF drawnBounds() const override { return box_; }
  void paint(QPainter& painter) const override { paintFitted(painter, box_, paintedText(), format_); }

 protected:
  virtual QString paintedText() const { return text_; }

 private:
  QRectF box_;
  TextFormat format_;
};

}  // namespace sarvik
