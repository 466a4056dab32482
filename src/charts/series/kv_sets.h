/*
 * Gives the toolkit's column, bar and area sets one more setting and makes them parts that the
 * editor can select and remove. KvSet holds the setting and registers it for whichever base it
 * wraps, while the concrete classes add their registration and a display name. Code that doesn't
 * know the base reaches the setting through IKvSet, as DynamicTableQuery does with a cast.
 */
#pragma once

#include "charts/series/kv_series.h"
#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

class IKvSet {
 public:
  virtual ~IKvSet() = default;

  // Whether a tip's template gets a stacked sample's own value, rather than the place where it ends.
  virtual bool showRealValueOnStack() const = 0;
  virtual void setShowRealValueOnStack(bool shown) = 0;
};

template <class Base>
class KvSet : public ChartPart<Base>, public IKvSet {
 public:
  bool showRealValueOnStack() const override { return showRealValueOnStack_; }
  void setShowRealValueOnStack(bool shown) override {
    this->assign(showRealValueOnStack_, shown, "showRealValueOnStack"_n);
  }

  template <class Builder>
  static void registerSet(Builder& builder) {
    builder.property("showRealValueOnStack", &KvSet::showRealValueOnStack, &KvSet::setShowRealValueOnStack)
        .property("children", &Base::series);
  }

 private:
  // DynamicTableQuery overwrites this with its own setting, true by default, when it customizes a
  // chart whose first entry is a set.
  bool showRealValueOnStack_ = false;
};

class KvColumnSet : public KvSet<ColumnSet> {
  KV_OBJECT(KvColumnSet)
 public:
  KvColumnSet() { setDisplayName(QStringLiteral("ColumnSet")); }
};

class KvBarSet : public KvSet<BarSet> {
  KV_OBJECT(KvBarSet)
 public:
  KvBarSet() { setDisplayName(QStringLiteral("BarSet")); }
};

class KvAreaSet : public KvSet<AreaSet> {
  KV_OBJECT(KvAreaSet)
 public:
  KvAreaSet() { setDisplayName(QStringLiteral("AreaSet")); }
};

}  // namespace sarvik
