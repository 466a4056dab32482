#include "measure.h"
#include "toolkit/controls/button.h"
#include "toolkit/container.h"
#include "toolkit/stage.h"

namespace sarvik {

void measureComponents() {
  auto& layer = static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application));
  auto add = [&layer]<class T>(std::type_identity<T>) {
    return measure::perCall(2000, [&](int calls) {
      auto page = make<Container>();
      layer.addChild(page);
      for (int i = 0; i < calls; ++i) page->add(make<T>());
      layer.removeChild(page);
    }) / 1000;
  };
  measure::print("make a component and add it", add(std::type_identity<Component>()), "us", "2");
  measure::print("make a button and add it", add(std::type_identity<Button>()), "us");
}

}  // namespace sarvik
