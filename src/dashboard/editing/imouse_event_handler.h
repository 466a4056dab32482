#pragma once

namespace sarvik {

class ClassInfo;

// A component that may answer a double click in the editor.
class IMouseEventHandler {
 public:
  static const ClassInfo& staticClass();
  virtual ~IMouseEventHandler() = default;

  virtual void doubleClickHandler() {}
};

}  // namespace sarvik
