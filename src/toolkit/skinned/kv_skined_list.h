#pragma once

#include "toolkit/lists/list_view.h"

namespace sarvik {

// A list whose selected row, in the skinned look, gets no highlight under the pointer.
class KvSkinedList : public ListView {
  KV_OBJECT(KvSkinedList)

 protected:
  void drawHighlightIndicator(Drawing& drawing, const ListRow& row) override;
};

}  // namespace sarvik
