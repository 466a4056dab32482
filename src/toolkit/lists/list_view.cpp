#include "toolkit/lists/list_view.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ListView, ListBase, "").element("mx", "List");

// As far as the items in view reach.
double ListView::contentWidth() {
  if (horizontalScrollPolicy() == QLatin1String("off") || wordWrap() || itemCount() == 0) return 0;
  const auto [first, end] = itemsWithin({QPointF(0, verticalScrollPosition()), rowsRect().size()});
  return measureWidthOfItems(std::min(first, itemCount() - 1), end - first);
}

}  // namespace sarvik
