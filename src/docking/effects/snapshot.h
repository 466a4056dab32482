#pragma once

#include "toolkit/component.h"
#include "toolkit/images/bitmap.h"

namespace sarvik {

// A part of a node, in its own coordinates, as it looks now and as sharp as the screen. None when that fails.
Ref<Bitmap> snapshotOf(const Node& node, const QRectF& area);

// Looks like a component did when it was made, stretched to its own size: a snapshot, or a bare panel frame
// when none can be taken. The pointer passes through it.
class Likeness : public Component {
  KV_OBJECT(Likeness)

 public:
  Likeness() = default;
  explicit Likeness(const Component& source);
  void place(const QRectF& area);

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  Node* raw_ = nullptr;
};

}  // namespace sarvik
