/*
 * Lays a text input over a tab, as chrome of the tab's parent, with the old label selected. Enter
 * and a lost focus accept the text, Escape drops it. All three go through end, which removes the
 * input and may write the label.
 */
#include "toolkit/controls/tabs/tab_label_editor.h"

#include "toolkit/controls/tabs/positioned_tab.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

class TabLabelEditor : public TextInput {
 public:
  explicit TabLabelEditor(PositionedTab& tab) : tab_(&tab) {
    setText(tab.label());
    setStyle("textAlign"_n, "center");
    addEventListener("enter"_n, Listener(this, [this](Event&) { end(true); }));
    addEventListener("focusOut"_n, Listener(this, [this](Event&) { end(true); }));
    addEventListener("keyDown"_n, Listener(this, &TabLabelEditor::keyPressed));
  }

  void open() {
    Component& bar = *tab_->parent();
    const QRectF area = (tab_->matrix() * bar.childrenToOwn()).mapRect(QRectF(QPointF(), tab_->ownSize()));
    bar.addChrome(Ref<TabLabelEditor>(this));
    // The preferred height is used just below, so the input has to be measured first.
    validateNow();
    constexpr double inset = 4;
    setActualSize(area.width() - 2 * inset, preferredHeight());
    move(area.x() + inset, area.y() + std::round((area.height() - height()) / 2));
    setFocus();
    selectAll();
  }

 private:
  void keyPressed(KeyboardEvent& event) {
    event.stopPropagation();  // arrows move the caret, not the selected tab
    if (event.keyCode() == KeyCode::Escape) end(false);
  }

  void end(bool accepted) {
    // Once the input is out of its parent a further call does nothing, so a late focusOut can't
    // accept what Escape has dropped.
    if (!parent()) return;
    // The parent may hold the last reference, and removeChrome would then delete the input in the
    // middle of this method.
    const Ref<TabLabelEditor> kept = this;
    // Asked before the removal. If the focus has already gone elsewhere, it stays there and isn't
    // pulled back to the tab.
    const bool hadFocus = Stage::instance().focus() == this;
    parent()->removeChrome(this);
    const QString label = text().trimmed();
    if (!tab_) return;
    if (accepted && !label.isEmpty()) {
      if (Object* item = tab_->data().object()) item->set("label"_n, label);
      tab_->setLabel(label);
    }
    if (hadFocus) Stage::instance().focusByPointer(tab_);
  }

  WeakRef<PositionedTab> tab_;
};

}  // namespace

void editTabLabel(PositionedTab& tab) {
  if (tab.parent()) make<TabLabelEditor>(tab)->open();
}

}  // namespace sarvik
