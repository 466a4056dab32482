#pragma once

#include <QSizeF>
#include <memory>
#include <vector>

namespace sarvik {

class Component;
class Container;

// Places the content of one container. All sizes handed over are unscaled and inside metrics and paddings.
class Layout {
 public:
  struct Measure {
    QSizeF preferred;
    QSizeF minimum;
  };

  virtual ~Layout() = default;
  virtual Measure measure(const Container& container) const = 0;
  virtual void update(Container& container, QSizeF content) const = 0;
};

// What a layout sees: the components in layout. Plain nodes stay where they are.
std::vector<Component*> inLayout(const Container& container);
// Where something begins that leaves so much room free: 0 for "left" and "top", half of it for "center" and
// "middle", all of it for "right" and "bottom".
double aligned(const QString& align, double free);

// By x and y, or by the styles left, right, top, bottom, horizontalCenter, verticalCenter and baseline.
class AbsoluteLayout : public Layout {
 public:
  Measure measure(const Container& container) const override;
  void update(Container& container, QSizeF content) const override;
};

// One after the other; percent children share what the others and the gaps leave.
class BoxLayout : public Layout {
 public:
  // Divided: the children always fill the box, and only their explicit minimums hold.
  enum class Sharing : uint8_t { Plain, Divided };

  explicit BoxLayout(bool vertical, Sharing sharing = Sharing::Plain)
      : vertical_(vertical), sharing_(sharing) {}
  bool isVertical() const { return vertical_; }
  Measure measure(const Container& container) const override;
  void update(Container& container, QSizeF content) const override;

 private:
  bool vertical_;
  Sharing sharing_;
};

// How a view of size V fits an area C: "none", "fit", "fitRatio", "fitWidth", "fitHeight". A free axis is
// aligned when the area is larger, else it starts at 0.
struct FittedView {
  double scaleX = 1, scaleY = 1, x = 0, y = 0;
};
FittedView scaleToFit(const QString& mode, QSizeF view, QSizeF area, const QString& horizontalAlign = {},
                      const QString& verticalAlign = {});

}  // namespace sarvik
