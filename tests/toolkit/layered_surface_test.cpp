/*
 * Puts a LayeredSurface on the test stage and checks that the newest root container alone sits in
 * the component layer, that taps reach it through the layers above, and that zooming keeps the
 * viewed spot. A second test runs the layout twice on a subclass and expects one document view.
 */
#include "toolkit/modelview/layered_surface.h"

#include "stage_test.h"
#include "toolkit/controls/buttons/button.h"

namespace sarvik {
namespace {

using Layer = LayeredSurface::Layer;

TEST_F(StageTest, ASurfaceShowsItsDashboardAtAnyScale) {
  auto surface = make<LayeredSurface>();
  surface->setWidth(200);
  surface->setHeight(100);
  surface->setWorldSize({180, 90});
  surface->setEditorMode(false);
  auto old = make<Container>(), root = make<Container>();
  Button* button = root->add(make<Button>());
  button->setWidth(180);
  button->setHeight(90);
  int clicks = 0;
  button->addEventListener("click"_n, Listener(button, [&](Event&) { ++clicks; }));
  surface->setRootContainer(old);
  surface->setRootContainer(root);
  show(surface);
  EXPECT_FALSE(old->parent());
  EXPECT_EQ(root->parent(), &surface->layer(Layer::Component));
  EXPECT_EQ(QSizeF(root->width(), root->height()), QSizeF(180, 90));
  EXPECT_EQ(surface->maxHorizontalScrollPosition(), 0);
  tap({90, 45});
  EXPECT_EQ(clicks, 1) << "the layers above let the finger pass";

  // (100, 50) is the middle of the 200x100 surface, so the zoom has to hold the point in the
  // middle of the view rather than the top left corner, within 3 units of the dashboard.
  surface->setScale(4);
  frame();
  const QPointF middle = surface->localToGlobal(surface->contentClip().center());
  const QPointF seen = root->globalToLocal(middle);
  EXPECT_NEAR(seen.x(), 100, 3);
  EXPECT_NEAR(seen.y(), 50, 3);
  surface->clearAll();
  EXPECT_FALSE(root->parent());
}

TEST(LayeredSurface, MakesTheViewOfAnEditorOnce) {
  class Editor : public LayeredSurface {
    Ref<Node> createDocumentView() override { return make<Shape>(); }
  };
  auto surface = make<Editor>();
  surface->updateLayout();
  surface->updateLayout();
  EXPECT_EQ(surface->layer(Layer::Document).numChildren(), 1);
}

}  // namespace
}  // namespace sarvik
