#pragma once

#include "core/value.h"

namespace sarvik {

// A colour as servers write it: "#FF8000", "0xff8000", "ff 80 00". What cannot be read is 0.
struct Hex16 {
  uint32_t value = 0;

  Hex16() = default;
  explicit Hex16(const Value& textOrNumber);
  static uint32_t toUint(const QString& text);

  uint32_t valueOf() const { return value; }
  QString toString() const;  // two digits at least, without prefix
};

}  // namespace sarvik
