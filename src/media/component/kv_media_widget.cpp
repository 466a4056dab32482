/*
 * Presents the hosted widget to the rest of the program by handing calls on to a WidgetHost. The
 * host is made on first need by host(); most methods here test host_ instead and answer with
 * nothing or an empty result, so that asking a plain picture does not create one. Calls about item
 * renderers go by property name to the record, and from there to its RecordRenderers.
 */
#include "canvas/properties/property_values.h"
#include "canvas/wrapper/component_container.h"
#include "core/list_of.h"
#include "dashboard/contracts/idynamic_property.h"
#include "media/component/kv_media.h"
#include "media/hosting/record_renderers.h"
#include "media/hosting/widget_host.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

WidgetHost& KvMedia::host() {
  if (!host_) host_ = make<WidgetHost>(*this);
  return *host_;
}

Object* KvMedia::nestedApplication() const {
  return host_ ? host_->widget() : nullptr;
}

// --- records ---

Ref<List> KvMedia::propertiesAndValues() const {
  // Takes recordsToStore, not all records as nestedAppPropertiesAndValues does.
  return host_ ? listOf(host_->recordsToStore()) : make<List>();
}

void KvMedia::setPropertiesAndValues(const Value& records) {
  PropertyRecords given;
  // Accepts a list or a single record; anything that is no KvMediaAppProperty is dropped.
  for (const Value& item : isList(records.object()) ? itemsOf(records.object()) : std::vector{records})
    if (auto* record = item.as<KvMediaAppProperty>()) given.emplace_back(record);
  // Uses host(), which makes the host if needed, so records can be assigned before any widget is
  // there.
  host().assignRecords(given);
}

Ref<List> KvMedia::nestedAppPropertiesAndValues() const {
  // None means neither a declaration nor records. A declared widget without records gives an empty
  // list instead.
  return host_ && (host_->declaration() || !host_->records().empty()) ? listOf(host_->records()) : nullptr;
}

Ref<Record> KvMedia::editableProperties() const {
  auto byName = make<Record>();
  if (!host_) return byName;
  for (const Ref<KvMediaAppProperty>& record : host_->records())
    if (record->descriptor()) byName->set(Name(record->name()), record);
  return byName;
}

Ref<KvMediaAppProperty> KvMedia::recordOf(const QString& name) const {
  return host_ ? host_->recordOf(name) : nullptr;
}

Object* KvMedia::nestedAppProperty(const QString& name) const {
  return recordOf(name);
}

// --- the declaration ---

Ref<List> KvMedia::nestedAppProperties() const {
  return host_ && host_->declaration() ? listOf(host_->declaration()->properties) : nullptr;
}

Ref<List> KvMedia::buildEditableProperties() const {
  auto lines = make<List>();
  if (!host_ || !host_->declaration()) return lines;
  // Cloned, so that a caller who changes a line does not change the declaration.
  for (const Ref<PropertyDescriptor>& line : host_->declaration()->editable) lines->add(line->clone());
  return lines;
}

PropertyDescriptor* KvMedia::nestedAppDescriptor(const QString& name) const {
  return host_ ? host_->descriptorOf(name) : nullptr;
}

Value KvMedia::getNestedAppProperty(const QString& name) const {
  // Unlike its neighbours this throws without a host, so callers must know that a widget is
  // hosted.
  if (!host_) throw Error("Unexpected");
  return host_->read(name);
}

// --- item renderers ---

void KvMedia::updateSharedProperty(IDynamicProperty& property) {
  if (!host_) return;
  // Goes over a copy of the list, since updating a renderer may change the host's records during
  // the loop.
  for (const Ref<KvMediaAppProperty>& record : PropertyRecords(host_->records()))
    if (record->hasType(u"ItemRendererEditor"))
      for (const Value& renderer : itemsOf(record->childRenderers()))
        ModelContainerUtil::updateDynamicProperty(&property, renderer.as<IModelContainer>());
}

Ref<Object> KvMedia::createItemRendererInstance(const QString& name) {
  const Ref<KvMediaAppProperty> record = recordOf(name);
  // An unknown name gives no renderer.
  return record ? record->renderers().createItemRenderer() : nullptr;
}

void KvMedia::releaseItemRendererInstance(const QString& name, const Value& renderer) {
  if (const Ref<KvMediaAppProperty> record = recordOf(name))
    record->renderers().releaseItemRenderer(renderer);
}

void KvMedia::setItemRendererData(const Value& renderer, const Value& row) {
  RecordRenderers::giveRow(renderer, row);
}

void KvMedia::refreshItemRenderers(const QString& name, const Ref<Function>& add, const Ref<Function>& remove,
                                   const Ref<Function>& data, bool showLoading) {
  // The three callbacks and the flag travel as one request, which RecordRenderers keeps for the
  // steps that it does later.
  if (const Ref<KvMediaAppProperty> record = recordOf(name))
    record->renderers().refreshItemRenderers({add, remove, data, showLoading});
}

void KvMedia::getRendererForData(const QString& name, const Ref<Function>& callback, const Value& row) {
  const Ref<KvMediaAppProperty> record = recordOf(name);
  // Without a callback no renderer is created, as nobody would receive it. The local reference
  // keeps the record alive during the call.
  if (record && callback) callback->invoke({record->renderers().getRendererForData(row)});
}

// --- other services ---

bool KvMedia::haveFeedback() const {
  return host_ && host_->haveFeedback();
}

void KvMedia::feedbackAfterFieldsSelecting() {
  if (host_) host_->feedbackAfterFieldsSelecting();
}

Ref<Record> KvMedia::getAlldynamicProperties() const {
  auto values = make<Record>();
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(parent());
  // Only a wrapper that is the direct parent counts. Of its properties, those with simple values
  // are copied; others are left out.
  if (!wrapper) return values;
  for (const Value& item : itemsOf(wrapper->dynamicProperties()))
    if (const auto* property = item.as<IDynamicProperty>(); property && property->value().isSimple())
      values->set(Name(property->name()), property->value());
  return values;
}

}  // namespace sarvik
