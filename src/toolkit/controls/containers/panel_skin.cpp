/*
 * Paints a panel's frame, then its ground, then the header and footer bands, and last an even line
 * over the frame. The header height comes from the parent panel and the footer height from its
 * control bar, so the skin must be invalidated when either changes. Under a parent that is no
 * panel, both are 0 and no band is drawn.
 */
#include "toolkit/controls/containers/panel_skin.h"

#include "core/class_info.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/panel.h"

namespace sarvik {

KV_REGISTER(PanelSkin, Border, "");

Edges PanelSkin::metrics() const {
  const double line = frameThickness(*this);
  // Without a frame, thicknesses set for single sides have no effect. With one, its thickness
  // stands in for sides that have none of their own.
  if (line == 0) return {};
  return {number("borderThicknessLeft"_n, line), number("borderThicknessTop"_n, line),
          number("borderThicknessRight"_n, line), number("borderThicknessBottom"_n, line)};
}

void PanelSkin::drawGround(const QRectF& area) {
  const Edges line = metrics();
  const QRectF inner = area.adjusted(line.left, line.top, -line.right, -line.bottom);
  // The inner corner follows the outer one: a radius of 4 within a line of 1 leaves 3, and a line
  // of 6 leaves a square corner. The left side speaks for all four.
  const double outerRadius = number("cornerRadius"_n), radius = std::max(0.0, outerRadius - line.left);
  const uint32_t border = color("borderColor"_n);
  if (inner != area) {
    // An opaque ground lies on a whole shape: edges that only meet would let the background shine through.
    const bool isOpaque = number("borderAlpha"_n, 1) == 1 && number("backgroundAlpha"_n, 1) == 1;
    const double alpha = number("borderAlpha"_n, 1);
    // Where frame or ground is translucent, the inner area is left out as a hole, or the border
    // colour would show through the ground.
    drawing().roundRect(area, {outerRadius, outerRadius, outerRadius, outerRadius}, {border, border},
                        {alpha, alpha}, {}, isOpaque ? QRectF() : inner, {radius, radius, radius, radius});
  }

  auto* panel = dynamic_cast<const Panel*>(parent());
  const ControlBar* bar = panel ? panel->controlBar() : nullptr;
  const double header = panel ? panel->headerHeight() : 0, footer = bar ? bar->height() : 0;
  const QRectF body = inner.adjusted(0, header, 0, -footer);
  // The body rounds only those corners that no band covers; header and footer round the others.
  const double top = header > 0 ? 0 : radius, bottom = footer > 0 ? 0 : radius;
  if (!getStyle("backgroundColor"_n).isNone()) {
    const uint32_t ground = color("backgroundColor"_n);
    const double alpha = number("backgroundAlpha"_n, 1);
    drawing().roundRect(body, {top, top, bottom, bottom}, {ground, ground}, {alpha, alpha});
  }
  // Runs from the first colour to the last, ignoring those between, and adds a line one pixel high
  // at `edge` to part the band from the body.
  auto drawBand = [&](Name style, const QRectF& band, double top, double bottom, double edge) {
    const std::vector<uint32_t> colors = this->colors(style);
    if (colors.empty() || band.isEmpty()) return;
    drawing().roundRect(band, {top, top, bottom, bottom}, {colors.front(), colors.back()}, {1, 1});
    drawing().fillRect({band.left(), edge, band.width(), 1}, border);
  };
  // With the inner area starting at 1 and a header of 30, the body starts at 31 and the line fills
  // the row from 30 to 31, within the header. The footer's line is likewise its own first row.
  drawBand("headerColors"_n, {inner.topLeft(), QSizeF(inner.width(), header)}, radius, 0, body.top() - 1);
  drawBand("footerColors"_n, {body.bottomLeft(), QSizeF(inner.width(), footer)}, 0, radius, body.bottom());

  // Outer and inner edge each stand on whole pixels, which can leave one side thinner; a line is even.
  const bool isEven = line.left == line.top && line.left == line.right && line.left == line.bottom;
  // One pen cannot draw sides of different thickness, and a second coat on a translucent frame
  // would make it denser.
  if (!isEven || line.left <= 0 || number("borderAlpha"_n, 1) != 1) return;
  // A stroke is centred on its path: a line of 3 drawn 1.5 inside the edge covers exactly 0 to 3.
  const double half = line.left / 2;
  drawing().lineStyle({.width = line.left, .color = border, .joints = QStringLiteral("miter")});
  drawing().roundRect(area.adjusted(half, half, -half, -half), outerRadius - half);
  drawing().noLine();
}

}  // namespace sarvik
