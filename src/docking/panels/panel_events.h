#pragma once

#include "toolkit/controls/containers/panel.h"

namespace sarvik {

// "titleChanging", from a panel before its title changes; preventing the default keeps the old one.
class TitleChangingEvent : public Event {
  KV_OBJECT(TitleChangingEvent)
  KV_MEMBER(QString, oldTitle, setOldTitle)
  KV_MEMBER(QString, newTitle, setNewTitle)

 public:
  explicit TitleChangingEvent(Name type = "titleChanging"_n, bool bubbles = false, bool cancelable = false)
      : Event(type, bubbles, cancelable) {}

  Ref<Event> clone() const override;
};

// "panelMaximizedStateChanged", on the stage: with the docked panel when it was maximized, with the maximized
// one when it is restored.
class PanelStateChangedEvent : public Event {
  KV_OBJECT(PanelStateChangedEvent)

 public:
  enum : uint32_t { Maximized = 1, Restored = 2 };

  explicit PanelStateChangedEvent(Panel* panel = nullptr, uint32_t state = 0)
      : Event("panelMaximizedStateChanged"_n), panel_(panel), state_(state) {}

  Panel* panel() const { return panel_; }
  uint32_t panelState() const { return state_; }
  Ref<Event> clone() const override { return make<PanelStateChangedEvent>(panel_, state_); }

 private:
  Ref<Panel> panel_;
  uint32_t state_;
};

}  // namespace sarvik
