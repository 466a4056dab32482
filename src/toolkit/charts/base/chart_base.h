#pragma once

#include "toolkit/charts/base/series.h"
#include "toolkit/charts/base/times_in.h"

namespace sarvik {

class ChartPointer;

enum class ChartSelectionMode : uint8_t { None, Single, Multiple };
KV_ENUM(ChartSelectionMode, "none", "single", "multiple");

// What all charts share: series, tips, selection and legend entries. It sends ChartItemEvents, "change" when
// the user changes the selection, and "legendDataChanged".
class ChartBase : public Component {
  KV_OBJECT(ChartBase)
  KV_MEMBER_THEN(Value, dataProvider, setDataProvider, dataProviderChanged)  // of series without their own
  KV_MEMBER_THEN(bool, showDataTips, setShowDataTips, hideDataTip, false)
  KV_MEMBER(Ref<Function>, dataTipFunction, setDataTipFunction)  // (hit); returns markup
  KV_MEMBER(double, mouseSensitivity, setMouseSensitivity, 5)    // a finger reaches farther
  KV_MEMBER_THEN(ChartSelectionMode, selectionMode, setSelectionMode, clearSelection,
                 ChartSelectionMode::None)

 public:
  ChartBase();
  ~ChartBase() override;

  // Series and sets in drawing order; never none. A changed list counts when it is assigned again.
  const Ref<List>& series() const { return series_; }
  virtual void setSeries(const Ref<List>& series);
  std::vector<Ref<Series>> allSeries() const;  // the members of sets in their place
  void updateSeries();                         // they are customized and laid out again
  Ref<List> seriesFilters() const;
  void setSeriesFilters(const Ref<List>& filters);
  const Ref<List>& backgroundElements() const { return backgroundElements_; }
  void setBackgroundElements(const Ref<List>& elements);

  const QRectF& dataRegion() const { return dataRegion_; }  // where series are drawn; null before the layout
  Ref<HitData> findDataPoint(QPointF local, double sensitivity);  // the nearest of all series, or none
  QString dataTipText(HitData& hit) const;
  void hideDataTip();

  Ref<List> legendData() const;  // LegendData, one for each series or wedge
  void refreshLegend();          // "legendDataChanged" follows, once a frame

  const std::vector<Ref<ChartItem>>& selectedChartItems() const { return selection_; }  // in chart order
  ChartItem* selectedChartItem() const { return selection_.empty() ? nullptr : selection_.back().get(); }
  void select(ChartItem* item, bool toggle);  // as the user does
  void clearSelection() { selection_.clear(); }

  // A drag carries the selected items as "chartitems".
  virtual bool dragEnabled() const { return dragEnabled_; }
  void setDragEnabled(bool enabled) { assign(dragEnabled_, enabled, "dragEnabled"_n); }
  virtual Ref<Component> createDragImage();  // in the coordinates of the series

  bool containsPoint(QPointF local) const override;

 protected:
  virtual void applySeriesSet(const std::vector<Ref<Series>>& series);  // calls customizeSeries for each
  virtual void customizeSeries(Series&, int) {}
  // Within the paddings; returns the data region.
  virtual QRectF layOut(const QRectF& inner) { return inner; }
  virtual void renderSeries();
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

  const std::vector<Ref<Series>>& shownSeries() const { return shownSeries_; }  // as last assigned
  ObservableList* chartData() const { return chartData_; }
  Component& seriesLayer() const { return *seriesLayer_; }
  Component& backgroundLayer() const { return *backgroundLayer_; }
  void clipSeries(bool clip);

 private:
  class Plane;
  void dataProviderChanged();
  void applySeries();

  Ref<List> series_ = make<List>();
  Ref<List> backgroundElements_ = make<List>();
  std::vector<Ref<Series>> shownSeries_;
  std::vector<Ref<ChartItem>> selection_;
  Ref<ObservableList> chartData_;
  std::vector<Ref<Component>> background_;
  Plane* seriesArea_;
  Component* backgroundLayer_;
  Component* seriesLayer_;
  Ref<ChartPointer> pointer_;
  QRectF dataRegion_;
  bool dragEnabled_ = false;
  bool seriesAreStale_ = true;
  bool legendIsStale_ = false;
};

// Makes the entries of the list that are of class T the decoration of the holder, in place of `old`. Returns
// those that it could take, each once.
template <class T>
std::vector<Ref<T>> replaceParts(Component& holder, const std::vector<Ref<T>>& old, const List* list) {
  std::vector<Ref<T>> parts;
  if (list)
    for (const Value& entry : *list)
      if (T* part = entry.as<T>(); part && holder.canHold(*part) && timesIn(parts, part) == 0)
        parts.push_back(part);
  for (const Ref<T>& part : std::vector(old))
    if (part->parent() == &holder && timesIn(parts, part.get()) == 0) holder.removeChrome(part);
  int last = -1;  // those that stand in order already do not leave the display
  for (const Ref<T>& part : parts) {
    if (holder.chromeIndex(part) <= last) holder.addChrome(part);
    last = holder.chromeIndex(part);
  }
  return parts;
}

}  // namespace sarvik
