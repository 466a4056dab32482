/*
 * Turns a selection into a record with the property lines to show, the targets they act on and a
 * label. describe sorts the selection: a list leads through widgetBehind to describeSingle, a
 * record with one target goes there behind a layout line, and other counts go to describeSeveral.
 * Objects are described in createDescriptionHelper, which copies the registered lines, has
 * addPagesOfItsKind extend them by type, and ends with behaviours and filters. These steps pass
 * one Description along in a fixed order, since later ones edit its lines and look into its
 * target.
 */
#include "editor/describer/describer.h"

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/widgets/widget_chooser_helper.h"
#include "charts/heat_map/kv_heat_map.h"
#include "containers/kv_accordion.h"
#include "containers/kv_divided_box.h"
#include "containers/kv_tab_navigator.h"
#include "containers/kv_view_stack.h"
#include "controls/buttons/kv_button.h"
#include "controls/frames/iframe.h"
#include "controls/rich_text/kv_rich_text_editor.h"
#include "core/list_of.h"
#include "docking/boxes/dockable_canvas.h"
#include "docking/panels/closable_panel.h"
#include "editor/describer/chart_pages.h"
#include "editor/describer/table_pages.h"
#include "editor/describer/widget_pages.h"
#include "gauges/indicators/kv_text_indicator.h"
#include "gauges/vector/pelmet_gauge.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "media/component/kv_media.h"
#include "platform/texts.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/gauges/gauge.h"
#include "toolkit/gauges/segments/segment_indicator.h"

namespace sarvik::Describer {

namespace {

// One comma-separated list in three literals that the compiler joins, so the comma ending each of
// the first two must stay: without it "click Off" and "mouseUpGlobal" would fuse into one event.
const QString baseEvents =
    "click,doubleClick,rollOver,rollOut,rollOver & Out,mouseDown,mouseUp,mouseDown & Up,click On,click Off,"
    "mouseUpGlobal,creationComplete,swipe left,swipe right,swipe up,swipe down,rotate cw,rotate ccw,zoom in,"
    "zoom out,two fingers tap";

template <class... Kind>
bool isAnyOf(const Object& object) {
  return (dynamic_cast<const Kind*>(&object) || ...);
}

// Except for a series, takes the first label that is not empty: from the source, the object
// itself, its declared MxLabel, then the component name, and at last the short class name. The
// source is the wrapper above, but an object that is both kinds of container is its own.
QString titleOf(Object& object) {
  if (const auto* series = dynamic_cast<Series*>(&object)) return series->displayName();
  const bool isOwnSource = isAnyOf<ISarvikContainer>(object) && isAnyOf<Container>(object);
  const Object* source = isOwnSource ? &object : wrapperAbove(object);
  const auto* declared = ComponentService::getInstanceFeatureByType<metadata::MxLabel>(&object);
  const ClassInfo& type = object.classInfo();
  for (const QString& label :
       {textOf(source, "label"_n), textOf(&object, "label"_n), declared ? declared->label : QString(),
        SarvikWidgetChooserHelper::getComponentName(type.qualifiedName())})
    if (!label.isEmpty()) return label;
  return type.shortName();
}

// --- behaviours, filters and dynamic properties ---

Ref<PropertyDescriptor> dynamicPropertiesLine() {
  return makeLine({.variable = "dynamicProperties",
                   .type = "DynamicPropertyEditor",
                   .page = ownText("dynamicProperties")});
}

// The holder goes before both variables as it stands, so it must be empty or end in a dot:
// "sarvikComponentContainer." gives "sarvikComponentContainer.sarvikBehaviors".
void addBehaviorsAndFilters(Description& description, const QString& holder, const QString& events) {
  description.add(makeLine({.variable = holder + "sarvikBehaviors",
                            .type = "BehaviorEditor",
                            .page = ownText("behaviorsCategory")}));
  // back() is the behaviour line only until the filter line is added.
  description.lines.back()->setEnumeration(events);
  description.add(makeLine(
      {.variable = holder + "sarvikFilters", .type = "FilterEditor", .page = ownText("filtersCategory")}));
}

void appendGroupBehaviorAndFilters(Description& description, Object& container) {
  static const QStringList withOwnPages = {"dynamicProperties", "queryProperties", "sarvikBehaviors",
                                           "sarvikFilters"};
  // Registered lines with these variables would otherwise stand beside the ones added below.
  // queryProperties comes back only for a panel that has them.
  std::erase_if(description.lines, [](const auto& line) { return withOwnPages.contains(line->variable()); });
  description.add(dynamicPropertiesLine());
  const auto* group = dynamic_cast<KvScalableAbsoluteLayoutPanel*>(&container);
  if (group && group->queryProperties()) {
    description.add(makeLine({.variable = "queryProperties",
                              .type = "DynamicPropertyEditor",
                              .page = ownText("queryPropertiesCategory")}));
    description.lines.back()->setEnumeration("query");
  }
  addBehaviorsAndFilters(description, "", baseEvents);
}

// Works only on a target that has become a record holding a wrapper and, under "chart", its
// widget; any other description stays as it is.
void appendAdditionalDescriptorsForBehavioursAndFilters(Description& description) {
  const auto* keys = dynamic_cast<Record*>(description.target.get());
  const Ref<Object> holder = memberOf(keys, "sarvikComponentContainer"_n), widget = memberOf(keys, "chart"_n);
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(holder.get());
  if (!wrapper || !widget) return;
  QStringList events{baseEvents};
  if (const auto* entity = ComponentService::instance().entityOf(widget)) events += entity->eventNames();
  if (const auto* media = dynamic_cast<KvMedia*>(widget.get()); media && !media->customEvents().isEmpty())
    events += media->customEvents();
  description.hold("dynamicProperties", wrapper->dynamicProperties());
  description.add(dynamicPropertiesLine());
  addBehaviorsAndFilters(description, "sarvikComponentContainer.", events.join(u','));
}

// --- one object ---

bool isPanelKind(Object& object) {
  // The four containers in the second list count only with a wrapper; without one they go on to
  // the container checks in addPagesOfItsKind.
  return isAnyOf<IFrame, KvButton, KvHeatMap, KvMedia, DockableCanvas>(object) ||
         (isAnyOf<KvViewStack, KvAccordion, KvTabNavigator, KvDividedBox>(object) && wrapperOf(object));
}

// The first matching kind wins, so the order of the tests matters. describeTable both tests and
// does the work, and its false lets the search go on. A container with a wrapper can get both
// group lines and widget pages.
void addPagesOfItsKind(Description& description, Object& object) {
  if (auto* series = dynamic_cast<Series*>(&object)) return describeSeries(description, *series);
  if (auto* chart = dynamic_cast<ChartBase*>(&object)) return describeChart(description, *chart);
  if (isAnyOf<Gauge, SegmentIndicator, PelmetGauge, KvTextIndicator>(object))
    return describeGauge(description, object);
  if (describeTable(description, object)) return;
  if (auto* editor = dynamic_cast<KvRichTextEditor*>(&object)) return describeRichText(description, *editor);
  if (isPanelKind(object)) return appendPanelProperties(description, object);
  const bool isContainer = isAnyOf<ISarvikContainer>(object);
  if (isContainer) appendGroupBehaviorAndFilters(description, object);
  const bool isWidget =
      ComponentService::checkSarvikComponent(&object) && !ComponentService::checkContainer(&object);
  if (isWidget || (isContainer && wrapperOf(object))) describeOtherWidget(description, object);
}

// --- selections ---

Ref<Record> recordOf(const PropertyDescriptors& lines, const Value& targets, const QString& label) {
  return Record::of({{"propertyDescriptors", listOf(lines)}, {"targets", targets}, {"label", label}});
}

Ref<Record> describeSingle(Object* object, const Ref<PropertyDescriptor>& firstLine) {
  Description description = createDescriptionHelper(object);
  if (firstLine) description.lines.insert(description.lines.begin(), firstLine);
  if (dynamic_cast<KvTextIndicator*>(object))
    removeDescriptorTraverse(description.lines, "DataTipEditor", "Data Tip");
  // Without metadata the record has neither lines nor targets, and a first line given by the
  // caller is dropped as well.
  const Ref<Record> record =
      description.hasMetadata
          ? recordOf(description.lines, make<List>(std::vector<Value>{description.target}), description.label)
          : Record::of({{"label", description.label}});
  // The described object itself, while "targets" may hold a record of objects instead.
  if (object) record->set("mainTarget"_n, object);
  return record;
}

// A panel stands for the wrapper in its current tab, a wrapper for its widget.
Object* widgetBehind(Object* object) {
  // An object that is neither panel nor wrapper comes back unchanged, null included, which
  // createDescriptionHelper accepts.
  const auto* panel = dynamic_cast<ClosablePanel*>(object);
  const auto* wrapper = dynamic_cast<SarvikComponentContainer*>(panel ? panel->currentTabChild() : object);
  if (panel && !wrapper) throw Error(QStringLiteral("The panel shows no widget"));
  return wrapper ? wrapper->chart() : object;
}

// Lines match by variable, source variable and type, not by identity, since each description works
// on its own copies. What stays are the second list's lines in their order: {a, b} and {b, c}
// leave the second b.
PropertyDescriptors findIntersection(const PropertyDescriptors& first, PropertyDescriptors second) {
  const auto keyOf = [](const auto& line) {
    return std::tuple(line->variable(), line->srcVariable(), line->type());
  };
  std::erase_if(
      second, [&](const auto& line) { return std::ranges::find(first, keyOf(line), keyOf) == first.end(); });
  return second;
}

// Lines are merged only when all the objects are KvMedia; a mixed selection gets just the layout
// and dynamic properties lines. An empty selection passes the all_of test, but describes nothing
// and keeps the selected list as targets.
Ref<Record> describeSeveral(const Value& selected, const Ref<PropertyDescriptor>& layout) {
  const std::vector<Value> objects = itemsOf(selected.object());
  const auto described = make<List>();
  PropertyDescriptors lines;
  if (std::ranges::all_of(objects, [](const Value& object) { return object.as<KvMedia>() != nullptr; }))
    for (const Value& object : objects) {
      const Description description = createDescriptionHelper(object.object());
      // The count of described objects marks the first round, not empty lines: an intersection
      // that has become empty must stay so, and not be refilled by the next object.
      lines = described->size() == 0 ? description.lines : findIntersection(lines, description.lines);
      described->add(description.target);
    }
  lines.insert(lines.begin(), layout);
  lines.push_back(dynamicPropertiesLine());
  return recordOf(lines, described->size() > 0 ? Value(described) : selected,
                  ownText("multipleObjectsLabel"));
}

}  // namespace

Description createDescriptionHelper(Object* object) {
  if (!object || !isDescribed(object->classInfo()))
    return {.lines = {},
            .target = {},
            .label = text("OutlineView", "PI.propertyInspectorTitle"),
            .hasMetadata = false};
  Description description{.lines = {}, .target = object, .label = titleOf(*object)};
  const auto* group = dynamic_cast<GroupMachinery*>(object);
  if (!group || !group->symbolMode())
    description.lines = registeredLines(object->classInfo().qualifiedName());
  // The registered lines must be in place here, as builders remove some of them or insert before
  // them.
  addPagesOfItsKind(description, *object);
  appendAdditionalDescriptorsForBehavioursAndFilters(description);
  return description;
}

// Of a plain list only the first item is described. A record must hold a list under "targets",
// otherwise an Error is thrown.
Ref<Object> describe(const Value& selection) {
  if (isList(selection.object()))
    return describeSingle(widgetBehind(itemAt(selection.object(), 0).object()), nullptr);
  const Ref<Object> selected = memberOf(selection.object(), "targets"_n);
  if (!isList(selected)) throw Error(QStringLiteral("The selection has no targets"));
  const Ref<PropertyDescriptor> layout = makeLine({.variable = "", .type = "layoutEditor", .page = "Layout"});
  layout->safeUpdateFlag("models", selection);
  if (itemCount(selected) != 1) return describeSeveral(selected, layout);
  const Ref<Object> object = itemAt(selected, 0).object();
  // The targets stay in the record, but no line is shown, not even the layout.
  if (!ComponentService::checkInspectable(object))
    return recordOf({}, selected, ownText("notInspectableLabel"));
  return describeSingle(object, layout);
}

}  // namespace sarvik::Describer
