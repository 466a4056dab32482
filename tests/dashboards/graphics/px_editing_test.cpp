// What an include offers while its dashboard is edited.

#include "canvas/root/kv_absolute_layout_container_view.h"
#include "canvas/wrapper/component_container.h"
#include "dashboards/dialogs/dialog_test.h"
#include "dashboards/graphics/graphic_test.h"
#include "dashboards/stage/small_editor.h"
#include "dialogs/ords/ord_browser.h"
#include "environment/users/user_manager.h"
#include "px/panes/nesting/px_tabbed_pane.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {
namespace {

// Reaches the include's commands through its overlay, as a user would, and compares widgets before
// and after they are converted.
struct PxEditing : GraphicTest, WithSmallEditor {
  // Looks only through the content of each node. A button with another label does not end the
  // search.
  static Button* buttonIn(Node& node, const QString& label) {
    if (auto* button = dynamic_cast<Button*>(&node); button && button->label() == label) return button;
    for (const Ref<Node>& child : node.children().content)
      if (Button* found = buttonIn(*child, label)) return found;
    return nullptr;
  }
  void edit() {
    editor->setApplicationMode("edit");
    // The overlay appears with the next frame, so no command can be tapped before it.
    frame();
  }
  void command(const QString& label) {
    // Needs edit() first and a label that exists, since the button found is used without a check.
    tap(centerOf(*buttonIn(*include().overlay(), label)));
    wait(1000);
  }
  // Places the include in a container of a stored dashboard, where it can be converted.
  // showGraphic gives it a bare canvas, where Convert is refused.
  void showPlaced(const QString& ord) {
    show(storedDashboard(
        QStringLiteral(R"(<components:SarvikComponentContainer x="20" y="10" width="960" height="600">
        <components:PxIncludeComponent id="graphic" ord="%1" width="100%" height="100%"/>
        </components:SarvikComponentContainer>)")
            .arg(ord)));
    wait(6000);
  }
  // Searches the whole stage, so it finds a widget inside the include as well as the part that
  // takes its name after converting.
  Node& placed(const QString& name) const {
    Node* found = search(stage(), name);
    if (!found) throw Error("Nothing is called " + name);
    return *found;
  }
  // After converting, the name belongs to the container and the widget is the chart inside it. The
  // cast throws if the name belongs to anything else.
  Node& wrapped(const QString& name) const {
    return *dynamic_cast<SarvikComponentContainer&>(placed(name)).chart();
  }
  static QRect onScreen(const Node& node) {
    // Rounded to whole pixels, so differences from scaling that nobody would see do not count.
    return node.toStage().mapRect(QRectF(QPointF(), node.ownSize())).toRect();
  }
};

TEST_F(PxEditing, RefreshesAndBrowsesButConvertsOnlyOnACanvas) {
  showGraphic("<Label name='a' text='old'/>");
  EXPECT_FALSE(include().overlay()->visible());
  edit();
  // The file changes behind the include's back; the new text shows only after Refresh has loaded
  // it again.
  serve("test.px", "<Label name='a' text='new'/>");
  command("Refresh");
  EXPECT_EQ(textOf("a"), "new");

  serve("next.px", "<Label name='a' text='next'/>");
  const Ref<ObservableList> roots = UserManager::instance().currentUser()->userRoots();
  // A copy, because the list itself belongs to the current user and is emptied next.
  const std::vector<Value> formerRoots = roots->toArray();
  roots->removeAll();  // only a single root opens by itself
  roots->addItem(Record::of({{"ord"_n, "file:!px"}}));
  command("Browse");
  // Put back as soon as the browser is open, before an assertion can end the test and leave the
  // user with the wrong roots.
  roots->removeAll();
  roots->addAll(formerRoots);
  auto& browser = DialogTest::popUp<OrdBrowser>();
  EXPECT_EQ(browser.title(), "Open Px");
  ListBase& files = browser.fileTree();
  EXPECT_TRUE(browser.tabs().selectedChild()->contains(&files));
  const QStringList names = DialogTest::labelsOf(files).split(u'|');
  // Ends the test here if the file is not listed, since the row number used below would be -1.
  ASSERT_TRUE(names.contains("next.px")) << names.join(' ').toStdString();
  // The row may be out of view, so it is scrolled in and laid out before it is tapped.
  files.scrollToIndex(int(names.indexOf("next.px")));
  frame();
  tap(centerOf(*files.rowAt(int(names.indexOf("next.px")))));
  tap(centerOf(browser.btnOK()));
  wait(1000);
  EXPECT_EQ(textOf("a"), "next");

  // This include stands on a bare canvas, so an alert appears and the graphic stays as it was.
  command("Convert");
  EXPECT_TRUE(DialogTest::shown<Alert>());
  press(KeyCode::Enter);
  EXPECT_EQ(textOf("a"), "next");
}

TEST_F(PxEditing, ConvertsTheSampleIntoPartsOfTheDashboard) {
  showPlaced("station:|slot:/AHU1");
  const QStringList names{"SupplyTemp", "toChillers", "fan", "FilterPressure", "Mode"};
  QList<QRect> before;
  // Taken while the widgets still belong to the include; afterwards the same names are looked up
  // as parts of the dashboard.
  for (const QString& name : names) before += onScreen(widget(name));
  const auto places = [&] {
    QList<QRect> now;
    for (const QString& name : names) now += onScreen(wrapped(name));
    return now;
  };
  edit();
  command("Convert");
  EXPECT_EQ(places(), before);
  EXPECT_TRUE(find<KvAbsoluteLayoutContainerView>("canvas").hasSelection());

  // Far longer than a reading needs to arrive, which shows that the converted label stays without
  // a value.
  wait(40'000);
  EXPECT_EQ(wrapped("SupplyTemp").get("text"_n).toText(), "-");

  const QString saved = save();
  EXPECT_FALSE(saved.contains("PxIncludeComponent"));
  // Loads the saved parts again, so places and values cannot depend on what converting left in
  // memory.
  show(saved);
  wait(3000);
  EXPECT_EQ(places(), before);
  EXPECT_EQ(wrapped("SupplyTemp").get("text"_n).toText(), "-") << "no reading may pass for a live one";
  EXPECT_FALSE(wrapped("fan").get("active"_n).toBoolean());
}

TEST_F(PxEditing, ConvertedWidgetsKeepTheirPlacesInEveryKindOfPane) {
  serve("panes.px", R"(<EdgePane layout="0,0,100%,100%">
    <Label name="top" text="Top"/>
    <SplitPane name="center">
      <Label name="widget1" text="Left"/>
      <TabbedPane name="widget2"><Label name="page" text="Page"/></TabbedPane>
    </SplitPane>
    <BorderPane name="bottom" padding="4 4 4 4"><Label name="content" text="Bottom"/></BorderPane>
  </EdgePane>)");
  showPlaced("file:^px/panes.px");
  // Can be called before and after converting, because it measures whatever bears the name: first
  // the widget, then its container.
  const auto places = [&] {
    QList<QRect> now;
    for (const char* name : {"top", "widget1", "page", "bottom"}) now += onScreen(placed(name));
    return now;
  };
  const QList<QRect> before = places();
  edit();
  command("Convert");
  // The widget has to fill its container exactly, not merely lie somewhere inside it.
  for (const char* name : {"top", "widget1", "page"})
    EXPECT_EQ(onScreen(wrapped(name)), onScreen(placed(name))) << name;
  EXPECT_EQ(places(), before);
  show(save());
  EXPECT_EQ(places(), before);
}

TEST_F(PxEditing, ACanvasOpensAGraphicInThePlaceOfItsContent) {
  serve("one.px",
        "<CanvasPane viewSize='200,100'><Label name='a' layout='10,10,80,20' text='A'/></CanvasPane>");
  show(storedDashboard("<mx:Label name='old'/>"));
  edit();
  // The choice is the editor's answer when a file is asked for, so it must be set before the
  // canvas opens one.
  editor->choice = "file:^px/one.px";
  find("canvas").set("openPXFile"_n, true);
  wait(3000);
  EXPECT_EQ(wrapped("a").get("text"_n).toText(), "A");
  // The graphic's parts replace the former content instead of joining it.
  EXPECT_FALSE(search(stage(), "old"));
}

}  // namespace
}  // namespace sarvik
