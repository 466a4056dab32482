/*
 * Keeps one needle for each item of an observable list, together with a selected item and legend
 * data. Setters and list events raise flags in pending_ and ask for a commit. commitProperties
 * then takes the flags in a fixed order: needles, waiting index, radius, needle settings, data,
 * legend. Needle and item belong together by position, so adjustValueRenderers has to bring
 * needles_ to the length of items_ before the later steps run.
 */
#include "gauges/needles/multiple_circular_gauge.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "core/stored_as.h"
#include "core/stored_unless.h"
#include "runtime/objects/list_items.h"
#include "toolkit/gauges/circular/circular_scale_renderer.h"
#include "toolkit/gauges/circular/circular_track_renderer.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

using Dial = MultipleCircularGauge;

KV_REGISTER(MultipleCircularGauge, StyledScaleGauge, "com.tolvane.sarvik.components.gauges.multiple")
    .member("datatipFunction")
    .bindingOnly()
    .member("indicatorLabelFunction")
    .bindingOnly()
    .member("legendLabelFunction")
    .bindingOnly()
    .member("valueRenderer")
    .transient()
    .property("dataProvider", &Dial::dataProvider, &Dial::setDataProvider)
    .with(storedUnless<Dial>(&Dial::hasOwnList))
    .property("valueRenderers", &Dial::valueRenderers, &Dial::setValueRenderers)
    .property("valueRenderersFactory", &Dial::valueRenderersFactory, &Dial::setValueRenderersFactory)
    .transient()
    .property("mouseMode", &Dial::mouseMode, &Dial::setMouseMode)
    .property("selectedItem", &Dial::selectedItem, &Dial::setSelectedItem)
    .bindingOnly()
    .property("selectedIndex", &Dial::selectedIndex, &Dial::setSelectedIndex)
    .with(StoredAs{[](const Object& dial) { return static_cast<const Dial&>(dial).chosenIndex(); }})
    .property("legendData", &Dial::legendData, &Dial::setLegendData)
    .transient()
    .changes("legendDataChanged")
    .method("invalidateLegendData", &Dial::invalidateLegendData)
    .event("legendDataChanged")
    .style("showValueIndicator", StyleType::Boolean, true)
    .style("animationDuration", StyleType::Number, 500)
    .style("valueIndicatorStyleName", StyleType::Text)
    .style("selectedFill", StyleType::Object)
    .style("selectedStroke", StyleType::Object)
    .style("dataTipRenderer", StyleType::Class)
    .style("fills", StyleType::List)
    .style("strokes", StyleType::List)
    .inheritedStyle("kvcolor", StyleType::Color);

MultipleCircularGauge::MultipleCircularGauge() {
  setTrack(ownPart(make<CircularTrackRenderer>()));
  track()->setMinimum(50);
  track()->setPercentRadius(25);
  const auto scale = ownPart(make<CircularScaleRenderer>());
  scale->setPercentLabelRadius(88);
  scale->setLabelPlacement(QStringLiteral("center"));
  Gauge::setScaleRenderer(scale);
  setValueLabel(make<LabelElement>());
  valueLabel()->setOriginY(75);
  valueLabel()->addEventListener("mouseOver"_n, {this, &Dial::pointerEntered});
  valueLabel()->addEventListener("mouseOut"_n, {this, &Dial::pointerLeft});
  // A dial taken off the stage under the pointer may get no mouseOut.
  addEventListener("removedFromStage"_n, {this, &Dial::pointerLeft});
  // A subclass may call this again with its own type; the last call counts.
  presetNeedles(CircularValueRenderer::staticClass(), {});
}

// --- items ---

void MultipleCircularGauge::setDataProvider(const Value& provider) {
  const Listener listener(this, &Dial::listChanged);
  // The old list may live on elsewhere and must no longer reach this dial.
  if (items_) items_->removeEventListener("collectionChange"_n, listener);
  hasOwnList_ = provider.isNone();
  if (hasOwnList_ && count() > 0) {  // at once: an item may hold this dial
    select(nullptr);
    legendData_ = nullptr;
  }
  pending_.items = pending_.legend = true;
  dataChanged();
  const Ref<ObservableList> items = toObservableList(provider);
  items->addEventListener("collectionChange"_n, listener);
  assign(items_, items, "dataProvider"_n);
}

void MultipleCircularGauge::listChanged(CollectionEvent& event) {
  using Kind = CollectionEvent::Kind;
  pending_.items = true;
  dataChanged();
  // An update leaves the number of items alone, so the legend is marked only if a label changed or
  // it was marked already.
  if (event.kind() == Kind::Update) {
    pending_.legend = pending_.legend || changesLegend(event);
    return;
  }
  pending_.legend = true;
  // These two wait for the commit, while the changes below adjust the needles at once, so that
  // needles and items match before the next pass.
  if (event.kind() == Kind::Reset || event.kind() == Kind::Refresh) return;
  if (initialized()) adjustValueRenderers();  // a list that is still being read leaves the document's needles
}

bool MultipleCircularGauge::changesLegend(const CollectionEvent& update) const {
  const auto* change = update.items().empty() ? nullptr : update.items().front().as<PropertyChangeEvent>();
  if (!change || !items_) return false;
  const Value item = change->source();
  const Value entry = itemAt(legendData_, items_->getItemIndex(item));
  // The entry still holds the label from the last build, so comparing it with a fresh one shows
  // whether the change matters.
  return entry.isObject() &&
         fromValue<QString>(entry.object()->get("label"_n)) != textOf(item, legendLabelFunction_);
}

void MultipleCircularGauge::dataChanged() {
  pending_.data = true;
  invalidateProperties();
}

// --- needles ---

Ref<List> MultipleCircularGauge::valueRenderers() const {
  return listOf(needles_);
}

void MultipleCircularGauge::setValueRenderers(const Ref<List>& needles) {
  keepNeedles(0);
  // Anything that is no needle is skipped, and so is a needle listed twice.
  for (const Value& item : itemsOf(needles))
    if (auto* needle = item.as<CircularValueRenderer>(); needle && positionOf(needle) < 0) addNeedle(needle);
  // The commit then evens out the number: 3 needles for 5 items get 2 more from the factory, and
  // surplus ones go.
  pending_.items = true;
  invalidateLegendData();
}

int MultipleCircularGauge::positionOf(const Node* needle) const {
  const auto found = std::ranges::find(needles_, needle, &Ref<CircularValueRenderer>::get);
  return found == needles_.end() ? -1 : int(found - needles_.begin());
}

void MultipleCircularGauge::setValueRenderersFactory(const Ref<IFactory>& factory) {
  needleFactory_ = factory;
  pending_.factory = true;
  invalidateLegendData();
}

// Raises no flag, so needles that exist already stay; it suits constructors, which have none yet.
void MultipleCircularGauge::presetNeedles(const ClassInfo& type, Ref<Record> presets) {
  needleFactory_ = make<ClassFactory>(type, std::move(presets));
}

void MultipleCircularGauge::addNeedle(const Ref<CircularValueRenderer>& needle) {
  needles_.push_back(needle);
  needle->setEditable(false);  // dragged, it would point at a value that its item does not have
  needle->addEventListener("mouseOver"_n, {this, &Dial::pointerEntered});
  needle->addEventListener("mouseOut"_n, {this, &Dial::pointerLeft});
  needle->addEventListener("click"_n, {this, &Dial::clicked});
}

void MultipleCircularGauge::keepNeedles(size_t count) {
  for (; needles_.size() > count; needles_.pop_back()) {
    CircularValueRenderer& needle = *needles_.back();
    // Its mouseOut will no longer be heard, so the hover ends here.
    if (hovered_ == &needle) pointerLeft();
    needle.removeEventListener("mouseOver"_n, {this, &Dial::pointerEntered});
    needle.removeEventListener("mouseOut"_n, {this, &Dial::pointerLeft});
    needle.removeEventListener("click"_n, {this, &Dial::clicked});
  }
}

void MultipleCircularGauge::adjustValueRenderers() {
  // Also applies when the selected item has left the list: selectedIndex is then -1 and the first
  // item takes over.
  if (selectedIndex() < 0) select(count() > 0 ? items_->getItemAt(0) : Value());
  keepNeedles(size_t(count()));
  for (int missing = count() - int(needles_.size()); missing > 0; --missing) {
    const Ref<Object> made = needleFactory_ ? needleFactory_->newInstance() : nullptr;
    auto* needle = dynamic_cast<CircularValueRenderer*>(made.get());
    // When the factory is missing or makes another type, a plain needle fills the place.
    addNeedle(needle ? Ref(needle) : make<CircularValueRenderer>());
  }
  invalidateElements();
  dataChanged();
}

void MultipleCircularGauge::needleRadiusChanged() {
  pending_.radius = true;
  invalidateProperties();
}

void MultipleCircularGauge::commitNeedleRadius() {
  const auto* factory = dynamic_cast<ClassFactory*>(needleFactory_.get());
  // Needles that the factory makes later then start with the new radius too.
  if (Record* presets = factory ? factory->properties() : nullptr;
      presets && presets->hasMember("percentRadius"_n))
    presets->set("percentRadius"_n, needlePercentRadius_);
  // Goes over a copy, as a listener might change needles_ and break the loop.
  for (const auto& needle : std::vector(needles_)) needle->setPercentRadius(needlePercentRadius_);
}

void MultipleCircularGauge::setMouseMode(const QString& mode) {
  pending_.needleSettings = true;
  invalidateProperties();
  assign(mouseMode_, mode, "mouseMode"_n);
}

void MultipleCircularGauge::commitNeedleSettings() {
  for (const auto& needle : std::vector(needles_)) {
    needle->setEditable(false);
    needle->setEditMode(QStringLiteral("discrete"));
    needle->setMouseMode(mouseMode_);
    needle->setStyle("animationDuration"_n, getStyle("animationDuration"_n));
  }
}

// --- selection ---

int MultipleCircularGauge::selectedIndex() const {
  return items_ && !selectedItem_.isNone() ? items_->getItemIndex(selectedItem_) : -1;
}

// An index still waiting for the commit counts before the present one. 0 is given as -1, because
// adjustValueRenderers picks the first item anyway; the result is what gets stored for
// "selectedIndex".
int MultipleCircularGauge::chosenIndex() const {
  const int index = pending_.index.value_or(selectedIndex());
  return index > 0 ? index : -1;
}

// An index waits for the commit, as its items may come later; a negative one clears the selection
// at once.
void MultipleCircularGauge::setSelectedIndex(int index) {
  if (index < 0) return setSelectedItem(nullptr);
  pending_.index = index;
  invalidateProperties();
}

void MultipleCircularGauge::setSelectedItem(const Value& item) {
  // A choice by item drops an index that is still waiting, which would otherwise win at the
  // commit.
  pending_.index.reset();
  select(item);
}

void MultipleCircularGauge::select(const Value& item) {
  const int oldIndex = selectedIndex();
  // An item that is not in the list counts as no selection.
  const bool isListed = items_ && !item.isNone() && items_->contains(item);
  assign(selectedItem_, isListed ? item : Value(nullptr), "selectedItem"_n, [this] {
    // The needle that loses the selection and the one that gains it may both change colour.
    for (const auto& needle : needles_) needle->invalidateShape();
    dataChanged();
  });
  if (selectedIndex() != oldIndex) announce("selectedIndex"_n, oldIndex, selectedIndex());
}

// --- passes ---

void MultipleCircularGauge::createChildren() {
  StyledScaleGauge::createChildren();
  pending_.legend = true;
}

void MultipleCircularGauge::commitProperties() {
  if (std::exchange(pending_.factory, false)) {
    keepNeedles(0);
    pending_.items = true;
  }
  if (std::exchange(pending_.items, false)) adjustValueRenderers();
  // Comes after the needles, since adjustValueRenderers may pick the first item and a waiting
  // index has to override that. An index past the end selects nothing, such as 7 in a list of 5.
  if (const std::optional<int> index = std::exchange(pending_.index, {}))
    select(*index < count() ? items_->getItemAt(*index) : Value());
  StyledScaleGauge::commitProperties();
  if (std::exchange(pending_.radius, false)) commitNeedleRadius();
  // The flag is tested last, so with no needles it stays raised for the first commit that has
  // some.
  if (!needles_.empty() && std::exchange(pending_.needleSettings, false)) commitNeedleSettings();
  if (std::exchange(pending_.data, false)) updateData();
  if (std::exchange(pending_.legend, false)) updateLegendData();
  // Without a "kvcolor" the dial's "color" becomes its default and is announced to the children; 0
  // is left out.
  if (getStyle("kvcolor"_n).isNone() && color("color"_n) != 0) {
    setDefaultStyle("kvcolor"_n, color("color"_n));
    notifyStyleChangeInChildren("kvcolor"_n, true);
  }
}

void MultipleCircularGauge::setStyle(Name name, const Value& value) {
  // Keeps "kvcolor" in step with a "color" that is set directly.
  if (name == "color"_n) StyledScaleGauge::setStyle("kvcolor"_n, value);
  StyledScaleGauge::setStyle(name, value);
}

void MultipleCircularGauge::styleChanged(Name name) {
  StyledScaleGauge::styleChanged(name);
  if (!name || name == "valueIndicatorStyleName"_n) {
    const Value styleName = getStyle("valueIndicatorStyleName"_n);
    valueLabel()->setStyleName(styleName.isText() ? styleName : Value());
  }
  // On a change of all styles, which has an empty name, the needles are set again only if the dial
  // was given a duration itself.
  if (name == "animationDuration"_n || (!name && styles().given("animationDuration"_n))) {
    pending_.needleSettings = true;
    invalidateProperties();
  }
  if (name == "dataTipRenderer"_n) dataChanged();
}

}  // namespace sarvik
