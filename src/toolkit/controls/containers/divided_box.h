#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/box_divider.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

// A box with a divider between every two children in layout. Dragging one gives the children on one side what
// those on the other side lose; their sizes are percentages from then on. It sends DividerEvents.
class DividedBox : public Box {
  KV_OBJECT(DividedBox)
  // False: a proxy moves, the children follow on release.
  KV_MEMBER(bool, liveDragging, setLiveDragging, false)
  KV_MEMBER_THEN(bool, resizeToContent, setResizeToContent, invalidateSize, false)  // measures every time

 public:
  explicit DividedBox(const QString& direction = QStringLiteral("vertical"));

  void setDirection(const QString& direction) override;
  bool isVertical() const { return direction() != QLatin1String("horizontal"); }
  double gap() const { return number(isVertical() ? "verticalGap"_n : "horizontalGap"_n); }
  // A component's size and percentage along the box's axis.
  double sizeOf(const Component& child) const { return isVertical() ? child.height() : child.width(); }
  double percentOf(const Component& child) const;
  void setPercentOf(Component& child, double percent) const;

  int numDividers() const { return int(dividers_.size()); }
  BoxDivider* getDividerAt(int index) const;
  int getDividerIndex(const BoxDivider* divider) const;  // -1 for others
  void moveDivider(int index, double amount);            // as a drag would, without events

  // --- for the dividers ---
  virtual bool isDraggable() const { return true; }  // false: no cursor, no drag
  void startDividerDrag(BoxDivider& divider, const PointerEvent& press);
  void stopDividerDrag(BoxDivider& divider, const PointerEvent* release);
  BoxDivider* activeDivider() const { return drag_ ? drag_->divider.get() : nullptr; }
  void changeCursor(BoxDivider& divider);
  void restoreCursor() { cursor_.remove(); }

  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

 protected:
  virtual Ref<BoxDivider> makeDivider() const { return make<BoxDivider>(); }
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  // The children in layout as they were when a divider was taken hold of.
  class Sizes {
   public:
    Sizes(const DividedBox& box, int divider);
    double limit(double delta) const;
    void distribute(const DividedBox& box, double delta) const;

   private:
    struct Child {
      WeakRef<Component> component;
      double size, mayShrink, mayGrow;
    };
    std::vector<Child> children_;
    size_t before_;  // how many of them stand before the divider
    double minDelta_ = 0, maxDelta_ = 0;
  };
  struct Drag {
    int index;
    Ref<BoxDivider> divider;  // the pressed one, or the proxy
    bool isLive;
    double dividerStart, pointerStart;
    Sizes sizes;
    double delta = 0;
  };

  double along(QPointF point) const { return isVertical() ? point.y() : point.x(); }
  void updateDividers();
  BoxDivider* addDivider(Component& styles);
  void placeDividers();
  void pointerMoved(PointerEvent& event);
  void endDrag();

  std::vector<Ref<BoxDivider>> dividers_;
  std::optional<Drag> drag_;
  std::optional<Layout::Measure> measured_;
  HeldCursor cursor_;
};

}  // namespace sarvik
