/*
 * Dispatches a request on the node's stage and holds the answer weakly for later calls, asking
 * again whenever none is held.
 */
#include "dashboard/documents/widget_chooser.h"

#include "toolkit/stage.h"

namespace sarvik {

Object* getWidgetChooser(const Node& shown) {
  static WeakRef<Object> chooser;
  if (!chooser && shown.stage()) {
    auto request = make<Event>("XMLWidgetChooserEvent_XMLWIDGETCHOOSER_REQUEST"_n);
    shown.stage()->dispatchEvent(*request);
    chooser = request->relatedObject();
  }
  return chooser;
}

}  // namespace sarvik
