#pragma once

#include <functional>
#include <vector>

#include "toolkit/container.h"

namespace sarvik {

// The root canvases on one stage. It keeps none of them alive.
class KvAbsoluteLayoutContainerRegistry {
 public:
  void registerCanvas(Container& canvas) {
    unregisterCanvas(canvas);
    canvases_.emplace_back(&canvas);
  }
  void unregisterCanvas(const Container& canvas) {
    std::erase_if(canvases_, [&](const WeakRef<Container>& known) { return !known || known == &canvas; });
  }
  // Until the callback returns false.
  void enumerate(const std::function<bool(Container& canvas)>& callback) const {
    for (const WeakRef<Container>& canvas : std::vector(canvases_))
      if (canvas && !callback(*canvas)) return;
  }

 private:
  std::vector<WeakRef<Container>> canvases_;
};

}  // namespace sarvik
