#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Children stand one after the other.
class Box : public Container {
  KV_OBJECT(Box)

 public:
  explicit Box(const QString& direction = QStringLiteral("vertical"));
  const QString& direction() const { return direction_; }  // "vertical", "horizontal"
  void setDirection(const QString& direction);

 private:
  QString direction_;
};

}  // namespace sarvik
