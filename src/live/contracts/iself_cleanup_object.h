#pragma once

namespace sarvik {

// An object that frees what it holds when it leaves the display, unless somebody who keeps it has locked it.
// Locks are counted.
class ISelfCleanupObject {
 public:
  virtual ~ISelfCleanupObject() = default;
  virtual void lock() = 0;
  virtual void unlock() = 0;
};

}  // namespace sarvik
