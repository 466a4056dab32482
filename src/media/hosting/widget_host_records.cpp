/*
 * Keeps one record for each declared property and decides, when records meet a declaration, which
 * side's value wins. records() does the attaching when mustAttach_ is set: attachKept() if
 * keepRecords() was called before, attachAssigned() otherwise. Both hand attachAll() their
 * candidates and a rule for moving values; candidates that match no descriptor are set aside for a
 * later declaration. After that valueCommitted() writes the records' changes to the widget, except
 * while a value is being taken from it or an attachment is pending.
 */
#include <QScopedValueRollback>

#include "dashboard/contracts/idata_map.h"
#include "dashboard/documents/binding_utils.h"
#include "live/values/value.h"
#include "media/catalogue/widget_contract.h"
#include "media/component/kv_media.h"
#include "media/hosting/widget_host.h"
#include "sheets/model/table_data.h"

namespace sarvik {

// Of several with that name the last counts; the others stay.
static Ref<KvMediaAppProperty> takeOut(PropertyRecords& records, const QString& name) {
  const auto found = std::find_if(records.rbegin(), records.rend(),
                                  [&](const auto& record) { return record->name() == name; });
  if (found == records.rend()) return nullptr;
  const Ref<KvMediaAppProperty> record = *found;
  std::erase(records, record);
  return record;
}

// --- what others see ---

const PropertyRecords& WidgetHost::records() {
  // The flag is cleared before attaching, since setters that run meanwhile may ask for the records
  // again and must not start a second round. Without a declaration it stays set.
  if (!declaration() || !std::exchange(mustAttach_, false)) return records_;
  const Ref<Object> alive(&media_);
  if (reload_)
    attachKept();
  else
    attachAssigned();
  // The call is made later, when the values have been written. The weak reference and the
  // comparison skip a widget that was dropped or replaced by then.
  callLater(this, [widget = WeakRef<Object>(widget_), this] {
    if (widget && widget == widget_.get() && widget->hasMember("creationComplete"_n))
      Ref(widget_)->call("creationComplete"_n);
  });
  return records_;
}

KvMediaAppProperty* WidgetHost::recordOf(const QString& name) {
  for (const Ref<KvMediaAppProperty>& record : records())
    if (record->name() == name) return record;
  return nullptr;
}

PropertyRecords WidgetHost::recordsToStore() {
  PropertyRecords stored = records();
  // A property that is not serializable is still stored if it is bound or others are bound to it,
  // or the binding would be lost. Records without a descriptor stay in the list.
  std::erase_if(stored, [](const Ref<KvMediaAppProperty>& record) {
    return record->descriptor() && !record->descriptor()->serializable() &&
           !KVMLBindingUtils::getBindingDescriptor(record, "value"_n) &&
           !KVMLBindingUtils::isBindingSource(record);
  });
  return stored;
}

void WidgetHost::assignRecords(const PropertyRecords& records) {
  for (const Ref<KvMediaAppProperty>& old : records_)
    old->removeEventListener("valueCommit"_n, {this, &WidgetHost::valueCommitted});
  records_ = records;
  aside_.clear();
  // Without a pending reload records() chooses attachAssigned(), which lets the assigned values go
  // to the widget.
  reload_.reset();
  for (const Ref<KvMediaAppProperty>& record : records_) record->setParent(&media_);
  mustAttach_ = true;
  media_.invalidateProperties();
}

// --- attaching ---

// All records stand before the first value moves: what a setter reports of other properties finds theirs.
// A property that had no record takes what the widget holds once those before it are written.
void WidgetHost::attachAll(PropertyRecords candidates, const Exchange& exchange) {
  // Writing a value may make the widget declare itself anew, so the loops run over copies of the
  // descriptors and of the new records.
  const PropertyDescriptors descriptors = declaration_->properties;
  PropertyRecords attached;
  std::vector<bool> isNew;
  for (const Ref<PropertyDescriptor>& descriptor : descriptors) {
    const Ref<KvMediaAppProperty> found = takeOut(candidates, descriptor->variable());
    isNew.push_back(!found);
    attached.push_back(found ? found : make<KvMediaAppProperty>(descriptor->variable()));
    attach(*attached.back(), descriptor);
  }
  records_ = attached;
  // What no descriptor has claimed is kept here, with its value.
  aside_ = std::move(candidates);
  for (size_t index = 0; index < attached.size(); ++index) {
    KvMediaAppProperty& record = *attached[index];
    if (!descriptorOf(record.name())) continue;  // a value before it has changed the declaration
    if (isNew[index])
      take(record, read(record.name()));
    else
      exchange(record);
  }
}

void WidgetHost::attach(KvMediaAppProperty& record, const Ref<PropertyDescriptor>& descriptor) {
  record.setParent(&media_);
  record.setDescriptor(descriptor);
  record.addEventListener("valueCommit"_n, {this, &WidgetHost::valueCommitted});
}

void WidgetHost::attachAssigned() {
  // The present records go last, as takeOut() searches from the end: they win over one set aside
  // under the same name.
  aside_.insert(aside_.end(), records_.begin(), records_.end());
  attachAll(aside_, [this](KvMediaAppProperty& record) {
    if (!record.hasType(u"trigger")) return sendOrTake(record);
    // A trigger starts at false on both sides, so a stored true does not fire it when a document
    // opens.
    take(record, false);
    write(record.name(), false);
  });
}

void WidgetHost::attachKept() {
  // The reload is over before values move, because valueCommitted() ignores all commits while it
  // is set.
  const bool isQuiet = std::exchange(reload_, std::nullopt) == Reload::Quiet;
  // attachAll() replaces aside_, and the rule below must still know which records came from there.
  const PropertyRecords wereAside = aside_;
  PropertyRecords candidates = records_;
  candidates.insert(candidates.end(), wereAside.begin(), wereAside.end());
  attachAll(candidates, [&](KvMediaAppProperty& record) {
    if (isQuiet || record.hasType(u"trigger")) return;
    // A record that was set aside brings its own value back, unless it is read only. One in use
    // until now follows the widget, or writes to it if the property is write only.
    if (std::ranges::count(wereAside, Ref(&record)) > 0) return sendOrTake(record);
    if (record.descriptor()->writeOnly()) return write(record.name(), record.value());
    take(record, read(record.name()));
  });
}

void WidgetHost::keepRecords(Reload reload) {
  // Records still to be attached are attached first, under the present declaration. From then on
  // commits are not written, and dropAttachedRecords() does nothing, until the next attachment.
  records();
  reload_ = reload;
}

// --- values ---

void WidgetHost::sendOrTake(KvMediaAppProperty& record) {
  const Value held = read(record.name());
  if (same(held, record.value())) return;
  if (record.descriptor()->readOnly()) return take(record, held);
  write(record.name(), record.value());
}

// A table stays the record's own, for others are bound to it.
void WidgetHost::take(KvMediaAppProperty& record, const Value& value) {
  // The record commits its new value, and without this mark valueCommitted() would write it
  // straight back to the widget.
  const QScopedValueRollback<const KvMediaAppProperty*> mark(beingTaken_, &record);
  const Ref<KvTableData> own = record.value().as<KvTableData>();
  auto* given = value.as<KvTableData>();
  if (!own || !given) return record.setValue(value);
  if (own != given) own->writeTable(given);
}

void WidgetHost::valueCommitted(Event& event) {
  const Ref<Object> alive(&media_);
  const Ref<KvMediaAppProperty> record = dynamic_cast<KvMediaAppProperty*>(event.target());
  if (!record || record == beingTaken_ || reload_ || mustAttach_) return;
  media_.invalidateProperties();
  const PropertyDescriptor* descriptor = descriptorOf(record->name());
  if (!descriptor || descriptor->readOnly()) return;
  // This is set before the write, so that a widget that asks for the feedback in its setter finds
  // it. A record without feedback clears the former one.
  feedbackRecord_ = record->feedback() ? record.get() : nullptr;
  write(record->name(), record->value());
}

// --- readings ---

// Through a value map or at once.
static SarvikValue* liveValueOf(const KvMediaAppProperty& record) {
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(&record, "value"_n);
  Object* source = binding ? binding->source() : nullptr;
  if (const auto* map = dynamic_cast<IDataMap*>(source)) source = map->sarvikValue();
  return dynamic_cast<SarvikValue*>(source);
}

void WidgetHost::tellOfReadings() {
  auto* widget = dynamic_cast<IReadingWidget*>(widget_.get());
  if (!widget) return;
  bool awaitsOne = false;
  // The loop goes on after the first value that awaits a reading, since each live value needs the
  // listener.
  for (const Ref<KvMediaAppProperty>& record : records_)
    if (SarvikValue* live = liveValueOf(*record)) {
      live->addEventListener("valueChanged"_n, {&media_, &KvMedia::invalidateProperties});
      awaitsOne = awaitsOne || live->awaitsReading();
    }
  widget->setAwaitsReading(awaitsOne);
}

// --- letting go ---

void WidgetHost::detach(KvMediaAppProperty& record) {
  record.clearAll();
  record.removeEventListener("valueCommit"_n, {this, &WidgetHost::valueCommitted});
  // Maps are found through their container, which the record still leads to.
  SarvikBindingUtils::removeMappedBinding(&record, "value"_n);
  SarvikBindingUtils::cleanupExternalMappedBindingsForSingleTarget(&record);
  record.setParent(nullptr);
}

void WidgetHost::dropAttachedRecords() {
  if (reload_) return;
  PropertyRecords all = std::exchange(records_, {});
  for (const Ref<KvMediaAppProperty>& record : std::exchange(aside_, {})) all.push_back(record);
  // A descriptor shows that a record has been attached. Those without one go back to records_ in
  // their order.
  for (const Ref<KvMediaAppProperty>& record : all)
    if (record->descriptor())
      detach(*record);
    else
      records_.push_back(record);
}

void WidgetHost::dropAllRecords() {
  // With a reload pending dropAttachedRecords() would return at once and leave aside_ filled.
  reload_.reset();
  dropAttachedRecords();
  for (const Ref<KvMediaAppProperty>& record : std::exchange(records_, {})) detach(*record);
}

}  // namespace sarvik
