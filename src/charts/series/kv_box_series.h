/*
 * Gives columns and bars their common base. A write to showLabels only marks the labels as stale;
 * the style "labelPosition" follows in commitProperties(), so several writes in a row lead to one
 * update. Changes of data pass through the base series and then to the sorting of the categories.
 */
#pragma once

#include "charts/categories/category_sort.h"
#include "charts/renderers/kv_renderers.h"
#include "charts/series/kv_series.h"
#include "toolkit/charts/series/column_series.h"

namespace sarvik {

// What columns and bars share: value labels, and the order of the categories by their values.
template <class Base>
class WithValueLabels : public KvSeries<Base> {
 public:
  WithValueLabels() { this->interpolateByDefault(); }

  bool showLabels() const { return showLabels_; }
  // Columns take every write for a wish, bars only a change.
  void setShowLabels(bool shown) {
    // When showLabels is true already, writing true again to a column series still marks the
    // labels stale, so a "labelPosition" that was set to "none" meanwhile becomes "inside" again.
    // For bars the same write does nothing.
    if (shown == showLabels_ && this->stacks() == CartesianSeries::Stacks::AsBars) return;
    labelsAreStale_ = true;
    this->invalidateProperties();
    this->assign(showLabels_, shown, "showLabels"_n);
  }

  template <class Builder>
  static void registerSeries(Builder& builder) {
    builder.property("showLabels", &WithValueLabels::showLabels, &WithValueLabels::setShowLabels);
    KvSeries<Base>::registerSeries(builder);
  }

 protected:
  const ClassInfo* standardItemRenderer() const override { return &KvBoxItemRenderer::staticClass(); }
  void dataChanged() override {
    Base::dataChanged();
    sorting_.dataChanged();
  }
  void commitProperties() override {
    KvSeries<Base>::commitProperties();
    // Taking and clearing the flag in one step leaves the style alone in later commits until
    // showLabels is written again.
    if (!std::exchange(labelsAreStale_, false)) return;
    // Showing replaces only a missing position or "none"; one chosen elsewhere, such as "outside",
    // stays. Hiding overwrites it, so showing again gives "inside".
    if (!showLabels_)
      this->setStyle("labelPosition"_n, "none");
    else if (this->text("labelPosition"_n, QStringLiteral("none")) == u"none")
      this->setStyle("labelPosition"_n, "inside");
  }

 private:
  // Gets the series before its derived part is constructed, so virtual calls made at that point
  // would not reach KvColumnSeries or KvBarSeries.
  SeriesSortingImpl sorting_{*this};
  bool showLabels_ = false;
  bool labelsAreStale_ = false;
};

class KvColumnSeries : public WithValueLabels<ColumnSeries> {
  KV_OBJECT(KvColumnSeries)
  KV_MEMBER_THEN(double, kvOffset, setKvOffset, offsetChanged, 0)  // added to that of its slot

 public:
  bool historic() const;
  void setHorizontalAxis(Axis* axis) override;

 protected:
  bool playsEffects() const override;
  void dataChanged() override;

 private:
  void offsetChanged();
};

class KvBarSeries : public WithValueLabels<BarSeries> {
  KV_OBJECT(KvBarSeries)

 public:
  void setVerticalAxis(Axis* axis) override;

 protected:
  double labelAlignment() const override;
};

}  // namespace sarvik
