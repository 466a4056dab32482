/*
 * Holds one widget for the media component, reads its declaration and carries values and events
 * between the two. A new widget or an "updateProperties" event leads to readDeclaration(), which
 * either starts a wait for the widget or marks the declaration as arrived. The records are
 * attached later, in commit() or at the first call that asks for them. From then on a report of
 * the widget goes through read() into its record, and a committed record goes through write() into
 * the widget. Calls into the widget can run its code and come back here, so many methods hold
 * references and clear their state first.
 */
#include "media/hosting/widget_host.h"

#include <QDebug>
#include <QRegularExpression>
#include <QScopedValueRollback>

#include "canvas/binders/logic_binder_base.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "media/adapters/property_adapters.h"
#include "media/catalogue/widget_contract.h"
#include "media/component/kv_media.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

namespace {

// "urls3" may stand for that item of the widget's list "urls".
struct IndexedName {
  // The number counts from 0, so "urls0" is the first item of "urls". A name that does not end in
  // letters and digits leaves the list name empty, and listIn() then finds nothing.
  explicit IndexedName(const QString& name) {
    static const QRegularExpression pattern(QStringLiteral(R"(([A-Za-z_]+)(\d+)$)"));
    const QRegularExpressionMatch match = pattern.match(name);
    if (!match.hasMatch()) return;
    list = Name(match.captured(1));
    index = match.captured(2).toInt();
  }
  Ref<Object> listIn(const Object& widget) const {
    const Value held = list == Name() ? Value() : widget.get(list);
    return isList(held.object()) ? held.object() : nullptr;
  }

  Name list;
  int index = 0;
};

// A "tableDirect" property has the same editor type as "table", so its initial type is asked: its
// value passes unchanged in both directions.
const IWidgetPropertyAdapter* adapterFor(const PropertyDescriptor& descriptor) {
  return descriptor.initialType() == u"tableDirect" ? nullptr
                                                    : PropertyAdaptersRegistry::getAdapter(descriptor.type());
}

Ref<Xml> declarationOf(const Object& widget) {
  const Value declared = widget.get("__kvProperties"_n);
  return declared.isText() ? Xml::tryParse(declared.toText()) : Ref(declared.as<Xml>());
}

// Whatever kind of data is dropped goes to the same property. Nothing happens unless the parent is
// a container whose binder is a LogicBinderBase.
void takeDroppedData(Component* parent, const QString& variable) {
  auto* wrapper = dynamic_cast<SarvikComponentContainer*>(parent);
  auto* binder = wrapper ? dynamic_cast<LogicBinderBase*>(wrapper->binder()) : nullptr;
  if (!binder) return;
  binder->setDefaultStringProperty(variable);
  binder->setDefaultBooleanProperty(variable);
  binder->setDefaultNumericProperty(variable);
  binder->setDefaultEnumProperty(variable);
}

}  // namespace

// --- coming and going ---

void WidgetHost::host(const Ref<Object>& widget) {
  // The former widget must go first: once widget_ is replaced, its listeners could no longer be
  // removed.
  dropWidget();
  widget_ = widget;
  for (Name type : {"data"_n, "propertyChange"_n})
    widget->addEventListener(type, {this, &WidgetHost::valueReported});
  widget->addEventListener("updateProperties"_n, {this, &WidgetHost::redeclared});
  readDeclaration();
}

void WidgetHost::dropWidget() {
  if (!widget_) return;
  // This comes before widget_ is emptied, because it removes listeners from the widget. It also
  // calls the media component, so widget_ is checked again afterwards.
  forgetDeclaration();
  const Ref<Object> widget = std::exchange(widget_, nullptr);
  if (!widget) return;
  for (Name type : {"data"_n, "propertyChange"_n})
    widget->removeEventListener(type, {this, &WidgetHost::valueReported});
  widget->removeEventListener("updateProperties"_n, {this, &WidgetHost::redeclared});
  kill(widget);
}

void WidgetHost::kill(Object* widget) {
  if (widget && widget->hasMember("kill"_n)) guard(widget, [&] { widget->call("kill"_n); });
}

void WidgetHost::readDeclaration() {
  const Ref<Object> widget = widget_;
  const Ref<Xml> xml = widget ? declarationOf(*widget) : nullptr;
  if (!xml) return;
  if (widget->hasMember("__kvServices"_n)) widget->set("__kvServices"_n, services());
  // The steps below work on this local copy, since the calls between them may replace or reset
  // declaration_.
  const WidgetDeclaration declared = WidgetDeclaration::read(*xml);
  declaration_ = declared;
  for (const QString& type : declared.events)
    widget->addEventListener(Name(type), {this, &WidgetHost::passOn});
  // A widget that is already ready does not wait, even if its declaration asks for it.
  if (declared.visibleWhileWaiting && !isReady())
    startWaiting(*declared.visibleWhileWaiting);
  else
    declarationArrived();
  if (!declared.defaultProperty.isEmpty()) takeDroppedData(media_.parent(), declared.defaultProperty);
  if (declared.noScale) media_.setDisableScaling(true);
  if (declared.nonVisual) media_.showInEditModeOnly();
  media_.setCustomEvents(declared.customEvents());
}

void WidgetHost::forgetDeclaration() {
  if (!declaration_) return;
  // The list of events lives in the declaration, so the listeners are removed before it is reset.
  for (const QString& type : declaration_->events)
    widget_->removeEventListener(Name(type), {this, &WidgetHost::passOn});
  widget_->removeEventListener("creationComplete"_n, {this, &WidgetHost::endWaiting});
  declaration_.reset();
  waitEnd_.cancel();
  // Only a wait has changed the visibility, so only a wait that is cut short restores it.
  if (std::exchange(isWaiting_, false)) media_.setVisible(true);
  media_.setCustomEvents({});
}

void WidgetHost::redeclared() {
  // The media component owns this host, so holding it keeps this object alive until the method
  // ends.
  const Ref<Object> alive(&media_);
  // Records that were never attached are a document's, and still have their values to bring.
  if (declaration() && !mustAttach_) keepRecords(Reload::Exchange);
  forgetDeclaration();
  readDeclaration();
}

// The two flags are cleared in different places. records() clears mustAttach_ at its first use,
// which may be before commit(); commit() clears isDeclarationNew_ and so still tells the
// inspector.
void WidgetHost::declarationArrived() {
  isDeclarationNew_ = true;
  mustAttach_ = true;
  media_.invalidateProperties();
}

// --- waiting for the widget ---

bool WidgetHost::isReady() const {
  return widget_->get("__kvReady"_n).toBoolean() || widget_->get("kvReady"_n).toBoolean();
}

void WidgetHost::startWaiting(bool isVisible) {
  constexpr double patience = 10'000;
  // While this is set declaration() gives null: no property can be looked up, and records are not
  // attached.
  isWaiting_ = true;
  widget_->addEventListener("creationComplete"_n, {this, &WidgetHost::endWaiting});
  waitEnd_ = after(patience, this, [this] { endWaiting(); });
  media_.setVisible(isVisible);
}

// A component sends "creationComplete" by itself, so that only its flag can tell.
void WidgetHost::endWaiting() {
  const Ref<Object> alive(&media_);
  const bool hasFlag = widget_->hasMember("__kvReady"_n) || widget_->hasMember("kvReady"_n);
  // For such a component the call changes nothing, and the listener stays for a later event. Other
  // widgets, and those without a flag, are taken as ready at the first call.
  if (dynamic_cast<Component*>(widget_.get()) && hasFlag && !isReady()) return;
  widget_->removeEventListener("creationComplete"_n, {this, &WidgetHost::endWaiting});
  waitEnd_.cancel();
  isWaiting_ = false;
  declarationArrived();
  media_.setVisible(true);
}

void WidgetHost::commit() {
  records();
  tellOfReadings();
  // The flag is only cleared once there is a declaration to use, so it outlasts a wait.
  if (!declaration() || !std::exchange(isDeclarationNew_, false)) return;
  tellInspector();
  if (auto* container = findParentOfType<ISarvikContainer>(&media_))
    dynamic_cast<Object&>(*container).dispatch("updateQuilletModel"_n);
}

void WidgetHost::tellInspector() const {
  PropertyInspectorAdapter& processor = PropertyInspectorAdapter::instance();
  if (processor.checkComponentSelected(&media_) && !declaration_->properties.empty())
    PropertyInspectorManager::instance().selectAccordionPageByName(
        declaration_->properties.front()->category());
  processor.checkUpdateSelectedComponent(&media_);
}

// --- the widget's properties ---

PropertyDescriptor* WidgetHost::descriptorOf(const QString& name) const {
  if (!declaration()) return nullptr;
  for (const Ref<PropertyDescriptor>& descriptor : declaration_->properties)
    if (descriptor->variable() == name) return descriptor;
  return nullptr;
}

// A member of that name comes first, then the list item: "urls3" gives item 3 of "urls" if the
// widget has no member "urls3". With neither the result is null, and no adapter sees it.
Value WidgetHost::read(const QString& name) const {
  const PropertyDescriptor* descriptor = descriptorOf(name);
  if (!descriptor) throw Error("Unexpected");
  Value value;
  if (widget_->hasMember(Name(name))) {
    value = widget_->get(Name(name));
  } else {
    const IndexedName indexed(name);
    const Ref<Object> list = indexed.listIn(*widget_);
    if (!list) return nullptr;
    value = itemAt(list, indexed.index);
  }
  const IWidgetPropertyAdapter* adapter = adapterFor(*descriptor);
  return adapter ? adapter->decodeProperty(media_, value) : value;
}

void WidgetHost::write(const QString& name, const Value& value) {
  try {
    const Ref<PropertyDescriptor> descriptor = descriptorOf(name);
    if (!descriptor) throw Error("Unexpected");
    // A trigger fires only when it turns true, so writing true over true does nothing. The widget
    // is asked before the new value reaches it.
    if (isTrigger(*descriptor) && value.toBoolean() && !strictlyEqual(read(name), true)) fireTrigger(name);
    // The trigger's listeners have run by now and may have dropped the widget, so it is fetched
    // only here.
    const Ref<Object> widget = widget_;
    if (!widget) return;
    const IWidgetPropertyAdapter* adapter = adapterFor(*descriptor);
    const Value encoded = adapter ? adapter->encodeProperty(media_, value) : value;
    // While the mark is set, valueReported() ignores what the widget reports of this property. It
    // is restored on an Error too.
    const QScopedValueRollback mark(beingWritten_, name);
    if (widget->hasMember(Name(name)))
      widget->set(Name(name), encoded);
    else
      writeIndexed(name, encoded);
  } catch (const Error& error) {
    qDebug().noquote() << "The widget's property" << name << "was not written:" << error.text();
  }
}

// The widget gets a new list, so that a setter that compares sees the change.
void WidgetHost::writeIndexed(const QString& name, const Value& value) {
  const IndexedName indexed(name);
  const Ref<Object> list = indexed.listIn(*widget_);
  if (!list) return;
  std::vector<Value> items = itemsOf(list);
  // An index at or past the end appends one item: with two items, "urls2" adds a third.
  if (size_t(indexed.index) < items.size())
    items[size_t(indexed.index)] = value;
  else
    items.push_back(value);
  const bool isPlain = dynamic_cast<List*>(list.get());
  Ref(widget_)->set(indexed.list, isPlain ? Value(make<List>(items)) : Value(make<ObservableList>(items)));
}

// --- events ---

void WidgetHost::fireTrigger(const QString& name) {
  // The reset is queued before the listeners run, so it takes place even if one of them throws.
  callLater(this, [this, name] { resetTrigger(name); });
  media_.dispatch(Name(name));
}

void WidgetHost::resetTrigger(const QString& name) {
  const Ref<Object> alive(&media_);
  // During a wait or a reload the records are not in step with the widget, so the reset is put off
  // again.
  if (isWaiting_ || reload_) return callLater(this, [this, name] { resetTrigger(name); });
  if (const Ref<KvMediaAppProperty> record = recordOf(name)) record->setValue(false);
}

void WidgetHost::valueReported(Event& event) {
  const Ref<Object> alive(&media_);
  QString name;
  if (const auto* data = dynamic_cast<DataEvent*>(&event)) name = data->data();
  if (const auto* change = dynamic_cast<PropertyChangeEvent*>(&event)) name = change->property().text();
  // Until the records are attached the document's values have the say.
  if (mustAttach_ || name.isEmpty() || name == beingWritten_ || !descriptorOf(name)) return;
  const Ref<KvMediaAppProperty> record = recordOf(name);
  if (!record) return;
  // An object is taken even when it equals the record's value: it may be the same object with
  // other contents.
  if (const Value value = read(name); !looselyEqual(record->value(), value) || value.isObject())
    take(*record, value);
}

void WidgetHost::passOn(Event& event) {
  const Ref<Object> alive(&media_);
  // A bubbling event is left to rise by itself; sending it again would report it twice.
  if (!event.bubbles()) media_.dispatchEvent(*event.clone());
}

}  // namespace sarvik
