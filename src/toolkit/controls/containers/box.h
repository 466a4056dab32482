#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Children stand one after the other.
class Box : public Container {
  KV_OBJECT(Box)

 public:
  explicit Box(const QString& direction = QStringLiteral("vertical"));
  const QString& direction() const { return direction_; }  // "vertical", "horizontal"
  virtual void setDirection(const QString& direction);

 private:
  QString direction_;
};

class VBox : public Box {
  KV_OBJECT(VBox)
};

class HBox : public Box {
  KV_OBJECT(HBox)
 public:
  HBox() : Box(QStringLiteral("horizontal")) {}
};

}  // namespace sarvik
