/*
 * Checks how a web page embedded in a dashboard follows its component: where it lies, when it is
 * shown, and whether it is in front of the program or behind it. The fixture puts a FakePage in
 * place of the page bridge, shows a document with a frame, reports the frame as loaded and then
 * reads back the style that the program gave it. Changes reach the page with a delay, so a wait
 * comes before most readings. The last test covers the rewriting of movie markup by itself.
 */
#include "controls/frames/dockable_iframe.h"
#include "controls/frames/dockable_iframe_action_dlg.h"
#include "controls/pages/app_iframe_mask.h"
#include "controls/pages/object_and_embed_tag_rewriter.h"
#include "dashboards/docking/docking_test.h"
#include "dashboards/frames/fake_page.h"
#include "docking/selection/selection_manager.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

class HostedPage : public DockingTest {
 protected:
  // The bridge is shared by the whole program, so the former one has to be put back for the tests
  // that follow.
  ~HostedPage() override { PageBridge::replace(before_); }

  void showFrame(const QString& attributes) {
    show(document(
        u"<mx:Canvas id='root'><components:IFrame id='f' x='100' y='50' width='400' height='200' %1/>"
        "</mx:Canvas>"_qs.arg(attributes)));
  }
  void load(int frame = 0) {
    page.finishLoading(frame);
    wait(100);
  }
  // Keeps the first two words of look(), the visibility and the z-index: 10 is in front of the
  // program, -1 behind it.
  QString layer(int frame = 0) {
    wait(100);
    return page(u"look(%1)"_qs.arg(frame)).section(u' ', 0, 1);
  }
  void showDocked() {
    show(document(box(u'H', R"(<dockable:DockablePanel id="west" width="100%" height="100%">
      <dockable:DockableTabNavigator><components:SarvikComponentContainer id="A" label="A">
      <components:DockableIFrame id="f" source="http://a.example/" overlayMode="true"/>
      </components:SarvikComponentContainer></dockable:DockableTabNavigator></dockable:DockablePanel>)" +
                                panel("east", "B"))));
    load();
  }

  const Ref<FakePage> bridge_ = make<FakePage>();
  // Must be declared after bridge_, because members are initialized in the order of their
  // declaration and this one installs that bridge.
  const Ref<PageBridge> before_ = PageBridge::replace(bridge_);
  FakePage& page = *bridge_;
};

TEST_F(HostedPage, AppearsAtTheFramesPlaceOnceItIsLoadedAndGoesWithIt) {
  showFrame("source='http://a.example/x'");
  EXPECT_EQ(page("frame().src"), "http://a.example/x");
  // Until the page has loaded it is hidden and has no size, though its position is already set:
  // 100 plus the application's offset of 8.
  EXPECT_EQ(page("look()"), "hidden -1 108px 50px 0 0");
  load();
  EXPECT_EQ(page("look()"), "visible -1 108px 50px 400px 200px");
  EXPECT_EQ(page("focused"), "focusHelper");

  // Setting the same address again does not load the page a second time; forceReload does, and
  // hides it until it is ready.
  find("f").set("source"_n, "http://a.example/x");
  wait(100);
  EXPECT_EQ(page("loads"), "1");
  find("f").set("forceReload"_n, "now");
  EXPECT_EQ(layer(), "hidden -1");
  EXPECT_EQ(page("loads"), "2");

  page.run("document.documentElement.clientWidth = 640");
  // There is no load() here: a PDF is shown without waiting for onload, whatever the case of its
  // extension. At half the width the frame's numbers are halved but the offset is not, so left is
  // 100 / 2 + 8 = 58.
  find("f").set("source"_n, "http://a.example/plan.PdF");
  wait(100);
  EXPECT_EQ(page("look()"), "visible -1 58px 25px 200px 100px");
  find("f").setVisible(false);
  EXPECT_EQ(layer(), "hidden -1");

  // The new document replaces the old one together with its page, leaving the body's first child
  // and one new block.
  showFrame("source='http://b.example/'");
  EXPECT_EQ(page("document.body.childNodes.length + frame().src"), "2http://b.example/");
}

TEST_F(HostedPage, IsDeletedHalfASecondAfterLeavingTheDisplay) {
  showFrame("source='http://a.example/'");
  const Ref<Component> framed = &find("f");
  // After 400 ms away the page is kept, and the later wait of 1000 shows that its deletion was
  // called off. After 600 ms it is gone, and neither the return nor forceReload brings it back.
  for (const auto& [absence, blocks] : {std::pair{400, "2"}, std::pair{600, "1"}}) {
    find<Container>("root").removeChild(framed);
    wait(absence);
    find<Container>("root").addChild(framed);
    framed->set("forceReload"_n, true);
    wait(1000);
    EXPECT_EQ(page("document.body.childNodes.length"), blocks);
  }
}

TEST_F(HostedPage, ShowsMarkupInItsColourAndKeepsItWhenScrollingChanges) {
  showFrame(
      "type='local' backgroundColor='255' source='http://a.example/' "
      "html='&lt;OBJECT&gt;&lt;embed/&gt;&lt;/OBJECT&gt;'");
  load();
  EXPECT_TRUE(page("frame().contentDocument.markup").contains("transparent"));
  EXPECT_EQ(page("frame().contentDocument.body.style.backgroundColor"), "#0000FF");
  // No load() follows, so the frame being visible shows that a change of scrolling did not start
  // the page afresh.
  find("f").set("allowScrolling"_n, false);
  EXPECT_EQ(layer() + page("frame().scrolling"), "visible -1no");
  // The rewriter throws on this unclosed tag, yet the page still receives the markup as it was
  // written.
  find("f").set("html"_n, "<object>");
  wait(100);
  EXPECT_EQ(page("frame().contentDocument.markup"), "<object>");
  EXPECT_THROW(find("f").set("type"_n, "far"), Error);
  // The source given at the start was kept while the local markup was shown, and is loaded now.
  find("f").set("type"_n, "remote");
  wait(100);
  EXPECT_EQ(page("frame().src"), "http://a.example/");
}

TEST_F(HostedPage, ComesInFrontUnderThePointer) {
  showFrame("source='http://a.example/'");
  load();
  mouse(PointerInput::Action::Move, {200, 100});
  EXPECT_EQ(layer(), "visible 10");
  // The pointer leaves at a point that is still over the frame, so the page stays in front until a
  // move outside, at x 600.
  mouse(PointerInput::Action::Leave, {200, 100});
  EXPECT_EQ(layer(), "visible 10");
  mouse(PointerInput::Action::Move, {600, 100});
  EXPECT_EQ(layer(), "visible -1");
}

TEST_F(HostedPage, FollowsStacksButNotAccordions) {
  show(document(R"(<components:KvViewStack id="outer" width="600" height="400"><mx:Canvas>
    <components:KvAccordion id="inner" width="500" height="300">
      <mx:Canvas><components:IFrame source="http://a.example/"/></mx:Canvas><mx:Canvas/>
    </components:KvAccordion></mx:Canvas><mx:Canvas/></components:KvViewStack>)"));
  load();
  // The accordion turns to its other child and the page stays visible, while the same change in
  // the outer stack hides it.
  find("inner").set("selectedIndex"_n, 1);
  EXPECT_EQ(layer(), "visible -1");
  find("outer").set("selectedIndex"_n, 1);
  EXPECT_EQ(layer(), "hidden -1");
  find("outer").set("selectedIndex"_n, 0);
  EXPECT_EQ(layer(), "visible -1");
}

TEST_F(HostedPage, WithAnAppletStaysInFrontAndGivesWayToADialog) {
  showFrame("source='http://a.example/'");
  // appendChild returns the child, so the type is set on the embed. It is in the frame before
  // load() reports the page as ready.
  page.run("frame().contentDocument.body.appendChild(element('embed')).type = 'application/x-java-applet'");
  load();
  EXPECT_EQ(layer(), "visible 10");
  const auto dialog = make<Canvas>();
  PopUps::add(dialog, nullptr, true);
  EXPECT_EQ(layer(), "hidden 10");
  PopUps::remove(dialog);
  // The page returns some time after the dialog has gone: still hidden after 100 ms, visible after
  // 500.
  EXPECT_EQ(layer(), "hidden 10");
  wait(300);
  EXPECT_EQ(layer(), "visible 10");
}

TEST_F(HostedPage, IsCutAlongTheAxisThatLosesLess) {
  showFrame("source='http://a.example/'");
  load();
  // The frame covers x 100 to 500 and y 50 to 250. The first area overlaps it by 80 by 20: cutting
  // the top loses 20 * 400 = 8000 pixels, the left 80 * 200 = 16000, so the top goes. In the third
  // both cuts lose 20000 and the height is cut. An overlap one pixel wide is ignored. In the last
  // the better cut would lose 28000 of 80000, and the page is hidden instead.
  const std::pair<QRect, const char*> cases[] = {{{0, 0, 180, 70}, "visible -1 108px 70px 400px 180px"},
                                                 {{0, 0, 150, 100}, "visible -1 158px 50px 350px 200px"},
                                                 {{400, 200, 500, 500}, "visible -1 108px 50px 400px 150px"},
                                                 {{499, 0, 500, 500}, "visible -1 108px 50px 400px 200px"},
                                                 {{0, 0, 240, 120}, "hidden -1 108px 50px 400px 200px"}};
  for (const auto& [area, look] : cases) {
    const auto popUp = make<Component>();
    popUp->move(area.x(), area.y());
    popUp->setActualSize(area.width(), area.height());
    OverlayData overlay;
    overlay.setTarget(find("f"));
    overlay.addOverlay(*popUp);
    find<IFrame>("f").setAppletOverlayData(overlay);
    wait(400);
    EXPECT_EQ(page("look()"), look);
  }
}

TEST_F(HostedPage, IsSeenThroughAHoleInTheMask) {
  show(document(R"(<mx:Canvas id="root" width="600" height="400" backgroundColor="#00FF00">
    <mx:Canvas id="content" width="600" height="400" backgroundColor="#FF0000">
    <components:IFrame id="f" x="100" width="100" height="100" source="http://a.example/"/></mx:Canvas></mx:Canvas>)"));
  const auto mask = make<AppIFrameMask>();
  mask->setWidth(600);
  mask->setHeight(400);
  mask->setTarget(&find("content"));
  find<Container>("root").addChild(mask);
  load();
  // The content is cut away where the frame lies, from x 100 to 200, so the root's green shows at
  // 150 and the content's red remains at 250.
  EXPECT_EQ(picture().pixelColor(150, 50), QColor(Qt::green));
  EXPECT_EQ(picture().pixelColor(250, 50), QColor(Qt::red));
  find("f").setVisible(false);
  wait(100);
  EXPECT_FALSE(find("content").mask());
  EXPECT_EQ(picture().pixelColor(150, 50), QColor(Qt::red));
  find<Container>("root").removeChild(mask);
}

TEST_F(HostedPage, GivesWayToOtherPanels) {
  showDocked();
  EXPECT_EQ(layer(), "visible 10");
  SelectionManager::instance().setSelectionArea(&stage());
  EXPECT_EQ(layer(), "visible -1");
  SelectionManager::instance().setSelectionArea(nullptr);
  const Ref<ClosablePanel> other = &panelOf("B");
  useTool(*other, &ClosablePanel::maxButton);
  // The position in the layers is left open here, since a hidden page covers nothing.
  EXPECT_EQ(layer().left(6), "hidden");
}

TEST_F(HostedPage, ATitleThatIsAnAddressIsAskedAbout) {
  showDocked();
  // Answers the dialog if one appears, by tapping a choice and then a button, and returns the
  // title and source that result.
  const auto answer = [&](const QString& title, int choice, const char* button) {
    panelOf("A").changeTitle(title, true);
    wait(100);
    const Ref<Panel> dialog = dynamic_cast<DockableIFrameActionDlg*>(PopUps::topmostModal());
    if (dialog) {
      tap(centerOf(*dialog->getChildAt(choice)));
      tap(centerOf(*dialog->controlBar()->getChildByName(button)));
    }
    EXPECT_FALSE(PopUps::topmostModal());
    return read("A.label").toText() + ' ' + read("f.source").toText();
  };
  // An https title is taken without a question; a dialog with choice 0 would have changed the
  // source. For http, choice 0 changes the source, 1 the title and 2 both, while closing changes
  // neither.
  EXPECT_EQ(answer("https://b/", 0, "applyButton"), "https://b/ http://a.example/");
  EXPECT_EQ(answer("http://c/", 2, "closeBtn"), "https://b/ http://a.example/");
  EXPECT_EQ(answer("http://d/", 0, "applyButton"), "https://b/ http://d/");
  EXPECT_EQ(answer("http://e/", 1, "applyButton"), "http://e/ http://d/");
  EXPECT_EQ(answer("http://f/", 2, "applyButton"), "http://f/ http://f/");
}

TEST(MovieRewriter, MakesMoviesTransparentAndLeavesTheRest) {
  const ObjectAndEmbedTagRewriter rewriter;
  // Comments are dropped, quotes made uniform and empty elements closed, but text outside an
  // object stays as it is, even an unclosed br. Lower case can make İ longer, so positions found
  // in a lowered copy would not fit the original.
  const std::pair<const char*, const char*> cases[] = {
      {"İİ<object a='&quot;'><!--x-->1&lt;2</object>\n<br>", "İİ<object a=\"&quot;\">1&lt;2</object>\n<br>"},
      {"<object type='application/x-shockwave-flash'><param name='WMODE' value='window'/></object>",
       R"(<object type="application/x-shockwave-flash"><param name="WMODE" value="transparent"></param></object>)"},
      {"<object></object>,<object><embed/></object>",
       R"(<object></object>,<object><param name="wmode" value="transparent"></param><embed wmode="transparent"></embed></object>)"}};
  for (const auto& [markup, rewritten] : cases) EXPECT_EQ(rewriter.rewrite(markup), rewritten);
  // Besides tags that do not match, the rewriter refuses an entity that XML does not define, a
  // second embed and a nested object.
  for (const char* bad : {"<object>", "<object><param></object>", "<object>&nbsp;</object>",
                          "<object><embed/><embed/></object>", "<object><object></object></object>"})
    EXPECT_THROW(rewriter.rewrite(bad), Error) << bad;
}

}  // namespace
}  // namespace sarvik
