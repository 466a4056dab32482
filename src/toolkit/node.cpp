/*
 * Registers the node's properties and events, and carries its place in the tree, its geometry and
 * its visibility. Geometry setters go through changeGeometry(), which marks the cached matrix
 * stale, asks for a repaint and announces the change. toStage() multiplies these matrices up the
 * chain of parents, and pointer positions come back through its inverse. A subtree enters the
 * stage from the top down and is taken off from the bottom up.
 */
#include "toolkit/node.h"

#include <cmath>

#include "core/class_info.h"
#include "core/known_words.h"
#include "toolkit/component.h"
#include "toolkit/lengths.h"
#include "toolkit/painting/tree_painter.h"
#include "toolkit/space/node_transform.h"
#include "toolkit/space/pose.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

// The three values live in Pose, not in the node, and are reached through a member pointer. Angles
// are folded into -180 to 180, so 270 is stored as -90; z is taken as it is.
static void addPoseMembers(ClassBuilder<Node, Object>& builder) {
  const auto add = [&](const char* name, double Pose::*part, bool isAngle) {
    builder
        .property(
            name, [=](const Node& node) { return Pose::of(node).*part; },
            [=](Node& node, const Value& value) {
              Pose::set(node, part, isAngle ? std::remainder(value.toNumber(), 360) : value.toNumber());
            })
        .changes("poseChanged");
  };
  add("z", &Pose::z, false);
  add("rotationX", &Pose::rotationX, true);
  add("rotationY", &Pose::rotationY, true);
}

KV_REGISTER(Node, Object, "")
    .property("name", &Node::name, &Node::setName)
    .property("parent", &Node::parent)
    .property("owner", &Node::owner)
    .property("stage", &Node::stage)
    .property("x", &Node::x, &Node::setX)
    .changes("xChanged")
    .property("y", &Node::y, &Node::setY)
    .changes("yChanged")
    .property("width", &Node::width, &Node::setWidth)
    .property("height", &Node::height, &Node::setHeight)
    .property("scaleX", &Node::scaleX, &Node::setScaleX)
    .property("scaleY", &Node::scaleY, &Node::setScaleY)
    .property("rotation", &Node::rotation, &Node::setRotation)
    .property("rotationZ", &Node::rotation, &Node::setRotation)
    .bindingOnly()
    .include(addPoseMembers)
    .property(
        "transform", [](const Node& node) { return make<NodeTransform>(const_cast<Node*>(&node)); },
        [](Node& node, const Value& value) {
          // A value of another type is ignored. Reading makes a new NodeTransform for the node
          // each time.
          if (const auto* other = value.as<NodeTransform>()) make<NodeTransform>(&node)->copyFrom(*other);
        })
    .silent()
    .transient()
    .property("alpha", &Node::alpha, &Node::setAlpha)
    .property("visible", &Node::visible, &Node::setVisible)
    .property("blendMode", &Node::blendMode, &Node::setBlendMode)
    .feature(KnownWords{"blendMode", TreePainter::blendModes})
    .property("mask", &Node::mask, &Node::setMask)
    .transient()
    .property("filters", &Node::filterList, &Node::setFilterList)
    .transient()
    .property("cacheAsBitmap", &Node::cacheAsBitmap, &Node::setCacheAsBitmap)
    .transient()
    .property("mouseChildren", &Node::mouseChildren, &Node::setMouseChildren)
    .property("mouseX", &Node::mouseX)
    .silent()
    .property("mouseY", &Node::mouseY)
    .silent()
    .event("added")
    .event("removed")
    .event("addedToStage")
    .event("removedFromStage")
    .event("click")
    .event("doubleClick")
    .event("mouseDown")
    .event("mouseUp")
    .event("mouseMove")
    .event("mouseOver")
    .event("mouseOut")
    .event("rollOver")
    .event("rollOut")
    .event("mouseWheel");

KV_REGISTER(Shape, Node, "");

void Node::setName(const QString& name) {
  assign(name_, name, "name"_n);
}

const Node::Children& Node::children() const {
  static const Children none;
  const Children* lists = childLists();
  return lists ? *lists : none;
}

// Climbs from the other node until it meets this one or runs out of parents; null therefore gives
// false.
bool Node::contains(const Node* other) const {
  while (other && other != this) other = other->parent_;
  return other;
}

Object* Node::eventParent() const {
  return parent_;
}

QString Node::describe() const {
  return name_.isEmpty() ? Object::describe() : Object::describe() + QStringLiteral(" \"%1\"").arg(name_);
}

// --- on and off the display ---

void Node::enterStage(Stage* stage) {
  // Listeners may drop the last other reference to this node, so it holds itself until the end.
  // They may also change the children or take the node off again, hence the loop by index with a
  // fresh size and a look at stage_ each time. A child that a listener has already brought onto
  // this stage is not entered twice.
  const Ref<Node> self = this;
  stage_ = stage;
  // Must be set before the children enter, since each takes its depth from its parent.
  depth_ = parent_ ? parent_->depth_ + 1 : 0;
  if (auto* component = dynamic_cast<Component*>(this)) component->entered();
  noteShown();
  dispatch("addedToStage"_n);
  const Children& children = this->children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (size_t i = 0; i < list->size() && stage_; ++i)
      if (const Ref<Node> child = (*list)[i]; child->stage_ != stage) child->enterStage(stage);
}

void Node::leaveStage() {
  const Ref<Node> self = this;
  // Sent first, while stage_ is still set here and below, so listeners can still reach the stage.
  // The children leave next, and this node forgets its stage last.
  dispatch("removedFromStage"_n);
  const Children& children = this->children();
  for (const auto* list : {&children.behind, &children.content, &children.above})
    for (size_t i = 0; i < list->size(); ++i)
      if (const Ref<Node> child = (*list)[i]; child->stage_) child->leaveStage();
  if (auto* component = dynamic_cast<Component*>(this)) component->left();
  stage_ = nullptr;
}

// --- geometry ---

void Node::changeGeometry(double& member, double value, Name property) {
  value = lengthOrZero(value);
  if (member == value) return;
  // The new value and the stale mark are in place before anything is told, so a listener that asks
  // for matrix() gets the new one.
  const double old = std::exchange(member, value);
  matrixIsCurrent_ = false;
  damageTree();
  announce(property, old, value);
}

void Node::setX(double x) {
  changeGeometry(x_, x, "x"_n);
}
void Node::setY(double y) {
  changeGeometry(y_, y, "y"_n);
}
void Node::setWidth(double width) {
  changeGeometry(width_, width, "width"_n);
}
void Node::setHeight(double height) {
  changeGeometry(height_, height, "height"_n);
}
void Node::setScaleX(double scale) {
  changeGeometry(scaleX_, scale, "scaleX"_n);
}
void Node::setScaleY(double scale) {
  changeGeometry(scaleY_, scale, "scaleY"_n);
}

void Node::setRotation(double degrees) {
  const double old = rotation_;
  // The remainder keeps the angle within -180 to 180: 270 becomes -90 and 360 becomes 0. NaN and
  // infinity become 0.
  changeGeometry(rotation_, std::isfinite(degrees) ? std::remainder(degrees, 360) : 0, "rotation"_n);
  // A second name for the same value; changeGeometry() announces only the first, so bindings to
  // this one need their own notice.
  if (old != rotation_) announce("rotationZ"_n, old, rotation_);
}

QSizeF Node::ownSize() const {
  // Width and height include the scale, whose sign only mirrors: 300 wide at scaleX -1.5 is 200
  // unscaled. A scale of 0 cannot be divided out, so the size is then returned as it is.
  const double scaleX = std::abs(scaleX_), scaleY = std::abs(scaleY_);
  return {scaleX > 0 ? width() / scaleX : width(), scaleY > 0 ? height() / scaleY : height()};
}

QPointF Node::globalToLocal(QPointF point) const {
  bool invertible = false;
  const QTransform inverse = toStage().inverted(&invertible);
  // A scale of 0 anywhere on the way up leaves no inverse; the answer is then the origin.
  return invertible ? inverse.map(point) : QPointF();
}

QTransform Node::toStage() const {
  QTransform transform = matrix();
  for (const Node* node = this; const Component* parent = node->parent_; node = parent) {
    // In Qt the left factor applies first, so a point passes through the node's matrix, then the
    // parent's scrolling, then the parent's matrix. Chrome does not scroll with the content and
    // skips the middle step.
    if (!node->isChrome_) transform *= parent->childrenToOwn();
    transform *= parent->matrix();
  }
  return transform;
}

double Node::mouseX() const {
  return stage_ ? globalToLocal(stage_->pointer()).x() : 0;
}
double Node::mouseY() const {
  return stage_ ? globalToLocal(stage_->pointer()).y() : 0;
}

void Node::setAlpha(double alpha) {
  // NaN is caught by itself because std::clamp would let it through.
  assign(alpha_, std::isnan(alpha) ? 0 : std::clamp(alpha, 0.0, 1.0), "alpha"_n, [this] { damageTree(); });
}

void Node::setVisible(bool visible) {
  if (visible_ == visible) return;
  // Does the actual change and the repaint; the events are added here, so that showSilently() can
  // be used without them.
  showSilently(visible);
  announce("visible"_n, !visible, visible);
  dispatch(visible ? "show"_n : "hide"_n);
}

void Node::showSilently(bool visible) {
  if (visible_ == visible) return;
  visible_ = visible;
  damageTree();
  if (visible) noteShown();
}

Drawing& Node::drawing() {
  // Made at the first call, even one that only reads; ask hasDrawing() to find out without making
  // one.
  if (!drawing_) drawing_ = std::make_unique<Drawing>(this);
  return *drawing_;
}

void Node::addEventListener(Name type, const Listener& listener, bool capture, int priority) {
  Object::addEventListener(type, listener, capture, priority);
  // Frame events need the stage to know the listening node, besides the usual registration.
  if (type == "frame"_n) Stage::listenToFrames(this);
}

}  // namespace sarvik
