#pragma once

#include <QImage>

#include "docking/effects/dock_effect.h"

namespace sarvik {

// A picture of its target that rises out of a source below it, narrow at first, and then widens into place.
// Where there is no way up it only shows the target.
class GenieEffectComponent : public Component, public DockEffect {
  KV_OBJECT(GenieEffectComponent)

 public:
  explicit GenieEffectComponent(const Component* source = nullptr, const Node* space = nullptr);

  QSizeF squeeze() const { return squeeze_; }  // the picture's horizontal and vertical scale, now
  QRectF drawnBounds() const override { return QRectF(QPointF(), ownSize()); }
  void paint(QPainter& painter) const override;

 protected:
  void awaitStart() override;
  double duration() const override;
  void showPart(double part) override;

 private:
  void prepare();
  double narrowest() const { return rectFrom_.width() / 2 / rectTo_.width(); }

  QRectF rectFrom_, rectTo_;  // on the stage
  QImage picture_;
  QSizeF squeeze_{0, 0};
};

}  // namespace sarvik
