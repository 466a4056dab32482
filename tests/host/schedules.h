#pragma once

#include "host/markup.h"

namespace sarvik::host {

// The building's schedules, each as the elements that were last put.
class Schedules {
 public:
  explicit Schedules(const QString& file);
  QByteArray answer(const Element& method);  // what stands in its answer element

 private:
  std::vector<Element> schedules_;
};

}  // namespace sarvik::host
