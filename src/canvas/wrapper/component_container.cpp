/*
 * Keeps one widget inside a wrapper and ties it to its legend, binder, behaviours, size and data
 * polling. The widget is looked up among the children when first needed and then held in chart_,
 * which the other methods mostly reach through chart(). After creation, init() hooks up chart
 * events and provides a legend; when the wrapper enters or leaves the stage, a delayed check turns
 * polling on or off. Layout finds out whether the content overflows, which decides about clipping.
 * clearAll() undoes these ties, and the destructor does a shorter teardown unless isClean()
 * already holds.
 */
#include "canvas/wrapper/component_container.h"

#include "behaviours/chains/behavior_collection.h"
#include "canvas/binders/logic_binder_base.h"
#include "canvas/properties/property_values.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/iresizable_duct.h"
#include "dashboard/palette/widget_chooser.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/markup/kvml_serializer.h"
#include "registry/component_service.h"
#include "runtime/application_mode.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/stage.h"

namespace sarvik {

using Wrapper = SarvikComponentContainer;

KV_REGISTER(SarvikComponentContainer, ClosableVBox, "com.tolvane.sarvik.components")
    .element("components", "SarvikComponentContainer")
    .element("gauges", "SarvikComponentContainer")
    .implements<ISarvikComponentContainer>()
    .implements<IKVMLShouldSerializeChildren>()
    .implements<IAutoSize>()
    .implements<IDockInto>()
    .implements<IStateIconsClient>()
    .implements<IMouseEventHandler>()
    .implements<IPxComponent>()
    .feature(InspectableClass{.watchDynamicProperties = true})
    .include(addContainerMembers)
    .include(addComponentOrdMembers)
    .property("sarvikDataProviders", &Wrapper::sarvikDataProviders, &Wrapper::setSarvikDataProviders)
    .member("sarvikQueries")
    .property("toolTip", &Wrapper::toolTip,
              [](Wrapper& wrapper, const Value& text) {
                // A none value is passed over and leaves the present tip as it is.
                if (!text.isNone()) wrapper.setToolTip(text.toText());
              })
    .property("chart", &Wrapper::chart, &Wrapper::setChart)
    .transient()
    .property("sarvikComponent", &Wrapper::sarvikComponent, &Wrapper::setSarvikComponent)
    .transient()
    .property("dataProvidersEnabled", &Wrapper::dataProvidersEnabled, &Wrapper::setDataProvidersEnabled)
    .transient()
    .property("instantDockin", &Wrapper::instantDockin, &Wrapper::setInstantDockin)
    .silent()
    .member("reselectAfterBinding")
    .transient()
    .property("kvLegend", &Wrapper::kvLegend)
    .transient()
    .property("chartRenderers", &Wrapper::chartRenderers)
    .transient()
    .property("resizeEnabled", &Wrapper::resizeEnabled)
    .method("addSarvikValueBinding", &Wrapper::addSarvikValueBinding)
    .method("removeDataSeries", &Wrapper::removeDataSeries)
    .method("replaceChart", &Wrapper::replaceChart)
    .method("doAutoSize", &Wrapper::doAutoSize)
    .method("clearAll", &Wrapper::clearAll)
    .style("verticalAlign", StyleType::Text, "middle")
    .style("horizontalAlign", StyleType::Text, "center")
    .style("backgroundAlpha", StyleType::Number, 0);

SarvikComponentContainer::SarvikComponentContainer() {
  setStyleName("sarvikComponentContainerStyle"_n.text());
  setCreationPolicy("all"_n.text());
  setPercentWidth(100);
  setPercentHeight(100);
  addEventListener("addedToStage"_n, {this, &Wrapper::stageChanged});
  addEventListener("removedFromStage"_n, {this, &Wrapper::stageChanged});
  addEventListener("creationComplete"_n, {this, &Wrapper::init});
  addEventListener("dragEnter"_n, {this, &Wrapper::dragEntered});
  addEventListener("dragDrop"_n, {this, &Wrapper::dropped});
}

// What others still hold of it must not go on polling.
SarvikComponentContainer::~SarvikComponentContainer() {
  if (isClean()) return;
  setDataProvidersEnabled(false);
  dropQueries();
  removeAllMaps();
}

// --- the widget ---

Node* SarvikComponentContainer::chart() const {
  // binderDescriptor() is also called for its side effect, as it adopts the first child with a
  // descriptor. Only when it finds none are the charts tried, and then a lone child.
  if (chart_ || binderDescriptor()) return chart_;
  for (const Ref<Node>& child : children_.content)
    if (!chart_ && dynamic_cast<IChartWidget*>(child.get())) adopt(child);
  if (!chart_ && numChildren() == 1) adopt(getChildAt(0));
  return chart_;
}

const DataBinder* SarvikComponentContainer::binderDescriptor() const {
  if (const DataBinder* descriptor = ComponentService::getInstanceFeatureByType<metadata::DataBinder>(chart_))
    return descriptor;
  // A widget in chart_ that has no descriptor of its own gives way here to the first child that
  // has one.
  for (const Ref<Node>& child : children_.content)
    if (const DataBinder* descriptor =
            ComponentService::getInstanceFeatureByType<metadata::DataBinder>(child)) {
      adopt(child);
      return descriptor;
    }
  return nullptr;
}

// Finding the widget changes nothing that a reader could have seen before.
void SarvikComponentContainer::adopt(Node* widget) const {
  chart_ = widget;
  retargetBehaviors();
}

void SarvikComponentContainer::setChart(Node* widget) {
  // Follows the widget through nested wrappers, from each to its own chart. If B wraps something
  // that contains A, then A cannot take B as its chart; the error comes before chart_ is touched.
  for (const Node* link = widget; link;) {
    if (link->contains(this)) throw Error(describe() + QStringLiteral(" cannot be its own chart"));
    const auto* wrapper = dynamic_cast<const Wrapper*>(link);
    link = wrapper ? wrapper->chart() : nullptr;
  }
  assign(chart_, widget, "chart"_n, [this] { retargetBehaviors(); });
}

// Makes the binder on first use and keeps it. Without a descriptor the result is null and the next
// call looks again, so a widget that is added later still gets one. A descriptor that makes no
// binder leads to the plain LogicBinderBase.
ILogicBinder* SarvikComponentContainer::binder() {
  const DataBinder* descriptor = binder_ ? nullptr : binderDescriptor();
  if (descriptor) {
    binder_ = descriptor->makeBinder(*this);
    if (!binder_) binder_ = make<LogicBinderBase>(*this);
    if (auto* base = dynamic_cast<LogicBinderBase*>(binder_.get())) base->takeDefaultProperties(*descriptor);
  }
  return dynamic_cast<ILogicBinder*>(binder_.get());
}

void SarvikComponentContainer::setSarvikComponent(Node* child) {
  // A child that has meanwhile moved to another parent is left there.
  if (extraChild_ && extraChild_->parent() == this) removeChild(extraChild_);
  extraChild_ = child;
  if (child) addChild(child);
}

Node* SarvikComponentContainer::addChildAt(Node* child, int index) {
  ClosableVBox::addChildAt(child, index);
  if (auto* added = dynamic_cast<CartesianChart*>(child)) enableChartZoom(*added);
  if (dynamic_cast<IResizableDuct*>(child)) addEventListener("resize"_n, {this, &Wrapper::resizedAsDuct});
  return child;
}

// Only a tab has a ground and a frame of its own.
Value SarvikComponentContainer::getStyle(Name name) const {
  // The answer depends on the stage, which is why stageChanged() announces a change of
  // "borderSkin" on arrival.
  return name == "borderSkin"_n && stage() && !isTab() ? Value(nullptr) : ClosableVBox::getStyle(name);
}

void SarvikComponentContainer::setMouseChildren(bool enabled) {
  ClosableVBox::setMouseChildren(enabled);
  setMouseEnabled(enabled);
}

void SarvikComponentContainer::notifyStyleChangeInChildren(Name name, bool) {
  ClosableVBox::notifyStyleChangeInChildren(name, false);
}

// --- dynamic properties ---

// Those that an included document has brought along are not saved with the wrapper.
Ref<ObservableList> SarvikComponentContainer::dynamicProperties() const {
  const Ref<ObservableList> properties = WithMachinery::dynamicProperties();
  if (!properties || !ISerializer::isSerializing() || !dynamic_cast<IKVMLInclude*>(chart()))
    return properties;
  // The filter sits on the live list and not on a copy, so a deferred call has to lift it again.
  // The widget is held weakly, and once it is gone every property passes.
  properties->setFilter([widget = WeakRef<Node>(chart())](const Value& item) {
    const auto* include = dynamic_cast<IKVMLInclude*>(widget.get());
    return !include || include->testNotInternalScope(item.as<IDynamicProperty>());
  });
  properties->refresh();
  sarvik::callLater(properties, [list = properties.get()] {
    list->setFilter({});
    list->refresh();
  });
  return properties;
}

// Null means that there is no widget, an empty list that the widget has no renderers; handDown()
// checks for the former.
Ref<List> SarvikComponentContainer::chartRenderers() const {
  if (!chart()) return {};
  auto renderers = make<List>();
  if (auto* include = dynamic_cast<IKVMLInclude*>(chart()); include && include->modelContainer())
    renderers->add(dynamic_cast<Object*>(include->modelContainer()));
  const auto* widget = dynamic_cast<IChartWidget*>(chart());
  const Ref<List> allSeries = widget ? widget->chartSeries() : nullptr;
  if (!allSeries) return renderers;
  for (const Value& series : *allSeries) {
    const auto* holder = series.as<IRendererContainer>();
    if (const Ref<List> held = holder ? holder->childRenderers() : nullptr)
      renderers->items().insert(renderers->items().end(), held->begin(), held->end());
  }
  return renderers;
}

void SarvikComponentContainer::handDown(IDynamicProperty& property) {
  if (auto* hosted = dynamic_cast<IHostedWidget*>(chart())) return hosted->updateSharedProperty(property);
  if (const Ref<List> renderers = chartRenderers())
    for (const Value& renderer : *renderers)
      ModelContainerUtil::updateDynamicProperty(&property, renderer.as<IModelContainer>());
}

// --- size ---

void SarvikComponentContainer::doAutoSize() {
  constexpr double standardSize = 100;
  auto* widget = dynamic_cast<Component*>(chart());
  if (auto* sizing = dynamic_cast<IAutoSize*>(widget)) {
    sizing->doAutoSize();
    // The widget settles its own size first and the wrapper takes it over; only then does the
    // widget go to 100 percent, to follow the wrapper from now on. If it settles at 320 by 200,
    // the wrapper is set to 320 by 200.
    setAbsolutePreferedWidth(widget->width());
    setAbsolutePreferedHeight(widget->height());
    setWidth(absolutePreferedWidth_);
    setHeight(absolutePreferedHeight_);
    widget->setPercentWidth(100);
    widget->setPercentHeight(100);
    return;
  }
  // Both preferred sizes must be above zero to be used: a width of 300 with an unset height gives
  // 100 by 100.
  const bool isPreferred = resizeEnabled();
  setWidth(isPreferred ? absolutePreferedWidth_ : standardSize);
  setHeight(isPreferred ? absolutePreferedHeight_ : standardSize);
}

bool SarvikComponentContainer::resizeEnabled() const {
  if (const auto* sizing = dynamic_cast<IAutoSize*>(chart())) return sizing->resizeEnabled();
  return absolutePreferedWidth_ > 0 && absolutePreferedHeight_ > 0;
}

void SarvikComponentContainer::applyMinSize() {
  setMinWidth(disableMinSize_ ? 0 : unset);
  setMinHeight(disableMinSize_ ? 0 : unset);
}

// --- passes ---

void SarvikComponentContainer::commitProperties() {
  ClosableVBox::commitProperties();
  chart();  // behaviours that came before the widget get their target
  commitFilters();
  commitComponentOrd();
  commitScriptProperties();
}

void SarvikComponentContainer::measure() {
  ClosableVBox::measure();
  // Applied once more after the base has measured, so that a minimum set there does not stay.
  if (disableMinSize_) applyMinSize();
}

void SarvikComponentContainer::updateDisplay(QSizeF size) {
  placeIndicators(size);
  ClosableVBox::updateDisplay(size);
  // Read only after the base has laid out the children. In a room of 200 by 100, content that
  // reaches to 200 fits and content that reaches to 201 overflows. The tree is damaged only when
  // the answer changes, since that switches the clip of childrenClip() on or off.
  const QRectF area = scrollableArea();
  const QSizeF room = contentClip().size();
  const bool overflows =
      area.x() < 0 || area.y() < 0 || area.right() > room.width() || area.bottom() > room.height();
  if (std::exchange(overflows_, overflows) != overflows) damageTree();
}

// A widget that fits is not cut: outlines and borders lie on its edge, and a straight line has no height.
std::optional<QRectF> SarvikComponentContainer::childrenClip() const {
  return overflows_ ? ClosableVBox::childrenClip() : std::nullopt;
}

// --- life ---

void SarvikComponentContainer::stageChanged(Event& event) {
  constexpr double grace = 100;  // docking takes a wrapper off the display for a moment
  // Each event restarts the wait, so leaving and coming back in quick succession ends in one
  // check, which sees where the wrapper is by then.
  stageCheck_.cancel();
  stageCheck_ = after(grace, this, [this] { checkOnStage(); });
  if (event.type() == "addedToStage"_n && initialized()) styleChanged("borderSkin"_n);
}

void SarvikComponentContainer::checkOnStage() {
  // The wrapper may have been cleared during the wait. On the display, polling is asked for at
  // every check; off it, polling is switched off only if it was on.
  if (isClean()) return;
  // Also after a short absence: a value that was polled meanwhile has stopped by itself.
  if (stage() || providersEnabled_) setDataProvidersEnabled(stage());
  if (!stage() && chart()) chart()->dispatch("CleanUp"_n);
}

void SarvikComponentContainer::init() {
  const Ref<Node> widget = chart();
  if (dynamic_cast<IChartWidget*>(widget.get()))
    addEventListener("change"_n, {this, &Wrapper::stopItemChange}, true);
  if (widget) showLegendOf(*widget);
  if (stage() && (isEditMode() || !widgetUid().isEmpty()))
    stage()->addEventListener(XMLWidgetChooserEvent::GROUP_CHANGED, {this, &Wrapper::widgetGroupChanged});
}

// Which items of a chart are selected is nobody's concern on a dashboard.
void SarvikComponentContainer::stopItemChange(Event& event) {
  // Only events whose target is a chart are stopped; a "change" from another control inside the
  // wrapper goes on.
  if (dynamic_cast<IChartWidget*>(event.target())) event.stopImmediatePropagation();
}

void SarvikComponentContainer::showLegendOf(Node& widget) {
  const auto* source = dynamic_cast<ILegendSource*>(&widget);
  if (!source && !widget.isA(AxisChart::staticClass())) return;
  for (const Ref<Node>& child : children_.content)
    if (!legend_ && dynamic_cast<ILegend*>(child.get())) legend_ = dynamic_cast<Component*>(child.get());
  // A legend that is already among the children is used instead of a new one. If its data provider
  // is bound to a source, that binding stays; otherwise it is bound to the widget.
  if (legend_) {
    const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(legend_, "dataProvider"_n);
    if (!binding || !binding->source()) KVMLBindingUtils::bindProperty(legend_, "dataProvider"_n, &widget);
    return;
  }
  // The local reference keeps the new legend alive until addChild(), as legend_ is weak. Both
  // "visible" and "includeInLayout" follow showLegend, so a hidden legend takes up no room either.
  const Ref<Component> legend = source ? source->createLegend() : makeChartLegend();
  legend_ = legend;
  KVMLBindingUtils::bindProperty(legend, "dataProvider"_n, &widget);
  KVMLBindingUtils::bindProperty(legend, "visible"_n, this, "showLegend"_n);
  KVMLBindingUtils::bindProperty(legend, "includeInLayout"_n, this, "showLegend"_n);
  addChild(legend);
}

// Polling stops before the series are removed, and finishClearing() comes last, after the widget,
// the queries and the tables have been dealt with. The result is true in every case.
bool SarvikComponentContainer::clearAll() {
  if (providers_) {
    setDataProvidersEnabled(false);
    removeDataSeries("ALL");
  }
  dropQueries();
  hideLoadingIndicator();
  removeDynPropertiesListeners();
  if (legend_)
    for (const Name bound : {"dataProvider"_n, "visible"_n, "includeInLayout"_n})
      KVMLBindingUtils::unbindProperty(legend_, bound);
  leaveInspector();
  if (!lacksBehaviors() && sarvikBehaviors()) sarvikBehaviors()->clear();
  removeAllMaps();
  // A widget that has another parent by now is not emptied.
  if (auto* widget = dynamic_cast<INeedClear*>(chart()); widget && chart()->parent() == this)
    widget->clearAll();
  destroyOwnedTables();
  finishClearing();
  return true;
}

}  // namespace sarvik
