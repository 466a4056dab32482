#pragma once

#include "core/object.h"

namespace sarvik {

// A change that can be undone.
class IHistoryItem : public Object {
 public:
  // Takes in a later change of the same thing; false when it is none.
  virtual bool merge(IHistoryItem& later) = 0;
  virtual void undo() = 0;
  virtual void clear() = 0;  // it leaves the history for good
  virtual void redo() = 0;
};

}  // namespace sarvik
