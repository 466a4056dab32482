#pragma once

#include "core/list.h"
#include "core/record.h"
#include "toolkit/node.h"

namespace sarvik {

// A matrix of the plane as scripts see it: a record of `a`, `b`, `c`, `d`, `tx` and `ty`.
Ref<Record> toRecord(const QTransform& matrix);
std::optional<QTransform> toFlatMatrix(const Object* record);  // nothing unless all six are numbers

// The whole placement of a node as one value. It holds nothing itself: its members read and write the node,
// and what they return are copies. A matrix that is singular or not all numbers is ignored.
class NodeTransform : public Object {
  KV_OBJECT(NodeTransform)

 public:
  explicit NodeTransform(Node* node = nullptr) : node_(node) {}
  void copyFrom(const NodeTransform& other);

  Ref<Record> matrix() const;  // none while the node stands in space
  void setMatrix(const Ref<Object>& record);
  Ref<List> matrix3D() const;  // 16 numbers, column by column; none while it lies flat
  void setMatrix3D(const Ref<List>& values);
  // What a node in space is seen towards, in the parent's coordinates: `x` and `y`.
  Ref<Record> projectionCenter() const;
  void setProjectionCenter(const Ref<Object>& point);
  // `redMultiplier` and `redOffset`; green, blue and alpha alike. Those that are left out change nothing.
  Ref<Record> colorTransform() const;
  void setColorTransform(const Ref<Object>& record);

 private:
  WeakRef<Node> node_;
};

}  // namespace sarvik
