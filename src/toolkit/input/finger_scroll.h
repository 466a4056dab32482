#pragma once

#include <QPointF>
#include <deque>

#include "core/ref.h"

namespace sarvik {

class Component;
class Node;

// A finger that drags what can be scrolled: the content follows it, and glides on when it is let go.
class FingerScroll {
 public:
  FingerScroll();

  bool press(Node* target, QPointF position);  // whether it stopped content that was gliding
  void refuse() { target_ = nullptr; }         // the pressed node wants the finger for itself
  bool move(QPointF position);                 // whether the finger is scrolling
  void release();

 private:
  struct Sample {
    double time;
    QPointF position;
  };
  Component* findScrolled(QPointF distance) const;
  static bool scroll(Component& component, QPointF from, QPointF to);
  QPointF speed() const;

  WeakRef<Node> target_;
  WeakRef<Component> scrolled_;
  Ref<Object> glide_;  // whom the tween belongs to
  QPointF position_;
  std::deque<Sample> samples_;
};

}  // namespace sarvik
