#pragma once

#include "toolkit/component.h"

namespace sarvik {

enum class RuleDirection : uint8_t { Horizontal, Vertical };
KV_ENUM(RuleDirection, "horizontal", "vertical");

// A line between things, in the middle of its area.
class Rule : public Component {
  KV_OBJECT(Rule)
  KV_MEMBER_THEN(RuleDirection, direction, setDirection, invalidateLayout, RuleDirection::Horizontal)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  bool isVertical() const { return direction_ == RuleDirection::Vertical; }
};

}  // namespace sarvik
