/*
 * Draws groups of figures anew, once per display pass however many items have changed. A change
 * marks its group as stale and asks the parent for a pass, in which the surface lets each stale
 * group draw its items in order.
 */
#include "toolkit/vector/surface.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(GeometryGroup, Node, "");
KV_REGISTER(Surface, Component, "");

void GeometryGroup::addItem(const Ref<GeometryItem>& item) {
  items_.push_back(item);
  item->addEventListener("propertyChange"_n, {this, &GeometryGroup::itemChanged});
  itemChanged();
}

void GeometryGroup::erase() {
  items_.clear();
  drawing().clear();
}

void GeometryGroup::itemChanged() {
  isStale_ = true;
  if (parent()) parent()->invalidateDisplay();
}

void GeometryGroup::redraw() {
  // Cleared before the items draw, so that a change reported during drawing leaves the group stale
  // for another pass.
  if (!std::exchange(isStale_, false)) return;
  drawing().clear();
  for (const Ref<GeometryItem>& item : items_) item->draw(*this);
}

void Surface::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  for (const Ref<Node>& child : children_.above)
    if (auto* group = dynamic_cast<GeometryGroup*>(child.get())) group->redraw();
}

}  // namespace sarvik
