#pragma once

#include "toolkit/component.h"

// What follows the pointer while the editor drags items out of a chart, which is the image's `owner`.
namespace sarvik {

// Copies of the selected items, each at its place.
class KvChartItemDragProxy : public Component {
  KV_OBJECT(KvChartItemDragProxy)

 protected:
  void createChildren() override;
  void measure() override;
};

// The same under a picture of the whole series.
class LineChartDragProxy : public KvChartItemDragProxy {
  KV_OBJECT(LineChartDragProxy)

 protected:
  void createChildren() override;
};

}  // namespace sarvik
