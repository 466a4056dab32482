#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// Stands where a web page cannot be shown, says so, and offers the system's browser. In little room it leaves
// out the picture first, then the host.
class FrameNotice : public Component {
 public:
  FrameNotice();
  void tellOf(const QString& address);  // empty for a page that has none

  void paint(QPainter& painter) const override;

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void openInBrowser();

  QString address_;  // only one that a browser may be given
  Component* picture_;
  Button* open_;
  QRectF heading_;
  QRectF place_;
};

}  // namespace sarvik
