/*
 * Checks matrices in space, their projection onto the flat page, and the copying of a node's
 * placement through its transform. Matrices are tested by mapping points and comparing
 * coordinates, and the last two tests render a projected shape and look at single pixels. The
 * point (50, 50) serves throughout as the centre of projection, and the eye stands 500 in front of
 * the page.
 */
#include <gtest/gtest.h>

#include "toolkit/container.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/space/matrix.h"
#include "toolkit/space/node_transform.h"

namespace sarvik {
namespace {

constexpr QPointF center(50, 50);

// The calls apply in the order they are written: the centre goes to the origin, the turn happens
// there, and the centre goes back. So the point (50, 50) stays in place.
Matrix turned(double degrees, Matrix::Axis axis) {
  return Matrix().translate(-50, -50, 0).rotate(degrees, axis).translate(50, 50, 0);
}

TEST(Matrix, ProjectsTowardsTheCentre) {
  const QTransform flat = *Matrix().translate(10, 20, 0).projection(center);
  EXPECT_EQ(flat.map(QPointF(1, 2)), QPointF(11, 22));
  // (0, 50) swings 50 away: 500 / 550 of its distance to the centre would be 0 there.
  const QPointF edge = turned(60, Matrix::Axis::Y).projection(center)->map(QPointF(0, 50));
  // The turn leaves 50 * cos 60 = 25 to the left of the centre and pushes the edge 43.3 away. The
  // factor 500 / 543.3 makes 23.0 of the 25, so x is about 27.0.
  EXPECT_NEAR(edge.x(), 50 - 25 * 500 / (500 + 50 * std::sin(M_PI / 3)), 1e-3);
  EXPECT_NEAR(turned(90, Matrix::Axis::Z).projection(center)->map(QPointF(100, 50)).y(), 100, 1e-9);
  // A matrix that flattens the page to a line, or holds a value that is no number, gives no
  // projection.
  EXPECT_FALSE(Matrix().scale(1, 0, 1).projection(center));
  EXPECT_FALSE(Matrix().translate(std::nan(""), 0, 0).projection(center));
}

TEST(NodeTransform, CopiesAWholePlacement) {
  const std::pair<bool, std::function<void(Node&)>> cases[] = {
      {false, [](Node& node) { node.setRotation(30); }},
      {false, [](Node& node) { node.setScaleY(-2); }},
      {false, [](Node& node) { node.setProjection(QTransform(1, 0, 0.5, 1, 7, 8)); }},
      {true, [](Node& node) { node.set("rotationY"_n, 40); }},
      {true, [](Node& node) { node.setProjection(*turned(60, Matrix::Axis::X).projection(center)); }},
      {false, [](Node&) {}}};
  // One copy serves all the cases, so each assignment must also clear what the case before it has
  // left, be it flat or in space.
  const auto copy = make<Shape>();
  for (const auto& [isInSpace, place] : cases) {
    const auto original = make<Shape>();
    original->setX(10);
    place(*original);
    original->get("transform"_n).object()->set("colorTransform"_n, Record::of({{"greenOffset", 9}}));
    copy->set("transform"_n, original->get("transform"_n));
    EXPECT_LT(QLineF(copy->matrix().map(center), original->matrix().map(center)).length(), 1e-6);
    const auto transform = make<NodeTransform>(copy);
    EXPECT_EQ(bool(transform->matrix3D()), isInSpace);
    // A placement has either a flat matrix or one in space, never both.
    EXPECT_NE(bool(transform->matrix()), isInSpace);
    EXPECT_EQ(copy->colorTransform()->offsets[1], 9);
  }
  // A matrix without width is not taken over: the copy keeps its x of 10 and its scale from the
  // last case, and then moves to y 5.
  make<NodeTransform>(copy)->setMatrix(toRecord(QTransform::fromScale(0, 1)));
  copy->setY(5);
  EXPECT_EQ(copy->matrix(), QTransform::fromTranslate(10, 5));
  make<NodeTransform>(copy)->setMatrix(toRecord(QTransform(1, 0, 0.5, 1, 7, 8)));
  copy->setX(20);
  EXPECT_EQ(copy->matrix(), QTransform(1, 0, 0.5, 1, 20, 8)) << "a slanted one moves like any other";
}

TEST(Matrix, WhatLiesBehindTheEyeIsNotPainted) {
  const auto page = make<Container>();
  page->setClipContent(false);
  auto* square = page->add(make<Shape>());
  square->drawing().fillRect({0, 0, 100, 100}, 0xFF0000);
  // At -400 the square is still 100 in front of the eye, at -600 it is 100 behind it.
  for (const auto& [depth, alpha] : {std::pair(-400.0, 255), std::pair(-600.0, 0)}) {
    square->setProjection(*Matrix().translate(0, 0, depth).projection(center));
    EXPECT_EQ(renderToImage(*page, {100, 100}).pixelColor(50, 50).alpha(), alpha) << depth;
  }
}

TEST(Matrix, AHoleStaysOneInPerspective) {
  const auto page = make<Container>();
  page->setClipContent(false);
  auto* frame = page->add(make<Shape>());
  frame->drawing().beginFill(0xFF0000);
  frame->drawing().rect(0, 0, 100, 100);
  frame->drawing().rect(20, 20, 60, 60);
  frame->setProjection(*turned(20, Matrix::Axis::Y).projection(center));
  const QImage picture = renderToImage(*page, {100, 100});
  // Turned by 20 degrees, the outer edge comes to about 4.6 and the edge of the hole to about
  // 22.4, so 10 lies on the frame between them.
  EXPECT_EQ(picture.pixelColor(10, 50), Qt::red);
  EXPECT_EQ(picture.pixelColor(50, 50).alpha(), 0);
}

}  // namespace
}  // namespace sarvik
