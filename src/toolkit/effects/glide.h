#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The styles "moveEffect" and "resizeEffect". A Move or Resize that names no values of its own takes the
// component from where it is to where it was put, or from size to size; any other effect is just played.
class Glide : public Object {
 public:
  enum class Kind : uint8_t { Place, Size };

  // For a component that is given a place or size; NaN leaves that axis alone. True: it gets there by and by,
  // and the caller changes nothing.
  static bool takesOver(Component& component, Kind kind, QPointF wanted);

 private:
  void show(double way);
  void end();

  WeakRef<Component> component_;
  Ref<Object> effect_;
  Kind kind_ = Kind::Place;
  QPointF from_, to_;
  bool isWriting_ = false;
};

}  // namespace sarvik
