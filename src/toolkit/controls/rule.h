#pragma once

#include "toolkit/component.h"

namespace sarvik {

// A line between things, in the middle of its area.
class Rule : public Component {
  KV_OBJECT(Rule)

 public:
  const QString& direction() const { return direction_; }  // "horizontal", "vertical"
  void setDirection(const QString& direction);

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  bool isVertical() const { return direction_ == QLatin1String("vertical"); }

  QString direction_ = QStringLiteral("horizontal");
};

}  // namespace sarvik
