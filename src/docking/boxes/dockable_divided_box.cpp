/*
 * Keeps a row or column of docked components consistent while children come, go, hide and return.
 * Adding and removing change the tree at once, whereas dissolving is put off with callLater and
 * shares are evened out in orginize, which runs later or at the next display pass.
 * pendingLayoutAdd_ carries the shares of returning children to that point. For docking,
 * getHintArea sets the range dockPosStart to dockPosEnd, and advancedDock then moves that range
 * into a box of its own.
 */
#include "docking/boxes/dockable_divided_box.h"

#include "core/class_info.h"
#include "docking/dragging/dock_finder.h"
#include "docking/dragging/dock_manager.h"
#include "docking/geometry/dock_helper.h"
#include "docking/states/collapsed_panel.h"
#include "docking/states/docked_state.h"

namespace sarvik {

KV_REGISTER(DockableDividedBox, KvSkinedDividedBox, "net.pranto.mx.dockable")
    .implements<IDockableDividedBox>()
    .method("clearChildren", &DockableDividedBox::clearChildren)
    .method("orginize", &DockableDividedBox::orginize);
KV_REGISTER(DockableVDividedBox, DockableDividedBox, "net.pranto.mx.dockable")
    .element("dockable", "DockableVDividedBox");
KV_REGISTER(DockableHDividedBox, DockableDividedBox, "net.pranto.mx.dockable")
    .element("dockable", "DockableHDividedBox");

namespace {

constexpr double wholeShare = 200;

// Holds references in a separate list, so that callers can move children elsewhere while they
// loop.
std::vector<Ref<Component>> componentsOf(const Container& box) {
  std::vector<Ref<Component>> components;
  for (Node* child : box.getChildren())
    if (auto* component = dynamic_cast<Component*>(child)) components.emplace_back(component);
  return components;
}

// Of boxes that have dissolved into a panel, for the next box around that panel.
WeakTable<MemberMap>& groundsOfPanels() {
  // Never destroyed, so it is still there for code that runs while the program ends.
  static auto& grounds = *new WeakTable<MemberMap>;
  return grounds;
}

}  // namespace

DockableDividedBox::DockableDividedBox(const QString& direction) : KvSkinedDividedBox(direction) {}

Ref<DockableDividedBox> DockableDividedBox::create(bool vertical) {
  if (vertical) return make<DockableVDividedBox>();
  return make<DockableHDividedBox>();
}

DockableDividedBox* DockableDividedBox::as(Node* node, bool vertical) {
  auto* box = dynamic_cast<DockableDividedBox*>(node);
  return box && box->isVertical() == vertical ? box : nullptr;
}

// A colour given to this box wins. Otherwise colour and opacity come from what was kept for a
// panel, or from the inner box's own styles.
void DockableDividedBox::takeGround(const Component& inner) {
  if (styles().given("backgroundColor"_n)) return;
  const MemberMap* kept = groundsOfPanels().find(&inner);
  if (!kept && !dynamic_cast<const DockableDividedBox*>(&inner)) return;
  for (const Name name : {"backgroundColor"_n, "backgroundAlpha"_n})
    if (const Value* given = kept ? kept->find(name) : inner.styles().given(name)) setStyle(name, *given);
}

void DockableDividedBox::leaveGround(Component& heir) const {
  if (auto* box = dynamic_cast<DockableDividedBox*>(&heir)) return box->takeGround(*this);
  for (const Name name : {"backgroundColor"_n, "backgroundAlpha"_n})
    if (const Value* given = styles().given(name)) groundsOfPanels()[&heir][name] = *given;
}

void DockableDividedBox::clearChildren() {
  for (const Ref<Component>& child : componentsOf(*this))
    if (auto* holder = dynamic_cast<IDockHolder*>(child.get())) holder->clearChildren();
}

// --- children ---

Node* DockableDividedBox::addChildAt(Node* child, int index) {
  const Ref<Node> kept = child;
  if (index < 0) index = numChildren();
  // A box of the same direction that is not yet initialized is nested as it is. After a merge, the
  // returned box is not a child here; only its children are.
  if (DockableDividedBox* box = as(child, isVertical()); box && box->initialized())
    merge(*box, index);
  else if (auto* component = dynamic_cast<Component*>(child))
    adopt(*component, index);
  else
    KvSkinedDividedBox::addChildAt(child, index);
  checkSelfRemovalLater();
  return child;
}

void DockableDividedBox::merge(DockableDividedBox& box, int index) {
  for (const Ref<Component>& child : componentsOf(box)) {
    fillAcross(*child);
    KvSkinedDividedBox::addChildAt(child, index++);
  }
  // The children's shares were relative to two different boxes, so all are taken anew from their
  // present sizes.
  for (Component* child : inLayout(*this)) refreshPecent(*child);
  updatedIncludeInLayout(nullptr);
}

void DockableDividedBox::adopt(Component& child, int index) {
  fillAcross(child);
  KvSkinedDividedBox::addChildAt(&child, index);
  // A newcomer without a share makes the others fix theirs at their present sizes. If it has no
  // size yet, it stays without one until orginize.
  if (std::isnan(percentOf(child)) && sizeOf(*this) > 0)
    for (const Ref<Component>& each : componentsOf(*this)) refreshPecent(*each);
  if (auto* strip = dynamic_cast<CollapsedPanel*>(&child)) {
    if (isVertical())
      strip->putInVDividedBox();
    else
      strip->putInHDividedBox();
  }
  // A box that had left the layout for want of shown children comes back with this one.
  if (child.includeInLayout() && !includeInLayout()) updatedIncludeInLayout(&child);
}

void DockableDividedBox::fillAcross(Component& child) const {
  if (isVertical())
    child.setPercentWidth(100);
  else
    child.setPercentHeight(100);
}

Ref<Node> DockableDividedBox::removeChild(Node* child) {
  const int index = getChildIndex(child);
  if (index < 0) return child;
  const Ref<Node> kept = child;
  // The range must go on meaning the same children while a docking is under way: 1 to 3 becomes 0
  // to 2 when child 0 goes, and 1 to 2 when child 2 goes.
  if (DockManager::instance().isDocking()) {
    if (index < dockPosStart) --dockPosStart;
    if (index <= dockPosEnd) --dockPosEnd;
  }
  KvSkinedDividedBox::removeChild(child);
  pendingLayoutAdd_.remove(child);
  pendingOrginize_ = true;
  updatedIncludeInLayout(nullptr);
  checkSelfRemovalLater();
  return child;
}

void DockableDividedBox::checkSelfRemovalLater() {
  // The count is taken when the call runs, so a child replaced in the meantime does not cost the
  // box its place. During a docking the check is put off again, since the range refers to this
  // box.
  callLater([this] {
    if (numChildren() > 1) return;
    if (DockManager::instance().isDocking()) return checkSelfRemovalLater();
    dissolve();
  });
}

void DockableDividedBox::dissolve() {
  // Leaving the parent may drop the last other reference to this box.
  const Ref<DockableDividedBox> kept = this;
  if (numChildren() == 0) return DockHelper::removeFromParent(*this);
  if (!DockHelper::containerOf(*this)) return;
  auto* strip = dynamic_cast<CollapsedPanel*>(getChildAt(0));
  // With no divided box around it, the strip is turned back into its panel. The child is therefore
  // read again below.
  if (strip && !dynamic_cast<IDockableDividedBox*>(parent())) strip->restorePanel();
  const Ref<Component> child = dynamic_cast<Component*>(getChildAt(0));
  if (!child) return;
  leaveGround(*child);
  // It leaves quietly: the child is to have the share that the box has now.
  KvSkinedDividedBox::removeChild(child);
  DockHelper::replace(*this, *child);
}

// --- shares ---

void DockableDividedBox::setIncludeInLayout(bool include) {
  if (include == includeInLayout()) return;
  KvSkinedDividedBox::setIncludeInLayout(include);
  // The parent box may in turn be left with nothing to show, so the change travels upwards.
  if (auto* box = dynamic_cast<IDockableDividedBox*>(parent())) box->updatedIncludeInLayout(this);
  setVisible(include);
}

// Without a child, only the box's own presence is brought up to date.
void DockableDividedBox::updatedIncludeInLayout(Component* child) {
  if (child) {
    if (child->includeInLayout())
      pendingLayoutAdd_[child] = percentOf(*child);
    else if (!pendingLayoutAdd_.remove(child))
      keepShareOf(*child);
    pendingOrginize_ = true;
    callLater([this] { orginize(); });
  }
  setIncludeInLayout(!inLayout(*this).empty());
}

// It may have had some room of others that are to come back too.
void DockableDividedBox::keepShareOf(Component& leaving) const {
  refreshPecent(leaving, gap() * double(inLayout(*this).size()));  // the gaps as they were with it
  const double returning = floatingShares(*this, &leaving);
  if (returning == 0) return;
  const double staying = sharesInLayout() + percentOf(leaving);
  // Scales the share as if the others were back: with 100 staying, 100 leaving and 50 still to
  // return, the factor is (200 - 50) / 200, and 75 is kept.
  setPercentOf(leaving, percentOf(leaving) * shareFactor(staying, returning));
}

double DockableDividedBox::sharesInLayout() const {
  double shares = 0;
  for (const Component* child : inLayout(*this))
    if (!std::isnan(percentOf(*child))) shares += percentOf(*child);
  return shares;
}

void DockableDividedBox::refreshPecent(Component& child) const {
  refreshPecent(child, numDividers() * number("dividerThickness"_n));
}

void DockableDividedBox::refreshPecent(Component& child, double gaps) const {
  const double room = sizeOf(*this) - gaps;
  // A size of 300 in a room of 1000 gives 60. Before a layout there is no size to go by, and the
  // old share stands.
  if (sizeOf(child) > 0 && room > 0) setPercentOf(child, std::round(sizeOf(child) * wholeShare / room));
}

// Children that come back get the share that they had; the others share what is left in their proportions.
void DockableDividedBox::orginize() {
  // Without a width the work stays pending for a later pass.
  if (!pendingOrginize_ || width() == 0) return;
  pendingOrginize_ = false;
  double returning = 0, staying = 0;
  std::vector<Component*> stayers;
  for (Component* child : inLayout(*this)) {
    if (const double* share = pendingLayoutAdd_.find(child); share && *share > 0) {
      setPercentOf(*child, *share);
      returning += *share;
      continue;
    }
    if (std::isnan(percentOf(*child))) refreshPecent(*child);
    // With neither a share nor a size, a child gets an even part: 100 when there is one divider.
    if (std::isnan(percentOf(*child))) setPercentOf(*child, wholeShare / (numDividers() + 1));
    staying += percentOf(*child);
    stayers.push_back(child);
  }
  // Two stayers of 100 each and one returning with 50 give 0.75, so the shares become 75, 75 and
  // 50.
  const double factor = shareFactor(staying, returning);
  for (Component* child : stayers) setPercentOf(*child, percentOf(*child) * factor);
  pendingLayoutAdd_.clear();
}

double DockableDividedBox::shareFactor(double staying, double returning) {
  constexpr double leastRoom = 50;
  // The stayers keep at least 50 together, even if the sum then exceeds 200. The lower bound of 1
  // avoids a division by zero.
  return std::max(leastRoom, wholeShare - returning) / std::max(1.0, staying);
}

// --- passes ---

void DockableDividedBox::measure() {
  KvSkinedDividedBox::measure();
  // Minimum sizes add up along the box and the largest counts across it: a column of two children
  // with minimum heights 100 and 150 and a gap of 10 needs 260 plus its edges.
  double along = gap() * numDividers(), across = 0;
  for (const Ref<Component>& child : componentsOf(*this)) {
    along += isVertical() ? child->minHeight() : child->minWidth();
    across = std::max(across, isVertical() ? child->minWidth() : child->minHeight());
  }
  const Edges edges = viewMetricsAndPadding();
  setMeasured(measuredWidth() / std::abs(scaleX()), measuredHeight() / std::abs(scaleY()),
              (isVertical() ? across : along) + edges.left + edges.right,
              (isVertical() ? along : across) + edges.top + edges.bottom);
}

void DockableDividedBox::updateDisplay(QSizeF size) {
  // Comes first, so that the base class lays out with the new shares.
  orginize();
  KvSkinedDividedBox::updateDisplay(size);
}

// --- docking beside a range of children ---

// The nearer the pointer is to the side, the more neighbours the range takes in.
QRectF DockableDividedBox::getHintArea(const DockFinder& finder, const Node& space) {
  const int index = getChildIndex(finder.lastDividedChild), count = numChildren();
  if (index < 0) return {};
  if (count < 2) {
    dockPosStart = dockPosEnd = 0;
    return DockHelper::getRect(*getChildAt(0), space);
  }
  // An accept level of 1 reaches one neighbour; with five children, 0.5 reaches two.
  const int reach = 1 + int(std::floor((1 - finder.acceptLevel) * (count / 2)));
  const double rate = isVertical() ? finder.topRate : finder.leftRate;
  // A pointer past 0.6 of the child leaves out one on the leading side, one before 0.4 leaves out
  // one on the trailing side. With four children, index 1 and a reach of 1, a rate of 0.2 gives 0
  // to 1 and 0.8 gives 1 to 2.
  dockPosStart = std::clamp(index - reach + (rate > 0.6 ? 1 : 0), 0, count - 2);
  dockPosEnd = std::clamp(index + reach - (rate < 0.4 ? 1 : 0), 1, count - 1);
  QRectF area;
  for (int i = dockPosStart; i <= dockPosEnd; ++i)
    if (getChildAt(i)->visible()) area |= DockHelper::getRect(*getChildAt(i), space);
  // Sides across the direction, such as left of a column, mark only a part of the range's area.
  const bool isBeside =
      finder.lastPosition <= DockPosition::Bottom && isLeftOrRight(finder.lastPosition) == isVertical();
  return isBeside ? DockHelper::partAt(area, finder.lastPosition) : area;
}

Container* DockableDividedBox::getAdvancedSingleArea() const {
  return dockPosStart == dockPosEnd ? dynamic_cast<Container*>(getChildAt(dockPosStart)) : nullptr;
}

DockableDividedBox* DockableDividedBox::advancedDock(Component& panel, DockPosition side) {
  const std::vector<Ref<Component>> children = componentsOf(*this);
  // Local copies, because removeChild shifts the members during a docking.
  const int start = std::max(0, dockPosStart), end = std::min(dockPosEnd, int(children.size()) - 1);
  if (start > end || (start == 0 && end == numChildren() - 1)) return this;
  const Ref<DockableDividedBox> range = create(isVertical()), pair = create(!isVertical());
  double share = 0;
  for (int i = start; i <= end; ++i) {
    const Ref<Component>& child = children[size_t(i)];
    if (child->includeInLayout() && !std::isnan(percentOf(*child))) share += percentOf(*child);
    range->addChild(child);
  }
  // The new box's own range covers all its children, so calling advancedDock on it would change
  // nothing.
  range->dockPosEnd = range->numChildren() - 1;
  // Only the proportion matters: with both in the layout, the pair's first orginize turns 75 and
  // 25 into 150 and 50.
  pair->setPercentOf(*range, 75);
  pair->setPercentOf(panel, 25);
  pair->addChild(range);
  pair->addChildAt(&panel, isLeading(side) ? 0 : 1);
  // The pair takes over the sum of the shares that left, so the children outside the range keep
  // theirs. It goes in at `start`, where the range began.
  setPercentOf(*pair, share);
  addChildAt(pair, start);
  return range;
}

}  // namespace sarvik
