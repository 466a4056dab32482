/*
 * Collects changes of the ord and hands it over in absolute form at the next commit. Several
 * changes before a commit lead to one handOver, with the last ord.
 */
#include "px/bindings/px_child_binding.h"

#include "core/class_info.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/px_context.h"

namespace sarvik {

KV_REGISTER(PxChildBinding, Component, "com.tolvane.px.components.bindings")
    .abstract()
    .implements<IPxComponent>();

void PxChildBinding::registerSetters() {
  SetterRegistrator(*this).registerSetter<SimplePropertySetter>({"ord", "name"});
}

void PxChildBinding::ordChanged() {
  ordChanged_ = true;
  invalidateProperties();
}

void PxChildBinding::commitProperties() {
  Component::commitProperties();
  if (!std::exchange(ordChanged_, false) || ord_.isEmpty()) return;
  const IPxContext* context = pxContextOf(*this);
  if (!context) return;
  // Only the part before the query is made absolute: "a|bql:b" resolves "a" and appends "|bql:b"
  // as it stands.
  const qsizetype query = ord_.indexOf(u"|bql:");
  handOver(query < 0 ? absoluteOrdIn(*context, ord_)
                     : absoluteOrdIn(*context, ord_.left(query)) + ord_.mid(query));
}

}  // namespace sarvik
