/*
 * Keeps the one content set to visible: showing the pane, or a show or hide event of the content,
 * sets it again.
 */
#include "px/panes/placing/px_label_pane.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxLabelPane, PxContentPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxLabelPane")
    .feature(PxElement{"LabelPane"})
    .include(holdsWidgets);

PxLabelPane::PxLabelPane() {
  setBackgroundEnabled(false);
  setBorderEnabled(false);
}

Node* PxLabelPane::addChildAt(Node* child, int index) {
  if (child->name() == u"label") setLabel(fromValue<QString>(child->get("text"_n)));
  // Handed back without having been added, the label included.
  if (child->name() != CONTENT_NAME) return child;
  const Listener listener(this, &PxLabelPane::passVisibilityOn);
  for (Name event : {"show"_n, "hide"_n}) {
    // The old content must lose its listener here, while content() still finds it; the base class
    // removes it below.
    if (content()) content()->removeEventListener(event, listener);
    child->addEventListener(event, listener);
  }
  child->setVisible(true);
  return PxContentPane::addChildAt(child, index);
}

void PxLabelPane::setVisible(bool visible) {
  PxContentPane::setVisible(visible);
  if (visible) passVisibilityOn();
}

// A hidden pane hides its content anyway, and tabs show their pages without a word.
void PxLabelPane::passVisibilityOn() {
  if (content()) content()->setVisible(true);
}

}  // namespace sarvik
