/*
 * Checks where a transform proxy puts its target and what it does to the target's colours. The
 * fixture lays a 100 by 50 target at (100,100) on a 400 by 300 page. A test changes the proxy,
 * lets frame() apply the change, and asks seen() where points of the target have landed. Moves and
 * reset3D are checked without a frame in between.
 */
#include "dashboard/transform/transform_proxy.h"

#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class TransformProxyTest : public StageTest {
 protected:
  TransformProxyTest() {
    page->setWidth(400);
    page->setHeight(300);
    target->move(100, 100);
    target->setWidth(100);
    target->setHeight(50);
    note(proxy, notes, {"rotate3D", "raw3DChanged"});
  }
  // Maps a point of the target's own coordinates into the page. Rounding to whole pixels absorbs
  // the small errors of the trigonometry, so results can be compared exactly.
  QPoint seen(QPointF own) const { return target->matrix().map(own).toPoint(); }

  // Must stay ahead of target, whose initializer already adds to this page.
  Container* page = show(make<Container>());
  Component* target = page->add(make<Component>());
  Ref<TransformProxy> proxy = make<TransformProxy>();
  QStringList notes;
};

TEST_F(TransformProxyTest, TurnsAboutTheCentreOnceAFrameAndFollowsMoves) {
  // Without a target the rotation is not kept, so it still reads 0.
  proxy->setRotationZ(10);
  EXPECT_EQ(proxy->rotationZ(), 0);
  proxy->setTarget(target);
  proxy->setRotationZ(90);
  frame();
  EXPECT_EQ(notes, QStringList{"rotate3D"});
  // The corner lies (-50,-25) from the centre (150,125). A quarter turn makes that (25,-50), which
  // gives (175,75).
  EXPECT_EQ(seen({0, 0}), QPoint(175, 75));
  EXPECT_EQ(proxy->centerPoint(), "150,125");

  target->move(target->x() + 15, target->y() - 5);
  EXPECT_EQ(seen({50, 25}), QPoint(165, 120));
  target->setWidth(140);
  frame();
  EXPECT_EQ(seen({70, 25}), QPoint(185, 120));
  proxy->setFlipH(true);
  frame();
  EXPECT_EQ(seen({70, 25}), QPoint(185, 120));
  // The flip comes before the turn: (-70,-25) is mirrored to (70,-25), then turned to (25,70) from
  // the centre (185,120).
  EXPECT_EQ(seen({0, 0}), QPoint(210, 190));

  proxy->reset3D();
  EXPECT_EQ(seen({140, 50}), QPoint(255, 145));
  EXPECT_EQ(notes.last(), "raw3DChanged");
  EXPECT_FALSE(proxy->flipH());
}

TEST_F(TransformProxyTest, WaitsForTheSizeOfATargetThatIsLaidOut) {
  target->setPercentWidth(50);
  proxy->setTarget(target);
  // The width is still 100 here. Half the page makes it 200 in the next frame, so the centre must
  // be 100 + 200 / 2 and not 150.
  proxy->setScaleX(2);
  frame();
  EXPECT_EQ(proxy->centerPoint(), "200,125");
}

TEST_F(TransformProxyTest, FindsThePlaceOfATargetThatWasStoredWithAnotherSize) {
  target->setPercentWidth(50);
  proxy->setTarget(target);
  proxy->setRotationX(20);
  proxy->setRotationZ(30);
  frame();
  EXPECT_EQ(proxy->centerPoint(), "200,125");
  const auto opened = make<TransformProxy>();
  for (Name member : {"rotationX"_n, "rotationZ"_n, "centerPoint"_n, "last3Dx"_n, "last3Dy"_n})
    opened->set(member, proxy->get(member));
  // The first proxy lets go before the page grows, so only the second one places the target. The
  // width becomes 300 and the centre 100 + 150 = 250, although 200 was stored.
  proxy->setTarget(nullptr);
  page->setWidth(600);
  frame();
  opened->setTarget(target);
  frame();
  EXPECT_EQ(seen({150, 25}), QPoint(250, 125));
}

TEST_F(TransformProxyTest, TheContentOfItsTargetIsScaledAndNotTheTarget) {
  proxy->setTarget(target);
  proxy->setRotationZ(90);
  frame();
  const QPoint corner = seen({100, 50});
  target->setScaleX(0.5);
  frame();
  EXPECT_EQ(seen({200, 50}), corner);
}

TEST_F(TransformProxyTest, ShrinksItsTargetToNothing) {
  proxy->setTarget(target);
  for (const auto& [scale, width] : {std::pair(0.0, 0), std::pair(2.0, 200)}) {
    proxy->setScaleX(scale);
    frame();
    EXPECT_EQ(seen({100, 0}).x() - seen({0, 0}).x(), width);
  }
}

TEST_F(TransformProxyTest, PullsCornersOntoPointsAndIgnoresDegenerateOnes) {
  proxy->setTarget(target);
  proxy->updateRaw3DfromPoints({10, 20}, {200, 0}, {30, 90}, {180, 150}, {100, 50});
  frame();
  // Once corners are given, a rotation no longer moves them, and neither do four coinciding
  // points.
  proxy->setRotationZ(30);
  frame();
  proxy->updateRaw3DfromPoints({0, 0}, {0, 0}, {0, 0}, {0, 0}, {100, 50});
  frame();
  EXPECT_EQ(QPolygon({seen({0, 0}), seen({100, 0}), seen({0, 50}), seen({100, 50})}),
            QPolygon({{10, 20}, {200, 0}, {30, 90}, {180, 150}}));
}

TEST_F(TransformProxyTest, BuildsItsColoursAnewEachTime) {
  proxy->setBrightness(50);
  proxy->setTarget(target);
  frame();
  EXPECT_NE(proxy->colorMatrixFilter()->values(), ColorMatrix().values());
  // Going back to 0 must give the values of an untouched matrix. Adjusting the previous matrix
  // instead would leave the 50 in it.
  proxy->setBrightness(0);
  frame();
  for (size_t i = 0; i < 20; ++i)
    EXPECT_NEAR(proxy->colorMatrixFilter()->values()[i], ColorMatrix().values()[i], 1e-9);
}

}  // namespace
}  // namespace sarvik
