#pragma once

namespace sarvik {

class ClassInfo;
class IQuilletModel;

// A container that the editor can treat as one piece.
class IGroupContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IGroupContainer() = default;

  // What lies inside cannot be picked. A change sends "groupLockedChanged".
  virtual bool groupLocked() const = 0;
  virtual void setGroupLocked(bool locked) = 0;

  // Editing inside a locked container, which only groups allow.
  virtual bool enabledForcedUnlock() const { return false; }
  virtual bool forcedUnlock() const = 0;
  virtual void setForcedUnlock(bool inside) = 0;
  virtual void startForceUnlock(IQuilletModel*) {}
  virtual void finishForceUnlock() {}
};

}  // namespace sarvik
