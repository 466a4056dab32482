#pragma once

#include "charts/heat_map/heat_picture.h"
#include "sheets/model/table_data.h"
#include "toolkit/component.h"

namespace sarvik {

// Draws each row of a sheet as a soft disc at its x and y, as hot as its intensity is between `min` and
// `max`.
class KvHeatMap : public Component {
  KV_OBJECT(KvHeatMap)
  KV_MEMBER_THEN(Ref<KvTableData>, table, setTable, tableReplaced)
  KV_MEMBER_THEN(int, sheetid, setSheetid, invalidateData, 0)
  KV_MEMBER_THEN(QString, xField, setXField, invalidateData)
  KV_MEMBER_THEN(QString, yField, setYField, invalidateData)
  KV_MEMBER_THEN(QString, intensityField, setIntensityField, invalidateData)
  KV_MEMBER_THEN(double, min, setMin, invalidateDisplay, 0)
  KV_MEMBER_THEN(double, max, setMax, invalidateDisplay, 100)
  KV_MEMBER_THEN(int, blendRadius, setBlendRadius, invalidateDisplay, 30)
  KV_MEMBER_THEN(int, itemRadius, setItemRadius, invalidateDisplay, 25)
  KV_MEMBER(int, numColors, setNumColors, 40)  // documents carry it; the palette always has 255
  KV_MEMBER_THEN(Ref<List>, kvGradientArray, setKvGradientArray, invalidateDisplay, defaultHeatGradient())

 public:
  KvHeatMap();
  void invalidateData();

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  struct Reading {
    QPointF place;
    double intensity;
  };

  bool hasColumns() const;
  void tableReplaced();
  void tableChanged(TableChangeEvent& event);
  void readRows();
  double weightOf(double intensity) const;
  std::vector<HeatPicture::Spot> spotsWithin(QSizeF size) const;
  void paintHeat(QSizeF size);

  WeakRef<KvTableData> followed_;
  std::vector<Reading> readings_;
  HeatPicture discs_;
  QImage picture_;
  bool mustRead_ = false;
};

}  // namespace sarvik
