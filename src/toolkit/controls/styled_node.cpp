/*
 * Keeps one chrome node of a host in line with a source value. show() replaces the node when the
 * source differs and otherwise just renames it; place() and preferredSize() treat components and
 * plain nodes differently, since plain nodes are moved but not resized.
 */
#include "toolkit/controls/styled_node.h"

#include "toolkit/images/image_source.h"

namespace sarvik {

// A skin takes over its host's styles, the one that names the skin too: it would wear itself without end.
static bool wearsItself(const Node& host, const Node& skin) {
  // Looks up through chrome only and compares exact classes; the first node that is not chrome
  // ends the search.
  for (const Node* node = &host; node && node->isChrome(); node = node->parent())
    if (&node->classInfo() == &skin.classInfo()) return true;
  return false;
}

void StyledNode::show(Component& host, const Value& source, const QString& name) {
  auto* component = dynamic_cast<Component*>(node_.get());
  if (!same(source_, source)) {
    if (refusesImageSource(host, source)) return show(host, {}, name);
    if (node_) host.removeChrome(node_);
    // Stored before the node is made, so a source that yields none is not tried again at each
    // call.
    source_ = source;
    node_ = makeImageNode(source);
    if (node_ && wearsItself(host, *node_)) node_ = nullptr;
    if (!node_) return;
    node_->setName(name);
    component = dynamic_cast<Component*>(node_.get());
    if (component) component->setStyleName(&host);
    host.addChrome(node_, layer_);
  } else if (node_ && node_->name() != name) {
    node_->setName(name);
    if (component) component->invalidateDisplay();
  }
}

void StyledNode::hostStyleChanged(Component& host, Name style) {
  // Showing an empty source forgets the old one, so the next show() sees a difference even if the
  // same value returns.
  if (style.text().contains(QLatin1String("skin"), Qt::CaseInsensitive)) return show(host, {}, {});
  auto* component = dynamic_cast<Component*>(node_.get());
  if (!component) return;
  component->invalidateSize();
  component->invalidateDisplay();
}

QSizeF StyledNode::preferredSize() const {
  if (!node_) return {0, 0};
  if (auto* component = dynamic_cast<const Component*>(node_.get()))
    return {component->preferredWidth(), component->preferredHeight()};
  const QSizeF size(node_->width(), node_->height());
  // A node without a size of its own is measured by what it has drawn.
  return size.isEmpty() ? node_->drawnBounds().size() : size;
}

void StyledNode::place(const QRectF& rect) const {
  if (!node_) return;
  if (auto* component = dynamic_cast<Component*>(node_.get())) {
    component->setActualSize(rect.width(), rect.height());
    component->move(rect.x(), rect.y());
  } else {
    node_->setX(rect.x());
    node_->setY(rect.y());
  }
}

}  // namespace sarvik
