#pragma once

namespace sarvik {

class ClassInfo;

// A component that shows another document. Walks end there: what lies inside belongs to that document.
class IKVMLInclude {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKVMLInclude() = default;
};

}  // namespace sarvik
