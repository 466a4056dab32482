/*
 * These tests cover what widgets share, namely position, skins and links, and how a canvas pane
 * scales and sorts its content. Most change a property, run a frame and then compare pixels, sizes
 * or matrices, because skins and panes settle during a frame. The link test also registers a
 * context and listens at the shared event dispatcher.
 */
#include "dashboard/documents/asset_utils.h"
#include "error_log.h"
#include "kvml/kvml_events.h"
#include "kvml/stage_container.h"
#include "px/brushes/px_border_skin.h"
#include "px/panes/px_canvas_pane.h"
#include "px/px_events.h"
#include "px/px_test.h"

namespace sarvik {
namespace {

using WidgetTest = PxTest;

TEST_F(WidgetTest, FollowsItsPercentagesUntilItIsPlaced) {
  const auto widget = make<PxWidget>();
  widget->setPercentX(50);
  page->addChild(widget);
  EXPECT_EQ(widget->x(), 200);
  page->setWidth(300);
  EXPECT_EQ(widget->x(), 150);
  // An explicit position ends the percentage, so the page's return to 400 does not bring back 200.
  widget->setX(10);
  page->setWidth(400);
  EXPECT_EQ(widget->x(), 10);
}

TEST_F(WidgetTest, KeepsTheBorderOverTheBackground) {
  PxWidget* widget = place(make<PxWidget>(), {50, 50});
  widget->setBorder(PxBorderSkin::of("2 solid blue"));
  frame();
  for (const char* brush : {"yellow", "red"}) {
    widget->setBackground(PxBackgroundSkin::of(brush));
    frame();
  }
  // While backgrounds are disabled, a new skin is only remembered and the red one stays in view.
  // Enabling them puts the black one in its place.
  widget->setBackgroundEnabled(false);
  widget->setBackground(PxBackgroundSkin::of("black"));
  frame();
  EXPECT_EQ(widget->children().behind.size(), 2u);
  EXPECT_EQ(colorAt(*widget, 0, 9), Qt::blue);
  EXPECT_EQ(colorAt(*widget, 9, 9), Qt::red);
  widget->setBackgroundEnabled(true);
  frame();
  EXPECT_EQ(colorAt(*widget, 9, 9), Qt::black);

  const auto other = make<PxWidget>();
  // A skin added as a plain child under this name serves as the background as well: it was given
  // no size, yet it fills the widget.
  other->add(PxBackgroundSkin::of("red"))->setName(PxWidget::BACKGROUND_SKIN_NAME);
  EXPECT_EQ(paintedArea(*place(other, {30, 20})), QRect(0, 0, 30, 20));
}

class ShownGraphic : public Object, public IPxContext {
 public:
  const QString& host() const override { return host_; }
  QString currentOrd() const override { return "station:|slot:/Plant/AHU1"; }

 private:
  QString host_;
};

TEST_F(WidgetTest, ALinkAsksItsStageForAnotherGraphic) {
  StageContainer* stage = place(make<StageContainer>(), {100, 100});
  const auto link = make<PxWidget>();
  link->setBackground(PxBackgroundSkin::of("red"));
  link->setClickOrd("slot:Fan");
  stage->addChild(place(link, {50, 50}));
  frame();
  QStringList asked;
  KvEventDispatcher::instance().addEventListener(
      "reloadPxContent"_n,
      Listener(link, [&](Event& event) { asked += static_cast<ReloadPxContentEvent&>(event).contentOrd(); }));
  // Only the second of the three taps asks for a graphic. The first has no context to resolve
  // "slot:Fan" against, and the last has no ord.
  tap(*link);
  PxContextManager::instance().registerContextForRuntime(make<ShownGraphic>(), stage->runtime());
  tap(*link);
  link->setClickOrd({});
  tap(*link);
  EXPECT_EQ(asked, QStringList{"station:|slot:/Plant/AHU1/Fan"});
}

TEST_F(WidgetTest, ACanvasPaneScalesItsView) {
  // In "fitRatio" the smaller of 400 / 800 and 300 / 400 counts, so the view becomes 400 by 200
  // and is centred at (300 - 200) / 2 = 50. "fitWidth" and "fitHeight" scale one direction and
  // leave the other as it is. A view larger than the pane starts at 0 instead of being centred at
  // a negative place.
  const struct {
    const char *mode, *halign, *valign;
    QSizeF view;
    QRectF shown;
  } cases[] = {{"fit", "center", "center", {800, 400}, {0, 0, 400, 300}},
               {"fitRatio", "center", "center", {800, 400}, {0, 50, 400, 200}},
               {"fitRatio", "right", "bottom", {800, 400}, {0, 100, 400, 200}},
               {"fitWidth", "center", "center", {800, 400}, {0, 0, 400, 400}},
               {"fitHeight", "right", "center", {200, 100}, {200, 0, 200, 300}},
               {"none", "fill", "fill", {200, 100}, {100, 100, 200, 100}},
               {"none", "center", "center", {800, 400}, {0, 0, 800, 400}}};
  PxCanvasPane* pane = place(make<PxCanvasPane>(), {400, 300});
  for (const auto& [mode, halign, valign, view, shown] : cases) {
    pane->set("scale"_n, mode);
    pane->setHalign(halign);
    pane->setValign(valign);
    pane->setViewSize(make<Rectangle>(QRectF({}, view)));
    frame();
    EXPECT_EQ(pane->content()->ownSize(), view) << mode;
    EXPECT_EQ(pane->content()->matrix().mapRect(QRectF({}, view)), shown) << mode;
  }
  pane->setScaleMode("fit");
  pane->setViewSize(nullptr);
  frame();
  EXPECT_EQ(pane->content()->ownSize(), QSizeF(400, 300)) << "a view without size is not scaled";
  EXPECT_TRUE(pane->content()->matrix().isIdentity());

  QStringList errors;
  const ErrorLog log(errors);
  pane->setScaleMode("huge");
  frame();
  EXPECT_TRUE(errors.join(u'\n').contains("Invalid argument for scaleMode: 'huge'"));
}

TEST_F(WidgetTest, ACanvasPaneShrinksWithItsParent) {
  auto* pane = page->add(make<PxCanvasPane>());
  pane->setPercentWidth(100);
  pane->setScaleMode("fitWidth");
  pane->setViewSize(make<Rectangle>(QRectF(0, 0, 800, 100)));
  // The second, narrower step matters: the scaled content must not hold the pane at its former
  // width. The scale goes from 0.5 to 0.25, while the height stays that of the view.
  for (double width : {400, 200}) {
    page->setWidth(width);
    frame();
    EXPECT_EQ(pane->ownSize(), QSizeF(width, 100));
    EXPECT_EQ(pane->content()->scaleX(), width / 800);
  }
}

TEST_F(WidgetTest, ACanvasPaneMovesWidgetsIntoItsHolder) {
  PxCanvasPane* pane = place(make<PxCanvasPane>(), {400, 300});
  auto* holder = pane->add(make<PxContentHolder>());
  const std::vector<Node*> widgets{pane->add(make<PxWidget>()), pane->add(make<PxWidget>())};
  // A plain component is no widget and so stays beside the holder.
  Node* plain = pane->add(make<Component>());
  frame();
  EXPECT_EQ(holder->getChildren(), widgets);
  EXPECT_EQ(pane->getChildren(), (std::vector<Node*>{holder, plain}));
}

}  // namespace
}  // namespace sarvik
