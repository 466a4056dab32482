/*
 * Carries a watched text to a widget's attribute and can take it back. A change of the source runs
 * watchSource, whose subscription calls the subclass's onDataChange; that calls feed, which
 * decodes the text into properties and styles and writes them. The descriptor written last stays
 * in fed_, so that undo knows what to reset.
 */
#include "px/bindings/ord_listener_for_single_attribute.h"

#include "core/class_info.h"
#include "live/values/expression.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

KV_REGISTER(OrdListenerForSingleAttribute, Object, "com.tolvane.px.components.bindings")
    .member("widget")
    .transient();

void OrdListenerForSingleAttribute::watchSource() {
  const QString member =
      dynamic_cast<SarvikExpression*>(source_.get()) ? "result"_n.text() : "value"_n.text();
  watcher_.end();
  watcher_ = watch(source_, member, [this](const Value& value) {
    // Holds this object until the callback ends, even if the writes to the widget drop the last
    // other reference to it.
    const Ref<Object> self = this;
    if (widget_) guard(widget_, [&] { onDataChange(fromValue<QString>(value)); });
  });
}

// Through a descriptor, so that brushes, borders, fonts and places follow their points too.
void OrdListenerForSingleAttribute::feed(const QString& text) {
  const Ref<Object> widget = widget_.get();
  if (!widget) return;
  // A null text falls back to the document's value. An empty text that is not null is decoded like
  // others.
  const QString& given = text.isNull() ? documentValue_ : text;
  if (given.isNull()) return undo(*widget);
  const auto decoded = make<KVMLComponentDescriptor>(widget->classInfo());
  PxAttributeValueManager::instance().setPxAttributeValueForDescriptor(*decoded, Name(attributeName_), given);
  if (decoded->propertyDescriptors.isEmpty() && decoded->styleDescriptors.isEmpty()) return undo(*widget);
  fed_ = decoded;
  for (const auto& [name, value] : decoded->propertyDescriptors) widget->set(name, value);
  if (auto* styled = dynamic_cast<IStyleClient*>(widget.get()))
    for (const auto& [name, value] : decoded->styleDescriptors) styled->setStyle(name, value);
}

void OrdListenerForSingleAttribute::withdraw() {
  // This must come before the widget is let go, because feed does nothing without one.
  if (fed_) feed({});
  setWidget(nullptr);
}

void OrdListenerForSingleAttribute::undo(Object& widget) {
  // Emptying fed_ first makes a second undo do nothing.
  const Ref<KVMLComponentDescriptor> fed = std::exchange(fed_, nullptr);
  if (!fed) return;
  for (const auto& [name, value] : fed->propertyDescriptors) {
    const Value usual = widget.classInfo().defaultInstance()->get(name);
    // A default that is not simple is not taken from the default instance; the property gets an
    // empty text or null, depending on what had been fed.
    if (usual.isSimple())
      widget.set(name, usual);
    else
      widget.set(name, value.isText() ? Value("") : Value(nullptr));
  }
  if (auto* styled = dynamic_cast<IStyleClient*>(&widget))
    for (const auto& [name, value] : fed->styleDescriptors) styled->clearStyle(name);
}

}  // namespace sarvik
