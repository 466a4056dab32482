/*
 * Measures, divides and places rectangles for docking, and moves components and their styles about
 * in the tree. Rectangles go through global coordinates, so objects under different parents can be
 * compared. Constraint styles pass through giveStyle(), which also handles absent values, while
 * the looks of a panel pass through copyGiven().
 */
#include "docking/geometry/dock_helper.h"

#include "docking/panels/closable_panel.h"
#include "toolkit/application.h"
#include "toolkit/layout/constraint_styles.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

// What a document has said cannot be cleared, only hidden by null.
void giveStyle(Component& component, Name name, const Value& value) {
  if (!value.isNone()) return component.setStyle(name, value);
  component.clearStyle(name);
  if (!component.getStyle(name).isNone()) component.setStyle(name, nullptr);
}

void copyGiven(ClosablePanel& target, const ClosablePanel& source, std::initializer_list<Name> names) {
  // Styles that the source was not given itself are skipped, and the target keeps what it has.
  for (const Name name : names)
    if (const Value* given = source.styles().given(name)) target.setStyle(name, *given);
}

double centeredWithin(double start, double end, double size, double room) {
  constexpr double margin = 30;
  // A docked range of 0 to 200 and a size of 300 in a room of 1000 give -50, which the margin
  // lifts to 30; at the far end 670 is the limit. Where both margins do not fit, the far one wins.
  const double centered = std::floor(std::trunc(start + end - size) / 2);
  return std::min(std::max(centered, margin), room - size - margin);
}

}  // namespace

QRectF DockHelper::getRect(const Node& object, const Node& space) {
  const auto inSpace = [&](QPointF point) { return space.globalToLocal(object.localToGlobal(point)); };
  // A scale of 0 would divide by zero below; such an object has a corner but no extent.
  if (object.scaleX() == 0 || object.scaleY() == 0) return {inSpace({}), QSizeF(0, 0)};
  // Dividing by the scale gives the extent in the object's own coordinates, which localToGlobal()
  // expects. A mirrored object can yield a negative size.
  return {inSpace({}), inSpace({object.width() / object.scaleX(), object.height() / object.scaleY()})};
}

QRectF DockHelper::partAt(const QRectF& area, DockPosition position) {
  // In an area from 0 to 400, Left is 0 to 100, Right 300 to 400 and Middle 100 to 300.
  const double across = area.width() / 4, down = area.height() / 4;
  switch (position) {
    case DockPosition::Left:
      return area.adjusted(0, 0, -3 * across, 0);
    case DockPosition::Top:
      return area.adjusted(0, 0, 0, -3 * down);
    case DockPosition::Right:
      return area.adjusted(3 * across, 0, 0, 0);
    case DockPosition::Bottom:
      return area.adjusted(0, 3 * down, 0, 0);
    case DockPosition::Middle:
      return area.adjusted(across, down, -across, -down);
    case DockPosition::Whole:
      break;
  }
  return area;
}

QRectF DockHelper::improvePopupRect(QRectF docked, QSizeF container) {
  if (docked.width() > container.width()) docked = {0, docked.y(), container.width(), docked.height()};
  if (docked.height() > container.height()) docked = {docked.x(), 0, docked.width(), container.height()};
  const double room = container.width() * container.height(), area = docked.width() * docked.height();
  if (!(room > 0)) return docked;
  // Two thirds of the docked area plus a sixtieth of the room, held between a thirtieth and a
  // quarter of the room. A panel of 500 by 600 in 1000 by 600 comes to 210000, is cut to 150000
  // and floats at about 354 by 424.
  const double wanted = std::clamp((2 * area + room / 20) / 3, room / 30, room / 4);
  // This limit keeps the long side to about 2.07 times the short one, as 1.44 squared is 2.07.
  const double longest = std::sqrt(wanted) * 1.44;
  const double longSide =
      area > 0 ? std::min(std::max(docked.width(), docked.height()) * std::sqrt(wanted / area), longest)
               : longest;
  const QSizeF lying(longSide, wanted / longSide);
  const QSizeF size = docked.width() > docked.height() ? lying : lying.transposed();
  return {QPointF(centeredWithin(docked.left(), docked.right(), size.width(), container.width()),
                  centeredWithin(docked.top(), docked.bottom(), size.height(), container.height())),
          size};
}

void DockHelper::showMenu(Menu& menu, QPointF point) {
  menu.prepare();
  const QRectF room = getRect(Application::instance(), Stage::instance());
  if (point.y() + menu.preferredHeight() > room.bottom()) point.ry() -= menu.height();
  if (point.x() + menu.preferredWidth() > room.right()) point.rx() -= menu.width();
  menu.show(point.x(), point.y());
}

Container* DockHelper::containerOf(const Node& node) {
  return node.isChrome() ? nullptr : dynamic_cast<Container*>(node.parent());
}

void DockHelper::removeFromParent(Node& node) {
  if (const Ref<Container> parent = containerOf(node)) parent->removeChild(&node);
}

void DockHelper::replace(Component& old, Component& replacement) {
  const Ref<Container> parent = containerOf(old);
  if (!parent) return;
  replacement.move(old.x(), old.y());
  replacement.setHeight(old.height());
  replacement.setWidth(old.width());
  replacement.setPercentHeight(old.percentHeight());
  replacement.setPercentWidth(old.percentWidth());
  for (const Name name : constraintStyles()) giveStyle(replacement, name, old.getStyle(name));
  // The new one goes in while the old one still has an index to ask for; after removal the place
  // would be lost.
  parent->addChildAt(&replacement, parent->getChildIndex(&old));
  parent->removeChild(&old);
}

void DockHelper::clearConstraints(Component& component) {
  for (const Name name : constraintStyles()) giveStyle(component, name, {});
}

void DockHelper::copyStyles(ClosablePanel& target, const ClosablePanel& source) {
  target.setFrameless(source.frameless());
  copyGiven(target, source, {"borderStyle"_n, "backgroundColor"_n, "backgroundAlpha"_n});
  copyTextStyles(target, source);
}

void DockHelper::copyTextStyles(ClosablePanel& target, const ClosablePanel& source) {
  copyGiven(target, source,
            {"headerHeight"_n, "headerColors"_n, "fontSize"_n, "fontFamily"_n, "fontWeight"_n, "color"_n});
}

}  // namespace sarvik
