#include "toolkit/container.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"
#include "toolkit/controls/scroll_bar.h"

namespace sarvik {

KV_REGISTER(Container, Component, "")
    .property("label", &Container::label, &Container::setLabel)
    .property("icon", &Container::icon, &Container::setIcon)
    .property("data", &Container::data, &Container::setData)
    .changes("dataChange")
    .property("creationPolicy", &Container::creationPolicy, &Container::setCreationPolicy)
    .property("childDescriptors", &Container::childDescriptors, &Container::setChildDescriptors)
    .property("numChildren", &Container::numChildren)
    .changes("childrenChanged")
    .property("autoLayout", &Container::autoLayout, &Container::setAutoLayout)
    .property("clipContent", &Container::clipContent, &Container::setClipContent)
    .property("horizontalScrollPolicy", &Container::horizontalScrollPolicy,
              &Container::setHorizontalScrollPolicy)
    .property("verticalScrollPolicy", &Container::verticalScrollPolicy, &Container::setVerticalScrollPolicy)
    .property("horizontalScrollPosition", &Container::horizontalScrollPosition,
              &Container::setHorizontalScrollPosition)
    .property("verticalScrollPosition", &Container::verticalScrollPosition,
              &Container::setVerticalScrollPosition)
    .property("maxHorizontalScrollPosition", &Container::maxHorizontalScrollPosition)
    .changes("maxHorizontalScrollPositionChanged")
    .property("maxVerticalScrollPosition", &Container::maxVerticalScrollPosition)
    .changes("maxVerticalScrollPositionChanged")
    .method("addChild", &Container::addChild)
    .method("addChildAt", &Container::addChildAt)
    .method("removeChild", &Container::removeChild)
    .method("removeChildAt", &Container::removeChildAt)
    .method("removeAllChildren", &Container::removeAllChildren)
    .method("getChildAt", &Container::getChildAt)
    .method("getChildByName", &Container::getChildByName)
    .method("getChildIndex", &Container::getChildIndex)
    .style("borderSkin", "Class", Border::staticClass())
    .style("borderStyle", "String", "none")
    .style("borderThickness", "Number", 1)
    .style("borderAlpha", "Number", 1)
    .style("cornerRadius", "Number", 0)
    .style("backgroundColor", "uint")
    .style("backgroundAlpha", "Number", 1)
    .style("backgroundImage", "Object")
    .style("dropShadowEnabled", "Boolean", false)
    .style("paddingLeft", "Number", 0)
    .style("paddingRight", "Number", 0)
    .style("paddingTop", "Number", 0)
    .style("paddingBottom", "Number", 0)
    .event("childAdd")
    .event("childRemove")
    .event("childrenChanged")
    .event("scroll")
    .event("dataChange");

Container::Container() : layout_(std::make_unique<AbsoluteLayout>()) {}

// --- children ---

std::vector<Node*> Container::getChildren() const {
  return {children_.content.begin(), children_.content.end()};
}

Node* Container::getChildAt(int index) const {
  return index >= 0 && index < numChildren() ? children_.content[index].get() : nullptr;
}

Node* Container::getChildByName(const QString& name) const {
  for (const Ref<Node>& child : children_.content)
    if (child->name() == name) return child;
  return nullptr;
}

int Container::getChildIndex(const Node* child) const {
  const auto& list = children_.content;
  const auto place = std::find(list.begin(), list.end(), child);
  return place == list.end() ? -1 : int(place - list.begin());
}

Node* Container::addChild(Node* child) {
  return addChildAt(child, numChildren());
}

Node* Container::addChildAt(Node* child, int index) {
  const Ref<Node> kept = child;
  insertChild(children_.content, kept, index);
  contentChanged("childAdd"_n, child);
  return child;
}

Node* Container::removeChild(Node* child) {
  const Ref<Node> kept = child;
  const int index = getChildIndex(child);
  if (index < 0) return child;
  takeChild(children_.content, index);
  contentChanged("childRemove"_n, child);
  return child;
}

Node* Container::removeChildAt(int index) {
  return removeChild(getChildAt(index));
}

void Container::removeAllChildren() {
  while (numChildren() > 0) {
    const int before = numChildren();
    removeChild(children_.content.back());
    if (numChildren() >= before) return;  // a subclass refuses
  }
}

void Container::replaceChild(Node* child, Node* replacement) {
  const int index = getChildIndex(child);
  if (index < 0) return;
  removeChild(child);
  addChildAt(replacement, index);
}

void Container::setChildIndex(Node* child, int index) {
  auto& list = children_.content;
  const int old = getChildIndex(child);
  if (old < 0) return;
  index = std::clamp(index, 0, numChildren() - 1);
  if (index == old) return;
  const Ref<Node> kept = child;
  list.erase(list.begin() + old);
  list.insert(list.begin() + index, kept);
  child->damageTree();
  contentChanged({}, child);
}

void Container::giveUp(Node* child) {
  if (child->isChrome())
    Component::giveUp(child);
  else
    removeChild(child);
}

void Container::contentChanged(Name event, Node* child) {
  if (autoLayout_) {
    invalidateSize();
    invalidateDisplay();
  }
  if (event && willTrigger(event)) {
    auto told = make<Event>(event);
    told->setRelatedObject(child);
    dispatchEvent(*told);
  }
  dispatch("childrenChanged"_n);
}

// --- layout ---

void Container::setLayout(std::unique_ptr<Layout> layout) {
  layout_ = std::move(layout);
  invalidateSize();
  invalidateDisplay();
}

void Container::setAutoLayout(bool enabled) {
  assign(autoLayout_, enabled, "autoLayout"_n, [this] {
    if (!autoLayout_) return;
    invalidateSize();
    invalidateDisplay();
  });
}

void Container::setClipContent(bool clip) {
  assign(clipContent_, clip, "clipContent"_n, [this] { damageTree(); });
}

Edges Container::viewMetrics() const {
  Edges edges = borderMetrics();
  if (scrollBars_[0]) edges.bottom += scrollBars_[0]->thickness();
  if (scrollBars_[1]) edges.right += scrollBars_[1]->thickness();
  return edges;
}

Edges Container::viewMetricsAndPadding() const {
  return viewMetrics() + Edges{number("paddingLeft"_n), number("paddingTop"_n), number("paddingRight"_n),
                               number("paddingBottom"_n)};
}

QSizeF Container::contentSize() const {
  const Edges edges = viewMetricsAndPadding();
  const QSizeF size = ownSize();
  return {std::max(0.0, size.width() - edges.left - edges.right),
          std::max(0.0, size.height() - edges.top - edges.bottom)};
}

void Container::measure() {
  const Layout::Measure content = layout_->measure(*this);
  const Edges edges = viewMetricsAndPadding();
  const double horizontal = edges.left + edges.right, vertical = edges.top + edges.bottom;
  setMeasured(content.preferred.width() + horizontal, content.preferred.height() + vertical,
              content.minimum.width() + horizontal, content.minimum.height() + vertical);
}

void Container::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  arrangeContent();
  layoutChrome(size);
}

// --- border ---

void Container::styleChanged(Name name) {
  Component::styleChanged(name);
  borderNode_.hostStyleChanged(*this, name);
  borderIsStale_ = true;
  invalidateProperties();
}

void Container::commitProperties() {
  Component::commitProperties();
  if (std::exchange(borderIsStale_, false)) createBorder();
}

void Container::createBorder() {
  borderNode_.show(*this, Border::isWanted(*this) ? getStyle("borderSkin"_n) : Value(),
                   QStringLiteral("border"));
  border_ = dynamic_cast<Border*>(borderNode_.node());
  borderMetrics_ = border_ ? border_->metrics() : Edges();
}

bool Container::containsPoint(QPointF local) const {
  return Component::containsPoint(local) ||
         (border_ && border_->containsPoint(local - QPointF(border_->x(), border_->y())));
}

void Container::layoutChrome(QSizeF size) {
  borderNode_.place(QRectF(QPointF(), size));
  const QRectF content = contentClip();
  if (ScrollBar* bar = scrollBars_[0]) {
    bar->setActualSize(content.width(), bar->thickness());
    bar->move(content.left(), content.bottom());
  }
  if (ScrollBar* bar = scrollBars_[1]) {
    bar->setActualSize(bar->thickness(), content.height());
    bar->move(content.right(), content.top());
  }
  if (!corner_) return;
  const uint32_t background = color("backgroundColor"_n);
  constexpr uint32_t withoutBackground = 0x505050;
  corner_->setX(content.right());
  corner_->setY(content.bottom());
  corner_->drawing().clear();
  corner_->drawing().fillRect({0, 0, scrollBars_[1]->thickness(), scrollBars_[0]->thickness()},
                              background ? background : withoutBackground);
}

// --- scrolling ---

QRectF Container::contentClip() const {
  const Edges edges = viewMetrics();
  const QSizeF size = ownSize();
  return {edges.left, edges.top, std::max(0.0, size.width() - edges.left - edges.right),
          std::max(0.0, size.height() - edges.top - edges.bottom)};
}

QTransform Container::childrenToOwn() const {
  const Edges edges = viewMetrics();
  return QTransform::fromTranslate(edges.left - scrollPosition_.x(), edges.top - scrollPosition_.y());
}

QPointF Container::contentToGlobal(QPointF point) const {
  return (childrenToOwn() * toStage()).map(point);
}

QPointF Container::globalToContent(QPointF point) const {
  return childrenToOwn().inverted().map(globalToLocal(point));
}

QRectF Container::scrollableArea() const {
  QRectF area;
  for (const Ref<Node>& child : children_.content) {
    auto* component = dynamic_cast<const Component*>(child.get());
    if (component && !component->includeInLayout()) continue;
    const QRectF bounds = child->matrix().mapRect(QRectF(QPointF(), child->ownSize()));
    if (std::isfinite(bounds.width()) && std::isfinite(bounds.height()))
      area =
          QRectF(QPointF(std::min(area.left(), bounds.left()), std::min(area.top(), bounds.top())),
                 QPointF(std::max(area.right(), bounds.right()), std::max(area.bottom(), bounds.bottom())));
  }
  // What stands in a row keeps its distance to the end when it is scrolled there.
  if (!children_.content.empty() && dynamic_cast<const BoxLayout*>(layout_.get()))
    area.adjust(0, 0, number("paddingRight"_n), number("paddingBottom"_n));
  return area;
}

// Scroll bars take room from the content, so that one may call for the other. What came in this pass stays:
// content that fits only without its bar cannot make them come and go for ever.
void Container::arrangeContent() {
  constexpr int rounds = 3;
  for (int round = 0; round < rounds; ++round) {
    if (autoLayout_) layout_->update(*this, contentSize());
    if (!updateScrollBars(scrollableArea(), round == 0)) break;
  }
  updateScrollRange(scrollableArea());
}

bool Container::updateScrollBars(const QRectF& area, bool mayRemove) {
  const ScrollBar* present = scrollBars_[0] ? scrollBars_[0] : scrollBars_[1];
  const double bar = present ? present->thickness() : 0;
  const QRectF clip = contentClip();
  const double width = clip.width() + (scrollBars_[1] ? bar : 0),
               height = clip.height() + (scrollBars_[0] ? bar : 0);
  auto wants = [&](int axis, double extent, double room) {
    return scrollPolicy_[axis] == QLatin1String("on") ||
           (scrollPolicy_[axis] == QLatin1String("auto") && extent > room) ||
           (!mayRemove && scrollBars_[axis]);
  };
  bool vertical = wants(1, area.bottom(), height);
  const bool horizontal = wants(0, area.right(), width - (vertical ? bar : 0));
  vertical = vertical || wants(1, area.bottom(), height - (horizontal ? bar : 0));
  if (horizontal == bool(scrollBars_[0]) && vertical == bool(scrollBars_[1])) return false;
  showScrollBar(0, horizontal);
  showScrollBar(1, vertical);
  invalidateSize();
  return true;
}

void Container::showScrollBar(int axis, bool shown) {
  if (shown == bool(scrollBars_[axis])) return;
  if (shown) {
    auto bar = make<ScrollBar>();
    bar->setDirection(axis == 0 ? QStringLiteral("horizontal") : QStringLiteral("vertical"));
    bar->addEventListener("scroll"_n, Listener(this, &Container::scrolledByBar));
    scrollBars_[axis] = addChrome(bar);
  } else {
    removeChrome(std::exchange(scrollBars_[axis], nullptr));
  }
  const bool hasCorner = scrollBars_[0] && scrollBars_[1];
  if (hasCorner == bool(corner_)) return;
  if (hasCorner) {
    auto corner = make<Shape>();
    corner->setName(QStringLiteral("whiteBox"));
    corner_ = addChrome(corner);
  } else {
    removeChrome(std::exchange(corner_, nullptr));
  }
}

void Container::scrolledByBar() {
  scrollTo({scrollBars_[0] ? scrollBars_[0]->scrollPosition() : scrollPosition_.x(),
            scrollBars_[1] ? scrollBars_[1]->scrollPosition() : scrollPosition_.y()});
}

void Container::updateScrollRange(const QRectF& area) {
  const QRectF clip = contentClip();
  const QPointF old = maxScrollPosition_;
  maxScrollPosition_ = {
      scrollPolicy_[0] == "off"_n.text() ? 0 : std::max(0.0, area.right() - clip.width()),
      scrollPolicy_[1] == "off"_n.text() ? 0 : std::max(0.0, area.bottom() - clip.height())};
  if (scrollBars_[0]) scrollBars_[0]->setRange(0, maxScrollPosition_.x(), clip.width());
  if (scrollBars_[1]) scrollBars_[1]->setRange(0, maxScrollPosition_.y(), clip.height());
  if (old.x() != maxScrollPosition_.x()) dispatch("maxHorizontalScrollPositionChanged"_n);
  if (old.y() != maxScrollPosition_.y()) dispatch("maxVerticalScrollPositionChanged"_n);
  scrollTo(scrollPosition_);
}

void Container::scrollTo(QPointF position) {
  position = {std::clamp(position.x(), 0.0, maxScrollPosition_.x()),
              std::clamp(position.y(), 0.0, maxScrollPosition_.y())};
  if (position == scrollPosition_) return;
  const QPointF old = std::exchange(scrollPosition_, position);
  if (scrollBars_[0]) scrollBars_[0]->setScrollPosition(position.x());
  if (scrollBars_[1]) scrollBars_[1]->setScrollPosition(position.y());
  damageTree();
  announce("horizontalScrollPosition"_n, old.x(), position.x());
  announce("verticalScrollPosition"_n, old.y(), position.y());
  dispatch("scroll"_n);
}

bool Container::scrollBy(QPointF distance) {
  const QPointF before = scrollPosition_;
  scrollTo(before + distance);
  return scrollPosition_ != before;
}

void Container::setHorizontalScrollPosition(double position) {
  scrollTo({position, scrollPosition_.y()});
}
void Container::setVerticalScrollPosition(double position) {
  scrollTo({scrollPosition_.x(), position});
}

void Container::setHorizontalScrollPolicy(const QString& policy) {
  assign(scrollPolicy_[0], policy, "horizontalScrollPolicy"_n,
         [this] { invalidateSize(), invalidateDisplay(); });
}

void Container::setVerticalScrollPolicy(const QString& policy) {
  assign(scrollPolicy_[1], policy, "verticalScrollPolicy"_n,
         [this] { invalidateSize(), invalidateDisplay(); });
}

}  // namespace sarvik
