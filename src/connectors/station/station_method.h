#pragma once

#include "connectors/data_method.h"

namespace sarvik {

// Stations expect a text also for what is not set.
class StationMethod : public DataMethod {
 public:
  using DataMethod::DataMethod;

  StationMethod& add(const char* element, const QString& text) {
    DataMethod::add(element, text.isNull() ? QStringLiteral("null") : text);
    return *this;
  }
};

}  // namespace sarvik
