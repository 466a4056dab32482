/*
 * Gives the small buttons of a panel a sign drawn in lines, and a ground while they are pressed or
 * under the pointer. The style name of a button picks its sign from the table of built-in styles,
 * and the skin reads that style when it draws. Pointer area and ground both reach beyond the
 * button, by different amounts.
 */
#include "docking/looks/tool_button.h"

#include "core/class_info.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(ToolButton, Button, "net.pranto.mx.dockable")
    .style("skin", StyleType::Class, ToolButtonSkin::staticClass())
    .style("sign", StyleType::Text);
KV_REGISTER(ToolButtonSkin, Skin, "net.pranto.mx.dockable");

static const BuiltInStyles toolSigns[] = {
    {".DockCloseButton", {{"sign", "close"}}},       {".DockCollapseButton", {{"sign", "collapse"}}},
    {".DockExpandButton", {{"sign", "expand"}}},     {".DockFloatButton", {{"sign", "float"}}},
    {".DockMaximizeButton", {{"sign", "maximize"}}}, {".DockMenuButton", {{"sign", "menu"}}},
    {".DockRestoreButton", {{"sign", "restore"}}},
};

ToolButton::ToolButton() {
  setWidth(side);
  setHeight(side);
  setTabEnabled(false);
}

bool ToolButton::containsPoint(QPointF local) const {
  // A button of 16 by 16 takes the pointer from -8 to 24 in both directions.
  return QRectF(QPointF(), ownSize()).adjusted(-reach, -reach, reach, reach).contains(local);
}

void ToolButtonSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  const bool isDown = name() == QLatin1String("downSkin");
  if (isDown || name() == QLatin1String("overSkin")) {
    constexpr double spread = 4;
    drawing().beginFill(color("color"_n), isDown ? 0.28 : 0.14);
    // On a button 16 wide the ground runs from -4 to 20, which is less than the pointer area.
    drawing().roundRect(QRectF(QPointF(), size).adjusted(-spread, -spread, spread, spread), 5);
    drawing().endFill();
  }
  drawing().lineStyle(1.5, color("color"_n));
  drawSign(text("sign"_n));
  drawing().noLine();
}

void ToolButtonSkin::drawSign(const QString& sign) {
  using Line = std::vector<QPointF>;
  // The points are meant for a square of 16 and are not scaled with the skin. A closed shape
  // repeats its first point at the end.
  static const QHash<QString, std::vector<Line>> signs = {
      {"close", {{{3.5, 3.5}, {12.5, 12.5}}, {{12.5, 3.5}, {3.5, 12.5}}}},
      {"collapse", {{{3, 8}, {13, 8}}}},
      {"expand", {{{3, 8}, {13, 8}}, {{8, 3}, {8, 13}}}},
      {"float",
       {{{6, 3}, {3, 3}, {3, 13}, {13, 13}, {13, 10}}, {{9, 3}, {13, 3}, {13, 7}}, {{13, 3}, {8, 8}}}},
      {"maximize", {{{3, 3}, {13, 3}, {13, 13}, {3, 13}, {3, 3}}}},
      {"menu", {{{3, 4}, {13, 4}}, {{3, 8}, {13, 8}}, {{3, 12}, {13, 12}}}},
      {"restore", {{{2, 6}, {10, 6}, {10, 14}, {2, 14}, {2, 6}}, {{6, 2}, {14, 2}, {14, 10}}}},
  };
  // An unknown sign gives an empty list, so nothing is drawn.
  for (const Line& line : signs.value(sign)) drawing().polyline(line);
}

}  // namespace sarvik
