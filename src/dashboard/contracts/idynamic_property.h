#pragma once

#include "core/value.h"

namespace sarvik {

// One dynamic property of a container, itself an Object, as the rooms below the canvas know it.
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
  virtual bool isGroup() const = 0;  // a heading over those that follow it

  bool isDeclaredAs(const IDynamicProperty& other) const {
    return same(name(), other.name()) && same(enumeration(), other.enumeration()) &&
           same(type(), other.type()) && same(displayType(), other.displayType());
  }
};

}  // namespace sarvik
