#pragma once

#include "toolkit/charts/legend/legend_item.h"

namespace sarvik {

// An item for each entry: one below the other, or in rows that break at its width.
class Legend : public Component {
  KV_OBJECT(Legend)
  KV_MEMBER_THEN(QString, direction, setDirection, invalidateLayout, "vertical")  // or "horizontal"

 public:
  // A chart, which it follows, or a list of entries, which may be nested.
  const Value& dataProvider() const { return dataProvider_; }
  void setDataProvider(const Value& source);
  const std::vector<Ref<LegendItem>>& items() const { return items_; }

 protected:
  virtual Ref<LegendItem> createItem() { return make<LegendItem>(); }
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void entriesChanged();
  void addItem();
  std::vector<QRectF> arrange(double width) const;

  Value dataProvider_;
  std::vector<Ref<LegendItem>> items_;
  double arrangedWidth_ = unset;
  bool entriesAreStale_ = false;
};

}  // namespace sarvik
