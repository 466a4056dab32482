/*
 * Registers the classes that test documents are made of, with the names and members markup can
 * use, and creates the content that a stack has held back.
 */
#include "kvml/test_components.h"

#include "core/class_info.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

KV_REGISTER(TestLabel, Component, "test")
    .element("test", "Label")
    .style("color", StyleType::Color)
    .style("margin", StyleType::Text)
    .style("shades", StyleType::List)
    .event("change")
    .effect("showEffect");
KV_REGISTER(TestSeries, Object, "test").element("test", "Series");
KV_REGISTER(TestCanvas, Container, "test").element("test", "Canvas");
KV_REGISTER(TestStack, Container, "test")
    .element("test", "Stack")
    .implements<IKVMLCreationPolicy>()
    .property("kvCreationPolicy", &TestStack::kvCreationPolicy, &TestStack::setKvCreationPolicy);

// A stack with waiting content must lead to a registered runtime. Each entry is copied and removed
// before its content is created, so a nested call would not find it again.
void TestStack::createAllChildren() {
  IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(this);
  for (const auto& child : pending_.keys()) {
    const auto content = *pending_.find(child);
    pending_.remove(child);
    runtime->createContentOf(static_cast<Component&>(*child), *content);
  }
}

// The static initialiser runs once per process, however many fixtures call this.
void registerTestNamespace() {
  static const bool once = [] {
    MarshallingMetadataRegistry::instance().registerSingleNamespaceMarshallingMetadata(
        NamespaceTable::ofRegisteredClasses("test", "urn:test"));
    return true;
  }();
  (void)once;
}

}  // namespace sarvik
