/*
 * Carries the sizing, styling, child keeping and invalidation that components share. Changes set
 * marks for properties, size or display; on the stage, mark() hands them to Passes, and off it
 * they wait for entered(). commitMarked(), measureMarked() and displayMarked() each clear one mark
 * and do its work. A change that matters to the layout around a component goes up through
 * parentMustLayOut(), while style changes run down through the children. Children live in three
 * lists, behind, content and above, and insertChild() and takeChild() keep list, parent pointer
 * and stage in step.
 */
#include "toolkit/component.h"

#include <QVarLengthArray>
#include <cassert>

#include "core/class_info.h"
#include "core/error.h"
#include "core/stored_unless.h"
#include "toolkit/component_events.h"
#include "toolkit/controls/focus_frame.h"
#include "toolkit/effects/effect.h"
#include "toolkit/effects/glide.h"
#include "toolkit/layout/constraint_styles.h"
#include "toolkit/lengths.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {

// explicitWidth and explicitHeight are written through setWidth() and setHeight(), so setting them
// also drops a percentage and resizes the component.
KV_REGISTER(Component, Node, "")
    .implements<IStyleClient>()
    .property("enabled", &Component::enabled, &Component::setEnabled)
    .property("includeInLayout", &Component::includeInLayout, &Component::setIncludeInLayout)
    .changes("includeInLayoutChanged")
    .property("initialized", &Component::initialized)
    .property("width", &Component::width, &Component::setWidth)
    .percentProxy("percentWidth")
    .property("height", &Component::height, &Component::setHeight)
    .percentProxy("percentHeight")
    .property("percentWidth", &Component::percentWidth, &Component::setPercentWidth)
    .bindingOnly()
    .property("percentHeight", &Component::percentHeight, &Component::setPercentHeight)
    .bindingOnly()
    .property("explicitWidth", &Component::explicitWidth, &Component::setWidth)
    .transient()
    .property("explicitHeight", &Component::explicitHeight, &Component::setHeight)
    .transient()
    .property("measuredWidth", &Component::measuredWidth)
    .property("measuredHeight", &Component::measuredHeight)
    .property("minWidth", &Component::minWidth, &Component::setMinWidth)
    .with(storedUnless<Component>([](const Component& it) { return std::isnan(it.explicitMinWidth()); }))
    .property("minHeight", &Component::minHeight, &Component::setMinHeight)
    .with(storedUnless<Component>([](const Component& it) { return std::isnan(it.explicitMinHeight()); }))
    .property("maxWidth", &Component::maxWidth, &Component::setMaxWidth)
    .property("maxHeight", &Component::maxHeight, &Component::setMaxHeight)
    .property("baselinePosition", &Component::baselinePosition)
    .property("styleName", &Component::styleName, &Component::setStyleName)
    .method("getStyle", &Component::getStyle)
    .method("setStyle", &Component::setStyle)
    .method("clearStyle", &Component::clearStyle)
    .method("invalidateProperties", &Component::invalidateProperties)
    .method("invalidateSize", &Component::invalidateSize)
    .method("invalidateDisplayList", &Component::invalidateDisplay)
    .method("validateNow", &Component::validateNow)
    .method("setFocus", &Component::setFocus)
    .style("left", StyleType::Number)
    .style("right", StyleType::Number)
    .style("top", StyleType::Number)
    .style("bottom", StyleType::Number)
    .style("horizontalCenter", StyleType::Number)
    .style("verticalCenter", StyleType::Number)
    .style("baseline", StyleType::Number)
    .inheritedStyle("color", StyleType::Color)
    .inheritedStyle("disabledColor", StyleType::Color)
    .inheritedStyle("fontFamily", StyleType::Text)
    .inheritedStyle("fontSize", StyleType::Number)
    .inheritedStyle("fontStyle", StyleType::Text)
    .inheritedStyle("fontWeight", StyleType::Text)
    .inheritedStyle("textAlign", StyleType::Text)
    .inheritedStyle("textDecoration", StyleType::Text)
    .inheritedStyle("textIndent", StyleType::Number)
    .inheritedStyle("letterSpacing", StyleType::Number)
    .inheritedStyle("kerning", StyleType::Boolean)
    .inheritedStyle("leading", StyleType::Number)
    .inheritedStyle("textSelectedColor", StyleType::Color)
    .inheritedStyle("textRollOverColor", StyleType::Color)
    .event("preinitialize")
    .event("initialize")
    .event("creationComplete")
    .event("updateComplete")
    .event("move")
    .event("resize")
    .event("show")
    .event("hide")
    .event("focusIn")
    .event("focusOut")
    .event("keyDown")
    .event("keyUp")
    .effect("showEffect")
    .effect("hideEffect")
    .effect("moveEffect")
    .effect("resizeEffect")
    .effect("creationCompleteEffect")
    .member("id")
    .transient()
    .member("document")
    .transient();

KV_REGISTER(ResizeEvent, Event, "")
    .property("oldWidth", &ResizeEvent::oldWidth)
    .property("oldHeight", &ResizeEvent::oldHeight);

Component::Component() : styles_(this) {
  // A new component needs all three kinds of work. Nothing is entered in Passes yet, as entered()
  // does that once there is a stage.
  marks_ = 1 << Properties | 1 << Size | 1 << Display;
}

Component::~Component() {
  Passes::instance().leave(this);
  // A child that is referenced elsewhere outlives this component, so its pointer back must be
  // cleared.
  for (auto* list : {&children_.behind, &children_.content, &children_.above})
    for (const Ref<Node>& child : *list) child->parent_ = nullptr;
}

QString Component::describe() const {
  return id_.isEmpty() ? Node::describe() : classInfo().shortName() + QStringLiteral(" \"%1\"").arg(id_);
}

void Component::invalidateLayout() {
  invalidateSize();
  invalidateDisplay();
}

void Component::setEnabled(bool enabled) {
  assign(enabled_, enabled, "enabled"_n, [this] { invalidateDisplay(); });
}

void Component::setIncludeInLayout(bool include) {
  assign(includeInLayout_, include, "includeInLayout"_n, [this] { parentMustLayOut(); });
}

void Component::setVisible(bool visible) {
  // This comes before the comparison, which therefore sees whatever visibility the ended effects
  // leave behind.
  Effect::endTriggered(*this);
  if (visible == Node::visible()) return;
  Node::setVisible(visible);
  if (stage()) Effect::componentShown(*this, visible);
}

// --- marks and passes ---

void Component::mark(Mark mark) {
  // The mark is kept off the stage as well, where no pass is entered, so that entered() can catch
  // up on it.
  marks_ |= 1 << mark;
  if (stage()) Passes::instance().enter(this, mark);
}

void Component::entered() {
  // Children are created before the styles are announced. The empty name stands for any style,
  // since a new place in the tree can change everything that is inherited.
  prepare();
  styleChanged({});
  for (Mark mark : {Properties, Size, Display})
    if (marks_ & (1 << mark)) Passes::instance().enter(this, mark);
}

void Component::left() {
  Passes::instance().leave(this);
}

void Component::prepare() {
  if (prepared_) return;
  // Set before the events go out, so that a listener which leads back here does not create the
  // children a second time.
  prepared_ = true;
  dispatch("preinitialize"_n);
  dispatch("initialize"_n);
  guard(this, [this] { createChildren(); });
}

void Component::commitMarked() {
  // Cleared before the work, so that an invalidation made inside commitProperties() sets the mark
  // anew and is not lost. Measuring and displaying keep the same order.
  marks_ &= ~(1 << Properties);
  guard(this, [this] { commitProperties(); });
}

// Gives true if a preferred or minimum size has changed, or if setActualSize() has not been called
// yet. In that second case even an unchanged measurement counts as news.
bool Component::measureMarked() {
  marks_ &= ~(1 << Size);
  const double before[] = {preferredWidth(), preferredHeight(), minWidth(), minHeight()};
  guard(this, [this] { measure(); });
  const double now[] = {preferredWidth(), preferredHeight(), minWidth(), minHeight()};
  return !std::equal(before, before + 4, now, [](double a, double b) { return same(a, b); }) || !sized_;
}

void Component::displayMarked() {
  marks_ &= ~(1 << Display);
  guard(this, [this] { validateDisplay(); });
  initialized_ = true;
}

void Component::validateDisplay() {
  const QSizeF size = ownSize();
  // With either length unset there is nothing to lay out or draw into. resized() sets the Display
  // mark again when a length arrives.
  if (!std::isnan(size.width()) && !std::isnan(size.height())) updateDisplay(size);
}

void Component::validateNow() {
  if (stage()) Passes::instance().validate(*this);
}

void Component::parentMustLayOut() {
  if (!parent()) return;
  parent()->invalidateSize();
  parent()->invalidateDisplay();
}

// --- sizes ---

void Component::setMeasured(double width, double height, double minWidth, double minHeight) {
  // Sizes come in the component's own units and are kept as its parent sees them: a width of 100
  // at scaleX 1.5 is stored as 150. The absolute value keeps a mirrored component from measuring
  // negative.
  const double scaleX = std::abs(this->scaleX()), scaleY = std::abs(this->scaleY());
  measuredWidth_ = limitedLength(width * scaleX);
  measuredHeight_ = limitedLength(height * scaleY);
  measuredMinWidth_ = limitedLength(minWidth * scaleX);
  measuredMinHeight_ = limitedLength(minHeight * scaleY);
}

void Component::raiseMeasured(double width, double height) {
  // Raises but does not lower: with 80 measured, a width of 50 at scale 2 gives 100, while 30
  // leaves the 80.
  measuredWidth_ = std::max(measuredWidth_, width * std::abs(scaleX()));
  measuredHeight_ = std::max(measuredHeight_, height * std::abs(scaleY()));
}

double Component::preferredWidth() const {
  // The limits apply to a measured width, and an explicit one is taken as it is. std::clamp needs
  // its upper bound not to be below the lower one, so the minimum wins over a smaller maximum:
  // minimum 100 and maximum 60 give 100.
  return std::isnan(explicitWidth_) ? std::clamp(measuredWidth_, minWidth(), std::max(minWidth(), maxWidth()))
                                    : explicitWidth_;
}

double Component::preferredHeight() const {
  return std::isnan(explicitHeight_)
             ? std::clamp(measuredHeight_, minHeight(), std::max(minHeight(), maxHeight()))
             : explicitHeight_;
}

void Component::setWidth(double width) {
  width = limitedLength(width);
  // The actual width is compared as well, because a layout may have given another one. With 200
  // set but 150 laid out, setting 200 again must still resize.
  if (same(explicitWidth_, width) && std::isnan(percentWidth_) &&
      (std::isnan(width) || same(this->width(), width)))
    return;
  explicitWidth_ = width;
  // An explicit width and a percentage exclude each other, and the one set last holds.
  // setPercentWidth() does the reverse.
  percentWidth_ = unset;
  if (!std::isnan(width) && !Glide::takesOver(*this, Glide::Kind::Size, {width, unset}))
    resized(width, height_);
  invalidateSize();
  parentMustLayOut();
}

void Component::setHeight(double height) {
  height = limitedLength(height);
  if (same(explicitHeight_, height) && std::isnan(percentHeight_) &&
      (std::isnan(height) || same(this->height(), height)))
    return;
  // The same rules as in setWidth(), with the width left out of the glide.
  explicitHeight_ = height;
  percentHeight_ = unset;
  if (!std::isnan(height) && !Glide::takesOver(*this, Glide::Kind::Size, {unset, height}))
    resized(width_, height);
  invalidateSize();
  parentMustLayOut();
}

void Component::setPercentWidth(double percent) {
  // NaN clears just the percentage and leaves an explicit width in force.
  if (!std::isnan(percent)) explicitWidth_ = unset;
  assign(percentWidth_, limitedLength(percent), "percentWidth"_n, [this] { parentMustLayOut(); });
}

void Component::setPercentHeight(double percent) {
  if (!std::isnan(percent)) explicitHeight_ = unset;
  assign(percentHeight_, limitedLength(percent), "percentHeight"_n, [this] { parentMustLayOut(); });
}

void Component::setMinWidth(double width) {
  // The parent is told directly. measureMarked() would compare two sizes that both hold the new
  // limit already, and could find no difference to report.
  assign(minWidth_, limitedLength(width), "minWidth"_n, [this] {
    invalidateSize();
    parentMustLayOut();
  });
}
void Component::setMinHeight(double height) {
  assign(minHeight_, limitedLength(height), "minHeight"_n, [this] {
    invalidateSize();
    parentMustLayOut();
  });
}
void Component::setMaxWidth(double width) {
  assign(maxWidth_, width, "maxWidth"_n, [this] {
    invalidateSize();
    parentMustLayOut();
  });
}
void Component::setMaxHeight(double height) {
  assign(maxHeight_, height, "maxHeight"_n, [this] {
    invalidateSize();
    parentMustLayOut();
  });
}

void Component::setScaleX(double scale) {
  const double old = scaleX();
  Node::setScaleX(scale);
  // Compared with what Node has stored, not with the argument, so a scale that Node did not take
  // over causes no work.
  if (scaleX() == old) return;
  // The measured sizes include the scale, so they are stale now.
  invalidateSize();
  invalidateDisplay();
  parentMustLayOut();
}

void Component::setScaleY(double scale) {
  const double old = scaleY();
  Node::setScaleY(scale);
  if (scaleY() == old) return;
  invalidateSize();
  invalidateDisplay();
  parentMustLayOut();
}

// Gives the actual size without touching explicit or percentage sizes and without calling
// parentMustLayOut(), so a parent can size its children without asking itself for another layout.
void Component::setActualSize(double width, double height) {
  sized_ = true;
  const QPointF size(lengthOrZero(width), lengthOrZero(height));
  if (!Glide::takesOver(*this, Glide::Kind::Size, size)) resized(size.x(), size.y());
}

void Component::resized(double width, double height) {
  const double oldWidth = width_, oldHeight = height_;
  if (oldWidth == width && oldHeight == height) return;
  // Damaged before and after the change, so that both the old and the new area are repainted.
  damageTree();
  width_ = width;
  height_ = height;
  if (look_) matrixIsCurrent_ = false;  // in space it is seen towards its middle
  damageTree();
  marks_ |= 1 << Display;
  if (stage()) Passes::instance().travel(this, Display);
  if (oldWidth != width) announce("width"_n, oldWidth, width);
  if (oldHeight != height) announce("height"_n, oldHeight, height);
  // The event is made only if somebody listens. By now both lengths are stored, so a listener
  // reads the new size from the component and the old one from the event.
  if (willTrigger("resize"_n)) dispatchEvent(*make<ResizeEvent>(oldWidth, oldHeight));
}

void Component::setX(double x) {
  x = lengthOrZero(x);
  // Glide is asked before the comparison, so it also hears of a place where the component already
  // is.
  if (Glide::takesOver(*this, Glide::Kind::Place, {x, unset}) || this->x() == x) return;
  move(x, y());
  parentMustLayOut();
}

void Component::setY(double y) {
  y = lengthOrZero(y);
  if (Glide::takesOver(*this, Glide::Kind::Place, {unset, y}) || this->y() == y) return;
  move(x(), y);
  parentMustLayOut();
}

void Component::move(double x, double y) {
  // A layout hands a free coordinate back as it finds it, also halfway through a glide.
  const auto changed = [](double now, double wanted) {
    return now == lengthOrZero(wanted) ? unset : lengthOrZero(wanted);
  };
  // A coordinate that stays the same is passed as unset: from (10, 20), move(10, 50) offers Glide
  // only the 50. If both are unset, nothing moves and no event is sent.
  const QPointF place(changed(this->x(), x), changed(this->y(), y));
  if ((std::isnan(place.x()) && std::isnan(place.y())) || Glide::takesOver(*this, Glide::Kind::Place, place))
    return;
  Node::setX(x);
  Node::setY(y);
  dispatch("move"_n);
}

// --- styles ---

Value Component::getStyle(Name name) const {
  return styles_.get(name, styleParent());
}

void Component::setStyle(Name name, const Value& value) {
  if (styles_.set(name, value)) ownStyleChanged(name);
}

void Component::clearStyle(Name name) {
  if (styles_.clear(name)) ownStyleChanged(name);
}

void Component::ownStyleChanged(Name name) {
  styleChanged(name);
  // These styles place the component within its parent, so the parent has to lay out again.
  if (std::ranges::count(constraintStyles(), name) > 0) parentMustLayOut();
  // Inherited styles reach the parts along with the other children, so returning here keeps the
  // loop below from telling the parts twice.
  if (StyleSheet::inherits(name)) return notifyStyleChangeInChildren(name, true);
  // Its parts mostly wear its styles, also those that are not inherited.
  for (const NodeList* parts : {&children_.behind, &children_.above})
    for (size_t i = 0; i < parts->size(); ++i)
      if (const Ref<Component> part = dynamic_cast<Component*>((*parts)[i].get());
          part && part->styleName().object() == this && !part->isOwnStyle(name))
        part->ownStyleChanged(name);
}

void Component::setStyleName(const Value& name) {
  if (same(styles_.styleName(), name)) return;
  // Checked before anything changes, so that a refused name leaves the old one and its listener in
  // place.
  refuseStyleRing(name.as<Component>());
  const Value old = styles_.styleName();
  const Listener listener(this, &Component::styleNameChanged);
  // Only a declaration is listened to. Without the removal, changes in the old one would go on
  // restyling this component.
  if (auto* declaration = old.as<StyleDeclaration>())
    declaration->removeEventListener("styleChanged"_n, listener);
  if (auto* declaration = name.as<StyleDeclaration>())
    declaration->addEventListener("styleChanged"_n, listener);
  styles_.setStyleName(name);
  restyleTree();
  announce("styleName"_n, old, name);
}

void Component::setDocumentStyles(Ref<StyleDeclaration> styles) {
  styles_.setDocumentStyles(std::move(styles));
  restyleTree();
}

// A change inside the declaration is handled like one of the component's own styles, so it reaches
// the parent, children and parts in the same way.
void Component::styleNameChanged(PropertyChangeEvent& event) {
  ownStyleChanged(event.property());
}

void Component::setStyleParent(Component* parent) {
  refuseStyleRing(parent);
  styleParent_ = parent;
  restyleTree();
}

// Follows both sources of styles, the style parents and the components given as styleName. Each
// named component off the direct line is appended as a further start while the loop runs, hence
// the index. If A has the style parent B, and B has C as its styleName, starts holds A and then C,
// so C and its style parents are searched too. contains() keeps a start from being taken twice.
bool Component::takesStylesFrom(const Node& other) const {
  QVarLengthArray<const Component*, 8> starts{this};  // of ways up through the style parents
  for (qsizetype i = 0; i < starts.size(); ++i)
    for (const Component* giver = starts[i]; giver; giver = giver->styleParent()) {
      if (giver == &other) return true;
      const auto* named = giver->styles_.styleName().as<Component>();
      if (named && named != giver->styleParent() && !starts.contains(named)) starts.append(named);
    }
  return false;
}

void Component::refuseStyleRing(const Component* giver) const {
  // Must run before the new link is made. If the giver already takes styles from this component,
  // the link would close a ring.
  if (giver && giver->takesStylesFrom(*this))
    throw Error(QStringLiteral("%1 cannot take its styles from itself").arg(describe()));
}

void Component::styleChanged(Name) {
  // Which style matters is up to the kind of component, so this takes both size and display to be
  // affected.
  invalidateSize();
  invalidateDisplay();
}

void Component::restyleTree() {
  styleChanged({});
  notifyStyleChangeInChildren({}, true);
}

void Component::notifyStyleChangeInChildren(Name name, bool recursive) {
  for (auto* list : {&children_.behind, &children_.content, &children_.above})
    for (size_t i = 0; i < list->size(); ++i) {
      // The child is held and the size read afresh on each turn, because styleChanged() can run
      // code that alters the list.
      const Ref<Node> kept = (*list)[i];
      auto* child = dynamic_cast<Component*>(kept.get());
      // A child with its own value is skipped with everything below it, as its descendants inherit
      // from that child. An empty name skips no component.
      if (!child || (name && child->isOwnStyle(name))) continue;
      child->styleChanged(name);
      if (recursive) child->notifyStyleChangeInChildren(name, true);
    }
}

// --- children ---

bool Component::canHold(const Node& node) const {
  // Refuses this component, its ancestors and whatever it takes styles from. A child usually takes
  // styles from its parent, so the last case would close a ring of styles.
  return !node.contains(this) && !takesStylesFrom(node);
}

void Component::requireHoldable(const Node* node) const {
  if (!node) throw Error(QStringLiteral("%1 was given no child to add").arg(describe()));
  if (!canHold(*node)) throw Error(QStringLiteral("%1 cannot be put into itself").arg(node->describe()));
}

void Component::insertChild(NodeList& list, Ref<Node> node, int index) {
  requireHoldable(node);
  const Ref<Component> self = this;  // the old parent may go, and this with it
  if (const Ref<Component> parent = node->parent()) parent->giveUp(node);
  // giveUp() may decline by leaving the node where it is. Going on would put it into two lists.
  if (node->parent()) throw Error(QStringLiteral("%1 is kept by its parent").arg(node->describe()));
  // Worked out after the old parent has let go, since the node may come from this very list.
  // Moving the first of three to index 5 finds two left, so it becomes 2 and the node goes last.
  index = index < 0 ? int(list.size()) : std::min(index, int(list.size()));
  node->isChrome_ = &list != &children_.content;
  list.insert(list.begin() + index, node);
  node->parent_ = this;
  if (auto* component = dynamic_cast<Component*>(node.get())) component->parentChanged(this);
  if (node->willTrigger("added"_n)) node->dispatchEvent(*make<Event>("added"_n, true));
  // A listener of "added" may have moved the node on, so it enters the stage only if it is still a
  // child here.
  if (stage() && node->parent_ == this) node->enterStage(stage());
  node->damageTree();
}

void Component::takeChild(NodeList& list, int index) {
  const Ref<Node> node = list[index];
  // Sent while the node still has its parent and its place in the list, so listeners can see where
  // it was.
  if (node->willTrigger("removed"_n)) node->dispatchEvent(*make<Event>("removed"_n, true));
  node->damageTree();
  if (node->stage()) node->leaveStage();
  // Listeners may have shifted the list meanwhile. The index is used only if the node is still
  // there; otherwise the node is looked up.
  const bool hasStayed = size_t(index) < list.size() && list[index] == node;
  const auto place = hasStayed ? list.begin() + index : std::find(list.begin(), list.end(), node);
  if (place == list.end()) return;  // a listener took it off
  assert(node->parent_ == this && "a node is in the list of its parent and in no other");
  // The local reference keeps the node alive past this point, even if the list held the last other
  // one.
  list.erase(place);
  node->parent_ = nullptr;
  if (auto* component = dynamic_cast<Component*>(node.get())) component->parentChanged(nullptr);
}

// Lets go of parts only. A node in the content list is not found, keeps its parent, and makes
// insertChild() throw.
void Component::giveUp(Node* node) {
  removeChrome(node);
}

Node* Component::addChromeAt(Ref<Node> node, int index, Layer layer) {
  insertChild(chromeList(layer), node, index);
  return node;
}

Node* Component::chromeByName(const QString& name) const {
  // Parts behind are searched first, so they win over one above with the same name.
  for (const auto* list : {&children_.behind, &children_.above})
    for (const Ref<Node>& child : *list)
      if (child->name() == name) return child;
  return nullptr;
}

// Counts within the layer that holds the part, so a part behind and one above can both have index
// 0. Content children give -1.
int Component::chromeIndex(const Node* node) const {
  for (const auto* list : {&children_.behind, &children_.above})
    if (const auto place = std::find(list->begin(), list->end(), node); place != list->end())
      return int(place - list->begin());
  return -1;
}

void Component::removeChrome(Node* node) {
  for (auto* list : {&children_.behind, &children_.above}) {
    auto place = std::find(list->begin(), list->end(), node);
    if (place != list->end()) return takeChild(*list, int(place - list->begin()));
  }
}

// Called with the new parent before "added" is sent, and with null once the node is out of its
// list.
void Component::parentChanged(Component*) {}

// --- focus ---

void Component::setFocus() {
  // Off the stage the request is dropped, not kept for later.
  if (stage()) stage()->setFocus(this);
}
void Component::drawFocus(bool shown) {
  // Without a positive thickness the frame is hidden, so one that was shown earlier does not stay
  // behind.
  if (shown && number("focusThickness"_n) > 0)
    FocusFrame::show(*this);
  else
    FocusFrame::hide(*this);
}
QRectF Component::focusRect() const {
  return QRectF(QPointF(), ownSize());
}

}  // namespace sarvik
