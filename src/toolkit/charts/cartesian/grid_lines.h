#pragma once

#include "toolkit/charts/base/chart_element.h"

namespace sarvik {

// Lines at the ticks of the axes. Styles: "direction" ("horizontal", "vertical", "both"), "horizontalStroke",
// "verticalStroke".
class GridLines : public ChartElement {
  KV_OBJECT(GridLines)

 protected:
  void draw() override;
};

Ref<IStroke> gridStroke(const Component& element, Name style);  // a faint one while the style is unset

}  // namespace sarvik
