/*
 * Turns pointer and key events into a phase, and the phase with `enabled` and `selected` into a
 * state name that picks skin and icon. Setters and handlers mostly store a value and invalidate.
 * The commit pass then shows the skin and icon of the state and renews the text format, measure()
 * adds up icon, gap, text and paddings, and the display pass places them and colours the label.
 * Both measuring and placing use textSize(), gap() and paddings(), so a change there moves both.
 */
#include "toolkit/controls/buttons/button.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/button_skin.h"
#include "toolkit/input/input_events.h"
#include "toolkit/layout/paddings.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(Button, Component, "")
    .element("mx", "Button")
    .property("label", &Button::label, &Button::setLabel)
    .property("icon", &Button::icon, &Button::setIcon)
    .property("labelPlacement", &Button::labelPlacement, &Button::setLabelPlacement)
    .property("toggle", &Button::toggle, &Button::setToggle)
    .property("selected", &Button::selected, &Button::setSelected)
    .property("emphasized", &Button::emphasized, &Button::setEmphasized)
    .style("skin", StyleType::Class, ButtonSkin::staticClass())
    .style("fillColors", StyleType::List)
    .style("fillAlphas", StyleType::List)
    .style("highlightAlphas", StyleType::List)
    .style("themeColor", StyleType::Color)
    .style("borderColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number)
    .style("focusThickness", StyleType::Number, 2)
    .style("textAlign", StyleType::Text, "center")
    .style("horizontalGap", StyleType::Number, 4)
    .style("verticalGap", StyleType::Number, 2)
    .style("paddingLeft", StyleType::Number, 10)
    .style("paddingRight", StyleType::Number, 10)
    .style("paddingTop", StyleType::Number, 2)
    .style("paddingBottom", StyleType::Number, 2)
    .event("buttonDown")
    .event("change")
    .event("valueCommit");

Button::Button() {
  setMouseChildren(false);
  setTabEnabled(true);
  // With the highest priority, and added first, clicked() runs before other listeners on this
  // button, so these already read the new `selected`.
  constexpr int first = std::numeric_limits<int>::max();
  addEventListener("click"_n, Listener(this, &Button::clicked), false, first);
  addEventListener("rollOver"_n, Listener(this, &Button::rolledOver));
  addEventListener("rollOut"_n, Listener(this, &Button::rolledOut));
  addEventListener("mouseDown"_n, Listener(this, &Button::pressed));
  addEventListener("keyDown"_n, Listener(this, &Button::keyPressed));
  addEventListener("keyUp"_n, Listener(this, &Button::keyReleased));
}

void Button::setLabel(const QString& label) {
  assign(label_, label, "label"_n, [this] {
    // The field is made for the first label that is not empty and stays when the label is emptied
    // later; textSize() then counts it as 0 by 0.
    if (!textField_ && !label_.isEmpty()) {
      textField_ = addChrome(make<TextField>());
      formatIsStale_ = true;
    }
    invalidateProperties();
    invalidateSize();
    invalidateDisplay();
  });
}

void Button::setLabelPlacement(const QString& placement) {
  assign(labelPlacement_, placement, "labelPlacement"_n, [this] {
    invalidateSize();
    invalidateDisplay();
  });
}

void Button::setToggle(bool toggle) {
  assign(toggle_, toggle, "toggle"_n);
}

// Setting by program sends "valueCommit" without "change", which clicked() sends as well. An equal
// value sends neither.
void Button::setSelected(bool selected) {
  if (selected == selected_) return;
  turnOver();
  dispatch("valueCommit"_n);
}

void Button::turnOver() {
  assign(selected_, !selected_, "selected"_n, [this] { stateChanged(); });
}

void Button::setEmphasized(bool emphasized) {
  // No style has changed here, hence the empty name; ButtonSkin asks the button for `emphasized`
  // while it draws and must be told.
  assign(emphasized_, emphasized, "emphasized"_n, [this] { skin_.hostStyleChanged(*this, {}); });
}

void Button::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  stateChanged();
}

void Button::drawFocus(bool shown) {
  Component::drawFocus(shown && !Stage::instance().isFocusedByPointer());
}

double Button::baselinePosition() const {
  return textField_ ? textField_->y() + textField_->baseline() : unset;
}

// --- pointer and keys ---

QString Button::state() const {
  // Disabled outranks the phase, which is kept meanwhile. A selected button in phase Over gives
  // "selectedOver", and with "Skin" added the style name "selectedOverSkin".
  const QString phase = !enabled()              ? QStringLiteral("disabled")
                        : phase_ == Phase::Down ? QStringLiteral("down")
                        : phase_ == Phase::Over ? QStringLiteral("over")
                                                : QStringLiteral("up");
  return selected() ? QStringLiteral("selected") + phase.front().toUpper() + phase.mid(1) : phase;
}

void Button::setPhase(Phase phase) {
  // `exchange` hands back the old phase, so a phase set twice invalidates nothing.
  if (std::exchange(phase_, phase) != phase) stateChanged();
}

void Button::stateChanged() {
  invalidateProperties();
  invalidateDisplay();
}

void Button::rolledOver(PointerEvent& event) {
  // Coming back while the press that began here lasts shows Down again. A pointer that comes in
  // with its button held from elsewhere leaves the phase as it is.
  if (isPressed_)
    setPhase(Phase::Down);
  else if (!event.buttonDown)
    setPhase(Phase::Over);
}

void Button::rolledOut() {
  // `isPressed_` stays set, as rolledOver() needs it to find a press that is still going on.
  setPhase(Phase::Up);
}

void Button::pressed() {
  isPressed_ = true;
  setPhase(Phase::Down);
  // The pointer may be let go anywhere, so the release is awaited on the stage. released() has to
  // take the listener off with the same arguments.
  Stage::instance().addEventListener("mouseUp"_n, Listener(this, &Button::released), true);
  dispatch("buttonDown"_n);
}

void Button::released() {
  Stage::instance().removeEventListener("mouseUp"_n, Listener(this, &Button::released), true);
  isPressed_ = false;
  // After a release outside, the phase is already Up by rolledOut() and stays so.
  if (phase_ == Phase::Down) setPhase(Phase::Over);
}

void Button::keyPressed(KeyboardEvent& event) {
  const bool isEnter = event.keyCode() == KeyCode::Enter;
  if (!isEnter && event.keyCode() != KeyCode::Space) return;
  // Enter and Space are used up here even when the button is disabled or the key repeats.
  event.preventDefault();
  if (!enabled() || event.input.repeated) return;
  // Enter clicks as it goes down, Space as it comes up. Without the check for repeats, holding
  // Enter would click again and again.
  if (isEnter)
    clickByKey(*this);
  else
    setPhase(Phase::Down);
}

void Button::keyReleased(KeyboardEvent& event) {
  // Space clicks only while the phase is still Down: rolling out in between calls the click off.
  // While the pointer holds the button, Down belongs to the pointer and the key does nothing.
  if (event.keyCode() != KeyCode::Space || phase_ != Phase::Down || isPressed_) return;
  setPhase(Phase::Up);
  clickByKey(*this);
}

void Button::clicked(Event&) {
  if (!toggle_ || !enabled()) return;
  turnOver();
  dispatch("change"_n);
  dispatch("valueCommit"_n);
}

// --- looks ---

Value Button::lookFor(const QString& state, const QString& kind) const {
  // State "over" and kind "Icon" look for "overIcon", then for "icon". Only an undefined value
  // falls back.
  const Value own = getStyle(state + kind);
  return own.isUndefined() ? getStyle(kind.toLower()) : own;
}

void Button::showSkin(const QString& state) {
  // ButtonSkin tells the states apart by comparing its name with texts such as "upSkin", so what
  // is built here must match those.
  skin_.show(*this, lookFor(state, QStringLiteral("Skin")), state + QStringLiteral("Skin"));
}

void Button::showIcon(const QString& state) {
  icon_.show(*this, lookFor(state, QStringLiteral("Icon")), state + QStringLiteral("Icon"));
}

uint32_t Button::labelColor() const {
  if (!enabled()) return color("disabledColor"_n);
  // The phase Over goes before `selected`: a selected button under the pointer has the roll-over
  // colour.
  if (phase_ == Phase::Over) return color("textRollOverColor"_n);
  return color(phase_ == Phase::Down || selected() ? "textSelectedColor"_n : "color"_n);
}

void Button::styleChanged(Name name) {
  Component::styleChanged(name);
  formatIsStale_ = true;
  skin_.hostStyleChanged(*this, name);
  icon_.hostStyleChanged(*this, name);
  invalidateProperties();
  // The icon is kept as a style, so its change is announced from here, however it was set. The old
  // value is not known by now and goes out as undefined.
  if (name == "icon"_n) announce(name, Value(), icon());
}

Edges Button::paddings() const {
  return paddingsOf(*this);
}

// --- passes ---

void Button::commitProperties() {
  Component::commitProperties();
  const QString state = this->state();
  showSkin(state);
  showIcon(state);
  // The flag is cleared only when there is a field; without one it stays set until a label brings
  // the field.
  if (textField_ && std::exchange(formatIsStale_, false)) {
    TextFormat format = TextFormat::of(*this);
    format.align = TextAlign::Left;  // the field is as wide as its text
    textField_->setFormat(format);
    invalidateLayout();  // a style that was set in a commit pass has been laid out before this
  }
}

QSizeF Button::textSize() const {
  if (!textField_ || label_.isEmpty()) return {0, 0};
  const LineMetrics line = measureLine(label_, textField_->format());
  // The width is rounded up so that the field is not a fraction too narrow for its own text: 41.3
  // becomes 42, plus a margin on each side.
  return {std::ceil(line.width) + 2 * TextField::margin, line.height + 2 * TextField::margin};
}

bool Button::isColumn() const {
  return labelPlacement_ == QLatin1String("top") || labelPlacement_ == QLatin1String("bottom");
}

double Button::gap() const {
  // A gap needs two neighbours: with only an icon or only a label it is 0.
  if (!icon_.node() || label_.isEmpty()) return 0;
  return number(isColumn() ? "verticalGap"_n : "horizontalGap"_n);
}

void Button::measure() {
  Component::measure();
  const QSizeF icon = icon_.preferredSize(), text = textSize(), skin = skin_.preferredSize();
  const Edges edges = paddings();
  double width = edges.left + edges.right, height = edges.top + edges.bottom;
  if (isColumn()) {
    width += std::max(icon.width(), text.width());
    height += icon.height() + gap() + text.height();
  } else {
    width += icon.width() + gap() + text.width();
    height += std::max(icon.height(), text.height());
  }
  // A skin larger than the content sets the size: a text 12 wide without an icon needs 32 with
  // paddings of 10, and the 40 of ButtonSkin wins.
  setMeasured(std::max(width, skin.width()), std::max(height, skin.height()), skin.width(), skin.height());
}

void Button::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  skin_.place(QRectF(QPointF(), size));
  placeContent(size);
  if (textField_) textField_->setColor(labelColor());
}

// Icon and text stand beside or above each other, together in the middle or at one side.
void Button::placeContent(QSizeF size) {
  const Edges edges = paddings();
  const QRectF room = QRectF(QPointF(), size).adjusted(edges.left, edges.top, -edges.right, -edges.bottom);
  const QSizeF icon = icon_.preferredSize();
  QSizeF text = textSize();
  // The icon keeps its width and the text takes what is left, never less than 0: in a room of 60,
  // an icon of 16 and a gap of 4 leave 40.
  const double besideText = isColumn() ? 0 : icon.width() + gap();
  text.setWidth(std::min(text.width(), std::max(0.0, room.width() - besideText)));

  const double width = isColumn() ? std::max(icon.width(), text.width()) : besideText + text.width();
  const double height =
      isColumn() ? icon.height() + gap() + text.height() : std::max(icon.height(), text.height());
  // The local `text` hides the method of that name, hence the qualified call.
  const QString align = IStyleClient::text("textAlign"_n);
  const double free = room.width() - width;
  // A room of 80 and content of 60 leave 20 free: the shift is 10 for "center", 20 for "right" and
  // 0 for any other value.
  const double shift = align == QLatin1String("center")  ? free / 2
                       : align == QLatin1String("right") ? free
                                                         : 0;
  const QRectF content(room.x() + shift, room.y() + (room.height() - height) / 2, width, height);

  // Centres a part across the direction of the row or column and pushes it to the start or end
  // along it. Only the position is rounded to whole pixels, the size is kept.
  auto place = [&](QSizeF part, bool atEnd) {
    QRectF rect(QPointF(), part);
    rect.moveCenter(content.center());
    if (isColumn()) {
      if (atEnd)
        rect.moveBottom(content.bottom());
      else
        rect.moveTop(content.top());
    } else {
      if (atEnd)
        rect.moveRight(content.right());
      else
        rect.moveLeft(content.left());
    }
    return QRectF(std::round(rect.x()), std::round(rect.y()), part.width(), part.height());
  };
  // The placement tells where the label is, so with "left" or "top" the text comes first and the
  // icon goes to the end.
  const bool textFirst = labelPlacement_ == QLatin1String("left") || labelPlacement_ == QLatin1String("top");
  icon_.place(place(icon, textFirst));
  if (!textField_) return;
  const QRectF field = place(text, !textFirst);
  textField_->setX(field.x());
  textField_->setY(field.y());
  textField_->setWidth(field.width());
  textField_->setHeight(field.height());
  // Only the field gets the shortened text; `label_` stays whole, so a wider button shows more of
  // it again.
  textField_->setText(cutToWidth(label_, textField_->format(), field.width() - 2 * TextField::margin));
}

}  // namespace sarvik
