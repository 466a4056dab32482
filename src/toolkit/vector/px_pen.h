#pragma once

#include "core/event.h"

namespace sarvik {

// How the outline of a shape is drawn. Every change sends "valueCommit".
class PxPen : public EventDispatcher {
  KV_OBJECT(PxPen)

 public:
  enum Type : int { PT_SOLID, PT_DASHED, PT_DOTTED };

  KV_MEMBER(double, weight, setWeight, 1)
  KV_MEMBER(QString, caps, setCaps, "none")       // "square", "round"
  KV_MEMBER(QString, joints, setJoints, "miter")  // "round", "bevel"
  KV_MEMBER(int, type, setType, PT_SOLID)

 public:
  Object* parent() const { return parent_; }  // the shape that draws with it
  void setParent(Object* shape) { parent_ = shape; }

 private:
  WeakRef<Object> parent_;
};

}  // namespace sarvik
