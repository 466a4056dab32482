#pragma once

#include <QString>

namespace sarvik {

class ClassInfo;

// A stack that turns its own pages.
class IAutocyclingContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IAutocyclingContainer() = default;

  virtual double autocyclingDelay() const = 0;  // seconds between pages, 1 by default
  virtual void setAutocyclingDelay(double seconds) = 0;
  virtual bool autocyclingEnabled() const = 0;
  virtual void setAutocyclingEnabled(bool enabled) = 0;  // from the next frame on
  // "circle": the first follows the last; "pendulum": it turns round at either end; else the first one is
  // shown.
  virtual QString autocyclingType() const = 0;
  virtual void setAutocyclingType(const QString& type) = 0;
};

}  // namespace sarvik
