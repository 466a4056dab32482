#pragma once

namespace sarvik {

// Marks the binder of a dial, which makes a needle of each value: queries give it one value a row.
class IGaugeBinder {
 public:
  virtual ~IGaugeBinder() = default;
};

}  // namespace sarvik
