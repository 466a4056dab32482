#pragma once

#include "core/object.h"

namespace sarvik {

// Work that a green thread does in slices. It must never block.
class AbstractProcess : public Object {
 public:
  explicit AbstractProcess(bool isSelfManaging = false) : isSelfManaging_(isSelfManaging) {}

  virtual double percentage() const = 0;  // 1 or more: nothing is left to do
  virtual void run() {}                   // one small step; the thread looks at the time
  virtual void runAndManage(int) {}       // a self-managing one works for so many milliseconds at most
  virtual void terminate() {}             // it will not run again

  bool isSelfManaging() const { return isSelfManaging_; }
  void setIsSelfManaging(bool isSelfManaging) { isSelfManaging_ = isSelfManaging; }

 private:
  bool isSelfManaging_;
};

}  // namespace sarvik
