#pragma once

#include "core/value.h"

namespace sarvik {

class ISarvikContainer;

// One dynamic property of a container, itself an Object. Those with `inQuery` were made from a field of a
// row.
class IDynamicProperty {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDynamicProperty() = default;

  virtual const QString& name() const = 0;
  virtual void setName(const QString& name) = 0;
  virtual const QString& type() const = 0;
  virtual void setType(const QString& type) = 0;
  virtual const QString& displayType() const = 0;
  virtual void setDisplayType(const QString& type) = 0;
  virtual const QString& enumeration() const = 0;
  virtual void setEnumeration(const QString& choices) = 0;
  virtual const Value& value() const = 0;
  virtual void setValue(const Value& value) = 0;  // may be passed on to other containers
  virtual const bool& shared() const = 0;         // mirrors the one of the same name further out
  virtual void setShared(const bool& shared) = 0;
  virtual void setInQuery(const bool& inQuery) = 0;
  virtual bool isGroup() const = 0;  // a heading over those that follow it

  // With a container: for the copy of the property's own container.
  virtual Ref<Object> clone(ISarvikContainer* newContainer = nullptr) const = 0;

  bool isDeclaredAs(const IDynamicProperty& other) const {
    return same(name(), other.name()) && same(enumeration(), other.enumeration()) &&
           same(type(), other.type()) && same(displayType(), other.displayType());
  }
};

}  // namespace sarvik
