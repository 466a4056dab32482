/*
 * Holds a named, typed value and spreads each change of it. A write passes through setValue to
 * change, which stores it or fires a trigger, edits the row, hands the value to the copies in
 * other containers and wakes the logic group; the announcement comes last. Logic is computed
 * later, through callLater, and its result returns through setValue, as do rewritten ords, so they
 * spread in the same way. The flag isBeingSet_ marks a write in progress, and writes may come back
 * while it is set.
 */
#include "canvas/properties/dynamic_property.h"

#include <QScopedValueRollback>

#include "canvas/properties/logic.h"
#include "canvas/properties/property_values.h"
#include "core/class_info.h"
#include "core/error.h"
#include "core/stored_unless.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/metadata/property_descriptor.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/processor/property_rules.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/string_util.h"
#include "sheets/model/table_data.h"
#include "sheets/repeating/ieditable_repeater_data.h"
#include "toolkit/component.h"

namespace sarvik {

KV_REGISTER(DynamicProperty, Object, "com.tolvane.sarvik.components.absoluteLayout.dynamicProperty")
    .element("dynamicProperty", "DynamicProperty")
    .element("dynamicProperty", "!DynamicPropertyProxy")
    .implements<IDynamicProperty>()
    .implements<IRendererContainer>()
    .implements<IRelativizable>()
    .property("value", &DynamicProperty::value, &DynamicProperty::setValue)
    .with(storedUnless<DynamicProperty>(&DynamicProperty::output))
    .property("kvItemRenderer", &DynamicProperty::kvItemRenderer, &DynamicProperty::setKvItemRenderer)
    .transient()
    .member("parent")
    .transient()
    .member("logicParent")
    .transient()
    .property("descriptor", &DynamicProperty::descriptor)
    .property("isBasic", &DynamicProperty::isBasic)
    .property("isGroup", &DynamicProperty::isGroup)
    .method("updateLogic", &DynamicProperty::updateLogic);

// The trigger of a row reads as its value, whichever of its properties is asked.
static const auto shownRowTriggers = readRule<DynamicProperty>(
    ReadStep::QueryTrigger, {},
    [](const DynamicProperty& property, const Edit& edit) -> std::optional<Value> {
      // All three conditions must hold; otherwise the empty optional says that this rule has no
      // value to offer.
      if (!property.isTrigger() || !property.inQuery() || !property.hasMember(edit.property)) return {};
      return property.value();
    });

const QStringList& DynamicProperty::operations() {
  static const QStringList offered{"concat", "==",  "and", "or", "+",  "-", "*",  "/",
                                   "mod",    "max", "min", ">",  ">=", "<", "<=", "!="};
  return offered;
}

DynamicProperty::DynamicProperty() = default;
DynamicProperty::~DynamicProperty() = default;

DynamicProperty::DynamicProperty(const QString& name, const QString& type, const QString& displayType,
                                 const Value& value)
    : name_(name), type_(type), displayType_(displayType), enumeration_(QStringLiteral("")) {
  // The type has to be in place by now, since setValue reads it to recognise triggers and to turn
  // the text "false" into false.
  setValue(value);
}

QString DynamicProperty::describe() const {
  return QStringLiteral("DynamicProperty \"%1\"").arg(name_);
}

bool DynamicProperty::isBasic() const {
  static const QStringList basic{"string",
                                 "number",
                                 "slider",
                                 "boolean",
                                 "color",
                                 "TextAreaEditor",
                                 "ComponentOrdEditor",
                                 "URLOrdBrowserEditor"};
  return basic.contains(type_);
}

bool DynamicProperty::isGroup() const {
  return isLogicGroup() || type_ == u"DynamicPropertyGroupEditor";
}

bool DynamicProperty::isRowAction() const {
  // These names are the ones that editRow acts on, so the two have to be changed together.
  static const QStringList actions{"deleteRowTrigger", "addRowTrigger", "moveUpRowTrigger",
                                   "moveDownRowTrigger"};
  return isTrigger() && actions.contains(enumeration_);
}

bool DynamicProperty::canBeDescribed() const {
  // The enumeration may be empty but not null, whereas both types need text.
  return !type_.isEmpty() && !displayType_.isEmpty() && !enumeration_.isNull();
}

// The first one is made when it is asked for: the viewer needs none.
void DynamicProperty::updateDescriptor() {
  // While a needed field is missing, the old descriptor stays. Otherwise a new object takes its
  // place, so a pointer obtained earlier is no longer the current descriptor.
  if (!descriptor_ || !canBeDescribed()) return;
  descriptor_ = nullptr;
  descriptor();
}

PropertyDescriptor* DynamicProperty::descriptor() const {
  if (descriptor_ || !canBeDescribed()) return descriptor_;
  descriptor_ = make<PropertyDescriptor>();
  descriptor_->setCategory(QStringLiteral("Dynamic Properties"));
  descriptor_->setName(name_);
  descriptor_->setVariable(QStringLiteral("value"));
  descriptor_->setType(type_);
  descriptor_->setLabelTooltip(displayType_);
  descriptor_->setFromDynamicProperty(true);
  // This type gets "*" in place of its own enumeration.
  descriptor_->setEnumeration(type_ == u"URLOrdBrowserEditor" ? QStringLiteral("*") : enumeration_);
  return descriptor_;
}

Ref<DynamicProperty> DynamicProperty::clone(ISarvikContainer* newContainer) {
  auto copy = make<DynamicProperty>();
  copy->setName(name_);
  copy->setEnumeration(enumeration_);
  // The type is set before the value is assigned, so that a write to the copy is already treated
  // by its type. The row and the logic operands are not set here.
  copy->setType(type_);
  copy->setDisplayType(displayType_);
  copy->setLogic(logic_);
  if (!newContainer) {
    ModelContainerUtil::assignDynamicPropertyValue(*this, *copy);
    return copy;
  }
  ModelContainerUtil::assignDynamicPropertyValueOnCopy(*this, *copy, *newContainer);
  ModelContainerUtil::rebindSimilarInternalObjectsOnNewContainer(*this, *copy, *newContainer);
  return copy;
}

Ref<Object> DynamicProperty::getInitialItemRenderer() {
  // Without a parent there is no search, and the answer is null.
  auto* container = parent_ ? findParentOrOwnerOfType<IRendererContainer>(this, true) : nullptr;
  return container ? container->getInitialItemRenderer() : nullptr;
}

// --- the value ---

// NaN counts as a change each time, except when it comes back from the copies that it is being handed to.
void DynamicProperty::setValue(const Value& given) {
  // Undefined is stored as null, so the two count as the same value in the comparison below.
  const Value wanted = given.isUndefined() ? Value(nullptr) : given;
  // Strict equality never holds for NaN, so with it a NaN that came back from a copy would go
  // round without end; same() stops it.
  if (isBeingSet_ ? same(wanted, value_) : strictlyEqual(wanted, value_)) return;
  // Handing the change on may drop the last other reference, and the announcement still needs the
  // object.
  const Ref<DynamicProperty> self = this;
  // The rollback restores the earlier flag, so a nested write leaves it true for the outer one.
  const QScopedValueRollback setting(isBeingSet_, true);
  const Value old = value_;
  const bool spellsFalse =
      wanted.isText() && (isTrigger() || type_ == u"boolean") && wanted.toText() == u"false";
  // The text "false" written over a stored false differs strictly and gets this far, but nothing
  // has to change: only the announcement follows, with false as both old and new value.
  if (!spellsFalse || !strictlyEqual(value_, false)) change(spellsFalse ? Value(false) : wanted);
  announce("value"_n, old, value_);
}

void DynamicProperty::change(const Value& value) {
  // Must run before value_ is overwritten, because it finds the old table there.
  releaseTable(value);
  // Only the step from not true to true fires. Looseness lets values such as 1 fire too.
  if (isTrigger() && looselyEqual(value, true) && !looselyEqual(value_, true)) {
    fire();
  } else {
    value_ = value;
    // Only a table without a parent is adopted; one that has a parent stays with it.
    if (auto* table = value.as<KvTableData>(); table && !table->parent()) table->setParent(this);
  }
  // Without a container above, no row is edited and nothing is passed on, but the logic group
  // below still hears of the change.
  if (auto* container = findParentOrOwnerOfType<IModelContainer>(this, true)) {
    const Ref<Object> kept = dynamic_cast<Object*>(container);  // editing the row may remove its renderer
    editRow();
    passOn(*container);
  }
  if (logicParent_) logicParent_->updateLogic();
}

// The binding through which it followed the table ends, unless the new value comes through it.
void DynamicProperty::releaseTable(const Value& successor) {
  auto* table = value_.as<KvTableData>();
  if (!table) return;
  if (table->parent() == this) table->setParent(nullptr);
  BindingHandle* binding = SarvikBindingUtils::getBindingDescriptor(this, "value"_n);
  if (binding && !same(binding->sourceValue(), successor))
    SarvikBindingUtils::unbindPropertyByDescriptor(binding);
}

void DynamicProperty::destroyOwnedTable() {
  // A table that belongs to another parent is only shown here and must survive.
  if (auto* table = value_.as<KvTableData>(); table && table->parent() == this) table->destory();
}

void DynamicProperty::fire() {
  // Written directly, since setValue is already running; the rest of change() then carries the
  // true onward. The later reset does go through setValue, so the false is announced and passed on
  // as well.
  value_ = true;
  const auto* container = findParentOfType<ISarvikContainer>(this);
  if (const Ref<Node> widget = container ? container->chart() : nullptr) widget->dispatch(name_);
  callLater(this, [this] { setValue(false); });
}

void DynamicProperty::setRow(IEditableRepeaterData* rows, Object* row) {
  // The rows are held weakly but the row itself strongly.
  repeaterData_ = dynamic_cast<Object*>(rows);
  repeaterChildData_ = row;
}

void DynamicProperty::editRow() {
  // Local references keep both objects alive while the edit runs, as it may lead to setRow or to
  // the removal of the row.
  const Ref<Object> data = repeaterData_.get(), row = repeaterChildData_;
  auto* rows = dynamic_cast<IEditableRepeaterData*>(data.get());
  if (!rows || !row || !rows->editable()) return;
  if (!isTrigger()) return rows->edit(row, name_, value_);
  // The reset after firing also arrives here and must not repeat the action.
  if (value_.isNone() || looselyEqual(value_, false)) return;
  if (enumeration_ == u"deleteRowTrigger") rows->remove(row);
  // Adding needs no row as argument, yet a property without a row never gets this far.
  if (enumeration_ == u"addRowTrigger") rows->add();
  if (enumeration_ == u"moveUpRowTrigger") rows->moveUp(row);
  if (enumeration_ == u"moveDownRowTrigger") rows->moveDown(row);
}

static IModelContainer* modelContainerAbove(IModelContainer& container) {
  return findParentOrOwnerOfType<IModelContainer>(dynamic_cast<Object*>(&container), true);
}

void DynamicProperty::passOn(IModelContainer& container) {
  if (shared_) {
    IModelContainer* outer = modelContainerAbove(container);
    // An included document is stepped over, once, so the copy is looked for in the container
    // around it. The outer container may be null and is handed on as such.
    if (outer && outer->isIncludedDocument()) outer = modelContainerAbove(*outer);
    ModelContainerUtil::updateDynamicProperty(this, outer, false);
  }
  container.handDown(*this);  // a shared one too: the rows and symbols in a row follow what is further out
}

// --- logic ---

void DynamicProperty::setLogicChildren(Operands operands) {
  const auto target = &WeakRef<DynamicProperty>::get;
  // Operands are compared by identity and order, so swapping two of them counts as a change, as it
  // must for "-" or "/".
  if (std::ranges::equal(operands, logicChildren_, {}, target, target)) return;
  logicChildren_ = std::move(operands);
  for (const auto& operand : logicChildren_)
    if (operand) operand->setLogicParent(this);
  updateLogic();
}

void DynamicProperty::updateLogic() {
  // The empty logic is tested first, so the flag is raised only when a call really follows. Three
  // operands that change before it runs cause one computation.
  if (logic_.isEmpty() || std::exchange(isLogicPending_, true)) return;
  callLater(this, [this] { doUpdateLogic(); });
}

void DynamicProperty::doUpdateLogic() {
  constexpr int longestText = 4'000'000;  // one that is joined to itself doubles with every frame
  // Cleared before the result is written, so that changes set off by the result can schedule
  // another round.
  isLogicPending_ = false;
  // A shared property takes its value from further out and does not compute its own.
  if (shared_) return;
  const Value result = computeLogic(logic_, logicChildren_);
  // A text of 3,000,000 characters joined to itself would have 6,000,000: the error is reported
  // and the shorter text stays.
  if (result.isText() && result.toText().size() > longestText) {
    const auto* container = dynamic_cast<Object*>(findParentOrOwnerOfType<IModelContainer>(this, true));
    return reportError(container, QStringLiteral("The text of %1 grows too long").arg(describe()));
  }
  // An undefined result leaves the value as it is.
  if (!result.isUndefined()) setValue(result);
}

// --- ords ---

SarvikRuntimeContext* DynamicProperty::ctx() {
  // A context that was not found, or has since gone, is looked up again at the next call.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return context_;
}

void DynamicProperty::relativize(bool hostItemsOnly) {
  // The context comes last, so that it is looked up only for a text that may need it.
  if (!holdsOrd() || hostItemsOnly || !value_.isText() || !ctx()) return;
  setValue(OrdUtils::getRelativeOrdFor(value_.toText(), ctx()->currentNavOrd()));
}

void DynamicProperty::unrelativize() {
  // Unlike relativize, this also leaves an empty text alone.
  if (!holdsOrd() || !value_.isText() || !value_.toBoolean() || !ctx()) return;
  setValue(OrdUtils::getAbsoluteOrdFor(value_.toText(), ctx()->currentNavOrd()));
}

bool DynamicProperty::findAndReplace(const QString& find, const QString& replacement, int operations) {
  if (!holdsOrd() || !value_.isText() || !value_.toBoolean()) return false;
  const QString old = value_.toText();
  QString ord = old;
  if (operations & FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH)
    ord = OrdUtils::replaceStrict(old, find, replacement);
  // The plain replacement is a fallback: it runs only when the strict one was not asked for or
  // changed nothing, and never with an empty search text.
  if (ord == old && (operations & FIND_REPLACE_OPERATION_NODE_ORD) && !find.isEmpty())
    ord = StringUtil::replaceFirst(old, find, replacement);
  // An unchanged ord is stopped by the comparison in setValue, so nothing is announced for it.
  setValue(ord);
  return ord != old;
}

std::vector<Ref<RelativizableDataItem>> DynamicProperty::getRelativizableDataItems() {
  if (!holdsOrd()) return {};
  auto item = make<RelativizableDataItem>();
  // A value that is not text still yields an item, with a null ord.
  item->setNavOrd(value_.isText() ? value_.toText() : QString());
  item->setInstance(this);
  item->setNavOrdField("value"_n);
  return {item};
}

// --- lists of properties ---

std::vector<Ref<DynamicProperty>> propertiesIn(const ObservableList* list) {
  // Other items are skipped, so a position in the result need not match the one in the list.
  std::vector<Ref<DynamicProperty>> properties;
  for (int index = 0; list && index < list->length(); ++index)
    if (auto* property = list->getItemAt(index).as<DynamicProperty>()) properties.emplace_back(property);
  return properties;
}

// Where names repeat, the earliest in the list wins; without a list or a match the result is null.
DynamicProperty* firstPropertyNamed(const ObservableList* list, const QString& name) {
  for (int index = 0; list && index < list->length(); ++index)
    if (auto* property = list->getItemAt(index).as<DynamicProperty>(); property && property->name() == name)
      return property;
  return nullptr;
}

}  // namespace sarvik
