#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// A feature of a property: it is neither saved nor copied while this holds of its object. For a getter that
// makes up an answer as long as nothing was set.
//
//   .with(storedUnless<LinearAxis>(&LinearAxis::autoAdjust))
struct StoredUnless {
  std::function<bool(const Object&)> holds;
};

template <class Class, class Test>
StoredUnless storedUnless(Test test) {
  return {
      [test](const Object& object) { return bool(std::invoke(test, static_cast<const Class&>(object))); }};
}

}  // namespace sarvik
