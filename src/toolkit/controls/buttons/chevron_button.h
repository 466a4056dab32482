#pragma once

#include "toolkit/controls/buttons/link_button.h"

namespace sarvik {

// An arrow head that points where a press leads.
class ChevronButton : public LinkButton {
  KV_OBJECT(ChevronButton)

 public:
  enum class Way : uint8_t { Left, Right, Up, Down };

  explicit ChevronButton(Way way = Way::Right);
  void setWay(Way way);

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  Way way_;
};

}  // namespace sarvik
