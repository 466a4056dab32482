/*
 * Takes the document's host out of descriptors by walking them recursively from the children of a
 * page. Each descriptor first has its own texts and its query node treated, then the descriptors
 * nested in its properties and styles, then its children. The context found through the holder
 * supplies the host for the whole walk; without a context or a host nothing changes. The page's
 * own properties are not visited.
 */
#include "dashboard/relativization/descriptor_hosts.h"

#include "core/class_info.h"
#include "core/error.h"
#include "live/contracts/irelativizable.h"
#include "live/nodes/tree_node.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik::RelativizationHelper {

namespace {

// What a text becomes is its object's affair, so one is made to be asked.
void relativizeOwnTexts(KVMLComponentDescriptor& descriptor, const SarvikRuntimeContext& context) {
  // Only texts that equal the data host or contain "//" and the host are collected, so an object
  // is made only where there may be something to change.
  std::vector<Name> naming;
  for (const auto& [name, value] : descriptor.propertyDescriptors)
    if (value.isText() &&
        (value.toText() == context.dataHost() || value.toText().contains("//" + context.host())))
      naming.push_back(name);
  const Ref<Object> standIn = naming.empty() ? nullptr : descriptor.type->create();
  auto* relativizable = dynamic_cast<IRelativizable*>(standIn.get());
  if (!relativizable) return;
  guard(standIn, [&] {
    // All the texts are set before the one pass and read back after it. Passing true confines the
    // pass to hosts.
    for (const Name name : naming) standIn->set(name, *descriptor.propertyDescriptors.find(name));
    relativizable->relativize(true);
    for (const Name name : naming) {
      Value& described = descriptor.propertyDescriptors[name];
      const Value now = standIn->get(name);
      if (now.isText() && now.toBoolean())
        described = now;
      else if (described.toText() == context.dataHost() && !now.toBoolean())
        described = "";
    }
  });
}

// A node cannot be asked: it is its query that takes the host out of it.
void relativizeNodeOf(const KVMLComponentDescriptor& query, const SarvikRuntimeContext& context) {
  const Value* held = query.propertyDescriptors.find("node"_n);
  auto* node = held ? held->as<KVMLComponentDescriptor>() : nullptr;
  // The type must be exactly this class; a node of a derived type is left as it is.
  if (!node || node->type != &SarvikTreeNode::staticClass()) return;
  const Value* host = node->propertyDescriptors.find("host"_n);
  if (host && host->toText() == context.host()) node->propertyDescriptors["host"_n] = "";
}

void relativizeAll(KVMLComponentDescriptor& descriptor, const SarvikRuntimeContext& context) {
  relativizeOwnTexts(descriptor, context);
  relativizeNodeOf(descriptor, context);
  for (const MemberMap* members : {&descriptor.propertyDescriptors, &descriptor.styleDescriptors})
    for (const auto& [name, value] : *members)
      if (auto* nested = value.as<KVMLComponentDescriptor>()) relativizeAll(*nested, context);
  for (const auto& child : descriptor.childDescriptors) relativizeAll(*child, context);
}

}  // namespace

void relativizeHostsInside(const KVMLComponentDescriptor& page, Object& holder) {
  const Ref<SarvikRuntimeContext> context = SarvikRuntimeContextManager::getContextForObject(&holder);
  if (!context || context->host().isEmpty()) return;
  for (const auto& child : page.childDescriptors) relativizeAll(*child, *context);
}

}  // namespace sarvik::RelativizationHelper
