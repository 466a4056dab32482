/*
 * Draws the ground and the mark of a tab according to the name the skin goes by. Names that begin
 * with "selected" get the underline, while the shades go to exactly "downSkin" and "overSkin", so
 * a selected tab stays unshaded.
 */
#include "docking/looks/dock_tab_skin.h"

#include "core/class_info.h"
#include "docking/looks/dock_colors.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(DockTabSkin, Skin, "net.pranto.mx.dockable");

static const BuiltInStyles dockTabStyles(".DockTab", {{"skin", DockTabSkin::staticClass()},
                                                      {"color", DockColors::quiet},
                                                      {"textRollOverColor", DockColors::title},
                                                      {"textSelectedColor", DockColors::title}});

void DockTabSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const QRectF area(QPointF(), size);
  const bool isSelected = name().startsWith(QLatin1String("selected"));
  const double shade = name() == QLatin1String("downSkin")   ? 0.14
                       : name() == QLatin1String("overSkin") ? 0.07
                                                             : 0;
  drawing().clear();
  drawing().fillRect(area, DockColors::quiet, shade);
  if (!isSelected) return;
  constexpr double mark = 3, inset = 6;
  drawing().beginFill(color("themeColor"_n));
  // On a tab of 100 by 24 the mark runs from 6 to 94 across and from 21 to 24 down.
  drawing().roundRect({inset, size.height() - mark, size.width() - 2 * inset, mark},
                      {mark / 2, mark / 2, 0, 0});
  drawing().endFill();
}

}  // namespace sarvik
