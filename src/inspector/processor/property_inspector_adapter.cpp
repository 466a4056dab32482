/*
 * Writes and reads the properties of inspected objects, finds the containers around them and
 * refreshes the inspector when a selection or a name calls for it. A commit notes the inspector's
 * page before anything else, since a refresh at its end goes back to that page. Reads go the same
 * way as commits: the rules, then the member, then the style. The refreshes in reselectObject()
 * and updatePropertyInspector() do nothing while the blocked object is the selected one.
 */
#include "inspector/processor/property_inspector_adapter.h"

#include "core/error.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/transform/transform_proxy.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/facade/editor_lines.h"
#include "inspector/facade/property_inspector_manager.h"
#include "inspector/processor/property_rules.h"
#include "live/values/value.h"
#include "platform/locale.h"
#include "platform/texts.h"
#include "runtime/objects/list_items.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

constexpr double refreshDelay = 300;  // milliseconds

// Null passes through: the cast gives no proxy, and the object comes back as it was.
Object* behindProxy(Object* object) {
  const auto* proxy = dynamic_cast<const TransformProxy*>(object);
  return proxy ? proxy->target() : object;
}

void endBinding(Object& target, Name property) {
  const Ref<BindingHandle> binding = SarvikBindingUtils::getBindingDescriptor(&target, property);
  // A binding that the mapped removal does not take is unbound by its descriptor.
  if (binding && !SarvikBindingUtils::removeMappedBindingByDescriptor(binding))
    SarvikBindingUtils::unbindPropertyByDescriptor(binding);
}

// The members of a declaration are its styles.
bool hasProperty(const Object& target, Name name) {
  // This sends a declaration on to the style branches even when its class has a member of that
  // name.
  return target.hasMember(name) && !target.isA(StyleDeclaration::staticClass());
}

// The error for a target of neither kind is not caught in commitPlainly(), so it reaches the
// caller of the commit and does not become a refusal text.
void commitStyle(Object& target, Name style, const Value& value) {
  const Value given = value.isNull() ? Value() : value;  // undefined clears
  if (auto* client = dynamic_cast<IStyleClient*>(&target))
    client->setStyle(style, given);
  else if (auto* declaration = dynamic_cast<StyleDeclaration*>(&target))
    declaration->setStyle(style, given);
  else
    throw Error(text("CommonContext1", "PropertyInspectorAdapter.invalidStyleMessage"));
}

// Null when the target took the value.
QString assignProperty(const Edit& edit) {
  // What a setter throws becomes the refusal text.
  try {
    if (edit.target.set(edit.property, edit.value)) return {};
    return QStringLiteral("Property '%1' is read-only").arg(edit.property.text());
  } catch (const std::exception& error) {
    // An empty message still refuses the value, because commitPlainly() tests for a null text and
    // not for an empty one.
    return QString::fromUtf8(error.what());
  }
}

}  // namespace

PropertyInspectorAdapter& PropertyInspectorAdapter::instance() {
  // The instance is never deleted, so the locale listener, which captures `this`, cannot outlive
  // it.
  static auto& adapter = *new PropertyInspectorAdapter;
  return adapter;
}

PropertyInspectorAdapter::PropertyInspectorAdapter() {
  localeNotices().addEventListener("localeChanged"_n,
                                   Listener(nullptr, [this](Event&) { handleLocaleChanged(); }));
}

// --- commits and reads ---

QString PropertyInspectorAdapter::validateAndCommitProperty(Object* target, Name property, const Value& value,
                                                            bool) {
  // A null text means that the value was accepted; without a target there is nothing to do.
  if (!target) return {};
  const Ref<Object> kept = target;  // a command may take it out of its document
  const Edit edit{*target, property, value};
  lastSelectedPageIndex_ = PropertyInspectorManager::instance().selectedIndex();
  // This comes before the rules, so a commit that is refused further on has already ended the
  // binding.
  endBinding(*target, property);
  try {
    // A rule that ends the commit also skips the refreshes in commitPlainly().
    if (CommitRules::apply(edit)) return {};
  } catch (const Refusal& refusal) {
    return refusal.text;
  }
  return commitPlainly(edit);
}

QString PropertyInspectorAdapter::commitPlainly(const Edit& edit) {
  if (!hasProperty(edit.target, edit.property))
    commitStyle(edit.target, edit.property, edit.value);
  else if (QString refusal = assignProperty(edit); !refusal.isNull())
    return refusal;
  // This refresh goes ahead even when reselecting is blocked, unlike the one for names below.
  if (edit.property == "axisType"_n) updatePIAndSaveLastPage();
  if (edit.property == "displayName"_n || edit.property == "assignedDisplayName"_n)
    updatePropertyInspector(edit.target);
  return {};
}

Value PropertyInspectorAdapter::processBeforeEdit(Object* target, Name property) {
  if (!target) return nullptr;
  // The optional tells an answer of null from no answer. With a single alert colour,
  // readAlertColors() returns null; that null is the result, and the property itself is not read.
  if (const std::optional<Value> value = ReadRules::apply({*target, property, {}})) return *value;
  if (hasProperty(*target, property)) return target->get(property);
  if (const auto* client = dynamic_cast<const IStyleClient*>(target)) return client->getStyle(property);
  if (const auto* declaration = dynamic_cast<const StyleDeclaration*>(target))
    return declaration->getStyle(property);
  throw Error(QStringLiteral("Style is valid for UIComponent only"));
}

// --- containers ---

// What a walk finds is not remembered: components move, and making sure that they have not is the same walk.
ISarvikComponentContainer* PropertyInspectorAdapter::getSarvikComponentContainer(Object* object) const {
  object = behindProxy(object);
  // The parents of a node come first; a registered container counts only when they yield none.
  if (dynamic_cast<Node*>(object))
    if (auto* found = findParentOfType<ISarvikComponentContainer>(object)) return found;
  const WeakRef<Object>* registered = registeredContainers_.find(object);
  // The table holds the container weakly, so one that is gone gives null here.
  return registered ? dynamic_cast<ISarvikComponentContainer*>(registered->get()) : nullptr;
}

void PropertyInspectorAdapter::registerSarvikComponentContainerForObject(ISarvikComponentContainer& container,
                                                                         Object& object) {
  // A later registration for the same object replaces the earlier one.
  registeredContainers_[&object] = dynamic_cast<Object*>(&container);
}

ISarvikContainer* PropertyInspectorAdapter::getISarvikContainer(Object* object) const {
  return findParentOfType<ISarvikContainer>(behindProxy(object));
}

// --- the selection ---

void PropertyInspectorAdapter::selectObject(Object* object) {
  if (controller_) controller_->selectObject(object);
}

bool PropertyInspectorAdapter::checkComponentSelected(const Object* object) const {
  if (!object) return false;
  const Value shown = PropertyInspectorManager::propertyInspector().data();
  // The inspector shows a record with the selected object as `mainTarget`; other data counts as
  // nothing selected.
  return shown.isObject() && shown.object()->get("mainTarget"_n).object() == object;
}

void PropertyInspectorAdapter::checkUpdateSelectedComponent(const Object* object) {
  if (checkComponentSelected(object)) PropertyInspectorManager::instance().updateLater(refreshDelay);
}

void PropertyInspectorAdapter::reselectObject() {
  if (isReselectBlocked()) return;
  IPropertyInspector& inspector = PropertyInspectorManager::propertyInspector();
  const Value selection = inspector.initialData();
  // The first item alone decides. A part that its widget has given up must not be shown again, so
  // the selection is cleared.
  const Value first = itemAt(selection.object(), 0);
  if (const auto* part = first.as<IRemovablePart>(); part && part->wasRemoved())
    selectObject(nullptr);
  else
    inspector.setData(selection);
}

void PropertyInspectorAdapter::handleLocaleChanged() {
  callLater(&localeNotices(), [this] { reselectObject(); });
}

void PropertyInspectorAdapter::setEditorComponent(Component* editor) {
  editorComponent_ = editor;
}

void PropertyInspectorAdapter::updatePropertyInspector(Object& renamed) {
  if (isReselectBlocked()) return;
  // Taking the editor out makes it serve one refresh only. When reselecting is blocked, the return
  // above leaves it in place.
  const Ref<Object> editor = std::exchange(editorComponent_, {}).get();
  const auto* line = dynamic_cast<const IEditorLineEditor*>(editor.get());
  const PropertyDescriptor* descriptor = line ? line->propertyDescriptor() : nullptr;
  // A line whose flag is not true wants no refresh at all, neither of the caption nor of the
  // pages.
  if (descriptor && !descriptor->getFlagValue("autoUpdateGroupCaption").toBoolean()) return;
  auto* group = findParentOfType<IGroupEditor>(editor);
  const auto* value = dynamic_cast<const SarvikValue*>(&renamed);
  // For a value inside a group editor a new caption is enough; other cases need the full update.
  if (group && value)
    group->setCaptionText(value->displayName());
  else
    updatePIAndSaveLastPage();
}

void PropertyInspectorAdapter::updatePIAndSaveLastPage() {
  // The index is set first, so that the update starts with the page of the last commit chosen. It
  // is -1 until there has been a commit.
  PropertyInspectorManager::instance().setSelectedIndex(lastSelectedPageIndex_);
  PropertyInspectorManager::instance().updateNow();
}

}  // namespace sarvik
