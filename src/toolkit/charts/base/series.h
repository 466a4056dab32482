#pragma once

#include "core/factory.h"
#include "core/list_of.h"
#include "core/observable_list.h"
#include "toolkit/charts/base/chart_element.h"
#include "toolkit/charts/base/hit_data.h"
#include "toolkit/charts/data/series_motion.h"
#include "toolkit/charts/legend/legend_data.h"
#include "toolkit/charts/renderers/item_renderers.h"

namespace sarvik {

// Draws a list of items in a chart. Styles that it does not have ("fill", "lineStroke" and so on) are those
// of its position in the chart.
class Series : public ChartElement {
  KV_OBJECT(Series)
  KV_MEMBER_THEN(QString, displayName, setDisplayName, legendDataChanged, "")
  KV_MEMBER(bool, interactive, setInteractive, true)
  KV_MEMBER_THEN(bool, filterData, setFilterData, invalidateRendering, true)

 public:
  const Value& dataProvider() const { return dataProvider_; }
  virtual void setDataProvider(const Value& data);
  ObservableList* data() const { return data_; }  // its own as a list, else its set's or chart's; or none

  virtual int itemCount() = 0;                      // that have a place
  virtual Ref<ChartItem> itemAt(int position) = 0;  // among those; none outside
  // At most one hit, the nearest; the point is in the series' coordinates.
  virtual std::vector<Ref<HitData>> findDataPoints(double x, double y, double sensitivity) = 0;
  Ref<List> listDataPoints(double x, double y, double sensitivity);  // the same for scripts
  virtual QString dataTipText(const HitData& hit) const = 0;         // markup, with names and values escaped

  virtual std::vector<Ref<LegendData>> legendData();
  void legendDataChanged();
  virtual uint32_t mainColor() const;
  virtual bool standsInFront() const { return false; }  // of columns and areas, wherever it is listed

  // The components that a factory made which is none of the kit's shapes; each is a child.
  const std::vector<Ref<Component>>& itemRenderers() const { return renderers_.instances(); }
  Ref<Component> copyItemRenderer(ChartItem& item);  // a new one at the item's place, for drag images

  Value getStyle(Name name) const override;
  void setVisible(bool visible) override;

  // For charts and sets.
  virtual void join(ObservableList* inheritedData);
  void setPalettePosition(int position, const QString& styleName);

 protected:
  // Called at once for each change of the data: another list, or a notice of the list.
  virtual void dataChanged();
  virtual void invalidateData() = 0;                 // everything is read again
  virtual bool itemAppended(int) { return false; }   // true when that was enough
  virtual bool firstItemRemoved() { return false; }  // the same
  virtual Ref<Component> createLegendMarker();
  virtual const ClassInfo* standardItemRenderer() const { return nullptr; }  // while the style is unset
  void styleChanged(Name name) override;
  void parentChanged(Component* parent) override;
  Ref<HitData> hitOn(Ref<ChartItem> item, double distance) const;
  int palettePosition() const { return palettePosition_; }
  Value itemRendererStyle() const;

  ItemRenderers renderers_{*this};
  SeriesMotion motion_{*this};

 private:
  void follow(Ref<ObservableList> data);
  void listChanged(CollectionEvent& event);
  Value paletteStyle(Name name) const;

  Value dataProvider_;
  Ref<ObservableList> data_;
  WeakRef<ObservableList> inheritedData_;
  QString paletteStyleName_;
  int palettePosition_ = -1;
};

// The entries of a list that are series, with each set replaced by its members.
std::vector<Ref<Series>> flattenSeries(const List* series);

}  // namespace sarvik
