#pragma once

#include "toolkit/space/matrix.h"

namespace sarvik {

class Node;

// What a node's place, rotation and scale cannot hold: a slant, and what takes it out of its parent's plane.
// It is turned about its top-left corner and seen towards its middle. Few nodes have one, so it is kept
// beside them. A projection given to the node goes before it.
struct Pose {
  double z = 0, rotationX = 0, rotationY = 0;
  double slant = 0;  // how far the y axis leans along the x axis

  static Pose of(const Node& node);
  static void set(Node& node, double Pose::*part, double value);  // the node sends "poseChanged"
  static void clear(Node& node);

  bool operator==(const Pose&) const = default;
  bool isFlat() const { return z == 0 && rotationX == 0 && rotationY == 0; }
  static QPointF center(const Node& node);
  Matrix inSpace(const Node& node) const;     // with the node's place, rotation and scale
  QTransform matrix(const Node& node) const;  // how that looks
};

}  // namespace sarvik
