#pragma once

#include "px/brushes/px_background_skin.h"

namespace sarvik {

// What a whole border and each of its sides have.
class IBorderSkinProperties {
 public:
  enum Type : int { NONE, SOLID, DOTTED, DASHED, GROOVE, RIDGE, INSET, OUTSET };

  virtual ~IBorderSkinProperties() = default;
  virtual int borderType() const = 0;
  virtual void setBorderType(int type) = 0;
  virtual double borderWidth() const = 0;
  virtual void setBorderWidth(double width) = 0;
  virtual PxBackgroundSkin* brush() const = 0;
  virtual void setBrush(const Ref<PxBackgroundSkin>& brush) = 0;
};

// Draws the side of a border that its name says; it is as large as the whole border. The types without a
// strip have colours of their own, and put their own width in place of the given one in the next commit.
class PxBorderSideSkin : public Component, public IBorderSkinProperties {
  KV_OBJECT(PxBorderSideSkin)

 public:
  enum Side : uint8_t { Left, Right, Top, Bottom };
  static constexpr std::array<QLatin1String, 4> names = {
      QLatin1String("leftBorder"), QLatin1String("rightBorder"), QLatin1String("topBorder"),
      QLatin1String("bottomBorder")};
  static constexpr uint32_t controlShadow = 0x666666;
  static constexpr uint32_t controlHighlight = 0xFFFFFF;

  int borderType() const override { return type_; }
  void setBorderType(int type) override;
  double borderWidth() const override { return width_; }
  void setBorderWidth(double width) override;
  PxBackgroundSkin* brush() const override { return brush_; }
  void setBrush(const Ref<PxBackgroundSkin>& brush) override;
  bool hasStrip() const { return type_ >= SOLID && type_ <= DASHED; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  Side side() const;
  void commitType();
  void brushChanged();
  QRectF beginStrip(const QRectF& strip, bool upright);
  void drawStrip(QSizeF size);
  void drawRelief(QSizeF size);

  Ref<PxBackgroundSkin> brush_;
  double width_ = 0;
  int type_ = NONE;
  bool typeChanged_ = false;
  bool brushChanged_ = false;
  bool stripIsPainted_ = false;  // a strip takes only a brush that is given while it is there
};

}  // namespace sarvik
