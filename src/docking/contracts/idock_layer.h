#pragma once

namespace sarvik {

class ClassInfo;

// A canvas on which docking takes place. Layers nest; the arrow keys move a drag between them.
class IDockLayer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDockLayer() = default;

  virtual bool enableDockLowerLevel() const = 0;   // a drag may pass between this layer and those inside it
  virtual bool enableDockHigherLevel() const = 0;  // and between this layer and the one around it
};

}  // namespace sarvik
