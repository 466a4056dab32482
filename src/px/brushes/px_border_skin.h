#pragma once

#include "px/brushes/px_border_side_skin.h"

namespace sarvik {

// The frame of a widget. What is set here goes to all four sides, which do the drawing.
class PxBorderSkin : public Component, public IBorderSkinProperties {
  KV_OBJECT(PxBorderSkin)

 public:
  static constexpr QLatin1String LEFT_BORDER = PxBorderSideSkin::names[PxBorderSideSkin::Left];
  static constexpr QLatin1String RIGHT_BORDER = PxBorderSideSkin::names[PxBorderSideSkin::Right];
  static constexpr QLatin1String TOP_BORDER = PxBorderSideSkin::names[PxBorderSideSkin::Top];
  static constexpr QLatin1String BOTTOM_BORDER = PxBorderSideSkin::names[PxBorderSideSkin::Bottom];

  PxBorderSkin();
  static Ref<PxBorderSkin> of(const QString& borderText);

  // "2 solid red" for all sides, or "top(1 solid red) left(2 dashed blue)". What the text leaves out stays.
  void decodeFromString(const QString& text);
  // Width and type only, and "null" for a border made of single sides: no way to copy one.
  QString encodeToString() const;

  int borderType() const override { return type_; }
  void setBorderType(int type) override;
  double borderWidth() const override { return width_; }
  void setBorderWidth(double width) override;
  PxBackgroundSkin* brush() const override { return brush_; }
  void setBrush(const Ref<PxBackgroundSkin>& brush) override;

  PxBorderSideSkin* getBorderSide(const QString& name) const;  // none of another name
  double getBorderWidth(const QString& name) const;
  Edges widths() const;

  // How documents keep a side that is not as the whole border says; none for one that is.
  template <PxBorderSideSkin::Side side>
  PxBorderSideSkin* ownSide() const {
    return differs(*sides_[side]) ? sides_[side].get() : nullptr;
  }
  template <PxBorderSideSkin::Side side>
  void setOwnSide(PxBorderSideSkin* model) {
    if (model) copySide(*model, *sides_[side]);
  }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  static void copySide(const PxBorderSideSkin& model, PxBorderSideSkin& side);
  bool differs(const PxBorderSideSkin& side) const;
  qsizetype decodeGroup(QStringView text);

  std::array<Ref<PxBorderSideSkin>, 4> sides_;
  Ref<PxBackgroundSkin> brush_;
  double width_ = 0;
  int type_ = NONE;
};

}  // namespace sarvik
