/*
 * Finds the classes that can take the place of a placed widget and performs the replacement. A
 * table of replaceable classes is built once from the component registry. From it come the short
 * names in the inspector's line, filtered by what the wrapper's data allows, and through it the
 * commit rule turns the chosen name back into a class. The short name is thus the key between the
 * two, and both sides must take it from this table.
 */
#include "canvas/editing/chart_replacement.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "live/values/value_series.h"
#include "platform/texts.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

namespace {

constexpr double settlingTime = 1000;  // milliseconds in which a new wrapper is placed and builds its widget

// Holds plain pointers into the class and component metadata, which therefore has to outlive the
// static table.
struct Replaceable {
  const ClassInfo* type;
  QString shortName;
  const DataBinder* binder;
};

std::vector<Replaceable> collectReplaceables() {
  std::vector<Replaceable> table;
  for (const metadata::KvComponent* entity : ComponentService::instance().entities()) {
    const auto* binder = entity->first<metadata::DataBinder>();
    // Components without a replaceable binder drop out here, and so do those whose key names no
    // known class.
    const ClassInfo* type = binder && binder->replaceable ? ClassInfo::find(entity->key()) : nullptr;
    if (!type) continue;
    const QString label = SarvikWidgetChooserHelper::getComponentName(entity->key());
    table.push_back({type, label.isEmpty() ? type->shortName() : label, binder});
  }
  return table;
}

// Built at the first call and then kept, so a component that is registered later does not appear
// in it.
const std::vector<Replaceable>& replaceables() {
  static const std::vector<Replaceable> table = collectReplaceables();
  return table;
}

// Of two with one short name, the later.
template <class Key>
const Replaceable* findReplaceable(Key Replaceable::*field, const std::type_identity_t<Key>& key) {
  const auto found = std::find_if(replaceables().rbegin(), replaceables().rend(),
                                  [&](const Replaceable& each) { return each.*field == key; });
  // The pointer leads into the static table and stays valid, which is why entries can be compared
  // by address elsewhere.
  return found == replaceables().rend() ? nullptr : &*found;
}

bool isOffered(SarvikComponentContainer& wrapper, const Replaceable& candidate) {
  const auto& check = candidate.binder->compatibilityCheckFunction;
  return canChartBeReplacedWith(wrapper, *candidate.type) && (!check || check(wrapper));
}

void replaceWidget(Object&, const Edit& edit) {
  auto* wrapper = dynamic_cast<SarvikComponentContainer*>(edit.container());
  if (!wrapper || !wrapper->chart()) return;
  const ClassInfo* type = &wrapper->chart()->classInfo();
  if (!edit.value.isNone()) {
    const Replaceable* chosen = findReplaceable(&Replaceable::shortName, edit.value.toText());
    // A name that is unknown or means the present class changes nothing; only null rebuilds the
    // widget with the class it has.
    if (!chosen || chosen->type == type) return;
    type = chosen->type;
  }
  const Ref<Container> replacement = wrapper->replaceChart(type->qualifiedName());
  // The weak reference keeps the timer from holding on to a wrapper that is removed in the
  // meantime; the selection is then set to null.
  after(settlingTime, nullptr, [made = WeakRef<Container>(replacement)] {
    const auto* successor = dynamic_cast<const SarvikComponentContainer*>(made.get());
    PropertyInspectorAdapter::instance().selectObject(successor ? successor->chart() : nullptr);
  });
}

const auto replacements = commitRule<Object>(CommitStep::ReplaceChart, {"replaceChart"}, replaceWidget);
const auto shownReplacements =
    readRule<Object>(ReadStep::ReplaceChart, {"replaceChart"}, [](const Object& widget, const Edit&) {
      // Gives the name in the same form as the list offers it, or null for a widget whose class is
      // not in the table.
      const Replaceable* own = findReplaceable(&Replaceable::type, &widget.classInfo());
      return own ? Value(own->shortName) : Value(nullptr);
    });

}  // namespace

bool canChartBeReplacedWith(SarvikComponentContainer& wrapper, const ClassInfo& candidate) {
  const Replaceable* entry = findReplaceable(&Replaceable::type, &candidate);
  const DataBinder* present = wrapper.binderDescriptor();
  if (!entry || !present || entry->binder->deprecated) return false;
  const DataType wanted = entry->binder->acceptedDataType;
  // A candidate for both kinds, or for the very kind that the present widget takes, fits without a
  // look at the data.
  if (wanted == DataType::Both || wanted == present->acceptedDataType) return true;
  if (present->acceptedDataType != DataType::Both) return false;
  // The present widget takes both kinds, so the actual providers decide. If Historic is wanted, a
  // series beside a plain value gives false, two series give true, and an empty list gives true as
  // well.
  return std::ranges::all_of(itemsOf(wrapper.sarvikDataProviders()), [&](const Value& provider) {
    return bool(provider.as<SarvikValueSeries>()) == (wanted == DataType::Historic);
  });
}

void createAdditionalDescriptorsForReplacement(Object& widget, const QString& category,
                                               PropertyDescriptors& descriptors) {
  auto* wrapper = dynamic_cast<SarvikComponentContainer*>(
      PropertyInspectorAdapter::instance().getSarvikComponentContainer(&widget));
  const Replaceable* own = findReplaceable(&Replaceable::type, &widget.classInfo());
  if (!wrapper || !own) return;
  QStringList names;
  // The present class is listed without being tested, so that the line can show the current name
  // even if the class is deprecated.
  for (const Replaceable& candidate : replaceables())
    if (&candidate == own || isOffered(*wrapper, candidate)) names << candidate.shortName;
  // The widget's own name is one of them, so a single name means that there is nothing to choose.
  if (names.size() < 2) return;
  names.sort();
  PropertyDescriptor& line = *descriptors.emplace_back(make<PropertyDescriptor>());
  line.setName(text("CommonContext1", "PropertyInspectorAdapter.replaceByName"));
  line.setVariable("chart.replaceChart");
  line.setType("ReplaceByEditor");
  line.setEnumeration(names.join(u','));
  line.setCategory(category);
  line.setOrder(-10);
  line.safeUpdateFlag("includeInMenu", true);
}

}  // namespace sarvik
