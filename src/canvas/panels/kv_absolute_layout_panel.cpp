/*
 * Swaps the panel's layout by name, scrolls a chosen child into view and fits the panel to its
 * freely placed children. A selected index, or a scroll policy of "on", that arrives before the
 * panel is initialized is kept as a flag. The creationComplete event then invalidates the
 * properties, and commitProperties applies what is pending. NaN stands for "not set" throughout:
 * in constraints, in percent sizes and in scroll targets.
 */
#include "canvas/panels/kv_absolute_layout_panel.h"

#include "canvas/panels/kv_absolutelayout_panel_skin.h"
#include "core/class_info.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/editing/isymbol.h"
#include "dashboard/metadata/class_features.h"
#include "toolkit/controls/scrolling/scroll_bar.h"
#include "toolkit/effects/tween.h"
#include "toolkit/layout/flow_layout.h"
#include "toolkit/layout/tile_layout.h"

namespace sarvik {

namespace {

// Serves properties that can be named but hold nothing: they read as null, and dropForPanel
// discards what is written.
Value nothingOfPanel(const KvAbsoluteLayoutPanel&) {
  return nullptr;
}
void dropForPanel(KvAbsoluteLayoutPanel&, const Value&) {}

const QString& emptyScrollBarStyle() {
  static const QString name = QStringLiteral("nullScrollBar");
  // The style sheet itself is the memory here: the first call registers the style, and later calls
  // find it and return at once.
  if (StyleSheet::instance().find(u'.' + name)) return name;
  auto styles = make<StyleDeclaration>();
  for (const char* part : {"trackSkin", "upArrowSkin", "downArrowSkin", "thumbSkin", "thumbIcon"})
    styles->setStyle(part, nullptr);
  StyleSheet::instance().set(u'.' + name, styles, false);
  return name;
}

// One axis of a child and of the view onto it.
struct Span {
  double start, length;
};

// Where to scroll to; NaN: nowhere. The share says where in the view the child lands.
double scrollTarget(Span child, Span view, double share, bool always) {
  // A child longer than the view is shown from its start, whatever the share, and even when it
  // already fills the view.
  if (child.length > view.length) return child.start;
  const bool isInView = view.start <= child.start && view.start + view.length >= child.start + child.length;
  // With a child from 300 to 400, a view of length 200 at 0 and a share of 0.5, the target is 300
  // - 0.5 * (200 - 100) = 250, which leaves 50 on either side. A share of 0 gives 300, a share of
  // 1 gives 200.
  return isInView && !always ? unset : child.start - share * (view.length - child.length);
}

// A word that is neither the start nor the end counts as centred, so "center" and "middle" need no
// test.
double shareOfView(const QString& align, QStringView start, QStringView end) {
  if (align == start) return 0;
  return align == end ? 1 : 0.5;
}

// A constraint of 0 is still a constraint: only NaN leaves the child free on this axis.
bool standsFree(const Component& child, double percent, std::initializer_list<Name> constraints) {
  return std::isnan(percent) &&
         std::ranges::all_of(constraints, [&](Name style) { return std::isnan(child.number(style, unset)); });
}

}  // namespace

// The property "chart" reads as the panel itself. The index is registered with everyWrite because
// setSelectedIndex acts on an equal index too.
KV_REGISTER(KvAbsoluteLayoutPanel, Panel, "com.tolvane.sarvik.components.absoluteLayout")
    .element("absoluteLayout", "KvAbsoluteLayoutPanel")
    .feature(MxContainer{})
    .feature(InspectableClass{})
    .implements<IAutoSize>()
    .implements<IKVMLShouldSerializeChildren>()
    .property("selectedIndex", &KvAbsoluteLayoutPanel::selectedIndex,
              &KvAbsoluteLayoutPanel::setSelectedIndex)
    .everyWrite()
    .property("resizeEnabled", &KvAbsoluteLayoutPanel::resizeEnabled)
    .property("shouldSerializeChildren", &KvAbsoluteLayoutPanel::shouldSerializeChildren)
    .property("sarvikDataBindings", nothingOfPanel, dropForPanel)
    .transient()
    .property("transformManager", nothingOfPanel, dropForPanel)
    .transient()
    .property("chart",
              [](const KvAbsoluteLayoutPanel& panel) { return const_cast<KvAbsoluteLayoutPanel*>(&panel); })
    .transient()
    .method("ensureChildVisible", &KvAbsoluteLayoutPanel::ensureChildVisible)
    .method("doAutoSize", &KvAbsoluteLayoutPanel::doAutoSize)
    .style("borderSkin", StyleType::Class, KvAbsolutelayoutPanelSkin::staticClass())
    .style("borderStyle", StyleType::Text, "none")
    .style("borderThickness", StyleType::Number, 0)
    .style("borderThicknessLeft", StyleType::Number, 0)
    .style("borderThicknessTop", StyleType::Number, 0)
    .style("borderThicknessRight", StyleType::Number, 0)
    .style("borderThicknessBottom", StyleType::Number, 0)
    .style("cornerRadius", StyleType::Number, 0)
    .style("headerHeight", StyleType::Number, 0)
    .style("footerColors", StyleType::List, nullptr)
    .style("dropShadowEnabled", StyleType::Boolean, false)
    .style("tileHorizAlign", StyleType::Text, "left")
    .style("tileVertAlign", StyleType::Text, "top")
    .style("backgroundAlpha", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0);

// The result is upright even for a turned child: one of 100 by 20, turned by 90 degrees, covers 20
// by 100.
QRectF placedBounds(const Node& child) {
  return child.matrix().mapRect(QRectF(QPointF(), child.ownSize()));
}

KvAbsoluteLayoutPanel::KvAbsoluteLayoutPanel() {
  setArrangement(QStringLiteral("absolute"));
  setMinWidth(0);
  setMinHeight(0);
}

void KvAbsoluteLayoutPanel::setArrangement(const QString& value) {
  // An equal name must stop here, or the layout object would be replaced for nothing.
  if (value == arrangement()) return;
  Panel::setArrangement(value);
  // "htile" contains "tile" as well, so one test catches both and the comparison picks the
  // direction. Names without "tile" or "flow" are left to the base class.
  if (value.contains(u"tile"))
    setLayout(std::make_unique<TileLayout>(value == u"htile"));
  else if (value.contains(u"flow"))
    setLayout(std::make_unique<FlowLayout>());
}

// The children of a repeating group are made from its renderer.
bool KvAbsoluteLayoutPanel::shouldSerializeChildren() const {
  // Only a parent that is both a symbol and a renderer container counts as a repeating group.
  const auto* group =
      dynamic_cast<ISymbol*>(parent()) ? dynamic_cast<IRendererContainer*>(parent()) : nullptr;
  return !group || !group->kvItemRenderer().toBoolean();
}

void KvAbsoluteLayoutPanel::hideBorderInViewMode(bool hidden) {
  if (auto* skin = dynamic_cast<KvAbsolutelayoutPanelSkin*>(border())) skin->setHideInViewMode(hidden);
}

// --- scrolling ---

void KvAbsoluteLayoutPanel::setHorizontalScrollPolicy(const QString& policy) {
  // Each write recomputes the flag, so an "off" that follows an early "on" cancels it. When
  // commitProperties calls again with "on", the panel is initialized and the policy reaches the
  // base class.
  horizontalBarPending_ = policy == u"on" && !initialized();
  if (horizontalBarPending_) return commitWhenInitialized();
  Panel::setHorizontalScrollPolicy(policy);
}

void KvAbsoluteLayoutPanel::setVerticalScrollPolicy(const QString& policy) {
  verticalBarPending_ = policy == u"on" && !initialized();
  if (verticalBarPending_) return commitWhenInitialized();
  Panel::setVerticalScrollPolicy(policy);
}

void KvAbsoluteLayoutPanel::setSelectedIndex(int index) {
  // Raised without comparing the indexes, so that writing the same index again scrolls back to its
  // child.
  selectedIndexChanged_ = true;
  commitWhenInitialized();
  assign(selectedIndex_, index, "selectedIndex"_n);
}

void KvAbsoluteLayoutPanel::commitWhenInitialized() {
  if (initialized()) return invalidateProperties();
  addEventListener("creationComplete"_n, Listener(this, &Component::invalidateProperties));
}

void KvAbsoluteLayoutPanel::ensureChildVisible(int index) {
  const Node* child = getChildAt(index);
  if (!child) return;
  // Both axes are collected first so that one tween moves them together. An axis without a scroll
  // bar, or with a NaN target, is left out.
  std::vector<Tween::Target> targets;
  auto aim = [&](Name position, double target) {
    if (!std::isnan(target)) targets.push_back({position, target});
  };
  if (horizontalScrollBar())
    aim("horizontalScrollPosition"_n,
        scrollTarget({child->x(), child->width()}, {horizontalScrollPosition(), width()},
                     shareOfView(scrollHorizontalAlign_, u"left", u"right"), scrollAlways_));
  if (verticalScrollBar())
    aim("verticalScrollPosition"_n,
        scrollTarget({child->y(), child->height()}, {verticalScrollPosition(), height()},
                     shareOfView(scrollVerticalAlign_, u"top", u"bottom"), scrollAlways_));
  if (!targets.empty()) Tween::start(this, std::max(0, scrollAnimationDuration_), std::move(targets));
}

// --- size ---

void KvAbsoluteLayoutPanel::doAutoSize() {
  constexpr double far = std::numeric_limits<double>::infinity();
  std::vector<Component*> freeAcross, freeDown;
  // The bounds start inside out, so an axis without free children fails the test left < right and
  // keeps its size.
  double left = far, top = far, right = -far, bottom = -far;
  for (Node* node : getChildren()) {
    auto* child = dynamic_cast<Component*>(node);
    if (!child) continue;
    const QRectF bounds = placedBounds(*child);
    // The axes are judged separately: a child with a "left" constraint can still count for the
    // height.
    if (standsFree(*child, child->percentWidth(), {"horizontalCenter"_n, "left"_n, "right"_n})) {
      freeAcross.push_back(child);
      left = std::fmin(left, bounds.left());
      right = std::fmax(right, bounds.right());
    }
    if (standsFree(*child, child->percentHeight(), {"verticalCenter"_n, "top"_n, "bottom"_n})) {
      freeDown.push_back(child);
      top = std::fmin(top, bounds.top());
      bottom = std::fmax(bottom, bounds.bottom());
    }
  }
  if (left < right) {
    // Free children from 30 to 130 and from 80 to 200 give left 30 and right 200: each moves by
    // -30 and the width becomes 170. Shifting x, instead of setting it to a bound, keeps turned
    // children in place relative to the others.
    for (Component* child : freeAcross) child->setX(child->x() - left);
    setWidth(right - left);
  }
  if (top < bottom) {
    for (Component* child : freeDown) child->setY(child->y() - top);
    setHeight(bottom - top);
  }
}

// --- passes ---

void KvAbsoluteLayoutPanel::commitProperties() {
  Panel::commitProperties();
  // Returning before the flags are touched keeps the pending work for a later pass.
  if (!initialized()) return;
  // The bars come before the scrolling, because ensureChildVisible skips an axis that has no bar.
  if (horizontalBarPending_) setHorizontalScrollPolicy(QStringLiteral("on"));
  if (verticalBarPending_) setVerticalScrollPolicy(QStringLiteral("on"));
  if (std::exchange(selectedIndexChanged_, false)) ensureChildVisible(selectedIndex_);
}

void KvAbsoluteLayoutPanel::measure() {
  Panel::measure();
  setMeasured(measuredWidth(), measuredHeight());
  // Repeated after the base class has measured, so a minimum set from elsewhere lasts only until
  // the next measuring.
  setMinWidth(0);
  setMinHeight(0);
}

void KvAbsoluteLayoutPanel::validateDisplay() {
  Panel::validateDisplay();
  for (ScrollBar* bar : {horizontalScrollBar(), verticalScrollBar()}) {
    // A bar already in the wanted state is skipped. This also spares a visible bar that has a
    // style name of its own.
    if (!bar || hideScrollBars_ == same(bar->styleName(), emptyScrollBarStyle())) continue;
    bar->setStyleName(hideScrollBars_ ? Value(emptyScrollBarStyle()) : Value());
  }
}

}  // namespace sarvik
