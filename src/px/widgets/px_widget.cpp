/*
 * Gives widgets of a station graphic their common parts: skins for background and border, a
 * position in percent of the parent, a hyperlink and listeners for live values. Skin setters just
 * note a change, and updateDisplay installs and places the skins; the listeners wait for
 * commitProperties. Percentages are applied again when the parent changes, with layoutInProgress_
 * telling such moves from positions set by others, which end the percentage.
 */
#include "px/widgets/px_widget.h"

#include "core/class_info.h"
#include "kvml/kvml_events.h"
#include "kvml/kvml_runtime_manager.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/brushes/px_border_skin.h"
#include "px/iord_value_listener.h"
#include "px/px_context.h"
#include "px/px_events.h"

namespace sarvik {

KV_REGISTER(PxWidget, Container, "com.tolvane.px.components")
    .element("px", "PxWidget")
    .feature(PxElement{"Widget"})
    .implements<IPxComponent>()
    // Saved before the percentages, which reading them afterwards would clear.
    .property("x", &Node::x, &Node::setX)
    .changes("xChanged")
    .property("y", &Node::y, &Node::setY)
    .changes("yChanged")
    .property("percentX", &PxWidget::percentX, &PxWidget::setPercentX)
    .property("percentY", &PxWidget::percentY, &PxWidget::setPercentY)
    .property("clickOrd", &PxWidget::clickOrd, &PxWidget::setClickOrd)
    .property("background", &PxWidget::background, &PxWidget::setBackground)
    .property("border", &PxWidget::border, &PxWidget::setBorder)
    .member("ordValueListeners")
    .bindingOnly()
    .style("backgroundAlpha", StyleType::Number, 0)
    .style("pxBorderSkin", StyleType::Object);

PxWidget::PxWidget() {
  setHorizontalScrollPolicy("off"_n.text());
  setVerticalScrollPolicy("off"_n.text());
}

void PxWidget::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<LayoutSetter>({"layout"})
      .registerSetter<BooleanPropertySetter>({"enabled", "visible"})
      .registerSetter<SimplePropertySetter>({"name"});
}

// --- background and border ---

Node* PxWidget::skinNamed(QLatin1String name) const {
  for (const NodeList* list : {&children_.content, &children_.behind, &children_.above})
    for (const Ref<Node>& child : *list)
      if (child->name() == name) return child;
  return nullptr;
}

Component* PxWidget::background() const {
  // A skin may already stand among the children under its reserved name without having gone
  // through the setter; it is looked up here on demand. After a change the field decides, even
  // when it is null, or the skin just taken away would be found again.
  if (!background_.skin && !background_.changed)
    background_.skin = dynamic_cast<Component*>(skinNamed(BACKGROUND_SKIN_NAME));
  return background_.skin;
}

void PxWidget::setBackground(const Ref<Component>& skin) {
  setSkin(background_, skin, "background"_n);
}

void PxWidget::setBorder(const Ref<Component>& skin) {
  setSkin(border_, skin, "border"_n);
}

void PxWidget::setSkin(SkinLayer& layer, const Ref<Component>& skin, Name property) {
  assign(layer.skin, skin, property, [&] {
    layer.changed = true;
    invalidateDisplay();
  });
}

void PxWidget::installSkin(SkinLayer& layer, QLatin1String name, int index) {
  if (!std::exchange(layer.changed, false)) return;
  // The old skin may be among the content or the chrome, so it is removed from both. This has to
  // come before the new skin takes the name, as the search goes by name. A null skin ends with the
  // removal.
  if (Node* child = getChildByName(name)) removeChild(child);
  removeChrome(skinNamed(name));
  if (!layer.skin) return;
  layer.skin->setName(name);
  insertChild(chromeList(Layer::Behind), layer.skin, index);
}

// A skin that stands among the content is kept under the rest of it, and from scrolling away.
void PxWidget::placeSkin(Component& skin, const QRectF& rect, int contentIndex) {
  // A skin that has meanwhile gone to another parent is left alone.
  if (skin.parent() != this) return;
  QPointF place = rect.topLeft();
  if (!skin.isChrome()) {
    // Scrolled down by 30, a skin meant for 0 is placed at 30 and so seems to stand still.
    place += QPointF(horizontalScrollPosition(), verticalScrollPosition());
    setChildIndex(&skin, contentIndex);
  }
  skin.move(place.x(), place.y());
  skin.setActualSize(rect.width(), rect.height());
}

void PxWidget::updateDisplay(QSizeF size) {
  Container::updateDisplay(size);
  const QRectF rect = calculateBorderRect(QRectF(QPointF(), size));
  if (backgroundEnabled_) {
    installSkin(background_, BACKGROUND_SKIN_NAME, 0);
    if (Component* skin = background()) placeSkin(*skin, rect, 0);
  }
  if (borderEnabled_) {
    const NodeList& behind = children_.behind;
    // The background was installed first, so it is at 0 if it is chrome, and the border goes to 1,
    // above it. Otherwise the border takes 0.
    installSkin(border_, BORDER_SKIN_NAME,
                !behind.empty() && behind[0]->name() == BACKGROUND_SKIN_NAME ? 1 : 0);
    if (border_.skin) placeSkin(*border_.skin, rect, 1);
  }
}

QRectF PxWidget::calculateClientRect(const QRectF& rect) const {
  const Value style = getStyle("pxBorderSkin"_n);
  const auto* border = style.as<PxBorderSkin>();
  if (!border || !borderEnabled_) return rect;
  const Edges widths = border->widths();
  return rect.adjusted(widths.left, widths.top, -widths.right, -widths.bottom);
}

void PxWidget::measureAround(const Component& content) {
  // An empty rectangle comes back with negative sides: borders of 3 left and right make its width
  // -6. Subtracting that from a content of 100 gives 106.
  const QRectF insets = calculateClientRect({});
  setMeasured(content.preferredWidth() - insets.width(), content.preferredHeight() - insets.height());
}

void PxWidget::place(Component& part, const QRectF& rect) {
  part.move(rect.x(), rect.y());
  // Borders wider than the room would give a negative size; it is held at zero.
  part.setActualSize(std::max(0.0, rect.width()), std::max(0.0, rect.height()));
}

// --- place ---

void PxWidget::setPercentX(double percent) {
  assign(percentX_, percent, "percentX"_n, [this] { followParent(); });
}

void PxWidget::setPercentY(double percent) {
  assign(percentY_, percent, "percentY"_n, [this] { followParent(); });
}

void PxWidget::setX(double x) {
  // A position from outside replaces the percentage. During applyPercentages the flag is set, so
  // the percentage survives its own result.
  if (!layoutInProgress_) setPercentX(unset);
  Container::setX(x);
}

void PxWidget::setY(double y) {
  if (!layoutInProgress_) setPercentY(unset);
  Container::setY(y);
}

void PxWidget::parentChanged(Component* parent) {
  Container::parentChanged(parent);
  followParent();
}

// Only a widget with a percentage listens. A new scale changes the parent's own size without a resize.
void PxWidget::followParent() {
  // With neither percentage set there is nobody to follow, and a parent followed before is let go
  // below.
  Component* followed = std::isnan(percentX_) && std::isnan(percentY_) ? nullptr : parent();
  if (!followed && !lastParent_) return;
  const Listener listener(this, &PxWidget::applyPercentages);
  for (Name change : {"resize"_n, "propertyChange"_n}) {
    // Removing comes before adding, also for the same parent, so that setting both percentages
    // does not leave two listeners.
    if (lastParent_) lastParent_->removeEventListener(change, listener);
    if (followed) followed->addEventListener(change, listener);
  }
  lastParent_ = followed;
  // Applied at once, since the parent may not change for a long time.
  applyPercentages();
}

void PxWidget::applyPercentages() {
  if (!parent()) return;
  const QSizeF room = parent()->ownSize();
  // The former value is put back rather than false, so that a call within another does not end the
  // outer one's protection.
  const bool wasInProgress = std::exchange(layoutInProgress_, true);
  // 25 percent of a parent 400 wide gives 100. An unset percentage leaves its axis alone.
  if (!std::isnan(percentX_)) setX(percentX_ / 100 * room.width());
  if (!std::isnan(percentY_)) setY(percentY_ / 100 * room.height());
  layoutInProgress_ = wasInProgress;
}

// --- hyperlink and live values ---

void PxWidget::setClickOrd(const QString& ord) {
  assign(clickOrd_, ord, "clickOrd"_n, [this] {
    // A null ord means no link. A link takes the mouse from the children, so that a click on one
    // of them goes to the widget itself.
    const bool isLink = !clickOrd_.isNull();
    setUseHandCursor(isLink);
    setMouseChildren(!isLink);
    if (isLink)
      addEventListener("click"_n, {this, &PxWidget::followLink});
    else
      removeEventListener("click"_n, {this, &PxWidget::followLink});
  });
}

void PxWidget::followLink() {
  IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(this);
  const IPxContext* context = PxContextManager::instance().getContextForRuntime(runtime);
  // Outside a graphic with a context there is nothing to resolve the ord against, so the click
  // does nothing.
  if (!context) return;
  const QString ord = absoluteOrdIn(*context, clickOrd_);
  // The event goes through a shared dispatcher and carries the runtime, which tells whose link was
  // clicked.
  KvEventDispatcher::instance().dispatchEvent(*make<ReloadPxContentEvent>(ord, runtime));
}

void PxWidget::listenersChanged() {
  listenersChanged_ = true;
  invalidateProperties();
}

void PxWidget::commitProperties() {
  Container::commitProperties();
  // However many listeners changed since the last commit, they are attached in one go.
  if (std::exchange(listenersChanged_, false)) IOrdValueListener::attach(ordValueListeners_, *this);
}

}  // namespace sarvik
