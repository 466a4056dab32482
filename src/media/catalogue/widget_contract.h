#pragma once

#include "core/class_info.h"
#include "core/event.h"
#include "core/xml.h"

// What a built-in widget is written with. It is any class, as a rule a Clip or a Component, that is
// registered without a package under the symbol that the catalogue names (component_manager.cpp), and has
// each declared property as a member:
//
//   KV_REGISTER(LampSymbol, Clip, "").include(declares(R"(
//       <property displayName="On" variable="on" type="boolean" default="true"/>
//       <event type="switched"/>)"));
//
// The host uses whichever of these members it finds: the methods `creationComplete` and `kill`,
// `__kvServices` (see IntrospectionServices) and `__kvReady`. A widget whose declaration changes has a
// `__kvProperties` of its own and sends "updateProperties".
namespace sarvik {

inline auto declares(const QString& children) {
  return [children](auto& table) {
    table.property("__kvProperties", [children](const Object&) {
      return Xml::parse("<properties>" + children + "</properties>");
    });
  };
}

// "data": the widget itself has changed the property that `data` names. A KV_MEMBER needs none: the host
// hears its "propertyChange" too.
class DataEvent : public Event {
  KV_OBJECT(DataEvent)
  KV_MEMBER(QString, data, setData)

 public:
  explicit DataEvent(const QString& data = {}) : Event("data"_n), data_(data) {}
  Ref<Event> clone() const override { return make<DataEvent>(data_); }
};
void reportChange(Object& widget, const QString& variable);

// A widget that says when it has nothing to show yet: a point begins with 0, which must not pass for a
// reading.
class IReadingWidget {
 public:
  virtual ~IReadingWidget() = default;
  virtual void setAwaitsReading(bool awaits) = 0;
};

// The keys of the functions in `__kvServices`, with their arguments.
struct IntrospectionServices {
  static constexpr const char* IS_CREATE_ITEM_RENDERER = "createItemRenderer";     // property
  static constexpr const char* IS_RELEASE_ITEM_RENDERER = "releaseItemRenderer";   // property, renderer
  static constexpr const char* IS_SET_ITEM_RENDERER_DATA = "setItemRendererData";  // renderer, row
  // property, add(name, renderer, row), remove(name, renderer), data(name, renderer, row), show loading
  static constexpr const char* IS_REFRESH_ITEM_RENDERERS = "refreshItemRenderers";
  static constexpr const char* IS_GET_RENDERER_FOR_DATA = "getRendererForData";  // property, callback, row
  static constexpr const char* IS_GET_RESOURCE_URL = "getResourceURL";           // ord, query
  static constexpr const char* IS_GET_NODE_DOCUMENT_FROM_ORD = "getNodeDocumentFromOrd";  // callback, ord
  static constexpr const char* IS_GET_RESOURCE_ORD = "getResourceOrd";                    // url, base
  static constexpr const char* IS_FEEDBACK_AFTER_FIELDS_SELECTING = "feedbackAfterFieldsSelecting";
  static constexpr const char* IS_HAVE_FEEDBACK = "haveFeedback";
  static constexpr const char* GET_ALL_DYNAMIC_PROPERTIES = "getAllDynamicProperties";
  static constexpr const char* IS_CREATE_CACHED_WMOD_LOADER = "createCachedWMODLoader";
};

}  // namespace sarvik
