#pragma once

#include "core/factory.h"

namespace sarvik {

// Hands released objects out again before it makes new ones. They come back as they were released.
class SarvikInstancePool : public ClassFactory {
 public:
  using ClassFactory::ClassFactory;

  Ref<Object> getInstance() {
    if (released_.empty()) return newInstance();
    Ref<Object> instance = std::move(released_.back());
    released_.pop_back();
    return instance;
  }
  void releaseInstance(Ref<Object> instance) { released_.push_back(std::move(instance)); }

 private:
  std::vector<Ref<Object>> released_;
};

}  // namespace sarvik
