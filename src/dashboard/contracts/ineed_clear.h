#pragma once

namespace sarvik {

class ClassInfo;

// An object that must let go of what it holds before it is discarded: listeners, bindings, value maps,
// queries. What was cleared stays clean for ever and is never shown again.
class INeedClear {
 public:
  static const ClassInfo& staticClass();
  virtual ~INeedClear() = default;

  virtual bool clearAll() = 0;  // true; again is harmless
  virtual bool isClean() const = 0;
};

}  // namespace sarvik
