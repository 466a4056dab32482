/*
 * Edits a panel's title in place, in a text input that lies over the title box as a pop-up.
 * setTarget hides the title, places the box and listens for what ends the edit; these events lead
 * to handleFocusOut, which restores the title, commits the text and removes the box. A set
 * targetPanel_ marks a running edit.
 */
#include "docking/panels/tab_edit_box.h"

#include "core/class_info.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/closable_panel.h"
#include "toolkit/application.h"
#include "toolkit/input/input_events.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(TabEditBox, TextInput, "net.pranto.mx.dockable");

void TabEditBox::setTarget(ClosablePanel& panel) {
  constexpr double overlap = 2;
  const QRectF bar = DockHelper::getRect(panel.titleHBox(), Stage::instance());
  targetPanel_ = &panel;
  panel.titleTextField().setVisible(false);
  panel.showFramelessTitle(false);

  PopUps::add(this, &panel);
  setOwner(&panel);
  setText(panel.title());
  setScaleX(Application::instance().scaleX());
  setScaleY(Application::instance().scaleY());
  move(bar.left(), bar.top() - overlap);
  setWidth(bar.width());
  // The height used below is only right after validation. With a bar of 30, a box of 20 and scale
  // 1, each padding grows by 5 + 2 = 7.
  validateNow();
  // The text stays where the title stood.
  const double free = std::max(0.0, std::floor((bar.height() / scaleY() - height()) / 2) + overlap);
  setStyle("paddingTop"_n, number("paddingTop"_n) + free);
  setStyle("paddingBottom"_n, number("paddingBottom"_n) + free);
  setStyle("paddingLeft"_n, panel.titleTextField().x());
  setFocus();
  selectAll();

  const Listener end(this, &TabEditBox::handleFocusOut);
  addEventListener("focusOut"_n, end);
  addEventListener("enter"_n, end);
  // Escape and Tab end the edit, and do nothing else.
  addEventListener("keyDown"_n, Listener(this, [this](Event& event) {
                     const auto* key = dynamic_cast<KeyboardEvent*>(&event);
                     if (!key || (key->keyCode() != KeyCode::Escape && key->keyCode() != KeyCode::Tab))
                       return;
                     event.preventDefault();
                     handleFocusOut();
                   }));
  panel.addEventListener("removedFromStage"_n, end);
  // Listens in the capture phase, so a press counts even if its target stops the event.
  Stage::instance().addEventListener("mouseDown"_n, Listener(this, &TabEditBox::handleMouseDown), true);
}

void TabEditBox::handleMouseDown(Event& event) {
  if (!contains(dynamic_cast<Node*>(event.target()))) handleFocusOut();
}

void TabEditBox::handleFocusOut() {
  const Ref<TabEditBox> kept = this;
  // Cleared first, because giving up the focus below can call this method again.
  const Ref<ClosablePanel> panel = std::exchange(targetPanel_, nullptr).get();
  if (!panel) return;
  Stage& stage = Stage::instance();
  stage.removeEventListener("mouseDown"_n, Listener(this, &TabEditBox::handleMouseDown), true);
  if (stage.focus() == this) stage.setFocus(nullptr);
  panel->titleTextField().setVisible(true);
  panel->showFramelessTitle(panel->frameless());
  // Listeners may refuse the text; the old title then stays and the box closes all the same.
  panel->setPanelTitle(text());
  PopUps::remove(this);
}

}  // namespace sarvik
