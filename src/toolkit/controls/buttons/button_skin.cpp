/*
 * Draws the ground for every button state with one class: the name that the skin is shown under,
 * such as "overSkin", picks colours and thickness, and an unknown name leaves the drawing empty.
 * The layers go from back to front as frame, fill and highlight, each inset from the skin's own
 * size with its corners reduced to match. Colours and alphas come from styles; `emphasized` alone
 * is asked of the parent button.
 */
#include "toolkit/controls/buttons/button_skin.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/button.h"

namespace sarvik {

KV_REGISTER(ButtonSkin, Skin, "");

namespace {

// Top and bottom of the normal fill, then of the one under the pointer, which is the same unless the list
// goes on.
template <class T>
std::array<T, 4> pairs(std::vector<T> list, T otherwise) {
  // Two entries are made sure of before they are read. One colour A gives A above `otherwise` in
  // both halves of the result; A, B, C gives A, B and then C, C under the pointer.
  list.resize(std::max<size_t>(list.size(), 2), otherwise);
  if (list.size() == 2) return {list[0], list[1], list[0], list[1]};
  return {list[0], list[1], list[2], list.size() > 3 ? list[3] : list[2]};
}

}  // namespace

ButtonSkin::Radii ButtonSkin::radii() const {
  const double radius = number("cornerRadius"_n);
  return {radius, radius, radius, radius};
}

void ButtonSkin::measure() {
  // Button::measure() takes this as the least size, so a short label does not make the button
  // smaller.
  constexpr double width = 40, height = 22;
  setMeasured(width, height);
}

void ButtonSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();

  const uint32_t border = color("borderColor"_n), theme = color("themeColor"_n);
  const auto fills = pairs(colors("fillColors"_n), 0xFFFFFFu);
  const auto alphas = pairs(numbers("fillAlphas"_n), 1.0);
  const double frameDarker = number("frameShade"_n, -50), themeDarker = frameDarker / 2;

  const QString state = name();
  if (state == QLatin1String("upSkin")) {
    // Under a parent that is no Button the skin draws the plain look.
    auto* button = dynamic_cast<const Button*>(parent());
    const bool emphasized = button && button->emphasized();
    const double thickness = emphasized ? 2 : 1;
    drawFrame(emphasized ? theme : border, emphasized ? themeDarker : frameDarker, 1, thickness);
    drawFill(thickness, fills[0], fills[1], alphas[0], alphas[1]);
    drawHighlight(thickness);
  } else if (state == QLatin1String("overSkin")) {
    drawFrame(theme, themeDarker, 1, 1);
    drawFill(1, fills[2], fills[3], alphas[2], alphas[3]);
    drawHighlight(1);
  } else if (state == QLatin1String("downSkin") || state == QLatin1String("selectedDownSkin")) {
    // With thickness 0 the frame is a full shape, and the fill, inset by 1 and opaque, leaves one
    // pixel of it in sight. Where fillAlphas apply, the frame has a hole instead, or it would show
    // through the fill.
    drawFrame(theme, themeDarker, 1, 0);
    drawFill(1, brightness(theme, 85), brightness(theme, 60), 1, 1);
    drawHighlight(2);
  } else if (state == QLatin1String("selectedUpSkin") || state == QLatin1String("selectedOverSkin")) {
    drawFrame(theme, themeDarker, 1, 0);
    // The lower colour of the normal fill stands at both ends, so a selected button looks flat.
    drawFill(1, fills[1], fills[1], 1, 1);
  } else if (state == QLatin1String("disabledSkin") || state == QLatin1String("selectedDisabledSkin")) {
    constexpr double paler = 0.15;
    drawFrame(border, frameDarker, 0.5, 1);
    drawFill(1, fills[0], fills[1], alphas[0] - paler, alphas[1] - paler);
  }
}

QRectF ButtonSkin::inner(double inset) const {
  return QRectF(QPointF(), ownSize()).adjusted(inset, inset, -inset, -inset);
}

ButtonSkin::Radii ButtonSkin::innerRadii(double inset) const {
  Radii radii = this->radii();
  // Less the inset, inner corners stay parallel to the outer ones: 4 becomes 3 at an inset of 1,
  // and past 0 they are square.
  for (double& radius : radii) radius = std::max(0.0, radius - inset);
  return radii;
}

// Without a thickness the frame is a whole shape that the fill lies on.
void ButtonSkin::drawFrame(uint32_t color, double darker, double alpha, double thickness) {
  const QRectF hole = thickness > 0 ? inner(thickness) : QRectF();
  drawing().roundRect(inner(0), innerRadii(0), {color, brightness(color, darker)}, {alpha, alpha}, {}, hole,
                      innerRadii(thickness));
}

void ButtonSkin::drawFill(double inset, uint32_t top, uint32_t bottom, double topAlpha, double bottomAlpha) {
  // The gradient keeps the size it has at an inset of 1. In a height of 22 with an inset of 2 it
  // runs from 2 to 22, while the fill ends at 20.
  const QRectF gradient(QPointF(inset, inset), inner(1).size());
  drawing().roundRect(inner(inset), innerRadii(inset), {top, bottom}, {topAlpha, bottomAlpha}, gradient);
}

void ButtonSkin::drawHighlight(double inset) {
  std::vector<double> alphas = numbers("highlightAlphas"_n);
  // Missing alphas become 0, which draws nothing, and further ones are dropped.
  alphas.resize(2);
  auto upperHalf = [this](double inset) {
    const QRectF rect = inner(inset);
    return QRectF(rect.topLeft(), QSizeF(rect.width(), rect.height() / 2));
  };
  const Radii radii = innerRadii(inset);
  // The lower corners stay square because that edge runs straight across the middle of the button.
  drawing().roundRect(upperHalf(inset), {radii[0], radii[1], 0, 0}, {0xFFFFFF, 0xFFFFFF},
                      {alphas[0], alphas[1]}, upperHalf(1));
}

}  // namespace sarvik
