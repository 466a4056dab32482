#pragma once

#include "live/contracts/irelativizable.h"

namespace sarvik {

// A container that may stand for a component of the server: the references inside it are then relative to
// that.
class IRelativizableContainer : public virtual IRelativizable {
 public:
  static const ClassInfo& staticClass();

  virtual QString componentOrd() const = 0;  // null without one
  virtual void setComponentOrd(const QString& ord) = 0;
  virtual void clearComponentOrd() = 0;
};

}  // namespace sarvik
