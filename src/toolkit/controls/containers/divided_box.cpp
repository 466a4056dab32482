#include "toolkit/controls/containers/divided_box.h"

#include "core/class_info.h"
#include "toolkit/controls/containers/divider_event.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DividedBox, Box, "")
    .property("numDividers", &DividedBox::numDividers)
    .silent()
    .method("getDividerAt", &DividedBox::getDividerAt)
    .method("moveDivider", &DividedBox::moveDivider)
    .style("dividerThickness", StyleType::Number, 3)
    .style("dividerAffordance", StyleType::Number, 6)
    .inheritedStyle("dividerColor", StyleType::Color, 0x6F7777)
    .style("dividerAlpha", StyleType::Number, 0.75)
    .style("dividerSkin", StyleType::Class, DividerKnob::staticClass())
    .style("verticalDividerCursor", StyleType::Class)
    .style("horizontalDividerCursor", StyleType::Class)
    .style("horizontalGap", StyleType::Number, 10)
    .style("verticalGap", StyleType::Number, 10)
    .event("dividerPress")
    .event("dividerDrag")
    .event("dividerRelease");

KV_REGISTER(DividerEvent, Event, "")
    .property("dividerIndex", &DividerEvent::dividerIndex)
    .property("delta", &DividerEvent::delta);

DividedBox::DividedBox(const QString& direction) : Box(direction) {
  setLayout(std::make_unique<BoxLayout>(isVertical(), BoxLayout::Sharing::Divided));
  addEventListener("scroll"_n, Listener(this, &DividedBox::placeDividers));
  addEventListener("removedFromStage"_n, Listener(this, [this](Event&) {
                     endDrag();
                     restoreCursor();
                   }));
}

void DividedBox::setDirection(const QString& direction) {
  if (direction == this->direction()) return;
  Box::setDirection(direction);
  setLayout(std::make_unique<BoxLayout>(isVertical(), BoxLayout::Sharing::Divided));
  measured_.reset();
}

double DividedBox::percentOf(const Component& child) const {
  return isVertical() ? child.percentHeight() : child.percentWidth();
}

void DividedBox::setPercentOf(Component& child, double percent) const {
  if (isVertical())
    child.setPercentHeight(percent);
  else
    child.setPercentWidth(percent);
}

// --- children and dividers ---

Node* DividedBox::addChildAt(Node* child, int index) {
  Box::addChildAt(child, index);
  child->addEventListener("includeInLayoutChanged"_n, Listener(this, &DividedBox::updateDividers));
  updateDividers();
  return child;
}

Ref<Node> DividedBox::removeChild(Node* child) {
  if (getChildIndex(child) < 0) return child;
  const Ref<Node> kept = child;
  child->removeEventListener("includeInLayoutChanged"_n, Listener(this, &DividedBox::updateDividers));
  Box::removeChild(child);
  updateDividers();
  return child;
}

void DividedBox::updateDividers() {
  endDrag();  // it was about other children
  restoreCursor();
  const int wanted = std::max(0, int(inLayout(*this).size()) - 1);
  while (numDividers() < wanted) dividers_.emplace_back(addDivider(*this));
  for (; numDividers() > wanted; dividers_.pop_back()) removeChrome(dividers_.back());
  measured_.reset();
  invalidateLayout();
}

BoxDivider* DividedBox::addDivider(Component& styles) {
  Ref<BoxDivider> divider = makeDivider();
  divider->setOwner(this);
  divider->setStyleName(&styles);
  return addChrome(std::move(divider));
}

BoxDivider* DividedBox::getDividerAt(int index) const {
  return index >= 0 && index < numDividers() ? dividers_[size_t(index)].get() : nullptr;
}

int DividedBox::getDividerIndex(const BoxDivider* divider) const {
  const auto place = std::find(dividers_.begin(), dividers_.end(), divider);
  return place == dividers_.end() ? -1 : int(place - dividers_.begin());
}

// --- passes ---

void DividedBox::styleChanged(Name name) {
  Box::styleChanged(name);
  measured_.reset();
  for (const Ref<BoxDivider>& divider : dividers_) divider->styleChanged(name);
  if (drag_ && !drag_->isLive) drag_->divider->styleChanged(name);
}

void DividedBox::measure() {
  if (!measured_ || resizeToContent_) measured_ = layout().measure(*this);
  const Edges edges = viewMetricsAndPadding();
  const QSizeF around(edges.left + edges.right, edges.top + edges.bottom);
  const QSizeF preferred = measured_->preferred + around, least = measured_->minimum + around;
  setMeasured(preferred.width(), preferred.height(), least.width(), least.height());
}

void DividedBox::updateDisplay(QSizeF size) {
  if (drag_ && !drag_->isLive) return;
  Box::updateDisplay(size);
  placeDividers();
}

void DividedBox::placeDividers() {
  const std::vector<Component*> children = inLayout(*this);
  const QRectF room = contentClip();
  const double scrolled = along(childrenToOwn().map(QPointF()));
  for (size_t i = 0; i < dividers_.size() && i + 1 < children.size(); ++i) {
    BoxDivider& divider = *dividers_[i];
    const double wanted =
        std::max(divider.number("dividerAffordance"_n), divider.number("dividerThickness"_n));
    const double thickness = std::max(0.0, std::min(wanted, gap()));
    const Component &previous = *children[i], &next = *children[i + 1];
    const double ends = along({previous.x(), previous.y()}) + sizeOf(previous) + along({next.x(), next.y()});
    const double at = scrolled + std::floor((ends - thickness) / 2 + 0.5);
    const QRectF area = isVertical() ? QRectF(room.left(), at, room.width(), thickness)
                                     : QRectF(at, room.top(), thickness, room.height());
    divider.setActualSize(area.width(), area.height());
    divider.move(area.x(), area.y());
    divider.setVisible(!clipContent() || room.contains(area.center()));
    divider.invalidateDisplay();
  }
}

// --- dragging ---

void DividedBox::changeCursor(BoxDivider&) {
  if (!isDraggable()) return;
  const Value picture = getStyle(isVertical() ? "verticalDividerCursor"_n : "horizontalDividerCursor"_n);
  const Qt::CursorShape shape = isVertical() ? Qt::SplitVCursor : Qt::SplitHCursor;
  cursor_.show(picture.isNone() ? Cursors::Look(shape) : Cursors::Look(picture), Cursors::Priority::High);
}

void DividedBox::startDividerDrag(BoxDivider& divider, const PointerEvent& press) {
  if (drag_ || !isDraggable()) return;
  dispatchEvent(*make<DividerEvent>("dividerPress"_n, getDividerIndex(&divider), unset));
  const int index = getDividerIndex(&divider);
  if (index < 0) return;
  BoxDivider* active = &divider;
  if (!liveDragging_) {
    active = addDivider(divider);
    active->setState(DividerState::Down);
    active->setMouseEnabled(false);
    active->setActualSize(divider.width(), divider.height());
    active->move(divider.x(), divider.y());
    divider.setState(DividerState::Up);
  }
  drag_ = Drag{index,
               active,
               liveDragging_,
               along({divider.x(), divider.y()}),
               along(globalToLocal(press.stagePoint)),
               Sizes(*this, index)};
  Stage::instance().addEventListener("mouseMove"_n, Listener(this, &DividedBox::pointerMoved), true);
}

void DividedBox::pointerMoved(PointerEvent& event) {
  if (!drag_) return;
  drag_->delta = drag_->sizes.limit(along(globalToLocal(event.stagePoint)) - drag_->pointerStart);
  dispatchEvent(*make<DividerEvent>("dividerDrag"_n, drag_->index, drag_->delta));
  if (!drag_) return;
  if (drag_->isLive) {
    drag_->sizes.distribute(*this, drag_->delta);
    return validateNow();
  }
  BoxDivider& proxy = *drag_->divider;
  const double at = drag_->dividerStart + drag_->delta;
  proxy.move(isVertical() ? proxy.x() : at, isVertical() ? at : proxy.y());
}

void DividedBox::stopDividerDrag(BoxDivider&, const PointerEvent* release) {
  if (!drag_) return;
  if (release)
    drag_->delta = drag_->sizes.limit(along(globalToLocal(release->stagePoint)) - drag_->pointerStart);
  const Drag drag = *drag_;
  endDrag();
  if (!drag.isLive && drag.delta != 0) drag.sizes.distribute(*this, drag.delta);
}

void DividedBox::endDrag() {
  if (!drag_) return;
  const Drag drag = *std::exchange(drag_, std::nullopt);
  Stage::instance().removeEventListener("mouseMove"_n, Listener(this, &DividedBox::pointerMoved), true);
  dispatchEvent(*make<DividerEvent>("dividerRelease"_n, drag.index, drag.delta));
  if (!drag.isLive) removeChrome(drag.divider);
  invalidateLayout();
}

void DividedBox::moveDivider(int index, double amount) {
  if (!getDividerAt(index) || drag_ || std::isnan(amount)) return;
  const Sizes sizes(*this, index);
  if (const double delta = sizes.limit(amount); delta != 0) sizes.distribute(*this, delta);
  invalidateLayout();
}

// --- who gives and who takes ---

DividedBox::Sizes::Sizes(const DividedBox& box, int divider) : before_(size_t(divider) + 1) {
  double shrinking[2] = {}, growing[2] = {};  // before and after the divider
  for (Component* child : inLayout(box)) {
    const double size = box.sizeOf(*child);
    const double least = box.isVertical() ? child->explicitMinHeight() : child->explicitMinWidth();
    const double most = box.isVertical() ? child->maxHeight() : child->maxWidth();
    const Child entry{child, size, std::max(0.0, size - (std::isnan(least) ? 0 : least)),
                      std::max(0.0, most - size)};
    const size_t side = children_.size() < before_ ? 0 : 1;
    shrinking[side] += entry.mayShrink;
    growing[side] += entry.mayGrow;
    children_.push_back(entry);
  }
  minDelta_ = -std::min(shrinking[0], growing[1]);
  maxDelta_ = std::min(shrinking[1], growing[0]);
}

double DividedBox::Sizes::limit(double delta) const {
  return std::floor(std::clamp(delta, minDelta_, maxDelta_) + 0.5);
}

// The nearest child gives or takes first. No percentage is below 100, so the layout shares in proportion.
void DividedBox::Sizes::distribute(const DividedBox& box, double delta) const {
  double smallest = unset;
  for (const Child& child : children_)
    if (child.size > 0 && !(smallest <= child.size)) smallest = child.size;
  const double unit = smallest - std::abs(delta) > 0 ? smallest - std::abs(delta) : 1;
  const auto resize = [&](const Child& child, double& remaining) {
    const double step = std::clamp(remaining, -child.mayShrink, child.mayGrow);
    remaining -= step;
    if (child.component) box.setPercentOf(*child.component, (child.size + step) / unit * 100);
  };
  double remaining = delta;
  for (size_t i = before_; i-- > 0;) resize(children_[i], remaining);
  remaining = -delta;
  for (size_t i = before_; i < children_.size(); ++i) resize(children_[i], remaining);
}

}  // namespace sarvik
