#pragma once

#include "charts/effects/with_data_effects.h"
#include "charts/series/editable_stroke.h"
#include "dashboard/contracts/irenderer_container.h"
#include "docking/selection/selection_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "toolkit/charts/base/series.h"

// What the series of dashboards add to those of the toolkit.
namespace sarvik {

class SarvikValueSeries;

SarvikValueSeries* historyOf(const Series& series);  // whose samples it shows; or none
bool isListedByItsChart(const Series& series);
bool canChangeSeriesType(const Series& series);
// "lineSeries", "areaSeries" or "columnSeries"; its own type and other texts change nothing.
void changeSeriesType(Series& series, const QString& type);
QString seriesTypeOf(const Series& series);
Ref<IFactory> markupRenderers(Series& series, const Value& markup);  // none without markup

// What the editor can select in a chart.
template <class Base>
class ChartPart : public Base, public IReselectsPanel, public IRemovablePart {
 public:
  bool wasRemoved() const override { return !isListedByItsChart(*this); }
};

// A series whose items may be drawn by groups that are built from markup.
class ISeriesRenderers : public virtual IRendererContainer {
 public:
  virtual const QString& itemRendererType() const = 0;  // "default" or "custom"

  Ref<Object> getInitialItemRenderer() override;
  Ref<List> childRenderers() const override;
  void updateProperties(IRepeaterChildRenderer& renderer, int row = 0) override;
  void fillRenderer(const Value& renderer, int row);  // the same for scripts
};

// Adds a member that edits the stroke of a style. Documents keep it, in place of the style, once it is held.
template <class Class, class Builder>
void registerStroke(Builder& builder, const char* name, const char* style,
                    EditableStroke& (Class::*member)() const) {
  const auto isHeld = [member](const Class& series) { return (series.*member)().isHeld(); };
  builder
      .property(
          name, [member](const Class& series) { return (series.*member)().stroke(); },
          [member](Class& series, const Value& stroke) {
            (series.*member)().setStroke(stroke.as<IStroke>());
          })
      .with(storedUnless<Class>(std::not_fn(isHeld)))
      .feature(describeMember(style, storedUnless<Class>(isHeld)));
}

template <class Base>
class KvSeries : public WithDataEffects<ChartPart<Base>>, public ISeriesRenderers {
 public:
  Value kvItemRenderer() const override { return markup_; }
  void setKvItemRenderer(const Value& markup) override {
    const QString text = markup.isNone() ? QString() : markup.toText();
    this->assign(markup_, text.isEmpty() ? QString() : text, "kvItemRenderer"_n, [this] { markupChanged(); });
  }
  const QString& itemRendererType() const override { return itemRendererType_; }
  void setItemRendererType(const QString& type) {
    this->assign(itemRendererType_, type, "itemRendererType"_n, [this] { rendererTypeChanged(); });
    if (type == u"default") setKvItemRenderer(nullptr);
  }
  EditableStroke& kvStroke() const { return *stroke_; }

  QString seriesType() const { return seriesTypeOf(*this); }
  void setSeriesType(const QString& type) { changeSeriesType(*this, type); }
  bool isReplacable() const { return canChangeSeriesType(*this); }

  template <class Builder>
  static void registerSeries(Builder& builder) {
    KvSeries::registerEffects(builder);
    builder.template implements<IRendererContainer>()
        .property("itemRendererType", &KvSeries::itemRendererType, &KvSeries::setItemRendererType)
        .property("kvItemRenderer", &KvSeries::kvItemRenderer, &KvSeries::setKvItemRenderer)
        .type("String")
        .property("childRenderers", &IRendererContainer::childRenderers)
        .method("getInitialItemRenderer", &ISeriesRenderers::getInitialItemRenderer)
        .method("updateProperties", &ISeriesRenderers::fillRenderer)
        .feature(describeMember("itemRenderer", Serializable{false}));
    registerStroke(builder, "kvStroke", "stroke", &KvSeries::kvStroke);
  }
  template <class Builder>
  static void registerTypeSwitch(Builder& builder) {
    builder.property("seriesType", &KvSeries::seriesType, &KvSeries::setSeriesType)
        .transient()
        .property("isReplacable", &KvSeries::isReplacable);
  }

 protected:
  virtual void markupChanged() {
    const Ref<IFactory> factory = markupRenderers(*this, markup_);
    this->setStyle("itemRenderer"_n, factory ? Value(factory) : Value(this->standardItemRenderer()));
    this->legendDataChanged();
  }
  virtual void rendererTypeChanged() {}

 private:
  QString markup_;
  QString itemRendererType_ = QStringLiteral("default");
  Ref<EditableStroke> stroke_ = make<EditableStroke>(*this, "stroke"_n);
};

}  // namespace sarvik
