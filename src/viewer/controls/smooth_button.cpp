/*
 * Extends the plain button with smoothed bitmaps, an icon scaled to the button's height and
 * filters on the label. Bitmaps are smoothed at construction and on each "added" event. Icon and
 * filters are applied at each display pass, the icon before Button lays out its parts and the
 * filters after.
 */
#include "viewer/controls/smooth_button.h"

#include "core/class_builder.h"
#include "core/list.h"
#include "toolkit/design/design.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/images/bitmap.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

KV_REGISTER(SmoothButton, Button, "");

static void smoothBitmapsOf(const Component& component) {
  const Node::Children& children = component.children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (Node* child : *list)
      if (auto* bitmap = dynamic_cast<Bitmap*>(child)) bitmap->setSmoothing(true);
}

void SmoothButton::smoothChildBitmaps(Component& component) {
  smoothBitmapsOf(component);
  component.addEventListener("added"_n,
                             Listener(&component, [&component](Event&) { smoothBitmapsOf(component); }));
}

// Goes through the default constructor, which sets up the smoothing.
SmoothButton::SmoothButton(const QString& label, const QString& styleName) : SmoothButton() {
  setFitIcon(false);
  setLabel(label);
  setStyleName(styleName);
  setMinHeight(Design::fingerSize);
}

void SmoothButton::shadeLabel() {
  const auto shadow = make<DropShadowFilter>();
  shadow->setDistance(1);
  shadow->setAngle(90);
  shadow->setAlpha(0.3);
  shadow->setBlurX(2);
  shadow->setBlurY(2);
  setTextFilters(make<List>(Arguments{shadow}));
}

void SmoothButton::updateDisplay(QSizeF size) {
  // A height of 40 with paddings of 4 leaves 40 - 8 - 8 = 24; a button smaller than its paddings
  // gives 0, not a negative height.
  if (fitIcon()) fitIconTo(std::max(0.0, size.height() - 2 * paddings().top - 2 * paddings().bottom));
  Button::updateDisplay(size);
  if (textField()) textField()->setFilterList(textFilters());
}

void SmoothButton::fitIconTo(double height) {
  Node* icon = iconNode();
  if (!icon) return;
  const auto* component = dynamic_cast<const Component*>(icon);
  const bool isMeasured = component && component->measuredHeight() > 0;
  // At a height of 24, a measured icon of 32 by 16 has ratio 2 and becomes 48 by 24.
  const double ratio =
      isMeasured ? component->measuredWidth() / component->measuredHeight() : icon->width() / icon->height();
  // An icon without height gives infinity or NaN here and keeps its size.
  if (!std::isfinite(ratio)) return;
  icon->setWidth(height * ratio);
  icon->setHeight(height);
}

}  // namespace sarvik
