#include "gauges/dials/multiple_numeric_circular_gauge.h"

#include "canvas/wrapper/component_container.h"
#include "charts/tips/value_texts.h"
#include "core/numbers.h"
#include "dashboard/tips/kv_data_tip_renderer.h"
#include "dashboard/walks/parent_search.h"
#include "gauges/needles/kv_needle_renderer.h"
#include "gauges/needles/multiple_gauge_binder.h"
#include "gauges/parts/circular_form.h"
#include "gauges/parts/gauge_label_renderer.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value.h"

namespace sarvik {

using NumericDial = MultipleNumericCircularGauge;

KV_REGISTER(MultipleNumericCircularGauge, MultipleCircularGauge,
            "com.tolvane.sarvik.components.gauges.multiple")
    .property("trackMaximum", &NumericDial::trackMaximum, &NumericDial::setTrackMaximum)
    .property("value", &NumericDial::value, &NumericDial::setValue)
    .include(CircularForm::addMembers<NumericDial>)
    .style("dataTipRenderer", StyleType::Class, KvDataTipRenderer::staticClass());

namespace {

constexpr QLatin1String plainItemId("gaugeValue");

Ref<Function> itemFunction(QString (*format)(const Value& item)) {
  return make<Function>([format](const Arguments& arguments) -> Value {
    return format(arguments.empty() ? Value() : arguments.front());
  });
}

Ref<SarvikValue> plainItemIn(const ObservableList& items) {
  for (const Value& item : items.toArray())
    if (auto* value = item.as<SarvikValue>(); value && value->queryId() == plainItemId) return value;
  return {};
}

}  // namespace

MultipleNumericCircularGauge::MultipleNumericCircularGauge() {
  Gauge::setScale(ownPart(make<CircularScale>()));
  setDatatipFunction(itemFunction(formatGaugeDataTip));
  setIndicatorLabelFunction(itemFunction(formatGaugeLabel2));
  setLegendLabelFunction(itemFunction(formatGaugeLegendLabel));
  presetNeedles(KvNeedleRenderer::staticClass(), Record::of({{"percentRadius"_n, needlePercentRadius()},
                                                             {"percentThickness"_n, 12},
                                                             {"percentPointThickness"_n, 0},
                                                             {"liveDragging"_n, true}}));
  const auto label = make<GaugeLabelRenderer>();
  label->setGauge(this);
  label->setLabelFunction({});
  valueLabel()->setLabelRenderer(label);
  applyFontScales();
}

void MultipleNumericCircularGauge::applyFontScales() {
  valueLabel()->labelRenderer()->setPercentLabelFontSize(dataLabelFontScale_);
  if (scaleRenderer() && scaleRenderer()->labelRenderer())
    scaleRenderer()->setPercentLabelFontSize(scaleLabelFontScale_);
}

// --- scale and track ---

void MultipleNumericCircularGauge::rangeChanged() {
  rangeChanged_ = true;
  invalidateProperties();
}

void MultipleNumericCircularGauge::setTrackMaximum(double value) {
  assign(trackMaximum_, value == 0 ? 1e-7 : value, "trackMaximum"_n, [this] { invalidateProperties(); });
}

void MultipleNumericCircularGauge::commitScale(GaugeScale& scale) const {
  scale.setMinimum(minimum_);
  scale.setMaximum(maximum_);
  scale.setMajorTickInterval(majorTickInterval_);
  scale.setMinorTickInterval(minorTickInterval_);
  scale.setSnapInterval(snapInterval_);
  if (auto* circular = dynamic_cast<CircularScale*>(&scale)) {
    circular->setOrientation(orientation_);
    circular->setStartAngle(startAngle_);
    circular->setEndAngle(endAngle_);
  }
}

void MultipleNumericCircularGauge::commitProperties() {
  if (const Ref<TrackRenderer> track = this->track(); track && showsTrack()) {
    track->setMinimum(trackMinimum_);
    track->setMaximum(trackMaximum_);
  }
  if (const Ref<GaugeScale> scale = this->scale(); scale && std::exchange(rangeChanged_, false))
    commitScale(*scale);
  if (valueChanged_) turnBindingIntoNeedle();  // that of a document, which is whole by now
  const bool hasNewValue = std::exchange(valueChanged_, false);
  if (std::exchange(unitsChanged_, false) || hasNewValue) commitPlainValue(!hasNewValue);
  MultipleCircularGauge::commitProperties();
}

// --- the plain value ---

void MultipleNumericCircularGauge::setValue(double value) {
  if (value == value_ || (initialized() && turnBindingIntoNeedle())) return;
  valueChanged_ = true;
  invalidateProperties();
  assign(value_, value, "value"_n);
}

void MultipleNumericCircularGauge::unitsChanged() {
  if (std::isnan(value_)) return;
  unitsChanged_ = true;
  invalidateProperties();
}

bool MultipleNumericCircularGauge::turnBindingIntoNeedle() {
  const BindingHandle* binding = KVMLBindingUtils::getBindingDescriptor(this, "value"_n);
  const Ref<SarvikValue> live = binding ? dynamic_cast<SarvikValue*>(binding->source()) : nullptr;
  const Ref<SarvikComponentContainer> wrapper =
      live ? findParentOfType<SarvikComponentContainer>(this) : nullptr;
  auto* binder = wrapper ? dynamic_cast<MultipleGaugeBinder*>(wrapper->binder()) : nullptr;
  if (!binder || binder->gauge() != this || !wrapper->sarvikDataProviders()) return false;
  KVMLBindingUtils::unbindProperty(this, "value"_n);
  wrapper->setShowLegend(false);
  wrapper->sarvikDataProviders()->removeItem(live);
  binder->bindToData(*live);
  if (!std::isnan(value_)) setValue(unset);  // what the binding wrote while it was being made
  return true;
}

Ref<SarvikValue> MultipleNumericCircularGauge::makePlainItem() {
  const auto definition = make<SarvikNumericDataDefinition>();
  definition->setNoUpdate(true);
  definition->setNavOrd(QStringLiteral("slot:/"));
  definition->setData(QStringLiteral("slot:/"));
  definition->setName(QStringLiteral("Data"));
  auto item = make<SarvikValue>();
  item->setQueryId(plainItemId);
  item->setExplicitName(QStringLiteral("User"));
  item->setParent(this);
  item->setDataDefinition(definition);
  return item;
}

void MultipleNumericCircularGauge::commitPlainValue(bool onlyUnits) {
  if (!dataProvider()) setDataProvider(nullptr);
  const Ref<ObservableList> items = dataProvider();
  Ref<SarvikValue> item = plainItemIn(*items);
  if (std::isnan(value_)) {
    if (item) items->removeItem(item);
    return;
  }
  if (!item) {
    item = makePlainItem();
    items->addItemAt(item, 0);
  }
  const QString text = numberToText(value_);
  const qsizetype point = text.indexOf(u'.');
  if (const Ref<SarvikDataDefinition> definition = item->dataDefinition()) {
    definition->setPrecision(QString::number(point < 0 ? 0 : text.size() - point - 1));
    definition->setUnit(units_);
  }
  item->pollValueReturn(text);
  if (onlyUnits) items->refresh();
}

}  // namespace sarvik
