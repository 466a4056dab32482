/*
 * Builds the property pages of widgets that stand in a SarvikComponentContainer. A builder gets a
 * Description with the widget's own lines, prefixes these with "chart", and then adds pages for
 * the panel, the data values, the needles and the queries. The added lines reach their objects by
 * name: createAdditionalDescriptorsForPanel makes the target a record, and later steps hold more
 * objects under keys such as "dp_0", which the lines use as their variable. So the own lines have
 * to be prefixed before the panel page is added, and that page has to exist before a key is held
 * or looked up.
 */
#include "editor/describer/widget_pages.h"

#include "canvas/editing/chart_replacement.h"
#include "charts/queries/component_query_base.h"
#include "controls/rich_text/kv_rich_text_editor.h"
#include "dashboard/walks/parent_search.h"
#include "docking/panels/closable_panel.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "editor/describer/describer.h"
#include "gauges/needles/multiple_circular_gauge.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "media/component/kv_media.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "sheets/values/table_query_value.h"

namespace sarvik::Describer {

namespace {

// --- the panel page ---

// The order of a line of the panel's styling says when it applies.
enum StylingOrder { WithTabsInPanel = 1, WithoutTabsInPanel = 2, WithTabs = 3 };

// Starts from the lines registered for panel styling and drops those that don't fit. With two or
// more tabs in a panel, orders 1 and 3 stay and 2 goes. With a single tab or none, 2 stays and 1
// and 3 go. With several tabs but no panel, 2 and 3 stay. Lines with another order pass both order
// tests.
Ref<PropertyDescriptor> stylingGroup(const SarvikComponentContainer& wrapper, bool hasPanel, bool hasTabs) {
  const Ref<PropertyDescriptor> group = makeGroup({.name = chartText("KvAxisRendererKvLinearAxis_styling"),
                                                   .variable = "this",
                                                   .page = ownText("panelCategory")});
  const bool hasSkin = !wrapper.getStyle("borderSkin"_n).isNone();
  for (const auto& line : registeredLines("group::PanelStyling")) {
    if (line->variable().contains("panel.") && !hasPanel) continue;
    if (line->variable().contains("borderSkin.") && !hasSkin) continue;
    if (line->order() == (hasTabs && hasPanel ? WithoutTabsInPanel : WithTabsInPanel)) continue;
    if (line->order() == WithTabs && !hasTabs) continue;
    // This has to follow the test for borderSkin, which finds its lines by the text removed here.
    replaceInVariable(*line, "borderSkin.", "");
    addTo(*group, line);
  }
  return expandedIf(true, group);
}

// Adds one line that names a registered group in its enumeration, not the lines of that group. The
// enumeration is set through lines.back(), so nothing may be added in between.
void addRegisteredGroup(Description& description, const char* name, const QString& variable,
                        const QString& page) {
  description.add(makeLine({ownText(name), variable, "ExpandableGroupEditor", ownText("panelCategory")}));
  description.lines.back()->setEnumeration(page);
}

// Throws before it changes the description. A caller that accepts widgets without a wrapper has to
// ask wrapperOf first, as appendPanelProperties does.
SarvikComponentContainer& createAdditionalDescriptorsForPanel(Description& description, Object& widget) {
  SarvikComponentContainer* wrapper = wrapperOf(widget);
  if (!wrapper) throw Error(QStringLiteral("The widget stands in no wrapper"));
  description.target = Record::of({{"sarvikComponentContainer", wrapper}});
  // Tabs count only if the navigator is the wrapper's direct parent, and a panel is looked for
  // only above such tabs. A single tab can thus have a panel while the tab count below still
  // fails.
  const auto* tabs = dynamic_cast<DockableTabNavigator*>(wrapper->parent());
  auto* panel = tabs ? findParentOfType<ClosablePanel>(wrapper) : nullptr;
  if (panel) description.hold("panel", panel);
  description.hold("chart", &widget);
  // The styling group goes in front of the widget's own lines, while the groups below are
  // appended.
  description.lines.insert(description.lines.begin(),
                           stylingGroup(*wrapper, panel, tabs && tabs->numChildren() >= 2));
  if (wrapper->kvLegend())
    addRegisteredGroup(description, "legendName", "sarvikComponentContainer.this", "group::Legend");
  addRegisteredGroup(description, "scrollBarsName", "this", "group::PanelScrollBars");
  return *wrapper;
}

// Overwrites the page of every line present, so it has to run before lines of other pages are
// added.
void moveToMainPage(Description& description, const Object& widget) {
  const QString page = mainPageOf(widget);
  for (const auto& line : description.lines) {
    prefix(*line, "chart");
    line->setCategory(page);
  }
}

// --- data and needles ---

void appendSarvikValueCollectionDataProviderPage(Description& description, SarvikComponentContainer& wrapper,
                                                 const std::vector<Value>& items) {
  // Without values there is no page at all, not even the line that replaces the provider.
  if (items.empty()) return;
  const QString page = chartText("DataProviderCategory");
  int order = 1;
  // With a table query in the widget's provider, the replace line takes order 1 and the values
  // start at 2. Otherwise the first value gets 1.
  if (checkTableDataProvider(description, "chart"))
    description.add(replaceProviderLine("chart", page, order++));
  // Keys follow the position in items, but orders count just the values described. If the second
  // of three is skipped and there is no replace line, dp_0 and dp_2 get orders 1 and 2.
  for (int number = 0; number < std::ssize(items); ++number) {
    SarvikValue* value = describableValue(items[number]);
    if (!value) continue;
    enterInLookup(&wrapper, *value);
    description.hold(numbered("dp_", number), value);
    PropertyDescriptors lines = createDescriptionHelper(value).lines;
    // The variable of a delete line carries the position, so that the delete lines of several
    // values differ.
    for (const auto& line : lines)
      if (line->type() == u"deleteSeriesEditor")
        makeDeleteLine(*line, *value, numbered("deleteSarvikValueCollectionDataProvider_", number));
    if (items[number].as<TableQueryValue>()) removeDescriptorTraverse(lines, "DataDefinitionEditor");
    const auto group = makeGroup(
        {.name = value->displayName(), .variable = numbered("dp_", number), .page = page, .order = order},
        lines);
    // The group took its order above, before this increment. Only order 1 opens expanded, so no
    // group does when the replace line came first.
    description.add(expandedIf(order++ == 1, indented(group)));
  }
  // The last value alone decides this, even if it was skipped above, and the removal covers the
  // lines of all pages so far.
  if (items.back().as<TableQueryValue>())
    removeDescriptorTraverse(description.lines, "DataDefinitionEditor", "Data Definition");
}

// The settings for the selected item come first with order 10, and the inspectable needles follow
// from 11. Needles and items are matched by position, so a skipped needle doesn't shift the names
// of the others.
void appendGaugeArrowsPage(Description& description, const MultipleCircularGauge& gauge,
                           const std::vector<Value>& items) {
  const QString page = ownText("gaugeArrowsCategory");
  int order = 10;
  const PropertyDescriptors selected = {
      indented(makeLine({ownText("gaugeSelectedFillName"), "selectedFill", "AdvancedFillEditor"})),
      makeLine({ownText("gaugeSelectedStrokeName"), "selectedStroke", "lineStroke"})};
  description.add(expandedIf(
      true,
      indented(makeGroup(
          {.name = ownText("gaugeSelectedItemGroup"), .variable = "chart", .page = page, .order = order++},
          selected))));
  const std::vector<Value> needles = itemsOf(gauge.valueRenderers());
  for (int number = 0; number < std::ssize(needles); ++number) {
    Object* needle = needles[number].object();
    if (!ComponentService::checkInspectable(needle)) continue;
    const QString key = numbered("rendeder_", number);
    const auto* value = number < std::ssize(items) ? items[number].as<SarvikValue>() : nullptr;
    // A needle without a value at its position is named by its number from 1: with three needles
    // and two items, the third is called "3".
    const QString name = value ? value->nodeName() + " - " + value->name() : QString::number(number + 1);
    description.hold(key, needle);
    description.add(indented(makeGroup({.name = name, .variable = key, .page = page, .order = order++},
                                       createDescriptionHelper(needle).lines)));
  }
}

}  // namespace

// Looks at the direct parent only, and an object that is no Node has no wrapper.
SarvikComponentContainer* wrapperOf(Object& widget) {
  const auto* node = dynamic_cast<Node*>(&widget);
  return node ? dynamic_cast<SarvikComponentContainer*>(node->parent()) : nullptr;
}

// Asks the adapter that enterInLookup registers parts with, instead of looking at the parent here.
SarvikComponentContainer* wrapperAbove(Object& object) {
  return dynamic_cast<SarvikComponentContainer*>(
      PropertyInspectorAdapter::instance().getSarvikComponentContainer(&object));
}

QString mainPageOf(const Object& object) {
  return PropertyInspectorAdapter::getMainCategoryName(&object);
}

// The other order would prefix the panel's lines with "chart" too and take them off their own
// page.
SarvikComponentContainer& beginWidget(Description& description, Object& widget) {
  moveToMainPage(description, widget);
  return createAdditionalDescriptorsForPanel(description, widget);
}

SarvikComponentContainer& beginReplaceableWidget(Description& description, Object& widget) {
  SarvikComponentContainer& wrapper = beginWidget(description, widget);
  // moveToMainPage has already run, so the main page is passed along for the replacement lines.
  createAdditionalDescriptorsForReplacement(widget, mainPageOf(widget), description.lines);
  return wrapper;
}

void appendQueries(Description& description, SarvikComponentContainer& wrapper) {
  const QString page = ownText("queriesCategoryName");
  int order = 1, number = 0;
  for (const Value& entry : itemsOf(wrapper.sarvikQueries())) {
    Object* query = entry.object();
    if (!dynamic_cast<IComponentQuery*>(query)) continue;
    enterInLookup(&wrapper, *query);
    // The number still counts the queries before this one, so no rule stands above the first.
    if (number > 0) description.add(makeLine({"", "", "hrule", page, order++}));
    const QString key = numbered("sarvikQuery", ++number);
    description.hold(key, query);
    const auto* named = dynamic_cast<ComponentQueryBase*>(query);
    description.add(
        makeLine({named ? named->getName() : query->classInfo().shortName(), "", "null", page, order++}));
    for (const auto& line : createDescriptionHelper(query).lines) {
      prefix(*line, key);
      line->setCategory(page);
      line->setOrder(order++);
      description.add(line);
    }
  }
}

// --- values ---

SarvikValue* describableValue(const Value& item) {
  auto* value = item.as<SarvikValue>();
  return ComponentService::checkInspectable(value) && !textOf(value, "nodeOrd"_n).isEmpty() ? value : nullptr;
}

// A null wrapper is accepted, and then nothing is registered.
void enterInLookup(SarvikComponentContainer* wrapper, Object& part) {
  if (wrapper) PropertyInspectorAdapter::instance().registerSarvikComponentContainerForObject(*wrapper, part);
}

// Advances the caller's order: starting from 4, three lines get 4, 5 and 6, and the caller goes on
// with 7. The value itself isn't held in a description here.
PropertyDescriptors linesOfValue(SarvikValue& value, int& order) {
  const PropertyDescriptors lines = createDescriptionHelper(&value).lines;
  for (const auto& line : lines) {
    line->setOrder(order++);
    if (line->type() == u"null") line->setName(value.nodeName() + " - " + value.name());
  }
  return lines;
}

// Changes the line in place and leaves its type alone, so the same editor still serves it.
void makeDeleteLine(PropertyDescriptor& line, const SarvikValue& value, const QString& variable) {
  line.setName(ownText("deleteSeriesSubscript", {value.formatedName()}));
  line.setVariable(variable);
}

// Judges by the first item only. The target must already hold the object under the key, which for
// "chart" is so once the panel page has been added.
bool checkTableDataProvider(const Description& description, const QString& key) {
  const Ref<Object> items = memberOf(memberOf(description.target, Name(key)), "dataProvider"_n);
  return itemAt(items, 0).as<TableQueryValue>();
}

Ref<PropertyDescriptor> replaceProviderLine(const QString& key, const QString& page, int order) {
  return makeGroup({.variable = key, .type = "ReplaceDataProviderEditor", .page = page, .order = order});
}

// --- builders ---

void describeGauge(Description& description, Object& gauge) {
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, gauge);
  // One list serves both the data page and the needles, so their positions match. It comes from
  // the wrapper, whereas describeRichText takes the editor's own dataProvider.
  const std::vector<Value> items = itemsOf(wrapper.sarvikDataProviders());
  appendSarvikValueCollectionDataProviderPage(description, wrapper, items);
  if (const auto* dial = dynamic_cast<MultipleCircularGauge*>(&gauge))
    appendGaugeArrowsPage(description, *dial, items);
  appendQueries(description, wrapper);
}

void describeRichText(Description& description, KvRichTextEditor& editor) {
  SarvikComponentContainer& wrapper = beginReplaceableWidget(description, editor);
  appendSarvikValueCollectionDataProviderPage(description, wrapper,
                                              itemsOf(memberOf(&editor, "dataProvider"_n)));
  appendQueries(description, wrapper);
}

// Without a wrapper this ends with the lines moved and the target null, instead of the Error that
// the panel page would throw.
void appendPanelProperties(Description& description, Object& widget) {
  moveToMainPage(description, widget);
  description.target = nullptr;
  if (!wrapperOf(widget)) return;
  createAdditionalDescriptorsForPanel(description, widget);
  const auto* media = dynamic_cast<KvMedia*>(&widget);
  if (!media || !media->nestedApplication()) return;
  // These lines arrive after the move to the main page, so they get their prefix here, one by one.
  for (const Value& entry : itemsOf(media->buildEditableProperties())) {
    description.add(entry.as<PropertyDescriptor>());
    prefix(*description.lines.back(), "chart");
  }
}

// Unlike moveToMainPage, this moves just the lines of the common page and leaves the others where
// they are. The widget must stand in a wrapper, or the panel page throws.
void describeOtherWidget(Description& description, Object& widget) {
  const QString commonPage = ownText("commonCategory"), mainPage = mainPageOf(widget);
  for (const auto& line : description.lines) {
    prefix(*line, "chart");
    if (line->category() == commonPage) line->setCategory(mainPage);
  }
  createAdditionalDescriptorsForPanel(description, widget);
}

}  // namespace sarvik::Describer
