#pragma once

#include "core/list_of.h"
#include "dashboard/contracts/ichart_widget.h"
#include "dashboard/metadata/class_features.h"
#include "runtime/application_mode.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

// From now on a double click on an item opens the parts of its value in a new chart of that class.
void drillDownOnDoubleClick(ChartBase& chart, const ClassInfo& opened);

// What all charts of dashboards share.
template <class Base>
class ChartWidget : public Base, public IChartWidget {
 public:
  Ref<List> chartSeries() const override { return listOf(this->allSeries()); }
  void setShowDataTips(bool shown) override { Base::setShowDataTips(shown); }
};

// A chart out of which the editor drags items, one at a time; in the viewer nobody does.
template <class Base>
class DraggedInEditor : public Base {
 public:
  DraggedInEditor() {
    this->setSelectionMode(ChartSelectionMode::Single);
    this->setDragEnabled(true);
  }
  bool dragEnabled() const override { return isEditMode() && Base::dragEnabled(); }

  template <class Builder>
  static void registerDragging(Builder& builder) {
    builder.feature(MxExcludeProperty{{"dragEnabled"}});
  }

 protected:
  template <class Image>
  Ref<Component> ownDragImage() {
    const auto image = make<Image>();
    image->setOwner(this);
    return image;
  }
};

// Registers a class as a chart that is placed on dashboards.
inline auto chartWidget(const char* element, DataBinder binder) {
  return [=](auto& builder) {
    builder.element("components", element)
        .feature(binder)
        .feature(InspectableClass{})
        .feature(MxContextMenu::Chart);
  };
}

}  // namespace sarvik
