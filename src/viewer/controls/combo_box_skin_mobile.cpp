/*
 * Draws the combo's face from the skin's own name: the name picks a set of colours and alphas, and
 * each display pass clears the drawing and paints rings, face, divider and arrow anew.
 */
#include "viewer/controls/combo_box_skin_mobile.h"

#include "core/class_builder.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(ComboBoxSkinMobile, Skin, "");

namespace {

struct ComboLook {
  double ringAlpha;
  uint32_t faceColor;
  std::array<double, 2> faceAlphas;
  uint32_t arrowColor;
};

// The look depends on the state alone: "editableOverSkin" and "overSkin" both come to "overskin".
// A name that matches none gets the resting look.
ComboLook comboLookOf(const QString& skinName) {
  const QString state = skinName.toLower().remove("editable");
  if (state == u"overskin") return {0.1, 0xFFFFFF, {0.15, 0.05}, 0xFFFFFF};
  if (state == u"downskin") return {0.15, 0xFFFFFF, {0.05, 0}, 0xCCCCCC};
  if (state == u"disabledskin") return {0.05, 0, {0.3, 0.3}, 0};
  return {0.1, 0xFFFFFF, {0.08, 0.03}, 0x808080};
}

}  // namespace

void ComboBoxSkinMobile::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  constexpr uint32_t white = 0xFFFFFF;
  const ComboLook look = comboLookOf(name());
  const bool isEditable = name().contains(u"editable");
  const double w = size.width(), h = size.height();
  // The editable one is open towards its text field.
  auto inset = [&](double by) {
    // For by = 1 or 2 the left edge stays at 0, so the two outer rings have no left side.
    return QRectF(0, 0, w, h).adjusted(isEditable ? std::max(0.0, by - 2) : by, by, -by, -by);
  };
  auto fill = [&](const QRectF& area, uint32_t color, std::array<double, 2> alphas, const QRectF& hole = {}) {
    drawing().roundRect(area, {0, 0, 0, 0}, {color, color}, alphas, {}, hole);
  };

  drawing().clear();
  fill(inset(0), white, {look.ringAlpha, look.ringAlpha}, inset(1));
  fill(inset(1), 0, {0.6, 0.6}, inset(2));
  fill(inset(2), look.faceColor, look.faceAlphas);
  fill(inset(2), white, {0.08, 0.03}, inset(3));
  if (!isEditable) fill({w - h + 1, 4, 1, h - 8}, white, {0.15, 0.05});
  const double x = std::floor(isEditable ? (w - 8) / 2 : w - h + (h - 5) / 2), y = std::floor(h / 2) - 2;
  // Rows of 7, 5, 3 and 1 pixels, each one further in, make an arrow that points down.
  for (int row = 0; row < 4; ++row) drawing().fillRect({x + row, y + row, 7.0 - 2 * row, 1}, look.arrowColor);
}

}  // namespace sarvik
