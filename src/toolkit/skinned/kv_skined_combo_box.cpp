/*
 * Gives the combo box the skinned list as its drop-down and, where the style flag is set, a fixed
 * height and a text color that changes while the arrow is held.
 */
#include "toolkit/skinned/kv_skined_combo_box.h"

#include "core/class_info.h"
#include "toolkit/skinned/kv_skined_list.h"
#include "toolkit/skinned/skinned_text.h"

namespace sarvik {

KV_REGISTER(KvSkinedComboBox, ComboBox, "");

KvSkinedComboBox::KvSkinedComboBox() {
  setDropDownFactory(KvSkinedList::staticClass());
  arrowButton().addEventListener("buttonDown"_n, {this, &KvSkinedComboBox::arrowHeld});
  arrowButton().addEventListener("mouseUp"_n, {this, &KvSkinedComboBox::arrowLeft});
  arrowButton().addEventListener("rollOut"_n, {this, &KvSkinedComboBox::arrowLeft});
}

double KvSkinedComboBox::usualHeight() const {
  return flag("isKvSkinedStyle"_n) ? skinnedHeight : ComboBox::usualHeight();
}

void KvSkinedComboBox::arrowPressed() {
  if (!flag("isKvSkinedStyle"_n)) return ComboBox::arrowPressed();
  // Opens or closes a step later, after the current event has been handled.
  callLater([this] { ComboBox::arrowPressed(); });
}

void KvSkinedComboBox::arrowHeld() {
  if (flag("isKvSkinedStyle"_n)) textInput().setStyle("color"_n, getStyle("textSelectedColor"_n));
}

// Serves both ways a press can end, by release or by leaving the button.
void KvSkinedComboBox::arrowLeft() {
  if (enabled()) textInput().clearStyle("color"_n);
}

}  // namespace sarvik
