/*
 * Leaves out the base class's highlight indicator for a selected row while isKvSkinedStyle is set;
 * other rows keep it.
 */
#include "toolkit/skinned/kv_skined_list.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvSkinedList, ListView, "");

void KvSkinedList::drawHighlightIndicator(Drawing& drawing, const ListRow& row) {
  if (!flag("isKvSkinedStyle"_n) || !isSelected(row.index())) ListView::drawHighlightIndicator(drawing, row);
}

}  // namespace sarvik
