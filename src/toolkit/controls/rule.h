#pragma once

#include "toolkit/component.h"

namespace sarvik {

// A line between things, in the middle of its area.
class Rule : public Component {
  KV_OBJECT(Rule)

 public:
  explicit Rule(bool vertical = false) : vertical_(vertical) {}

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  bool vertical_;
};

class HRule : public Rule {
  KV_OBJECT(HRule)
};

class VRule : public Rule {
  KV_OBJECT(VRule)
 public:
  VRule() : Rule(true) {}
};

}  // namespace sarvik
