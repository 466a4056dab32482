/*
 * Registers the two panel events and copies a title event with its texts.
 */
#include "docking/panels/panel_events.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TitleChangingEvent, Event, "net.pranto.mx.dockable");
KV_REGISTER(PanelStateChangedEvent, Event, "net.pranto.mx.dockable")
    .property("panel", &PanelStateChangedEvent::panel)
    .property("panelState", &PanelStateChangedEvent::panelState);

Ref<Event> TitleChangingEvent::clone() const {
  auto copy = make<TitleChangingEvent>(type(), bubbles(), cancelable());
  // The constructor takes no texts, so they are set one by one.
  copy->setOldTitle(oldTitle_);
  copy->setNewTitle(newTitle_);
  return copy;
}

}  // namespace sarvik
