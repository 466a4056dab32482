#pragma once

#include "toolkit/lists/list_base.h"

namespace sarvik {

// Items below each other, one renderer each. Documents call it List.
class ListView : public ListBase {
  KV_OBJECT(ListView)

 protected:
  double contentWidth() override;
};

}  // namespace sarvik
