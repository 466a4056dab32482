/*
 * Puts two named widgets into a divided box, which is the pane's content. They go there as soon as
 * they are added and do not wait for the commit, which only passes orientation and divider width
 * on to the box. Whether the divider can be dragged is asked of the pane when the box needs to
 * know.
 */
#include "px/panes/nesting/px_split_pane.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/px_known_words.h"
#include "toolkit/controls/containers/divided_box.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(PxSplitPane, PxNestingPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxSplitPane")
    .feature(knownOrientations())
    .feature(PxElement{"SplitPane"})
    .include(holdsWidgets);

namespace {

class SplitBox : public DividedBox {
 public:
  SplitBox() : DividedBox(PxOrientation::ORIENTATION_HORIZONTAL) {}
  bool isDraggable() const override {
    // Reading the switch from the parent spares copying it at each change. Under any other parent
    // the divider stays fixed.
    const auto* pane = dynamic_cast<const PxSplitPane*>(parent());
    return pane && pane->moveableDivider();
  }
};

struct DividerWidthSetter : SimplePropertySetter {
  DividerWidthSetter() : SimplePropertySetter("dividerWidth"_n) {}
};

}  // namespace

PxSplitPane::PxSplitPane() {
  setBackgroundEnabled(false);
  setBorderEnabled(false);
  addContent(make<SplitBox>());
}

void PxSplitPane::registerSetters() {
  // Both spellings of the attribute end up in dividerWidth, since the setter names that property
  // itself.
  SetterRegistrator(*this)
      .registerSetter<DividerWidthSetter>({"deviderWidth", "dividerWidth"})
      .registerSetter<BooleanPropertySetter>({"moveableDivider", "continuousLayout"})
      .registerSetter<SimplePropertySetter>({"dividerPosition", "orientation"});
}

Node* PxSplitPane::addChildAt(Node* child, int) {
  // The reference keeps the child alive if it is itself the widget removed below.
  const Ref<Node> kept = child;
  const bool isFirst = child->name() == u"widget1";
  if (!isFirst && child->name() != u"widget2") return child;
  // A widget of the same name is replaced, so the box holds at most one of each.
  content()->removeChild(content()->getChildByName(child->name()));
  // The index asked for is ignored: "widget1" goes to the front and "widget2" to the end, which
  // gives the right order whichever is added first.
  return content()->addCheckedChild(child, isFirst ? 0 : content()->numChildren());
}

void PxSplitPane::commitProperties() {
  PxNestingPane::commitProperties();
  constexpr double leastGap = 10;  // room for a finger
  auto& box = static_cast<DividedBox&>(*content());
  // Any text other than the vertical orientation counts as horizontal.
  box.setDirection(orientation_ == PxOrientation::ORIENTATION_VERTICAL
                       ? orientation_
                       : PxOrientation::ORIENTATION_HORIZONTAL);
  // A negative width becomes 0. The divider is drawn at this width while the gap stays at least
  // 10: a width of 6 gives 6 and 10, a width of 20 gives 20 for both.
  const double width = std::max(0.0, lengthOrZero(dividerWidth_));
  for (Name style : {"dividerThickness"_n, "dividerAffordance"_n}) box.setStyle(style, width);
  for (Name style : {"horizontalGap"_n, "verticalGap"_n}) box.setStyle(style, std::max(width, leastGap));
}

}  // namespace sarvik
