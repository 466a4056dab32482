#pragma once

#include <QLineF>

#include "platform/input.h"
#include "toolkit/input/gesture_event.h"
#include "toolkit/node.h"

namespace sarvik {

// Recognises gestures in what the fingers do from the first one's touch until the last one has left. Such a
// touch is at most one gesture: two fingers that zoom do not rotate as well, however they wobble.
class Gestures {
 public:
  explicit Gestures(Node& root) : root_(root) {}

  void handle(const TouchInput& input);
  // The touch is something else, such as scrolling or the drag of a slider's thumb.
  void refuseSwipe() { maySwipe_ = false; }
  bool hasSecondFinger() const { return kind_ != Kind::OneFinger; }

 private:
  enum class Kind : uint8_t { OneFinger, TwoFingers, Zoom, Rotate, Over };
  struct Finger {
    int id;
    QPointF start, position;
  };

  void press(const TouchPoint& point);
  void release(int id);
  void followPair();
  void finish();
  void swipe(QPointF way);
  void endSteps();
  void send(Name type, GestureEvent::Step step = GestureEvent::Step::All,
            const GestureEvent::Movement& movement = {});
  QLineF span() const { return {fingers_[0].position, fingers_[1].position}; }

  Node& root_;
  std::vector<Finger> fingers_;
  Kind kind_ = Kind::OneFinger;
  WeakRef<Node> target_;
  double began_ = 0;
  QLineF toldSpan_;  // between the two fingers, when it was last told of
  bool maySwipe_ = true;
};

}  // namespace sarvik
