#pragma once

#include "toolkit/component.h"

namespace sarvik {

class ScrollBar;

// The scroll bars of a host that shows a part of something larger, with the square between them. Bars that
// the user moves call the host's scrollBy().
class ScrollBars {
 public:
  explicit ScrollBars(Component& host) : host_(host) {}

  ScrollBar* horizontal() const { return bars_[0]; }  // none while there is none
  ScrollBar* vertical() const { return bars_[1]; }
  Edges metrics() const;

  // Shows and hides them by policy ("on", "off", "auto") for content of an extent in an area inside the
  // present bars. Returns whether there are others now: the area has changed then and the content must be
  // laid out again. A bar that may not go stays, so that content that fits only without it cannot make it
  // come and go for ever.
  struct Policies {
    const QString& horizontal;
    const QString& vertical;
  };
  bool fit(QSizeF extent, QSizeF area, const Policies& policies, bool mayRemove);
  void place(const QRectF& area);
  void update(QPointF position, QPointF maximum, QSizeF area);
  void setPosition(QPointF position);

 private:
  void show(int axis, bool shown);
  void showCorner(bool shown);
  void moved();

  Component& host_;
  ScrollBar* bars_[2] = {};
  Shape* corner_ = nullptr;
  QPointF position_;
};

}  // namespace sarvik
