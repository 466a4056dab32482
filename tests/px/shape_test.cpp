/*
 * These tests build figures from geometry texts or point lists and check what they paint, where
 * they are hit and how they change with their parent. The fixture makes each figure by its class
 * name, so one table can run through several classes. The picture tests answer requests by hand
 * and compare the painted area with the place worked out for the picture. The expected numbers
 * depend on the page's size, which some tests change midway.
 */
#include "px/paints/razorud_bitmap_fill.h"
#include "px/paints/razorud_bitmap_stroke.h"
#include "px/px_test.h"
#include "px/shapes/points/kv_path.h"
#include "px/shapes/points/kv_quadratic_bezier.h"
#include "px/shapes/points/kv_round_rect.h"
#include "px/shapes/points/kv_shapes.h"

namespace sarvik {
namespace {

class ShapeTest : public PxTest {
 protected:
  ShapeTest() { page->setClipContent(false); }

  // The page alone keeps the figure alive once this returns, and the next call empties the page. A
  // reference from an earlier call must not be used after that. The type has to name a
  // `PxShapeBase` class, since the cast is unchecked.
  PxShapeBase& shape(const char* type, const QString& geom, const QString& fill = "red") {
    page->removeAllChildren();
    const Ref<Object> made = ClassInfo::find(type)->create();
    auto& shape = static_cast<PxShapeBase&>(*made);
    shape.setGeom(geom);
    shape.setFill(fill);
    page->addChild(&shape);
    frame();
    return shape;
  }
  // Starts without a geometry text, so that what `geomOf` reads later comes from the points. A
  // type that is no `IPointShape` ends in `std::bad_cast`.
  IPointShape& pointShape(const char* type, const QPolygonF& points) {
    auto& made = dynamic_cast<IPointShape&>(shape(type, ""));
    made.setPointList(SarvikShapeUtils::toPointList(points));
    return made;
  }
  static QString geomOf(IPointShape& shape) { return dynamic_cast<PxShapeBase&>(shape).geom(); }
};

TEST_F(ShapeTest, GeometryTexts) {
  // An empty rectangle means that nothing was painted. Spaces after the commas spoil a rectangle,
  // an unreadable number counts as 0, and the triple "9,9,9" is left out of the polygon. A line
  // has no area for the red fill to show.
  const struct {
    const char *type, *geom;
    QRect painted;
  } cases[] = {{"PxRect", "10,20,30,40", {10, 20, 30, 40}},
               {"PxRect", "10, 20, 30, 40", {}},
               {"PxEllipse", "x 20 30 40", {0, 20, 30, 40}},
               {"PxLine", "0,0,30,40", {}},
               {"PxPolygon", "10,10 50,10 9,9,9 50,30 10,30", {10, 10, 40, 20}},
               {"PxPath", "M10 10h40v20H10z", {10, 10, 40, 20}},
               {"PxShapeBase", "1,2,3,4", {}}};
  for (const auto& [type, geom, painted] : cases)
    EXPECT_EQ(paintedArea(shape(type, geom)), painted) << type << geom;
}

TEST_F(ShapeTest, FollowsItsPenAndPaintsUntilItIsCleared) {
  PxShapeBase& line = shape("PxLine", "0,10,100,10");
  line.setStroke("red");
  line.pen()->setWeight(2);
  line.pen()->setType(PxPen::PT_DASHED);
  frame();
  // A line of weight 2 at height 10 covers rows 9 and 10. Pixel 15 lies in a dash and pixel 17 in
  // a gap.
  EXPECT_EQ(colorAt(line, 15, 9), Qt::red);
  EXPECT_EQ(colorAt(line, 17, 9).alpha(), 0);
  // A text that is no stroke leaves the present one in place, so its colour can still be changed
  // below.
  line.setStroke("nonsense");
  line.pen()->setType(PxPen::PT_SOLID);
  line.lineStroke()->set("color"_n, "#0000ff");
  frame();
  EXPECT_EQ(colorAt(line, 17, 9), Qt::blue);
  line.clearAll();
  line.setStroke("red");
  frame();
  EXPECT_TRUE(paintedArea(line).isEmpty());
}

TEST_F(ShapeTest, APictureThatFailedIsTriedAgain) {
  const QString address = newAddress();
  PxShapeBase& rect = shape("PxRect", "100,100,30,20", QStringLiteral("image( url(%1) )").arg(address));
  auto& fill = dynamic_cast<RazorudBitmapFill&>(*rect.graphicsFill());
  EXPECT_TRUE(fill.waiting());
  http.last().answer("", 404);
  EXPECT_FALSE(fill.waiting());
  // After a 404 the same address has to be set again to send a new request. The 10 by 10 picture
  // is then centred: 100 + (30 - 10) / 2 = 110 and 100 + (20 - 10) / 2 = 105.
  fill.setUrl(address);
  answer(http.last(), {10, 10});
  EXPECT_EQ(paintedArea(rect), QRect(110, 105, 10, 10));
  fill.setTile("x");
  fill.setValign("bottom");
  frame();
  EXPECT_EQ(paintedArea(rect), QRect(100, 110, 30, 10));

  fill.setUrl(newAddress());
  http.last().answer("", 503);
  clock.advance(31'000);
  answer(http.last(), {30, 20});
  EXPECT_EQ(paintedArea(rect), QRect(100, 100, 30, 20)) << "by itself after a host's trouble";
}

TEST_F(ShapeTest, APictureFillFollowsItsOwnTransformAndThoseOfItsFigure) {
  const auto fill = make<RazorudBitmapFill>();
  fill->setLoadingLocation("http://mirror/?");
  // An empty location does not undo the one before, as the request's address shows.
  fill->setLoadingLocation("");
  const QString address = newAddress();
  fill->setSource(address);
  EXPECT_TRUE(http.last().request.address.startsWith("http://mirror/?"));
  answer(http.last(), {10, 10});
  const auto figure = make<GeometryItem>(GeometryItem::Kind::Rectangle);
  figure->setData("100 100 30 20");
  figure->setFill(fill);
  GeometryGroup* group = place(make<Surface>(), {400, 300})->addGroup();
  group->addItem(figure);
  const auto painted = [&] {
    frame();
    return paintedArea(*group);
  };
  // The registration point lies at 0.4 of the figure's width, 100 + 0.4 * 30 = 112. Mirrored
  // there, the picture's span from 110 to 120 becomes 104 to 114.
  fill->set("transform"_n, Record::of({{"scaleX", -1}, {"registrationX", 0.4}}));
  EXPECT_EQ(painted(), QRect(104, 105, 10, 10));
  fill->transform()->setY(3);
  EXPECT_EQ(painted(), QRect(104, 108, 10, 10));
  fill->setTransform({});
  figure->setLayoutMatrix(QTransform::fromTranslate(-100, -100));
  // The layout matrix brings the picture to 10, and mirroring by 100 - x turns 10 to 20 into 80 to
  // 90. The figure's own transform below replaces this context instead of joining it: 10 + 50 =
  // 60.
  figure->setTransformContext(QTransform(-1, 0, 0, 1, 100, 0));
  EXPECT_EQ(painted(), QRect(80, 5, 10, 10));
  figure->setTransform(Record::of({{"x", 50}}));
  EXPECT_EQ(painted(), QRect(60, 5, 10, 10));
  EXPECT_EQ(fill->lastRectangle()->toRect(), QRectF(100, 100, 30, 20));
  EXPECT_EQ(fill->lastContext(), group);
}

TEST_F(ShapeTest, PicturePaintsDrawAgainAsTheyLastDid) {
  QImage red(40, 40, QImage::Format_ARGB32_Premultiplied);
  red.fill(Qt::red);
  const auto fill = make<RazorudBitmapFill>(make<ImageData>(red));
  const auto stroke = make<RazorudBitmapStroke>();
  stroke->setWeight(4);
  const auto drawnAfter = [](const Function& again, int x, int y) {
    const auto surface = make<Shape>();
    again.invoke({surface});
    surface->drawing().rect(2, 2, 20, 20);
    return colorAt(*surface, x, y);
  };
  // Before the first `begin` or `apply` there is nothing to repeat, so the functions exist but
  // draw nothing.
  EXPECT_EQ(drawnAfter(*fill->restartFunction(), 10, 10).alpha(), 0);
  EXPECT_EQ(drawnAfter(*stroke->reApplyFunction(), 2, 10).alpha(), 0);

  Drawing first;
  fill->begin(first, {0, 0, 30, 30});
  // A function taken now keeps the rectangle of this call, even though the next `begin` moves the
  // fill to 200.
  const Ref<Function> restart = fill->restartFunction();
  fill->begin(first, {200, 0, 30, 30});
  EXPECT_EQ(drawnAfter(*restart, 10, 10), Qt::red);

  stroke->apply(first, {0, 0, 30, 30});
  const Ref<Function> plain = stroke->reApplyFunction();
  EXPECT_EQ(stroke->lastArgs()->toText(), "4,0,1,false,normal");
  stroke->setSource(fill->source());
  stroke->setCaps("none");
  stroke->apply(first, {0, 0, 30, 30});
  EXPECT_EQ((*stroke->lastArgs())[0].toText(), "4,0,1,false,normal,none,round,3");
  EXPECT_EQ(drawnAfter(*plain, 2, 10), Qt::black);
  EXPECT_EQ(drawnAfter(*stroke->reApplyFunction(), 2, 10), Qt::red);

  int announced = 0;
  stroke->addEventListener("propertyChange"_n, Listener(stroke, [&](Event&) { ++announced; }));
  // Each member is set to the value it already has. Two of the three announce that all the same;
  // the count does not tell which one stays silent.
  for (Name member : {"weight"_n, "tile"_n, "forceCenterAlign"_n}) stroke->set(member, stroke->get(member));
  EXPECT_EQ(announced, 2);
}

TEST_F(ShapeTest, IsHitOnItsFigureWhateverItsPaints) {
  // No fill is given, yet the inside counts. The point 70,30 is far from both drawn sides of the
  // polyline but within the triangle they span. For the diagonal line, 52,50 is about 1.4 away and
  // hits, while 56,50 is about 4.2 away and misses.
  const struct {
    const char *type, *geom;
    QPointF at;
    bool hit;
  } cases[] = {{"PxEllipse", "0,0,100,100", {50, 50}, true},
               {"PxEllipse", "0,0,100,100", {5, 5}, false},
               {"PxLine", "0,0,100,100", {52, 50}, true},
               {"PxLine", "0,0,100,100", {56, 50}, false},
               {"PxPolyline", "0,0 100,0 100,100", {70, 30}, true}};
  for (const auto& [type, geom, at, hit] : cases)
    EXPECT_EQ(shape(type, geom, "").geomHitTestPoint(at, false), hit) << type;
  // With a flat page, a level line must still be hit from 3 above it, but not from 4 below.
  page->setHeight(0);
  EXPECT_TRUE(shape("PxLine", "0,0,100,0").geomHitTestPoint({50, -3}, false));
  EXPECT_FALSE(shape("PxLine", "0,0,100,0").geomHitTestPoint({50, 4}, false));
}

TEST_F(ShapeTest, PointsFollowTheParent) {
  // Points stretch by the parent's size over their own extent. An extent of zero cannot be scaled,
  // so the polyline stays at x = 5. The Bezier is measured by its curve, not its control points:
  // controls at -40 and 40 bend it only to -20 and 20, so a height of 80 doubles it.
  const struct {
    const char* type;
    QPolygonF points;
    QSizeF size;
    const char* geom;
  } cases[] = {{"KvRectangle", {{0, 0}, {120, 40}}, {200, 50}, "0 0 200 50"},
               {"KvRoundRect", {{0, 0}, {80, 20}}, {0, 30}, "0 0 0.01 30 5 5 5 5"},
               {"KvLine", {{0, 0}, {100, 0}}, {150, 20}, "0 0 150 0"},
               {"KvPolygon", {{0, 0}, {100, 0}, {100, 50}}, {200, 100}, "0,0 200,0 200,100"},
               {"KvPolyline", {{5, 0}, {5, 50}}, {20, 100}, "5,0 5,100"},
               {"KvQuadraticBezier",
                {{0, 0}, {50, -40}, {100, 0}, {50, 40}},
                {200, 80},
                "M0,0 Q100,-80 200,0 100,80 0,0"}};
  for (const auto& [type, points, size, geom] : cases) {
    IPointShape& made = pointShape(type, points);
    page->setActualSize(size.width(), size.height());
    EXPECT_EQ(geomOf(made), geom);
  }

  page->setActualSize(400, 300);
  auto& path = static_cast<KvPath&>(shape("KvPath", "M10,10 H100 V60 H10z"));
  // The path is measured from the origin to its far edges, 100 by 60. The factors are 400 / 100 =
  // 4 and 300 / 60 = 5, which moves its corner from 10,10 to 40,50.
  EXPECT_EQ(paintedArea(path), QRect(40, 50, 360, 250));
  path.doAutoSize();
  EXPECT_EQ(path.ownSize(), QSizeF(100, 60));
}

TEST_F(ShapeTest, PointsAreInsertedAndRemoved) {
  const QPolygonF corner{{0, 0}, {100, 0}, {100, 100}};
  const QPolygonF curve = SarvikShapeUtils::insertMiddlePoints(corner);
  // A click is moved onto the nearest side, and the first side wins a tie, as at 95,5. The
  // polyline counts its closing side too, hence index 3. A Bezier gains an anchor and a control
  // halfway to the next anchor: (30 + 100) / 2 = 65.
  const struct {
    const char* type;
    QPolygonF points;
    QPointF click;
    qsizetype index;
    QPolygonF inserted;
  } cases[] = {{"KvPolygon", corner, {95, 5}, 1, {{95, 0}}},
               {"KvPolygon", corner, {105, -5}, 0, {}},
               {"KvPolyline", corner, {48, 52}, 3, {{50, 50}}},
               {"KvRectangle", corner, {50, 0}, 0, {}},
               {"KvQuadraticBezier", curve, {30, 5}, 2, {{30, 0}, {65, 0}}},
               {"KvQuadraticBezier", curve, {30, -20}, 0, {}}};
  for (const auto& [type, points, click, index, inserted] : cases) {
    IPointShape& made = pointShape(type, points);
    EXPECT_EQ(made.insertPoint(click), !inserted.isEmpty()) << type;
    const QPolygonF now = SarvikShapeUtils::pointsOf(made.pointList());
    EXPECT_EQ(QPolygonF(now.mid(index, now.size() - points.size())), inserted) << type;
  }

  // Removing two of three corners would leave a single point, so the list comes back unchanged.
  EXPECT_EQ(make<KvPolygon>()->removePoints(corner, {0, 1}), corner);
  EXPECT_EQ(make<KvPolygon>()->removePoints(corner, {1}), QPolygonF() << corner[0] << corner[2]);
  // The new control keeps the curve running through the removed anchor: twice 100,0 less the
  // middle of its neighbours, 50,50, gives 150,-50.
  EXPECT_EQ(make<KvQuadraticBezier>()->removePoints(curve, {2}),
            QPolygonF({{0, 0}, {150, -50}, {100, 100}, {50, 50}}));
  EXPECT_EQ(make<KvQuadraticBezier>()->removePoints(curve, {0}),
            QPolygonF({{100, 0}, {100, 50}, {100, 100}, {-100, -50}}));
}

TEST(KvRoundRect, CornerRadii) {
  const auto shape = make<KvRoundRect>();
  // The order matters, as one shape is used throughout: the empty text keeps the radii set before
  // it. Only one or four numbers are taken as such; of "1,2" just the first counts, for all
  // corners.
  for (const auto& [text, read, bottomLeft] :
       {std::tuple("1,2,3,4", "1,2,3,4", 3), {"", "1,2,3,4", 3}, {"7", "7", 7}, {"1,2", "1", 1}}) {
    shape->setCornerRadius(text);
    EXPECT_EQ(shape->cornerRadius(), read);
    EXPECT_EQ(shape->blCornerRadius(), bottomLeft);
  }
}

}  // namespace
}  // namespace sarvik
