/*
 * Fills a combo box with the comma-separated enumeration of a property and writes the choice to
 * the edited targets. initializeEditor has to come first, as it supplies targets and choices;
 * initializePropertyValue then selects the value of the first target. In a mapping table
 * setInitHelper and setData do this work without targets, so a choice just changes newValue and is
 * reported. Either way the "change" event runs commitChoice.
 */
#include "inspector/editors/enum_editor.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/list_of.h"
#include "inspector/facade/property_inspector_manager.h"
#include "runtime/history/history_group.h"
#include "runtime/history/history_manager.h"
#include "runtime/history/property_history_item.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

KV_REGISTER(EnumEditor, KvSkinedComboBox, "com.tolvane.propertyInspector.editors")
    .property("data", &EnumEditor::data, &EnumEditor::setData)
    .changes("dataChange")
    .writeOnly("initHelper", &EnumEditor::setInitHelper)
    .event("result");

EnumEditor::EnumEditor() {
  addEventListener("change"_n, {this, &EnumEditor::commitChoice});
  // Releases the keyboard flag that keyPressed sets when it opens the list.
  addEventListener("close"_n, Listener(this, [](Event&) {
                     PropertyInspectorManager::instance().setDisableKeyboard(false);
                   }));
}

void EnumEditor::initializeEditor(const EditedTargets& targets, PropertyDescriptor* descriptor) {
  targets_ = targets;
  descriptor_ = descriptor;
  setSelectedIndex(-1);
  const QStringList choices = makeChoices();
  setDataProvider(listOf(choices));
}

QStringList EnumEditor::makeChoices() const {
  return descriptor_ && !descriptor_->enumeration().isEmpty() ? descriptor_->enumeration().split(u',')
                                                              : QStringList();
}

int EnumEditor::indexOfValue(const Value& value) const {
  for (int index = 0; index < itemCount(); ++index)
    if (items()->getItemAt(index).toText() == value.toText()) return index;
  return -1;
}

// --- as a line of a mapping table ---

void EnumEditor::setInitHelper(PropertyDescriptor* descriptor) {
  // The captured Ref keeps the descriptor alive until the call runs.
  callLater([this, descriptor = Ref<PropertyDescriptor>(descriptor)] { initializeEditor({}, descriptor); });
}

void EnumEditor::setData(const Value& row) {
  row_ = row;
  if (row.isObject()) setNewValue(row.object()->get("map"_n));
  // Put off as well, because setInitHelper fills the choices in a later call and the index is
  // looked up among them.
  callLater([this] { setSelectedIndex(indexOfValue(newValue_)); });
  dispatch("dataChange"_n);
}

// --- reading and writing ---

Name EnumEditor::property() const {
  return descriptor_ && !descriptor_->variable().isEmpty() ? Name(descriptor_->variable()) : Name();
}

// A property processor has the first say, then a member of that name, then a style; a target that
// offers none of these ends in an error.
Value EnumEditor::readTarget(Object& target) const {
  if (IPropertyProcessor* processor = PropertyInspectorManager::instance().propertyProcessor())
    return processor->processBeforeEdit(&target, property());
  if (target.hasMember(property())) return target.get(property());
  const auto* component = dynamic_cast<const Component*>(&target);
  if (!component) throw Error(QStringLiteral("Style is valid for UIComponent only"));
  return component->getStyle(property());
}

void EnumEditor::initializePropertyValue() {
  if (targets_.empty() || !targets_.front()) return;
  // A value outside the enumeration shows as the first choice.
  setSelectedIndex(std::max(0, indexOfValue(readTarget(*targets_.front()))));
}

void EnumEditor::commitChoice() {
  if (selectedIndex() < 0) return;
  const Ref<EnumEditor> kept = this;
  const Value before = newValue_, chosen = valueOfChoice(selectedItem());
  setNewValue(chosen);
  PropertyInspectorManager& inspector = PropertyInspectorManager::instance();
  auto changes = make<HistoryGroup>();
  // Runs over a copy, so the loop holds even if a commit leads to new targets_.
  for (const Ref<Object>& target : EditedTargets(targets_)) {
    const Value old = inspector.processBeforeEdit(target, property());
    if (old.toText() == chosen.toText()) continue;
    // An empty text means the target took the value, and just those changes enter the history. Of
    // three targets with one already equal, two are recorded and form a group; a single change is
    // added without one.
    if (inspector.validateAndCommitProperty(target, property(), chosen).isEmpty())
      changes->addItem(make<PropertyHistoryItem>(target, property(), old, chosen));
  }
  if (changes->length() == 1) SarvikHistoryManager::instance().add(changes->getItemAt(0));
  if (changes->length() > 1) SarvikHistoryManager::instance().add(changes);
  dispatchEvent(*make<PropertyChangeEvent>("result"_n, this, property(), before, chosen));
}

void EnumEditor::keyPressed(KeyboardEvent& event) {
  PropertyInspectorManager& inspector = PropertyInspectorManager::instance();
  if (event.keyCode() != KeyCode::Enter || itemCount() == 0 || dropDown())
    return KvSkinedComboBox::keyPressed(event);
  if (itemCount() <= 2) {
    event.preventDefault();
    // Two choices toggle, 1 going back to 0, and with nothing selected -1 becomes 0. The event
    // then runs commitChoice.
    setSelectedIndex((selectedIndex() + 1) % itemCount());
    dispatch("change"_n);
  } else if (!inspector.disableKeyboard()) {
    event.preventDefault();
    open();
    // Follows whether the list did open, since the "close" event is what clears the flag again.
    inspector.setDisableKeyboard(dropDown());
  }
}

}  // namespace sarvik
