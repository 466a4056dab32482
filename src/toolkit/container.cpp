/*
 * Keeps a list of child nodes and takes it through the frame's passes. Adding or removing a child
 * marks size and display while autoLayout is on, then tells listeners. measure() adds borders,
 * scroll bars and paddings to what the layout asks for; updateDisplay() lays the children out,
 * settles the scroll bars and derives how far the content can scroll. The position setters,
 * scrollBy() and a changed range end in scrollTo(), which clamps. styleChanged() only marks the
 * border as stale and drops the paddings; commitProperties() and the next use bring them back.
 */
#include "toolkit/container.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"
#include "toolkit/layout/paddings.h"
#include "toolkit/lengths.h"

namespace sarvik {

// Registered under the name addChildAt is addCheckedChild(), so a call by name passes the ring
// check before an override of addChildAt() runs.
KV_REGISTER(Container, Component, "")
    .member("data")
    .changes("dataChange")
    .property("numChildren", &Container::numChildren)
    .changes("childrenChanged")
    .property("currentState", &Container::currentState, &Container::setCurrentState)
    .bindingOnly()
    .changes("stateChanged")
    .property("autoLayout", &Container::autoLayout, &Container::setAutoLayout)
    .property("clipContent", &Container::clipContent, &Container::setClipContent)
    .property("horizontalScrollPolicy", &Container::horizontalScrollPolicy,
              &Container::setHorizontalScrollPolicy)
    .property("verticalScrollPolicy", &Container::verticalScrollPolicy, &Container::setVerticalScrollPolicy)
    .property("horizontalScrollPosition", &Container::horizontalScrollPosition,
              &Container::setHorizontalScrollPosition)
    .bindingOnly()
    .property("verticalScrollPosition", &Container::verticalScrollPosition,
              &Container::setVerticalScrollPosition)
    .bindingOnly()
    .property("maxHorizontalScrollPosition", &Container::maxHorizontalScrollPosition)
    .changes("maxHorizontalScrollPositionChanged")
    .property("maxVerticalScrollPosition", &Container::maxVerticalScrollPosition)
    .changes("maxVerticalScrollPositionChanged")
    .method("addChild", &Container::addChild)
    .method("addChildAt", &Container::addCheckedChild)
    .method("removeChild", &Container::removeChild)
    .method("removeChildAt", &Container::removeChildAt)
    .method("removeAllChildren", &Container::removeAllChildren)
    .method("getChildAt", &Container::getChildAt)
    .method("getChildByName", &Container::getChildByName)
    .method("getChildIndex", &Container::getChildIndex)
    .style("borderSkin", StyleType::Class, Border::staticClass())
    .style("borderStyle", StyleType::Text, "none")
    .style("borderThickness", StyleType::Number, 1)
    .style("borderColor", StyleType::Color)
    .style("borderAlpha", StyleType::Number, 1)
    .style("cornerRadius", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color)
    .style("backgroundAlpha", StyleType::Number, 1)
    .style("backgroundImage", StyleType::Object)
    .style("backgroundSize", StyleType::Text, "auto")
    .style("dropShadowEnabled", StyleType::Boolean, false)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0)
    .style("paddingTop", StyleType::Number, 0)
    .style("paddingBottom", StyleType::Number, 0)
    .event("childAdd")
    .event("childRemove")
    .event("childrenChanged")
    .event("scroll")
    .event("stateChanged")
    .event("dataChange")
    .member("childDescriptors")
    .transient();

// measure() and arrangeContent() use layout_ without a check, so there is one from the start and
// setLayout() must be given one too.
Container::Container() : layout_(std::make_unique<AbsoluteLayout>()) {}

// --- children ---

std::vector<Node*> Container::getChildren() const {
  // A copy, so a caller can add or remove children while walking it. The plain pointers keep no
  // child alive.
  return {children_.content.begin(), children_.content.end()};
}

Node* Container::getChildAt(int index) const {
  return index >= 0 && index < numChildren() ? children_.content[index].get() : nullptr;
}

Node* Container::getChildByName(const QString& name) const {
  // With duplicate names the lowest index wins.
  for (const Ref<Node>& child : children_.content)
    if (child->name() == name) return child;
  return nullptr;
}

int Container::getChildIndex(const Node* child) const {
  const auto& list = children_.content;
  if (!list.empty() && list.back() == child) return numChildren() - 1;  // containers are emptied from the end
  const auto place = std::find(list.begin(), list.end(), child);
  return place == list.end() ? -1 : int(place - list.begin());
}

Node* Container::addChild(Node* child) {
  return addCheckedChild(child, numChildren());
}

Node* Container::addCheckedChild(Node* child, int index) {
  // Throws before the virtual call, so an override has not yet changed anything of its own for a
  // child that is refused.
  requireHoldable(child);
  return addChildAt(child, index);
}

Node* Container::addChildAt(Node* child, int index) {
  // Taking the child off its old parent may drop the last other reference to it; this one carries
  // it over to the new list.
  const Ref<Node> kept = child;
  insertChild(children_.content, kept, index);
  contentChanged("childAdd"_n, child);
  return child;
}

Ref<Node> Container::removeChild(Node* child) {
  // The list may hold the last reference, and the child is still needed for the event and the
  // return value.
  const Ref<Node> kept = child;
  const int index = getChildIndex(child);
  if (index < 0) return child;
  takeChild(children_.content, index);
  contentChanged("childRemove"_n, child);
  return child;
}

Ref<Node> Container::removeChildAt(int index) {
  // An index outside gives a null child, which has no index in the list, so nothing is removed and
  // null comes back.
  return removeChild(getChildAt(index));
}

void Container::removeAllChildren() {
  while (numChildren() > 0) {
    // Each child goes through the virtual removeChild(), so overrides can clean up. If the count
    // does not fall, the same last child would come up forever.
    const int before = numChildren();
    removeChild(children_.content.back());
    if (numChildren() >= before) return;  // a subclass refuses
  }
}

void Container::setChildIndex(Node* child, int index) {
  auto& list = children_.content;
  const int old = getChildIndex(child);
  if (old < 0) return;
  // The index is the place after the move. With A B C D, moving A to 2 first leaves B C D and then
  // gives B C A D, so erasing needs no correction of the index.
  index = std::clamp(index, 0, numChildren() - 1);
  if (index == old) return;
  const Ref<Node> kept = child;
  list.erase(list.begin() + old);
  list.insert(list.begin() + index, kept);
  child->damageTree();
  contentChanged({}, child);
}

void Container::giveUp(Node* child) {
  // Content leaves through the virtual removeChild(), so a subclass drops what it keeps for the
  // child also when another parent takes it.
  if (child->isChrome())
    Component::giveUp(child);
  else
    removeChild(child);
}

// Called once the list has changed, so listeners see the new order. An empty event name, as from
// setChildIndex(), sends only "childrenChanged"; the event object is built only if somebody
// listens for it.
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

// --- states ---

ViewState& Container::state(const QString& name) {
  if (!states_) states_ = std::make_unique<ViewStates>();
  return states_->states[name];
}

const QString& Container::currentState() const {
  static const QString base = QStringLiteral("");
  return states_ ? states_->current : base;
}

void Container::setCurrentState(const QString& name) {
  if (name == currentState()) return;
  // state() also creates states_, which the next line relies on. The old state is left while it is
  // still the current one, and the new one is entered after the name has changed.
  state(currentState()).leave();
  states_->current = name;
  state(name).enter();
  dispatch("stateChanged"_n);
}

// --- layout ---

void Container::setLayout(std::unique_ptr<Layout> layout) {
  layout_ = std::move(layout);
  invalidateSize();
  invalidateDisplay();
}

void Container::setAutoLayout(bool enabled) {
  assign(autoLayout_, enabled, "autoLayout"_n, [this] {
    // Changes made while it was off marked nothing, so turning it on marks both passes to catch
    // up.
    if (!autoLayout_) return;
    invalidateSize();
    invalidateDisplay();
  });
}

void Container::setClipContent(bool clip) {
  assign(clipContent_, clip, "clipContent"_n, [this] {
    damageTree();
    invalidateDisplay();
  });
}

Edges Container::viewMetrics() const {
  return borderMetrics() + scrollBars_.metrics();
}

Edges Container::viewMetricsAndPadding() const {
  // Only the paddings are cached, until styleChanged() resets them; border and scroll bar widths
  // are read afresh because they change without a style change.
  if (!paddings_) paddings_ = paddingsOf(*this);
  return viewMetrics() + *paddings_;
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
  // Comes before layoutChrome(), which places the scroll bars that are chosen here, within the
  // clip that results from them.
  arrangeContent();
  layoutChrome(size);
  // Borders and scroll bars that come and go move the content and cut it elsewhere.
  if (const QRectF clip = contentClip(); clip != shownClip_) {
    shownClip_ = clip;
    damageTree();
  }
}

// --- border ---

void Container::styleChanged(Name name) {
  Component::styleChanged(name);
  borderNode_.hostStyleChanged(*this, name);
  borderIsStale_ = true;
  paddings_.reset();
  invalidateProperties();
}

void Container::commitProperties() {
  Component::commitProperties();
  // The flag is cleared before the border is made, so a style change during createBorder() marks
  // it again for a later commit. It starts as true, which makes the first border.
  if (std::exchange(borderIsStale_, false)) createBorder();
}

void Container::createBorder() {
  borderNode_.show(*this, Border::isWanted(*this) ? getStyle("borderSkin"_n) : Value(),
                   QStringLiteral("border"));
  // A skin of another class is still shown but leaves border_ null and takes no room from the
  // content.
  border_ = dynamic_cast<Border*>(borderNode_.node());
  borderMetrics_ = border_ ? border_->metrics() : Edges();
}

bool Container::containsPoint(QPointF local) const {
  return Component::containsPoint(local) ||
         (border_ && border_->containsPoint(local - QPointF(border_->x(), border_->y())));
}

void Container::layoutChrome(QSizeF size) {
  borderNode_.place(QRectF(QPointF(), size));
  scrollBars_.place(contentClip());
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
  // With a left border of 2 and a scroll position of 30, a child at x 50 appears at 50 + 2 - 30 =
  // 22.
  return QTransform::fromTranslate(edges.left - scrollPosition_.x(), edges.top - scrollPosition_.y());
}

QRectF Container::scrollableArea() const {
  // Starts as the point (0, 0). The union is written out because QRectF::united() ignores a null
  // rectangle and would lose that point. Children at negative places extend the area, but only its
  // right and bottom edges count for the scroll range.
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

// Scroll bars take room from the content, so that one may call for the other.
void Container::arrangeContent() {
  // With a clip of 100 by 100 and content of 90 by 120, a vertical bar 16 wide leaves 84, so the
  // second round finds that a horizontal bar is needed too. The limit ends the loop even if the
  // bars keep changing.
  constexpr int rounds = 3;
  QRectF area;
  for (int round = 0; round < rounds; ++round) {
    if (autoLayout_ && !children_.content.empty()) layout_->update(*this, contentSize());
    area = scrollableArea();
    const ScrollBars::Policies policies{activePolicy(0), activePolicy(1)};
    if (!scrollBars_.fit({area.right(), area.bottom()}, contentClip().size(), policies, round == 0)) break;
    // The bars are part of the edges that measure() adds, so a change among them makes the
    // measured size stale.
    invalidateSize();
  }
  updateScrollRange(area);
}

// What is not cut need not be scrolled.
const QString& Container::activePolicy(int axis) const {
  return clipContent_ ? scrollPolicy_[axis] : "off"_n.text();
}

void Container::updateScrollRange(const QRectF& area) {
  const QSizeF clip = contentClip().size();
  const QPointF old = maxScrollPosition_;
  // Content that ends at 500 in a clip 300 wide can scroll by 200; content that fits gives 0.
  maxScrollPosition_ = {activePolicy(0) == "off"_n.text() ? 0 : std::max(0.0, area.right() - clip.width()),
                        activePolicy(1) == "off"_n.text() ? 0 : std::max(0.0, area.bottom() - clip.height())};
  scrollBars_.update(scrollPosition_, maxScrollPosition_, clip);
  if (old.x() != maxScrollPosition_.x()) dispatch("maxHorizontalScrollPositionChanged"_n);
  if (old.y() != maxScrollPosition_.y()) dispatch("maxVerticalScrollPositionChanged"_n);
  // Pulls the position back when the range has shrunk: 200 becomes 50 if the maximum is now 50.
  // Otherwise it returns without an event.
  scrollTo(scrollPosition_);
}

void Container::scrollTo(QPointF position) {
  // The maximum is 0 until a display pass has derived one, so a position set before that ends at
  // 0.
  position = {std::clamp(lengthOrZero(position.x()), 0.0, maxScrollPosition_.x()),
              std::clamp(lengthOrZero(position.y()), 0.0, maxScrollPosition_.y())};
  if (position == scrollPosition_) return;
  // Stored before anything is announced, so a listener that reads the position or scrolls again
  // starts from the new one.
  const QPointF old = std::exchange(scrollPosition_, position);
  scrollBars_.setPosition(position);
  damageTree();
  announce("horizontalScrollPosition"_n, old.x(), position.x());
  announce("verticalScrollPosition"_n, old.y(), position.y());
  dispatch("scroll"_n);
}

bool Container::scrollBy(QPointF distance) {
  const QPointF before = scrollPosition_;
  scrollTo(before + distance);
  // At 180 of 200, a distance of 50 stops at 200 and still counts as moved; the next call returns
  // false, and an outer component can be asked.
  return scrollPosition_ != before;
}

void Container::setHorizontalScrollPosition(double position) {
  scrollTo({position, scrollPosition_.y()});
}
void Container::setVerticalScrollPosition(double position) {
  scrollTo({scrollPosition_.x(), position});
}

void Container::setHorizontalScrollPolicy(const QString& policy) {
  assign(scrollPolicy_[0], policy, "horizontalScrollPolicy"_n, [this] {
    // The bars themselves are chosen again by arrangeContent() in the next display pass.
    invalidateSize();
    invalidateDisplay();
  });
}

void Container::setVerticalScrollPolicy(const QString& policy) {
  assign(scrollPolicy_[1], policy, "verticalScrollPolicy"_n, [this] {
    invalidateSize();
    invalidateDisplay();
  });
}

}  // namespace sarvik
