#pragma once

#include "px/labels/px_label.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// A label that follows the pointer through three phases and can toggle. It writes no point. A click that
// toggles it sends "change" and then "valueCommit"; a written state sends only the latter.
class PxAbstractButton : public PxLabel {
  KV_OBJECT(PxAbstractButton)
  KV_MEMBER_THEN(QString, buttonStyle, setButtonStyle, buttonStyleChanged, PxButtonStyle::BS_NORMAL)
  KV_MEMBER(bool, focusTraversable, setFocusTraversable, true)       // only kept
  KV_MEMBER(bool, stickyHighlighting, setStickyHighlighting, false)  // stays down when the pointer leaves

 public:
  PxAbstractButton();
  void registerSetters() override;

  const QString& phase() const { return phase_; }
  bool toggle() const { return toggle_; }
  void setToggle(bool toggle);  // without it the next commit ends the selection
  bool selected() const { return selected_; }
  void setSelected(bool selected) { select(selected, Cause::Write); }

 protected:
  void setPhase(QLatin1String phase);
  void invalidatePhase();
  virtual void updateButtonView() {}  // in the commit after that
  void commitProperties() override;

 private:
  enum class Cause : uint8_t { Write, Click };

  void select(bool selected, Cause cause);
  void buttonStyleChanged();
  void entered(PointerEvent& event);
  void left();
  void buttonPressed();
  void buttonReleased(Event& event);
  void releasedOnIt(Event& event);
  void clicked(Event& event);

  QString phase_ = PxButtonPhase::UP;
  bool toggle_ = false;
  bool selected_ = false;
  bool phaseChanged_ = true;
  bool toggleChanged_ = false;
};

}  // namespace sarvik
