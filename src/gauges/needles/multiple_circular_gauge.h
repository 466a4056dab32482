#pragma once

#include "charts/legend/kv_legend.h"
#include "gauges/needles/needle_tip.h"
#include "gauges/parts/styled_scale_gauge.h"
#include "toolkit/gauges/circular/circular_value_renderer.h"

namespace sarvik {

class PointerEvent;

// A dial with one needle for each item of a list. Needles belong to positions, not to items. The value label
// shows the selected item, which a tap on its needle chooses. Sends "legendDataChanged".
class MultipleCircularGauge : public StyledScaleGauge, public IGaugeLegendSource {
  KV_OBJECT(MultipleCircularGauge)
  KV_MEMBER_THEN(QString, valueField, setValueField, dataChanged, "value")
  KV_MEMBER(QString, datatipField, setDatatipField, "displayName")
  // Each takes an item and returns a text.
  KV_MEMBER_THEN(Ref<Function>, datatipFunction, setDatatipFunction, dataChanged)
  KV_MEMBER_THEN(Ref<Function>, indicatorLabelFunction, setIndicatorLabelFunction, dataChanged)
  KV_MEMBER_THEN(Ref<Function>, legendLabelFunction, setLegendLabelFunction, invalidateLegendData)
  KV_MEMBER_THEN(QString, labelPrefixText, setLabelPrefixText, dataChanged)
  KV_MEMBER_THEN(QString, labelPostfixText, setLabelPostfixText, dataChanged)
  KV_MEMBER_THEN(bool, showLabel, setShowLabel, dataChanged, true)
  KV_MEMBER_THEN(double, needlePercentRadius, setNeedlePercentRadius, needleRadiusChanged, 43)
  KV_MEMBER(Ref<ValueRenderer>, valueRenderer, setValueRenderer)  // only kept

 public:
  MultipleCircularGauge();

  ObservableList* dataProvider() const { return items_; }
  void setDataProvider(const Value& provider);     // any value; see toObservableList()
  bool hasOwnList() const { return hasOwnList_; }  // nobody gave it one

  Ref<List> valueRenderers() const;
  void setValueRenderers(const Ref<List>& needles);
  int positionOf(const Node* needle) const;  // -1 for others
  const Ref<IFactory>& valueRenderersFactory() const { return needleFactory_; }
  void setValueRenderersFactory(const Ref<IFactory>& factory);  // all needles are made anew
  const QString& mouseMode() const { return mouseMode_; }
  void setMouseMode(const QString& mode);

  const Value& selectedItem() const { return selectedItem_; }
  void setSelectedItem(const Value& item);  // one that is not in the list clears the selection
  int selectedIndex() const;
  void setSelectedIndex(int index);  // takes effect with the next commit
  int chosenIndex() const;           // what documents keep: also one that waits; -1 for the first

  // A record for each item: `label`, `legendData`, `fill`, `aspectRatio`, `renderer`.
  Ref<List> legendData() const override { return legendData_; }
  void setLegendData(const Ref<List>& entries);
  void invalidateLegendData();
  ToolTip* dataTip() const { return tip_.popUp(); }

  void setStyle(Name name, const Value& value) override;

 protected:
  void presetNeedles(const ClassInfo& type, Ref<Record> presets);  // for those that are made from now on

  Elements valueElements() const override { return {needles_.begin(), needles_.end()}; }
  void createChildren() override;
  void commitProperties() override;
  void styleChanged(Name name) override;

 private:
  struct Pending {
    bool items = true, factory = false, radius = false, needleSettings = false, data = true, legend = false;
    std::optional<int> index;
  };

  void dataChanged();
  void needleRadiusChanged();
  void listChanged(CollectionEvent& event);
  bool changesLegend(const CollectionEvent& update) const;
  int count() const { return items_ ? items_->length() : 0; }

  void select(const Value& item);
  void adjustValueRenderers();
  void addNeedle(const Ref<CircularValueRenderer>& needle);
  void keepNeedles(size_t count);
  void commitNeedleRadius();
  void commitNeedleSettings();

  void updateData();
  void updateLegendData();
  int labelPosition() const { return std::max(selectedIndex(), 0); }
  QString textOf(const Value& item, const Ref<Function>& function) const;  // by it, else the `datatipField`
  QString valueText(const Value& item, const Value& value) const;
  void showLabelText(const QString& text);

  int positionUnder(const Event& event) const;
  void pointerEntered(PointerEvent& event);
  void pointerLeft();
  void clicked(Event& event);

  Ref<ObservableList> items_;
  std::vector<Ref<CircularValueRenderer>> needles_;
  Ref<IFactory> needleFactory_;
  Ref<List> legendData_;
  Value selectedItem_ = nullptr;
  QString mouseMode_ = QStringLiteral("area");
  WeakRef<CircularValueRenderer> hovered_;
  NeedleTip tip_;
  Pending pending_;
  bool hasOwnList_ = true;
};

}  // namespace sarvik
