#pragma once

#include "core/object.h"

namespace sarvik {

// Data of a repeater through which its items change the rows that they show. An item is the row data of one
// of them. Nothing happens unless it is editable.
class IEditableRepeaterData {
 public:
  static const ClassInfo& staticClass();
  virtual ~IEditableRepeaterData() = default;

  virtual bool editable() const = 0;
  virtual bool protecting() const = 0;  // not editable meanwhile: the repeater is filling its items
  virtual void setProtecting(bool protecting) = 0;

  virtual void add() = 0;
  virtual void edit(Object* item, Name field, const Value& value) = 0;
  virtual void moveUp(Object* item) = 0;
  virtual void moveDown(Object* item) = 0;
  virtual void remove(Object* item) = 0;
};

// Row data that answers for some fields itself, in place of its members.
class ISpecialRepeaterChildData {
 public:
  static const ClassInfo& staticClass();
  virtual ~ISpecialRepeaterChildData() = default;

  virtual bool hasFields(Name field) const = 0;
  virtual Value getValue(Name field) const = 0;
};

}  // namespace sarvik
