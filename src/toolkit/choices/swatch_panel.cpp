/*
 * Lays out swatches in rows of nine, with an optional lower row for a preview and a field of hex
 * digits. Measuring, painting and hit testing share swatchRect(), so they agree on the grid. A tap
 * or an entry goes through setSelectedColor() and then sends "change", while a call to
 * setSelectedColor() from outside sends nothing.
 */
#include "toolkit/choices/swatch_panel.h"

#include "core/class_info.h"
#include "toolkit/design/design.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(SwatchPanel, Component, "").event("change");

namespace {

constexpr int swatchColumns = 9;
constexpr double swatchMargin = 6;

// A row of greys, then nine hues from light to dark.
std::vector<uint32_t> standardColors() {
  std::vector<uint32_t> colors = {0x000000, 0x333333, 0x555555, 0x777777, 0x999999,
                                  0xBBBBBB, 0xDDDDDD, 0xEEEEEE, 0xFFFFFF};
  // The shade is the outer loop, so each row holds one shade of all nine hues: 9 + 5 * 9 = 54
  // colours in six rows.
  for (const double shade : {75, 40, 0, -25, -50})
    for (const uint32_t hue :
         {0xE53935, 0xFB8C00, 0xFDD835, 0x7CB342, 0x2E9E5B, 0x00ACC1, 0x1E88E5, 0x5E45C1, 0xD81B60})
      colors.push_back(brightness(hue, shade));
  return colors;
}

}  // namespace

SwatchPanel::SwatchPanel()
    : colors_(standardColors()),
      digits_(make<TextInput>()),
      side_(Stage::instance().isPointerAFinger() ? 36 : 24) {
  digits_->setMaxChars(6);
  digits_->setRestrict(QStringLiteral("0-9a-fA-F"));
  digits_->setStyle("color"_n, Design::ink);
  digits_->setStyle("cornerRadius"_n, 3);
  digits_->addEventListener("enter"_n, {this, &SwatchPanel::entered});
  addChrome(digits_);
  addEventListener("click"_n, {this, &SwatchPanel::clicked});
}

void SwatchPanel::setSelectedColor(uint32_t color) {
  color_ = color;
  digits_->setText(toColor(color).name().mid(1).toUpper());
  invalidateDisplay();
}

void SwatchPanel::setColors(std::vector<uint32_t> colors) {
  colors_ = std::move(colors);
  invalidateLayout();
}

void SwatchPanel::setShowTextField(bool shown) {
  digits_->setVisible(shown);
  invalidateLayout();
}

// With a side of 24, index 10 is row 1, column 1, and starts at 6 + 24 = 30 both ways.
QRectF SwatchPanel::swatchRect(int index) const {
  const int row = index / swatchColumns;
  return {swatchMargin + index % swatchColumns * side_, swatchMargin + row * side_, side_, side_};
}

void SwatchPanel::measure() {
  // An empty list still measures as one row, since the index is kept from falling below 0.
  const double swatches = swatchRect(std::max(0, int(colors_.size()) - 1)).bottom();
  setMeasured(swatchColumns * side_ + 2 * swatchMargin,
              swatches + swatchMargin + (digits_->visible() ? side_ + swatchMargin : 0));
}

void SwatchPanel::updateDisplay(QSizeF size) {
  auto box = [this](const QRectF& rect, uint32_t fill, uint32_t line, double lineWidth, double lineAlpha) {
    drawing().lineStyle(lineWidth, line, lineAlpha);
    drawing().beginFill(fill);
    drawing().roundRect(rect, 3);
    drawing().endFill();
    drawing().noLine();
  };
  const QRectF area(QPointF(), size);
  drawing().clear();
  drawing().shadow(area, 3);
  box(area.adjusted(0.5, 0.5, -0.5, -0.5), Design::surface, Design::hairline, 1, 1);
  for (int index = 0; index < int(colors_.size()); ++index) {
    // This box fills the whole cell, so it shows as a frame around the smaller swatch drawn over
    // it.
    if (colors_[index] == color_) box(swatchRect(index), Design::surface, Design::accent, 2, 1);
    box(swatchRect(index).adjusted(2.5, 2.5, -2.5, -2.5), colors_[index], 0, 1, 0.12);
  }
  if (!digits_->visible()) return;
  const double top = size.height() - swatchMargin - side_ + 2, left = swatchMargin + 2 * side_ + 2;
  box({swatchMargin + 2.5, top + 0.5, 2 * side_ - 5, side_ - 5}, color_, 0, 1, 0.12);
  digits_->setActualSize(size.width() - left - swatchMargin - 2, side_ - 4);
  digits_->move(left, top);
}

void SwatchPanel::clicked(PointerEvent& event) {
  for (int index = 0; index < int(colors_.size()); ++index) {
    // Whole cells count, including the gaps between the drawn swatches. On a shared edge the lower
    // index wins.
    if (!swatchRect(index).contains(globalToLocal(event.stagePoint))) continue;
    setSelectedColor(colors_[index]);
    return dispatch("change"_n);
  }
}

void SwatchPanel::entered() {
  // Empty digits would parse as 0 and select black. Short ones are read as a plain number: "FF"
  // gives 0x0000FF.
  if (digits_->text().isEmpty()) return;
  setSelectedColor(digits_->text().toUInt(nullptr, 16));
  dispatch("change"_n);
}

}  // namespace sarvik
