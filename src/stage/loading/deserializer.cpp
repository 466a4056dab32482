/*
 * Sets up a stage for dashboard documents. equipForDashboards turns its scroll bars off, gives it
 * the deserializer that leaves out certain elements and styles, and gives its runtime the object
 * walk and the garbage collector.
 */
#include "stage/loading/deserializer.h"

#include "core/xml.h"
#include "dashboard/walks/object_walk.h"
#include "stage/writing/gc.h"

namespace sarvik {

KV_REGISTER(SarvikDeserializer, KVMLDeserializer, "com.tolvane.sarvik.components");

bool SarvikDeserializer::isDropped(const Xml& element) const {
  return element.name() == u"MaximuPanel";
}

Value SarvikDeserializer::attributeStyle(Name style, StyleType type, const QString& text) const {
  static const Name constraints[] = {"horizontalCenter", "verticalCenter", "left", "top", "right", "bottom"};
  // Applies to these six names: "NaN" for "left" gives an empty value, while "NaN" for another
  // style goes to the base class.
  if (text == u"NaN" && std::ranges::find(constraints, style) != std::end(constraints)) return {};
  return KVMLDeserializer::attributeStyle(style, type, text);
}

std::vector<Ref<Object>> traverseAllObjects(IKVMLRuntime& runtime) {
  // The references keep the objects alive while the caller goes through the list.
  std::vector<Ref<Object>> all;
  walkObjects(runtime.stageContainer(), {.enter = [&](Object& object, const ObjectWalk::Way&) {
                all.emplace_back(&object);
                return true;
              }});
  return all;
}

void equipForDashboards(StageContainer& stage) {
  stage.setHorizontalScrollPolicy("off");
  stage.setVerticalScrollPolicy("off");
  stage.setDeserializer(make<SarvikDeserializer>());
  stage.runtime()->setBindingObjectTraverseFunction(traverseAllObjects);
  stage.runtime()->setGarbageCollector(make<SarvikGC>(stage.runtime()));
}

}  // namespace sarvik
