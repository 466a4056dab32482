#pragma once

#include "core/factory.h"
#include "toolkit/controls/skin.h"

namespace sarvik {

// A plain shape for items. A series makes one, whose styles are the series', and lets it draw all items into
// the series' own drawing. On the display, as a legend marker or in a drag image, it draws itself.
class ShapeRenderer : public Skin, public IDataRenderer {
  KV_OBJECT(ShapeRenderer)

 public:
  Value data() const override { return data_; }
  void setData(const Value& data) override;
  // Either paint may be none.
  virtual void drawItem(Drawing& drawing, const QRectF& place, const IFill* fill,
                        const IStroke* stroke) const = 0;

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  Value data_;
};

// Its outline lies inside the place, and its edges on whole pixels of the screen.
class BoxItemRenderer : public ShapeRenderer {
  KV_OBJECT(BoxItemRenderer)

 public:
  void drawItem(Drawing& drawing, const QRectF& place, const IFill* fill,
                const IStroke* stroke) const override;
};

class CircleItemRenderer : public ShapeRenderer {
  KV_OBJECT(CircleItemRenderer)

 public:
  void drawItem(Drawing& drawing, const QRectF& place, const IFill* fill,
                const IStroke* stroke) const override;
};

}  // namespace sarvik
