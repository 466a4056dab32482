#pragma once

#include "toolkit/charts/base/chart_item.h"
#include "toolkit/charts/renderers/shape_renderers.h"

namespace sarvik {

// What shows the items of a series: one shape that draws them all, or a component for each, which is a child
// of the series, has the item as its `data`, and is reused.
class ItemRenderers {
 public:
  explicit ItemRenderers(Component& series) : series_(series) {}

  void use(const Value& factory);  // another one, or none, drops what the old one made
  bool isEmpty() const { return !factory_; }
  ShapeRenderer* shape() const { return shape_; }
  const std::vector<Ref<Component>>& instances() const { return instances_; }
  void show(const std::vector<Ref<ChartItem>>& items);  // without a shape: each at its bounds
  Ref<Component> create() const;                        // one more, with the styles of the series

 private:
  Component& series_;
  Value source_;
  Ref<IFactory> factory_;
  Ref<ShapeRenderer> shape_;
  std::vector<Ref<Component>> instances_;
};

// An instance of what a style names, a class or a factory; a skin takes over the host's styles.
Ref<Component> createRenderer(const Value& factory, Component& host);

}  // namespace sarvik
