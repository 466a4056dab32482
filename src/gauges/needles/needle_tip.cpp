/*
 * Keeps at most one tool tip on the tool tip layer. show() replaces the tip and adds the new one
 * hidden, setText() fills and places it, and a delayed call makes it visible.
 */
#include "gauges/needles/needle_tip.h"

#include "core/class_info.h"
#include "toolkit/container.h"
#include "toolkit/controls/text/tool_tips.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

void NeedleTip::show(const ClassInfo& type, const QString& text, QPointF pointer) {
  constexpr double rest = 500, besidePointer = 20;
  remove();
  if (text.isEmpty() || !type.isA(ToolTip::staticClass())) return;
  const Ref<Object> made = type.create();
  popUp_ = dynamic_cast<ToolTip*>(made.get());
  if (!popUp_) return;
  // Set before setText(), which places the tip there.
  place_ = pointer + QPointF(besidePointer, besidePointer);
  popUp_->setVisible(false);
  ToolTips::layer().addChild(popUp_);
  setText(text);
  after(rest, popUp_, [tip = popUp_.get()] { tip->setVisible(true); });
}

void NeedleTip::setText(const QString& text) {
  if (!popUp_ || popUp_->text() == text) return;
  popUp_->setText(text);
  PopUps::placeAt(popUp_, place_);
}

void NeedleTip::remove() {
  // The member is emptied first, while the local Ref keeps the tip alive until it has left the
  // layer.
  if (const Ref<ToolTip> tip = std::exchange(popUp_, nullptr); tip && tip->parent() == &ToolTips::layer())
    ToolTips::layer().removeChild(tip);
}

}  // namespace sarvik
