#pragma once

#include "core/observable_list.h"

namespace sarvik {

// The samples of a series. Views read them again when the list says so; it does not listen to each of them,
// since there may be a hundred thousand.
class SeriesCollection : public ObservableList {
  KV_OBJECT(SeriesCollection)
  KV_MEMBER(WeakRef<Object>, parent, setParent)  // the series

 public:
  explicit SeriesCollection(Object* parent = nullptr) : parent_(parent) {}

  void addEventListener(Name type, const Listener& listener, bool capture = false,
                        int priority = 0) override {
    Object::addEventListener(type, listener, capture, priority);
  }
};

}  // namespace sarvik
