/*
 * Keeps one property of a hosted widget, with its rows, query and item renderer markup. Rows and
 * markup also go through setValue, which moves the listeners from the old value to the new one and
 * sends "valueCommit". A query is not stored as the value: it gets this record as its repeater and
 * delivers rows through setData. The work with renderers is left to a RecordRenderers made on
 * first need.
 */
#include "media/hosting/kv_media_app_property.h"

#include "canvas/repeaters/item_renderers.h"
#include "core/class_info.h"
#include "dashboard/contracts/irepeater_query.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/markup/kvml_serializer.h"
#include "media/component/kv_media.h"
#include "media/hosting/record_renderers.h"
#include "runtime/objects/list_items.h"
#include "sheets/model/table_data.h"

namespace sarvik {

KV_REGISTER(KvMediaAppProperty, PropertyFlag, "com.tolvane.sarvik.components")
    .element("components", "KvMediaAppProperty")
    .member("descriptor")
    .readOnly()
    .property("parent", &KvMediaAppProperty::parent)
    .property(
        "query", [](const KvMediaAppProperty& record) { return dynamic_cast<Object*>(record.query()); },
        [](KvMediaAppProperty& record, const Value& query) {
          record.setQuery(query.as<ISarvikRepeaterQuery>());
        })
    .property("data", &KvMediaAppProperty::data, &KvMediaAppProperty::setData)
    .transient()
    .property("feedback", &KvMediaAppProperty::feedback, &KvMediaAppProperty::setFeedback)
    .transient()
    .property("kvItemRenderer", &KvMediaAppProperty::kvItemRenderer, &KvMediaAppProperty::setKvItemRenderer)
    .transient()
    .property("childRenderers", &KvMediaAppProperty::childRenderers)
    .event("valueCommit")
    .implements<ISarvikRepeater>()
    .implements<INeedClear>();

KvMediaAppProperty::KvMediaAppProperty(const QString& name, const Value& value) : PropertyFlag(name, value) {
  // The first value bypasses setValue, so it must be adopted here for changes inside it to be
  // noticed.
  adopt(value);
}

KvMediaAppProperty::~KvMediaAppProperty() = default;

// --- the value ---

Value KvMediaAppProperty::value() const {
  // A record without a descriptor is not attached yet, and its value is written as it stands.
  if (!ISerializer::isSerializing() || !descriptor_ || value_.as<KvTableData>()) return value_;
  return descriptor_->readOnly() || hasType(u"trigger") || query_ ? nullptr : value_;
}

void KvMediaAppProperty::setValue(const Value& value) {
  if (same(value_, value)) return;
  // Listeners may drop the last other reference to this record while the value changes.
  const Ref<Object> self(this);
  const Value old = value_, next = value;
  if (auto* query = next.as<ISarvikRepeaterQuery>()) {
    setQuery(query);
  } else {
    // The old value is let go before the new one is adopted, and listeners are told last, when
    // value_ already holds the new value.
    release(old, next);
    value_ = next;
    adopt(next);
    commitValue();
  }
  announce("value"_n, old, next);
}

void KvMediaAppProperty::release(const Value& old, const Value& next) {
  Object* object = old.object();
  if (!object) return;
  // Removes both types, though adopt adds only one of them.
  for (Name type : {"changed"_n, "propertyChange"_n})
    object->removeEventListener(type, {this, &KvMediaAppProperty::commitValue});
  if (!old.as<KvTableData>()) return;
  // Only a parent that is this record is cleared; a table that belongs elsewhere keeps its own.
  if (object->get("parent"_n).object() == this) object->set("parent"_n, nullptr);
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(this, "value"_n);
  // A binding that delivered the new value itself stays. One whose source holds something else is
  // cut, or it would still tie this record to the old table.
  if (binding && !same(binding->sourceValue(), next)) KVMLBindingUtils::unbindProperty(this, "value"_n);
}

void KvMediaAppProperty::adopt(const Value& value) {
  Object* object = value.object();
  // Objects without a "parent" member are not listened to.
  if (!object || object == this || !object->hasMember("parent"_n)) return;
  // Claims only values that have no parent yet, but listens to the others as well.
  if (object->get("parent"_n).isNone()) object->set("parent"_n, this);
  object->addEventListener(value.as<KvTableData>() ? "changed"_n : "propertyChange"_n,
                           {this, &KvMediaAppProperty::commitValue});
}

// --- rows ---

Value KvMediaAppProperty::data() const {
  // Rows that were set win over the bound ones.
  return data_.isNone() ? Value(getBoundDataProvider()) : data_;
}

void KvMediaAppProperty::setData(const Value& rows) {
  // Set before the value, so that listeners to the value already find matching rows.
  data_ = rows;
  setValue(rows);
}

ISarvikRepeaterQuery* KvMediaAppProperty::query() const {
  return dynamic_cast<ISarvikRepeaterQuery*>(query_.get());
}

void KvMediaAppProperty::setQuery(ISarvikRepeaterQuery* query) {
  if (query == this->query()) return;
  if (ISarvikRepeaterQuery* former = this->query()) former->setRepeater(nullptr);
  // Stored before setRepeater, so a query that answers at once finds itself in place.
  query_ = dynamic_cast<Object*>(query);
  if (query) return query->setRepeater(this);
  // Without a query the rows are emptied, and the value with them.
  setData(nullptr);
}

Ref<ObservableList> KvMediaAppProperty::getBoundDataProvider() const {
  auto* media = dynamic_cast<KvMedia*>(parent());
  // The "dataProvider" flag names another property of the same widget. If it says "items", the
  // rows are the value of "items", or none if that is no list.
  const QString variable =
      descriptor_ ? fromValue<QString>(descriptor_->getFlagValue("dataProvider")) : QString();
  if (!media || variable.isEmpty()) return nullptr;
  const Value rows = media->getNestedAppProperty(variable);
  return isList(rows.object()) ? toObservableList(rows) : nullptr;
}

// --- item renderers ---

RecordRenderers& KvMediaAppProperty::renderers() {
  if (!renderers_) renderers_ = make<RecordRenderers>(*this);
  return *renderers_;
}

Value KvMediaAppProperty::kvItemRenderer() const {
  return renderers_ ? renderers_->markup() : nullptr;
}

void KvMediaAppProperty::setKvItemRenderer(const Value& markup) {
  // RecordRenderers comes here before it creates renderers. Unchanged markup must stop at this
  // line, since setMarkup forgets the tracked renderers.
  if (same(markup, kvItemRenderer())) return;
  renderers().setMarkup(markup);
  setValue(markup);
}

Ref<List> KvMediaAppProperty::childRenderers() const {
  // Gives a new list, so callers cannot alter the tracked one, and none instead of an empty list.
  return renderers_ && !renderers_->tracked().empty() ? make<List>(renderers_->tracked()) : nullptr;
}

IModelContainer* KvMediaAppProperty::modelContainer() const {
  return findParentOrOwnerOfType<IModelContainer>(parent());
}

Ref<Object> KvMediaAppProperty::getInitialItemRenderer() {
  const Ref<Object> group =
      ModelContainerUtil::getInitialItemRenderer(modelContainer(), getBoundDataProvider());
  // Whoever sends this request from within the group gets this record as the answer.
  group->addEventListener("kvEvent_getParentRequest"_n, Listener(this, [this](Event& event) {
                            if (auto* request = dynamic_cast<KvEvent*>(&event)) request->setResult(this);
                          }));
  return group;
}

void KvMediaAppProperty::updateProperties(IRepeaterChildRenderer& renderer, int row) {
  ModelContainerUtil::updateProperties(renderer, modelContainer(), getBoundDataProvider(), row);
}

bool KvMediaAppProperty::clearAll() {
  // Does not create a RecordRenderers merely to clear it.
  if (renderers_) renderers_->clear();
  isClean_ = true;
  return true;
}

}  // namespace sarvik
