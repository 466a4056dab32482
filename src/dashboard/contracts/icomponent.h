#pragma once

#include "core/observable_list.h"

namespace sarvik {

// A widget that keeps its data itself, without a wrapper.
class ISarvikComponent {
 public:
  virtual ~ISarvikComponent() = default;

  virtual Ref<ObservableList> sarvikDataProviders() const = 0;
  virtual void setSarvikDataProviders(const Ref<ObservableList>& providers) = 0;
  virtual void addDropDataChildren(const Ref<List>& items) = 0;
};

}  // namespace sarvik
