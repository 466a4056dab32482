/*
 * Makes and reuses what displays the items of a series. use() takes up a factory and makes one
 * instance at once, which decides between a shape kept aside for drawing and components that
 * become children. show() then fits the number of components to the items and hands them their
 * places and data.
 */
#include "toolkit/charts/renderers/item_renderers.h"

namespace sarvik {

Ref<Component> createRenderer(const Value& source, Component& host) {
  const Ref<IFactory> factory = toFactory(source);
  const Ref<Object> made = factory ? factory->newInstance() : nullptr;
  const Ref<Component> renderer = dynamic_cast<Component*>(made.get());
  // An instance that is no component, or that the host refuses, is dropped, and the caller gets
  // null.
  if (!renderer || !host.canHold(*renderer)) return nullptr;
  if (dynamic_cast<Skin*>(renderer.get())) renderer->setStyleName(&host);
  return renderer;
}

void ItemRenderers::use(const Value& factory) {
  if (same(source_, factory)) return;
  source_ = factory;
  factory_ = toFactory(factory);
  shape_ = nullptr;
  for (const Ref<Component>& instance : std::exchange(instances_, {})) series_.removeChrome(instance);
  const Ref<Component> first = create();
  shape_ = dynamic_cast<ShapeRenderer*>(first.get());
  // The trial instance is kept as the first of the components.
  if (first && !shape_) instances_.emplace_back(series_.addChrome(first, Component::Layer::Behind));
}

Ref<Component> ItemRenderers::create() const {
  return createRenderer(factory_, series_);
}

void ItemRenderers::show(const std::vector<Ref<ChartItem>>& items) {
  while (instances_.size() > items.size()) {
    const Ref<Component> spare = std::move(instances_.back());
    instances_.pop_back();
    series_.removeChrome(spare);
  }
  // Should a call into a component shrink `instances_` below `i`, the second condition ends the
  // loop.
  for (size_t i = 0; i < items.size() && i <= instances_.size(); ++i) {
    if (i == instances_.size()) {
      const Ref<Component> fresh = create();
      if (!fresh) return;
      instances_.push_back(fresh);
      series_.addChrome(fresh, Component::Layer::Behind);
    }
    const Ref<Component> renderer = instances_[i];
    const QRectF& place = items[i]->bounds();
    items[i]->setItemRenderer(renderer);
    renderer->move(place.x(), place.y());
    renderer->setActualSize(place.width(), place.height());
    if (auto* typed = dynamic_cast<IDataRenderer*>(renderer.get()))
      typed->setData(items[i]);
    else
      renderer->set("data"_n, items[i]);
  }
}

}  // namespace sarvik
