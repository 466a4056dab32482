#pragma once

#include "core/object.h"
#include "dashboard/contracts/ineed_clear.h"

namespace sarvik {

class SarvikDataDefinition;

// What a sheet knows of the query that fills it.
class ITableQuery : public virtual INeedClear {
 public:
  static const ClassInfo& staticClass();

  virtual uint32_t interval() const = 0;  // seconds between polls; 0: only when asked
  virtual void setInterval(uint32_t seconds) = 0;
  virtual void setUpdate(bool now) = 0;  // true polls now
  virtual Object* parent() const = 0;
  virtual void setParent(Object* sheet) = 0;  // attaches, and polls at once; what is no sheet detaches
  virtual void initQuery(SarvikDataDefinition* definition) = 0;
  virtual bool isPolling() const = 0;
  // True takes the query off the timer, as when it has no sheet; one that waits for its context returns
  // false.
  virtual bool poll(bool force = false) = 0;
};

}  // namespace sarvik
