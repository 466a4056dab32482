/*
 * Makes the text area plain rather than rich, with an optional red border and an optional Tab key
 * that types.
 */
#include "toolkit/skinned/b_text_area.h"

#include "core/class_info.h"
#include "toolkit/input/input_events.h"
#include "toolkit/skinned/skinned_text.h"

namespace sarvik {

KV_REGISTER(BTextArea, TextArea, "").style("textColor", StyleType::Color);

BTextArea::BTextArea() {
  textField().setRich(false);
  addEventListener("keyDown"_n, {this, &BTextArea::keyPressed});
}

void BTextArea::keyPressed(KeyboardEvent& event) {
  if (!useTab_ || !editable() || event.keyCode() != KeyCode::Tab) return;
  event.preventDefault();
  // Collapsing the selection to its start puts the tab before the selected text instead of
  // replacing it.
  setSelection(selectionBegin(), selectionBegin());
  textField().editor().insert(QStringLiteral("\t"));
}

void BTextArea::updateColors() {
  TextArea::updateColors();
  applyGlobalSelectionColors(*this);
}

void BTextArea::updateDisplay(QSizeF size) {
  TextArea::updateDisplay(size);
  // Drawn after the base class so that it lies on top.
  if (drawBorder_) drawRedBorder(drawing(), size);
}

}  // namespace sarvik
