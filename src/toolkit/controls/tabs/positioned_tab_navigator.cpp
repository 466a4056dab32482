/*
 * Adds a tab bar to a view stack as chrome and makes the stack itself the bar's data provider, so
 * that pages and selection are held in one place. The commit pass hands the side and the pages to
 * the bar, has it make its tabs at once, and then hides those of pages out of layout. Measuring
 * adds room for the bar, besideTabs cuts the same room from content, frame and focus ring, and
 * placeTabBar lays the bar there in the display pass. Keyboard focus stays with the navigator,
 * which passes keys on.
 */
#include "toolkit/controls/tabs/positioned_tab_navigator.h"

#include "core/class_info.h"
#include "toolkit/controls/border.h"
#include "toolkit/controls/focus_frame.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "toolkit/styles/style_proxy.h"
#include "toolkit/text/text_field.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(PositionedTabNavigator, ViewStack, "ws.quibb.mx.containers")
    .element("quibbComponents", "PositionedTabNavigator")
    .method("getTabAt", &PositionedTabNavigator::getTabAt)
    .method("updatedIncludeInLayout", &PositionedTabNavigator::updatedIncludeInLayout)
    .style("tabPosition", StyleType::Text, "topLeft")
    .style("tabOffset", StyleType::Number, 0)
    .style("tabWidth", StyleType::Number)
    .style("tabHeight", StyleType::Number)
    .style("tabStyleName", StyleType::Text)
    .style("firstTabStyleName", StyleType::Text)
    .style("lastTabStyleName", StyleType::Text)
    .style("selectedTabTextStyleName", StyleType::Text)
    .style("horizontalGap", StyleType::Number, -1)
    .style("verticalGap", StyleType::Number, -1)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("borderColor", StyleType::Color, 0xAAB3B3)
    .style("borderStyle", StyleType::Text, "solid")
    .style("focusThickness", StyleType::Number, 2)
    .style("paddingTop", StyleType::Number, 10)
    .style("paddingBottom", StyleType::Number, 0)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0)
    .event("tabClose")
    .event("tabUpdated");

namespace {

enum class Side : uint8_t { Top, Right, Bottom, Left };
// Start is left or top, End is right or bottom, depending on the side.
enum class Along : uint8_t { Start, Middle, End };
struct Place {
  const char* name;
  Side side;
  Along along;
  bool isUpright() const { return side == Side::Left || side == Side::Right; }
};

// The reference is to a static table and stays valid. "rightMiddle" gives Side::Right and
// Along::Middle; an unknown name gives the first entry, "topLeft".
const Place& placeOf(const IStyleClient& navigator) {
  static constexpr Place places[] = {
      {"topLeft", Side::Top, Along::Start},        {"topCenter", Side::Top, Along::Middle},
      {"topRight", Side::Top, Along::End},         {"rightTop", Side::Right, Along::Start},
      {"rightMiddle", Side::Right, Along::Middle}, {"rightBottom", Side::Right, Along::End},
      {"bottomLeft", Side::Bottom, Along::Start},  {"bottomCenter", Side::Bottom, Along::Middle},
      {"bottomRight", Side::Bottom, Along::End},   {"leftTop", Side::Left, Along::Start},
      {"leftMiddle", Side::Left, Along::Middle},   {"leftBottom", Side::Left, Along::End},
  };
  const QString name = navigator.text("tabPosition"_n);
  for (const Place& place : places)
    if (name == QLatin1String(place.name)) return place;
  return places[0];
}

// Indexed by the enum's value, so the names must stay in the order of Side.
QString nameOf(Side side) {
  static const QString names[] = {"top", "right", "bottom", "left"};
  return names[size_t(side)];
}

double lineAt(Side side, const Edges& edges) {
  return side == Side::Top      ? edges.top
         : side == Side::Right  ? edges.right
         : side == Side::Bottom ? edges.bottom
                                : edges.left;
}

// `free` is by how much the navigator is larger than its bar.
QPointF barPosition(const IStyleClient& navigator, QPointF free) {
  const Place& place = placeOf(navigator);
  const double offset = navigator.number("tabOffset"_n);
  const double room = place.isUpright() ? free.y() : free.x();
  // With room 200 and offset 10, a bar stands at 10 from the start, at 110 in the middle and at
  // 190 for the end. A positive offset thus moves an end bar back towards the start. Rounding
  // keeps a centred bar on whole pixels when the room is odd.
  const double along = place.along == Along::Start    ? offset
                       : place.along == Along::Middle ? std::floor(room / 2 + offset + 0.5)
                                                      : room - offset;
  if (place.isUpright()) return {place.side == Side::Left ? 0 : free.x(), along};
  return {along, place.side == Side::Top ? 0 : free.y()};
}

}  // namespace

PositionedTabNavigator::PositionedTabNavigator() : tabBar_(make<PositionedTabBar>()) {
  setTabEnabled(true);
  tabBar_->setName(QStringLiteral("tabBar"));
  // The navigator takes the keyboard focus for both; otherwise the two would be separate stops for
  // the tab key.
  tabBar_->setTabEnabled(false);
  addChrome(tabBar_);
  // A hidden bar takes no room, so showing or hiding it changes the sizes of everything beside it.
  const Listener shown(this, [this](Event&) { styleChanged({}); });
  tabBar_->addEventListener("show"_n, shown);
  tabBar_->addEventListener("hide"_n, shown);
  addEventListener("keyDown"_n, Listener(this, &PositionedTabNavigator::keyPressed));
}

std::vector<Name> PositionedTabNavigator::tabBarStyles() const {
  return {"firstTabStyleName", "lastTabStyleName", "selectedTabTextStyleName",
          "tabStyleName",      "horizontalGap",    "verticalGap",
          "tabWidth",          "tabHeight",        "position"};
}

void PositionedTabNavigator::createChildren() {
  ViewStack::createChildren();
  // Not in the constructor, where the virtual tabBarStyles would not reach a subclass's override.
  tabBar_->setStyleName(make<StyleProxy>(this, tabBarStyles()));
}

// --- pages ---

Node* PositionedTabNavigator::addChildAt(Node* child, int index) {
  ViewStack::addChildAt(child, index);
  child->addEventListener("includeInLayoutChanged"_n,
                          Listener(this, &PositionedTabNavigator::updatedIncludeInLayout));
  updatedIncludeInLayout();
  return child;
}

Ref<Node> PositionedTabNavigator::removeChild(Node* child) {
  // The stack may hold the last reference; this one keeps the page alive until it is returned.
  const Ref<Node> kept = child;
  if (child)
    child->removeEventListener("includeInLayoutChanged"_n,
                               Listener(this, &PositionedTabNavigator::updatedIncludeInLayout));
  ViewStack::removeChild(child);
  updatedIncludeInLayout();
  return child;
}

// Only marks the tabs: a page just added has no tab before the next commit pass, so nothing can be
// shown or hidden yet.
void PositionedTabNavigator::updatedIncludeInLayout() {
  tabsAreStale_ = true;
  invalidateProperties();
}

// Needs one tab for each page at the same index, so the bar's updateTabs must have run. A page
// that is no Component counts as out of layout.
void PositionedTabNavigator::organizeTabs() {
  const auto isIncluded = [this](int index) {
    auto* page = dynamic_cast<const Component*>(getChildAt(index));
    return page && page->includeInLayout();
  };
  for (int i = 0; i < numChildren(); ++i) {
    getTabAt(i)->setIncludeInLayout(isIncluded(i));
    getTabAt(i)->setVisible(isIncluded(i));
  }
  const int selected = selectedIndex();
  if (selected < 0 || isIncluded(selected)) return;
  // Looks forward and wraps round: from page 2 of 4 it tries 3, 0 and 1. When no page is in layout
  // the selection stays.
  for (int step = 1; step < numChildren(); ++step)
    if (const int next = (selected + step) % numChildren(); isIncluded(next)) return setSelectedIndex(next);
}

// --- passes ---

void PositionedTabNavigator::styleChanged(Name name) {
  ViewStack::styleChanged(name);
  // The bar reads these styles from the navigator through its proxy and has to be told of the
  // change. No name means that more than one style may have changed.
  if (!name || !StyleSheet::inherits(name)) tabBar_->styleChanged(name);
}

void PositionedTabNavigator::commitProperties() {
  ViewStack::commitProperties();
  const QString side = nameOf(placeOf(*this).side);
  // Compared first, so that a commit pass without a change of side does not make the bar restyle
  // its tabs.
  if (tabBar_->text("position"_n) != side) tabBar_->setStyle("position"_n, side);
  if (numChildren() > 0) tabBar_->setDataProvider(this);
  // Cannot wait for the bar's own commit pass, since organizeTabs below uses the new tabs.
  tabBar_->updateTabs();
  // Also catches a page out of layout that was selected later, when no page had raised the flag.
  const bool showsExcludedPage = selectedChild() && !selectedChild()->includeInLayout();
  if (std::exchange(tabsAreStale_, false) || showsExcludedPage) organizeTabs();
}

double PositionedTabNavigator::tabBarWidth() const {
  if (!tabBar_->visible()) return 0;
  const Place& place = placeOf(*this);
  const double width = tabBar_->preferredWidth();
  // The style tabWidth takes precedence over the bar's preferred width. A width of 80 beside a
  // line of 1 gives 79.
  return place.isUpright() ? number("tabWidth"_n, width) - lineAt(place.side, borderMetrics()) : width;
}

double PositionedTabNavigator::tabBarHeight() const {
  if (!tabBar_->visible()) return 0;
  const Place& place = placeOf(*this);
  const double height = tabBar_->preferredHeight();
  return place.isUpright() ? height : number("tabHeight"_n, height) - lineAt(place.side, borderMetrics());
}

Layout::Measure PositionedTabNavigator::measureAround(const Layout::Measure& page) const {
  const Layout::Measure size = ViewStack::measureAround(page);
  if (!tabBar_->visible()) return size;
  // Room for all tabs at their least size, also for those whose page is out of layout.
  constexpr double leastTabWidth = 30, leastTabHeight = 20;
  // Without pages there are no gaps, rather than -1.
  const double count = numChildren(), gaps = std::max(0.0, count - 1);
  const Edges edges = viewMetrics();
  QSizeF bar, tabs;
  if (placeOf(*this).isUpright()) {
    bar = {tabBarWidth(), 0};
    tabs = {0, count * std::max(number("tabHeight"_n), leastTabHeight) + gaps * number("verticalGap"_n) +
                   edges.top + edges.bottom};
  } else {
    // Three tabs of width 50 with a gap of -1 need 3 * 50 - 2 = 148, plus the edges. This widens
    // the preferred size only; the minimum leaves it out, since a bar that is too long scrolls.
    bar = {0, tabBarHeight()};
    tabs = {count * std::max(number("tabWidth"_n), leastTabWidth) + gaps * number("horizontalGap"_n) +
                edges.left + edges.right,
            0};
  }
  return {(size.preferred + bar).expandedTo(tabs), size.minimum + bar};
}

QRectF PositionedTabNavigator::besideTabs(const QRectF& area) const {
  // Limited to the area, so that a bar larger than it leaves an empty rectangle and not one of
  // negative size.
  const double width = std::min(tabBarWidth(), area.width()),
               height = std::min(tabBarHeight(), area.height());
  switch (placeOf(*this).side) {
    case Side::Top:
      return area.adjusted(0, height, 0, 0);
    case Side::Right:
      return area.adjusted(0, 0, -width, 0);
    case Side::Bottom:
      return area.adjusted(0, 0, 0, -height);
    case Side::Left:
      return area.adjusted(width, 0, 0, 0);
  }
  return area;
}

QRectF PositionedTabNavigator::contentRect() const {
  return besideTabs(ViewStack::contentRect());
}

// The base class goes first; then the border is narrowed to the part beside the tabs, so the frame
// encloses the pages and not the bar.
void PositionedTabNavigator::layoutChrome(QSizeF size) {
  ViewStack::layoutChrome(size);
  if (!border()) return;
  const QRectF frame = besideTabs(QRectF(QPointF(), size));
  border()->setActualSize(frame.width(), frame.height());
  border()->move(frame.x(), frame.y());
}

void PositionedTabNavigator::updateDisplay(QSizeF size) {
  ViewStack::updateDisplay(size);
  placeTabBar(size);
}

// A bar that is too long scrolls inside the navigator: what its offset takes is no room for tabs.
void PositionedTabNavigator::placeTabBar(QSizeF size) {
  const Place& place = placeOf(*this);
  const Edges edges = viewMetrics();
  const double line = lineAt(place.side, borderMetrics()), offset = number("tabOffset"_n);
  // An offset moves a centred bar off the middle, so it costs room on both sides. With 200 to fill
  // and offset 20 the bar gets at most 160; centred it would start at 20, shifted it starts at 40
  // and ends just at 200. At the start or end a negative offset gives no extra room.
  const double shift = place.along == Along::Middle ? 2 * std::abs(offset) : std::max(0.0, offset);
  // The line that tabBarWidth or tabBarHeight took off is added again below. A top bar 30 high
  // with a line of 1 reserves 29, so the frame begins at 29 and the bar covers its line.
  QSizeF wanted(tabBarWidth(), tabBarHeight()),
      room(size.width() - edges.left - edges.right, size.height() - edges.top - edges.bottom);
  (place.isUpright() ? wanted.rwidth() : wanted.rheight()) += line;
  (place.isUpright() ? room.rheight() : room.rwidth()) -= shift;
  // The lower bound comes last, as the room can be negative in a very small navigator.
  const QSizeF bar = wanted.boundedTo(room).expandedTo({0, 0});
  tabBar_->setActualSize(bar.width(), bar.height());
  const QPointF position = barPosition(*this, {size.width() - bar.width(), size.height() - bar.height()});
  tabBar_->move(position.x(), position.y());
}

// That of the tab which a first page would get. It is worked out: adding a page would disturb the layout that
// asks.
static double baselineWithoutPages(const PositionedTabNavigator& navigator) {
  const auto tab = make<PositionedTab>();
  const Value first = navigator.getStyle("firstTabStyleName"_n);
  // The same choice that the bar makes for its first tab.
  tab->setStyleName(first.isNone() ? navigator.getStyle("tabStyleName"_n) : first);
  const LineMetrics line = measureLine(QStringLiteral("x"), TextFormat::of(navigator));
  const double top = tab->number("paddingTop"_n);
  // The height that the tab takes by itself. If tabHeight differs, the text is centred: with a
  // natural height of 26 and a tabHeight of 30 it starts 2 lower.
  const double natural = top + line.height + 2 * TextField::margin + tab->number("paddingBottom"_n);
  const double height = navigator.number("tabHeight"_n, natural);
  return barPosition(navigator, {0, navigator.ownSize().height() - height}).y() +
         std::round(top + (height - natural) / 2) + TextField::margin + line.ascent;
}

// With pages it is the first tab's baseline, moved by the tab's place in the bar and the bar's
// place here. Between adding a first page and the commit pass there is no tab, and the result is
// unset.
double PositionedTabNavigator::baselinePosition() const {
  if (numChildren() == 0) return baselineWithoutPages(*this);
  const PositionedTab* tab = getTabAt(0);
  return tab ? tabBar_->y() + tab->y() + tab->baselinePosition() : unset;
}

// --- focus ---

void PositionedTabNavigator::keyPressed(KeyboardEvent& event) {
  // Keys pressed inside a page bubble up to here as well, and must not change the selection.
  if (event.target() != this) return;
  tabBar_->keyPressed(event);
  if (event.keyCode() == KeyCode::Enter) event.preventDefault();  // not the dialog's default button
}

void PositionedTabNavigator::drawFocus(bool shown) {
  const bool isVisible = shown && !Stage::instance().isFocusedByPointer();
  ViewStack::drawFocus(isVisible);
  // The bar has no focus of its own, so it is told when to ring the selected tab.
  tabBar_->drawFocus(isVisible);
  // Its ring goes round a large area: it lies behind the neighbours.
  const Ref<FocusFrame> ring = isVisible && parent() ? FocusFrame::find(*parent()) : nullptr;
  if (ring) parent()->addChrome(ring, Layer::Behind);
}

QRectF PositionedTabNavigator::focusRect() const {
  return besideTabs(ViewStack::focusRect());
}

}  // namespace sarvik
