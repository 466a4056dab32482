#pragma once

#include "toolkit/charts/cartesian/axis_renderer.h"

namespace sarvik {

// Is the `parent` of its axis. Grid lines follow the ticks of a renderer that shows them: unless the switch
// was written, the first one of each direction.
class KvAxisRenderer : public AxisRenderer {
  KV_OBJECT(KvAxisRenderer)
 public:
  static constexpr int SHOW_TICKS_DEFAULT = 0, SHOW_TICKS_FALSE = 1, SHOW_TICKS_TRUE = 2;
  KV_MEMBER_THEN(int, showTicksValue, setShowTicksValue, invalidateChart, SHOW_TICKS_DEFAULT)

 public:
  bool showTicks() const;
  void setShowTicks(bool shown) { setShowTicksValue(shown ? SHOW_TICKS_TRUE : SHOW_TICKS_FALSE); }
  bool showsGrid() const override { return showTicks(); }
  ChartBase* getChart() const { return chart(); }
  void setAxis(Axis* axis) override;
};

// Is the `parent` of its axis, and gives labels the tooltips of their categories.
class KvCategoryAxisRenderer : public AxisRenderer {
  KV_OBJECT(KvCategoryAxisRenderer)

 public:
  KvCategoryAxisRenderer();
  void setAxis(Axis* axis) override;
};

// Takes the place of a chart's built-in renderer, so that only those of its lists are seen.
class InvisibleAxisRenderer : public AxisRenderer {
  KV_OBJECT(InvisibleAxisRenderer)

 public:
  InvisibleAxisRenderer();

 protected:
  void draw() override {}
};

// From now on the labels of category axes in that component get their tooltips when the pointer enters them.
void showCategoryToolTips(Component& holder);

}  // namespace sarvik
