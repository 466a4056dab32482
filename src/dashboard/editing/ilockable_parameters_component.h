#pragma once

namespace sarvik {

class ClassInfo;

// A component that the author of a dashboard can lock against editing.
class ILockableParametersComponent {
 public:
  static const ClassInfo& staticClass();
  virtual ~ILockableParametersComponent() = default;

  virtual bool positionSizeLocked() const = 0;
  virtual void setPositionSizeLocked(bool locked) = 0;
  // It cannot be picked. A change sends "updateQuilletModel", then "commonLockedChanged".
  virtual bool commonLocked() const = 0;
  virtual void setCommonLocked(bool locked) = 0;
};

}  // namespace sarvik
