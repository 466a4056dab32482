/*
 * Turns pointer events into the phases up, over and down, and clicks into a selection. A phase is
 * not shown at once: it marks the properties as changed, and the next commit calls
 * updateButtonView, where subclasses choose their look. From press to release the button also
 * listens on the stage, so that it hears a release that happens elsewhere. A changed selection is
 * reported by events at once.
 */
#include "px/buttons/px_abstract_button.h"

#include "core/class_info.h"
#include "core/known_words.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(PxAbstractButton, PxLabel, "com.tolvane.px.components")
    .element("px", "PxAbstractButton")
    .feature(knownWords("buttonStyle", PxButtonStyle::BS_NONE, PxButtonStyle::BS_NORMAL,
                        PxButtonStyle::BS_TOOLBAR))
    .feature(PxElement{"AbstractButton"})
    .feature(PxLabel::textBinder())
    .property("toggle", &PxAbstractButton::toggle, &PxAbstractButton::setToggle)
    .changes("toggleChanged")
    .property("selected", &PxAbstractButton::selected, &PxAbstractButton::setSelected)
    .changes("valueCommit")
    .property("phase", &PxAbstractButton::phase)
    .silent()
    .event("buttonDown")
    .event("change")
    .event("valueCommit")
    .event("toggleChanged");

PxAbstractButton::PxAbstractButton() {
  setTabEnabled(true);
  addEventListener("rollOver"_n, {this, &PxAbstractButton::entered});
  addEventListener("rollOut"_n, {this, &PxAbstractButton::left});
  addEventListener("mouseDown"_n, {this, &PxAbstractButton::buttonPressed});
  addEventListener("mouseUp"_n, {this, &PxAbstractButton::releasedOnIt});
  addEventListener("click"_n, {this, &PxAbstractButton::clicked});
}

void PxAbstractButton::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"buttonStyle"})
      .registerSetter<BooleanPropertySetter>({"focusTraversable"});
}

// --- state ---

void PxAbstractButton::buttonStyleChanged() {
  setBorderEnabled(buttonStyle_ == PxButtonStyle::BS_NORMAL);
  setBackgroundEnabled(buttonStyle_ != PxButtonStyle::BS_NONE);
  invalidatePhase();
}

void PxAbstractButton::setToggle(bool toggle) {
  toggle_ = toggle;
  toggleChanged_ = true;
  invalidateProperties();
  invalidateDisplay();
  dispatch("toggleChanged"_n);
}

void PxAbstractButton::select(bool selected, Cause cause) {
  if (std::exchange(selected_, selected) == selected) return;
  // A listener may drop the last reference to the button; this one keeps it alive until the events
  // are sent.
  const Ref<Object> self = this;
  invalidateDisplay();
  if (cause == Cause::Click) dispatch("change"_n);
  dispatch("valueCommit"_n);
}

void PxAbstractButton::setPhase(QLatin1String phase) {
  phase_ = phase;
  invalidatePhase();
}

void PxAbstractButton::invalidatePhase() {
  phaseChanged_ = true;
  invalidateProperties();
  // The content may lie elsewhere in another phase, as it does in a pressed PxButton.
  invalidateLayout();
}

void PxAbstractButton::commitProperties() {
  // The view comes first, so that the styles it sets are there when PxLabel commits. The flag is
  // cleared before the call, so a phase set during it is not lost.
  if (std::exchange(phaseChanged_, false)) updateButtonView();
  PxLabel::commitProperties();
  if (std::exchange(toggleChanged_, false) && !toggle_) setSelected(false);
}

// --- the pointer. Pressed with the pointer beside it, a button is "over". ---

void PxAbstractButton::entered(PointerEvent& event) {
  // Here "over" stands for a press whose pointer had left and now comes back, so the button goes
  // down again. A pointer that was pressed elsewhere and dragged here leaves it up.
  if (phase_ == PxButtonPhase::OVER)
    setPhase(PxButtonPhase::DOWN);
  else if (phase_ == PxButtonPhase::UP && !event.buttonDown)
    setPhase(PxButtonPhase::OVER);
}

void PxAbstractButton::left() {
  if (phase_ == PxButtonPhase::OVER)
    setPhase(PxButtonPhase::UP);
  else if (phase_ == PxButtonPhase::DOWN && !stickyHighlighting_)
    setPhase(PxButtonPhase::OVER);
}

void PxAbstractButton::buttonPressed() {
  if (!enabled()) return;
  const Listener released(this, &PxAbstractButton::buttonReleased);
  // mouseUp is added in two forms, with and without the flag, and buttonReleased has to remove
  // both with an equal listener.
  Stage::instance().addEventListener("mouseUp"_n, released, true);
  for (Name event : {"mouseUp"_n, "pointerCancel"_n}) Stage::instance().addEventListener(event, released);
  setPhase(PxButtonPhase::DOWN);
  dispatch("buttonDown"_n);
}

void PxAbstractButton::buttonReleased(Event& event) {
  const Listener released(this, &PxAbstractButton::buttonReleased);
  Stage::instance().removeEventListener("mouseUp"_n, released, true);
  for (Name type : {"mouseUp"_n, "pointerCancel"_n}) Stage::instance().removeEventListener(type, released);
  setPhase(contains(dynamic_cast<Node*>(event.target())) ? PxButtonPhase::OVER : PxButtonPhase::UP);
}

void PxAbstractButton::releasedOnIt(Event& event) {
  // This also serves a pointer pressed elsewhere and released here: entered left the phase up, and
  // now it becomes over.
  if (enabled()) buttonReleased(event);
}

void PxAbstractButton::clicked(Event& event) {
  // Listeners of the button that were added after this one do not get the click while it is
  // disabled.
  if (!enabled()) return event.stopImmediatePropagation();
  if (toggle_) select(!selected_, Cause::Click);
}

}  // namespace sarvik
