#include "toolkit/controls/accordion/accordion_header.h"

#include "core/class_info.h"
#include "toolkit/painting/contrast.h"

namespace sarvik {

KV_REGISTER(AccordionHeader, PositionedTab, "")
    .style("skin", StyleType::Class, AccordionHeaderSkin::staticClass())
    .style("headerColor", StyleType::Color)
    .style("textAlign", StyleType::Text, "left");
KV_REGISTER(AccordionHeaderSkin, Skin, "");

namespace {
constexpr double chevronRoom = 34;

// Dashboards name only the colour of the text: light text gets a dark header.
uint32_t fillOf(const Component& header) {
  constexpr uint32_t light = 0xEEF1F2, dark = 0x36414B;
  if (!header.getStyle("headerColor"_n).isNone()) return header.color("headerColor"_n);
  return isLight(header.color("color"_n)) ? dark : light;
}

}  // namespace

// The usual colours of an open or touched header are meant for a light ground.
uint32_t AccordionHeader::labelColor() const {
  const uint32_t usual = PositionedTab::labelColor();
  return enabled() && !isLight(usual) && !isLight(fillOf(*this)) ? color("color"_n) : usual;
}

// A header that takes its styles from the accordion has that one's paddings, which are meant for the pages.
Edges AccordionHeader::paddings() const {
  return {chevronRoom, 10, 12, 10};
}

void AccordionHeaderSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const QString state = name().toLower();
  const bool isOpen = state.startsWith(u"selected");
  const uint32_t theme = color("themeColor"_n);

  uint32_t fill = fillOf(*this);
  const double overLighter = isLight(fill) ? 60 : 10, downLighter = isLight(fill) ? 80 : -50;
  if (state.startsWith(u"over")) fill = brightness(fill, overLighter);
  if (state.startsWith(u"down")) fill = brightness(theme, downLighter);
  drawing().clear();
  drawing().fillRect({QPointF(), size}, fill);
  drawing().fillRect({0, size.height() - 1, size.width(), 1}, color("borderColor"_n), 0.6);
  if (isOpen) drawing().fillRect({0, 0, 3, size.height()}, theme);

  constexpr double depth = 2, half = 4;
  const QPointF middle(chevronRoom / 2 + 1, std::round(size.height() / 2));
  const auto point = [&](double along, double across) {
    return middle + (isOpen ? QPointF(across, along) : QPointF(along, across));
  };
  drawing().lineStyle(1.5, isOpen ? theme : color("color"_n), state.contains(u"disabled") ? 0.4 : 1);
  drawing().polyline({point(-depth, -half), point(depth, 0), point(-depth, half)});
  drawing().noLine();
}

}  // namespace sarvik
