/*
 * Links filters to the container around them: updateFilter finds it and asks for a refresh, while
 * copyProperty carries one property over to a copied filter.
 */
#include "behaviours/filters/filter_util.h"

#include <QDebug>

#include "behaviours/filters/filter_collection.h"
#include "core/error.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "toolkit/node.h"

namespace sarvik::SarvikFilterUtil {

namespace {

bool readsOutside(const BindingHandle& binding, const ISarvikFilter& filter) {
  const auto* map = dynamic_cast<IDataMap*>(binding.source());
  const auto* reading = map ? dynamic_cast<IPropertyValue*>(map->sarvikValue()) : nullptr;
  const auto* collection = dynamic_cast<SarvikFilterCollection*>(filter.parent().get());
  // A missing link means the binding is not kept. Further down the test turns round: if the
  // container or the object read is not a Node, it counts as outside.
  if (!reading || !reading->target() || !collection) return false;
  const auto* container = dynamic_cast<Node*>(collection->parent().get());
  const auto* read = dynamic_cast<Node*>(reading->target());
  return !container || !read || !container->contains(read);
}

}  // namespace

void updateFilter(Object* object) {
  if (auto* container = findParentOfType<ISarvikContainer>(object)) container->updateFilters();
}

void copyProperty(const ISarvikFilter& source, ISarvikFilter& copy, Name property) {
  try {
    const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&source, property);
    if (!binding)
      copy.set(property, source.get(property));
    else if (readsOutside(*binding, source))
      KVMLBindingUtils::bindProperty(&copy, property, binding->source(), binding->sourceProperty());
  } catch (const Error&) {
    // Caught here for each property, so that one failure does not stop the loop in
    // ISarvikFilter::clone.
    qDebug().noquote() << QStringLiteral("Error of copying filter's property '%1'").arg(property.text());
  }
}

}  // namespace sarvik::SarvikFilterUtil
