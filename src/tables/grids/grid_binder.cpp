/*
 * Gives the binders of grids access to the wrapper's data providers, and ties the widget to them.
 */
#include "tables/grids/grid_binder.h"

#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/value.h"

namespace sarvik {

KV_REGISTER(GridBinder, LogicBinderBase, "com.tolvane.sarvik.components.chartHelpers");

void GridBinder::nameAfterPoint(SarvikValue& value, const QString& tokens) {
  if (value.defaultAssignedDisplayName().isEmpty()) value.setDefaultAssignedDisplayName(tokens);
}

Ref<ObservableList> GridBinder::providers() const {
  // Null when the container is no component container, so callers have to check.
  const auto* wrapper = dynamic_cast<ISarvikComponentContainer*>(container());
  return wrapper ? wrapper->sarvikDataProviders() : nullptr;
}

void GridBinder::feedWidget() {
  Node* widget = container()->chart();
  // A binding that is already there stays, which makes repeated calls harmless to it.
  if (widget && !KVMLBindingUtils::getBindingDescriptor(widget, "dataProvider"_n))
    KVMLBindingUtils::bindProperty(widget, "dataProvider"_n, dynamic_cast<Object*>(container()),
                                   "sarvikDataProviders"_n);
}

}  // namespace sarvik
