#pragma once

#include "toolkit/controls/buttons/chevron_button.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// A row or column that has two buttons at its end in place of a scroll bar, as soon as its children need more
// room than there is. A finger scrolls it too, and alone where the strip is very short.
class ScrollStrip : public Box {
  KV_OBJECT(ScrollStrip)

 public:
  explicit ScrollStrip(const QString& direction = QStringLiteral("horizontal"));

  bool isCrowded() const { return previous_; }
  void scrollIntoView(const Component& child);
  bool scrollBy(QPointF distance) override;
  QTransform childrenToOwn() const override;
  std::optional<QRectF> childrenClip() const override;
  Edges borderMetrics() const override;

 protected:
  static constexpr double buttonLength = 32;
  // One more button behind those that scroll, none to take it off.
  void setExtraButton(Ref<Component> button);
  bool isVertical() const { return direction() == QLatin1String("vertical"); }
  void updateDisplay(QSizeF size) override;

 private:
  double along(QSizeF size) const { return isVertical() ? size.height() : size.width(); }
  double childrenLength() const;
  double lastPosition() const { return std::max(0.0, childrenLength() - room_); }
  void showButtons(bool shown);
  void placeButtons(QSizeF size);
  void scrollTo(double position);
  void scrollByButton(int way);

  Ref<ChevronButton> previous_;
  Ref<ChevronButton> next_;
  Ref<Component> extra_;
  double room_ = 0;      // for the children, along the strip
  double position_ = 0;  // how far they are scrolled
};

}  // namespace sarvik
