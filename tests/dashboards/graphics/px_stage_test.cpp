/*
 * Opens Px graphics and checks what a user sees of them: bound values, links, history, load
 * failures and damaged markup. The usual path sets host values or files first and opens a graphic,
 * then lets wait, frame or poll carry loading and polling forward before textOf, colorAt or
 * renderError is read. Widgets are found by the name attribute of their markup. Two tests leave
 * this path: one counts registered elements, the other puts its own loader in place to choose the
 * order of the answers.
 */
#include "connectors/messages.h"
#include "dashboards/graphics/graphic_test.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "px/animator/kv_frame_animator.h"
#include "px/reader/px_marshalling_metadata.h"
#include "px/stage/px_include.h"

namespace sarvik {

namespace {

using PxStage = GraphicTest;

TEST_F(PxStage, TheSampleFollowsItsPointsAndItsLinks) {
  QStringList unknown;
  const auto ear = make<Object>();
  // Both notices end in one list, so the single check further down covers the first graphic, the
  // linked one and the way back.
  for (Name notice : {"unknownMarkup"_n, "unknownPxAttribute"_n})
    KvEventDispatcher::instance().addEventListener(
        notice, Listener(ear, [&](Event& event) { unknown += event.type().text(); }));
  host.setValue("/AHU1/SupplyTemp", "17.5");
  host.setValue("/AHU1/CoolingValve", "80");
  host.setValue("/AHU1/FanSpeed", "64");
  open("file:!kvml/graphics.kvml");
  wait(1000);
  EXPECT_EQ(textOf("SupplyTemp"), "17.5 °C");
  EXPECT_EQ(textOf("cooling", "fill"_n), "#6aaae8");
  EXPECT_EQ(textOf("speed", "value"_n), "64");
  // Only a change of frame is checked, not which frame comes, as that depends on how long loading
  // took.
  const int frame = widget<KvFrameAnimator>("fan").currentFrame();
  wait(100);
  EXPECT_NE(widget<KvFrameAnimator>("fan").currentFrame(), frame);

  // A new host value reaches the widgets with the next poll, so both values are set before it and
  // read after it.
  host.setValue("/AHU1/SupplyFan", "Off");
  host.setValue("/AHU1/CoolingValve", "0");
  poll();
  EXPECT_EQ(textOf("fan", "active"_n), "false");
  EXPECT_EQ(textOf("cooling", "fill"_n), "#eef1f4");

  tap(centerOf(widget("toChillers")));
  wait(2000);
  EXPECT_EQ(include().ord(), "station:|slot:/Chillers");
  EXPECT_EQ(search(widget("chiller2"), "title")->get("text"_n).toText(), "Chiller 2");
  tap(centerOf(widget("toAirHandler")));
  wait(1000);
  EXPECT_EQ(textOf("SupplyTemp"), "17.5 °C");
  EXPECT_EQ(unknown, QStringList());

  // What was saved must open again with its binding alive, not merely with its layout.
  show(save());
  wait(1000);
  EXPECT_EQ(textOf("SupplyTemp"), "17.5 °C");
}

TEST_F(PxStage, KnowsAllElements) {
  // The count is exact: registering or removing a px element has to change this number too.
  EXPECT_EQ(PxMarshallingMetadata::registry().getMetadataFromNamespacePrefix("px").entries().size(), 33u);
}

TEST_F(PxStage, GoesBackAStepAFrameAndThenEndsItsPolls) {
  for (const char* name : {"a", "b", "c"})
    serve(name, QStringLiteral("<Label name='page' text='%1'><ValueBinding ord='slot:/AHU1/Mode'/></Label>")
                    .arg(name));
  showOrd("file:^px/a");
  for (const char* ord : {"file:^px/b", "file:^px/c"}) {
    include().setOrd(ord);
    wait(500);
  }
  // Two requests within one frame count as one step back, so c gives way to b and not to a.
  include().setLoadPreviousOrd(true);
  include().setLoadPreviousOrd(true);
  wait(500);
  EXPECT_EQ(textOf("page"), "b");
  EXPECT_EQ(include().ord(), "file:^px/b");
  // A forced reload of the same ord adds an entry of its own, which is why b stands twice in the
  // history.
  include().setForceReload(true);
  wait(500);
  EXPECT_EQ(graphic().pxContext().history().join(' '), "file:^px/a file:^px/b file:^px/b");
  for (int step = 0; step < 2; ++step) {
    include().setLoadPreviousOrd(true);
    wait(500);
  }
  EXPECT_EQ(graphic().numChildren(), 0);
  // The counter is cleared just before the poll, so that zero proves the bindings of the removed
  // page no longer ask, whatever they asked before.
  host.resetCounts();
  poll();
  EXPECT_EQ(host.methods("getValue"), 0);
}

TEST_F(PxStage, DropsALateAnswer) {
  // Keeps each completion instead of calling it, so the test can answer two requests in the
  // reverse order.
  struct Slow : IPxContentLoader {
    void loadPxContent(const IPxContext&, const QString&, Completion done) override {
      waiting.push_back(done);
    }
    std::vector<Completion> waiting;
  };
  showGraphic("<Label/>");
  const auto loader = make<Slow>();
  graphic().setContentLoader(loader);
  for (const char* ord : {"file:^first", "file:^second"}) {
    include().setOrd(ord);
    // A frame after each ord makes it a request of its own; the test needs two of them waiting.
    frame();
  }
  // An assertion that stops the test, because the indexes 0 and 1 are used below.
  ASSERT_EQ(loader->waiting.size(), 2u);
  ASSERT_TRUE(graphic().indicator());
  EXPECT_TRUE(graphic().indicator()->active());
  // The newer request is answered first, and its first content element is empty: the label comes
  // from the second one. The older answer that follows must not replace it.
  loader->waiting[1](
      "<px version='1.0'><content/><content><Label name='page' text='second'/></content></px>");
  loader->waiting[0]("<px version='1.0'><content><Label name='page' text='first'/></content></px>");
  EXPECT_EQ(textOf("page"), "second");
}

TEST_F(PxStage, SaysWhyItShowsNothing) {
  // Only the version decides the first two cases: '1' is refused although '1.0' is accepted
  // elsewhere in these tests, and a missing version is reported as an empty one. An empty file
  // counts as not loaded.
  const std::pair<const char*, const char*> cases[] = {
      {"<px version='1'><content><Label/></content></px>", "Version '1' is not supported"},
      {"<px/>", "Version '' is not supported"},
      {"", "could not be loaded"}};
  for (const auto& [markup, reason] : cases) {
    host.setFile("px/bad.px", markup);
    showOrd("file:^px/bad.px");
    EXPECT_TRUE(graphic().renderError().contains(reason)) << qPrintable(graphic().renderError());
    EXPECT_FALSE(graphic().indicator());
  }
  // A graphic with nothing in it is no failure, unlike the empty file above.
  showGraphic("");
  EXPECT_EQ(graphic().renderError(), QString());

  // The outer graphic is stored as test.px, so test.px includes other.px, which includes test.px
  // again. The view part after the bar must not hide that circle.
  serve("other.px", "<PxInclude name='again' ord='file:^px/test.px|view:Graphic'/>");
  showGraphic("<PxInclude ord='file:^px/other.px'/>");
  EXPECT_TRUE(widget<PxInclude>("again").content()->renderError().contains("includes itself"));
}

TEST_F(PxStage, ShowsTheRestOfADamagedGraphic) {
  showGraphic(R"xml(<CanvasPane viewSize="400,300" background="linearGradient( stop(">
      <Polyline geom="1,1 5,5"/><Rect geom="a,b" fill="#zz" pen="x"/><Path geom="M 1 Q"/>
      <BorderPane margin="a b c d" border="top(("><Label name="content" font="pt" foreground="?"/></BorderPane>
      <Label name="rest" layout="0,100,90,30" text="Rest" sparkle="1">
        <ValueBinding ord="no ord" hyperlink="no ord"><INumericToSimple name="text" map="x"/></ValueBinding>
      </Label></CanvasPane>)xml");
  EXPECT_EQ(textOf("rest"), "Rest");
  EXPECT_EQ(traverseAllChildren<UnknownComponentRenderer>(&graphic()).size(), 1u);
  // The tap follows the hyperlink, whose ord cannot be resolved, and the reason appears in
  // renderError.
  tap(centerOf(widget("rest")));
  wait(1000);
  EXPECT_TRUE(graphic().renderError().contains("no ord"));
}

TEST_F(PxStage, LogsWhatIsDamagedAndNothingElse) {
  const Messages messages;
  // Sound values stand among the damaged ones to prove that they are not logged: a stroke of null,
  // a font with weight, size and name, a negative coordinate, the exponent in l2e1 and a gradient
  // stop without a comma.
  showGraphic(R"xml(<CanvasPane viewSize="400,300" background="linearGradient( stop(">
      <Rect geom="1,2,3" fill="#zz" stroke="null"/><Path geom="M 1 Q"/><Polygon geom="1,2 x,4" fill="red"/>
      <Label font="bold" foreground="?"/><Label font="bold 9pt Arial" foreground="#000"/>
      <Line geom="0,0,5.5,-5"/><Path geom="M1,1 l2e1,-3 z" fill="linearGradient( stop(0% red) )"/>
    </CanvasPane>)xml");
  QStringList told = Messages::log.filter("is damaged");
  // Keeps the text between the first and second quotation mark of each message, which is the
  // damaged value itself. The order of the messages is compared as well.
  for (QString& line : told) line = line.section(u'"', 1, 1);
  EXPECT_EQ(told.join(u'|').toStdString(), "linearGradient( stop(|1,2,3|#zz|M 1 Q|1,2 x,4|bold|?");
}

TEST_F(PxStage, ALinkInANestedGraphicStaysInIt) {
  serve("inner", "<Label name='link' layout='0,0,90,30'><ValueBinding hyperlink='file:^px/next'/></Label>");
  serve("next", "<CanvasPane name='next' viewSize='10,10'/>");
  showGraphic("<PxInclude layout='0,0,100,100' ord='http://" + host.address() +
              "/ord?station:|slot:/AHU1'/>");
  EXPECT_NE(textOf("SupplyTemp"), "-") << "with the user's login";
  showGraphic("<PxInclude layout='0,0,100,100' ord='file:^px/inner'/>");
  // Set on the outer include before the link is followed, so the page loaded later inside the
  // inner one must still receive it.
  include().setScaleToFit(true);
  tap(centerOf(widget("link")));
  wait(1000);
  EXPECT_EQ(textOf("next", "forceFitRatio"_n), "true");
  EXPECT_EQ(include().ord(), "file:^px/test.px");
}

TEST_F(PxStage, ConvertersMapNumbersAndStatusAndLetGoOfThem) {
  showGraphic(R"(<Label name="l" layout="0,0,200,50" text="none">
      <ValueBinding ord="station:|slot:/AHU1/FilterPressure">
        <INumericToSimple name="text" map="x -inf:10=low;10:20x=mid;400=top"/>
        <IStatusToSimple name="background"><B name="alarm" value="red"/></IStatusToSimple>
      </ValueBinding></Label>)");
  const uint32_t ground = colorAt({300, 5});
  const std::pair<const char*, const char*> cases[] = {
      {"-5", "low"}, {"15", "mid"}, {"900", "top"}, {"30", "none"}};
  // The order matters: 900 is in alarm and turns the background red, and 30 after it must take the
  // red away again. As 30 lies in none of the ranges, the label also returns to its own text,
  // none.
  for (const auto& [value, text] : cases) {
    host.setValue("/AHU1/FilterPressure", value);
    poll();
    EXPECT_EQ(textOf("l"), text);
    EXPECT_EQ(colorAt({5, 5}), QString(value) == "900" ? 0xFF0000u : ground) << value;
  }
}

}  // namespace

}  // namespace sarvik
