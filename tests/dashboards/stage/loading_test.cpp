/*
 * Drives the stage through loading: by ord, by file and from given markup, with failures,
 * overtaken answers, history, slicing, saving and cleaning up. Documents lie on a test host that
 * counts fetches and can be made slow, faulty or absent. Setting an ord or a file merely starts a
 * load, so the tests let time pass before they look at the title, the error text or the counters.
 * The stage holds ord, file, history and runtime context together, and many cases check that one
 * of them does not keep something from the dashboard before.
 */
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/relativization/relativization_helper.h"
#include "dashboards/stage/stage_documents.h"
#include "environment/preferences/local_settings.h"
#include "live/ords/runtime_context_manager.h"
#include "toolkit/application.h"

namespace sarvik {
namespace {

using Trouble = host::Trouble;

struct StageLoading : StageDocumentsTest {
  // Listens from the start, so that `completions` also counts the first load of a test. Tests that
  // need a count of their own set it back to 0.
  StageLoading() {
    stage().addEventListener(SarvikStageContainer::CONTENT_LOAD_COMPLETE,
                             Listener(nullptr, [this](Event&) { ++completions; }));
  }
  QString title() const { return titleOn(stage()); }
  // So long that it is read in slices.
  static QString longPage(const QString& name, const QString& content) {
    // The filler is a comment of spaces at least as long as the limit for slicing. It adds length
    // but no objects, so the document means the same as the short one.
    const int least = SarvikLocalSettings::instance().asyncDeserializationMinSize();
    return page(name, content + "<!--" + QString(least, ' ') + "-->");
  }

  int completions = 0;
};

TEST_F(StageLoading, OpensByOrdAndByFileAndFetchesTheSameOrdOnce) {
  open(put("a"));
  // An ord that is already shown is not fetched again. Reloading asks the host anew, and after
  // clearStage() the same ord loads once more.
  open(ordOf("a"));
  EXPECT_EQ(fetches("a"), 1);
  stage().reloadDashboard();
  wait(200);
  EXPECT_EQ(fetches("a"), 2);
  stage().clearStage();
  open(ordOf("a"));
  EXPECT_EQ(title(), "a");

  stage().setOrd({});
  stage().setFile(put("b"));
  stage().invalidateFile();
  wait(200);
  EXPECT_EQ(title(), "b");
  // Four loads finished: the first, the reload, the one after clearing and the file. Choosing the
  // same ord again and clearing add nothing.
  EXPECT_EQ(completions, 4);
  EXPECT_TRUE(listed(stage().dashboardSystemProperties())
                  .endsWith("Full path=file:!kvml/b.kvml Folder=file:!kvml File name=b.kvml"));
  open(ordOf("a"));
  EXPECT_EQ(stage().file(), ordOf("a")) << "it would be saved over the file before";
}

// Saving goes to `file`.
TEST_F(StageLoading, NeverKeepsTheFileOfTheDashboardBefore) {
  // Pairs of a chosen ord and the file that must result. A file ord is its own file, a "local:|"
  // in front of it is dropped, and a slot ord names no file, so the former one must not remain.
  const std::pair<QString, QString> cases[] = {
      {put("b"), ordOf("b")}, {"local:|" + ordOf("b"), ordOf("b")}, {"slot:/AHU1|kvml:Main", {}}};
  for (const auto& [ord, file] : cases) {
    // Each round starts again from file "a", so that a value left behind would show.
    stage().setOrd({});
    stage().setFile(put("a"));
    stage().invalidateFile();
    wait(200);
    ASSERT_EQ(title(), "a");
    stage().navTo(ord, {});
    wait(200);
    EXPECT_EQ(stage().file(), file) << qPrintable(ord);
  }
}

TEST_F(StageLoading, SaysWhyALoadFailedAndLoadsAgainWhenChosenAgain) {
  const struct {
    QString name;
    QByteArray content;
    QString reason;
    int completions;
  } cases[] = {
      {"missing", {}, "no such file", 1}, {"empty", "", "is empty", 1}, {"broken", "<mx:Canvas", "", 0}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.name.toStdString());
    open(put("before"));
    // Null content puts no document on the host at all, which makes the fetch itself fail.
    if (!one.content.isNull()) host.setFile("kvml/" + one.name + ".kvml", one.content);
    completions = 0;
    notices.texts.clear();
    stage().setOrd(ordOf(one.name));
    // Half a minute passes and the count of fetches below stays low, so such failures are not
    // retried by themselves, unlike those of an absent host.
    wait(30'000);
    EXPECT_FALSE(stage().renderError().isEmpty());
    EXPECT_TRUE(stage().renderError().contains(one.reason)) << stage().renderError().toStdString();
    EXPECT_EQ(stage().numChildren(), 0);
    EXPECT_FALSE(stage().loadingIndicator());
    EXPECT_EQ(completions, one.completions);
    EXPECT_EQ(notices.texts.size(), 0) << "the stage itself says why";
    EXPECT_EQ(fetches(one.name), one.name == "empty" ? 2 : 1) << "an empty answer may mean an ended session";
    // The same ord is set again, now with a good document behind it. After a failure it must load,
    // although a repeated ord is otherwise left alone.
    open(put(one.name));
    EXPECT_EQ(title(), one.name);
  }
}

TEST_F(StageLoading, ShowsADashboardThatWasChosenWhileTheHostWasAway) {
  const QString ord = put("a");
  host.stop();
  stage().setOrd(ord);
  wait(60'000);
  EXPECT_TRUE(stage().renderError().contains("does not answer"));
  host.start();
  // Nothing is chosen again here: the stage asks by itself, and eleven seconds are enough for its
  // next attempt to find the host. The same holds below, where the host answers but sends
  // something other than a dashboard.
  wait(11'000);
  EXPECT_EQ(title(), "a");
  EXPECT_TRUE(stage().renderError().isNull());

  host.setTrouble({.kind = Trouble::Kind::Content, .address = "b.kvml"});
  stage().setOrd(put("b"));
  wait(1000);
  EXPECT_TRUE(stage().renderError().contains("sent a web page"));
  host.clearTrouble();
  wait(11'000);
  EXPECT_EQ(title(), "b");
}

TEST_F(StageLoading, DropsAnAnswerThatALaterChoiceHasOvertaken) {
  // Three ways to overtake a load: another ord, markup handed over directly, and clearing, after
  // which no title may appear.
  const std::pair<std::function<void()>, QString> cases[] = {{[this] { open(put("quick")); }, "quick"},
                                                             {[this] { show(page("given", {})); }, "given"},
                                                             {[this] { stage().clearStage(); }, ""}};
  host.setTrouble({.kind = Trouble::Kind::Slow, .address = "slow.kvml", .milliseconds = 300});
  for (const auto& [overtake, expected] : cases) {
    stage().setOrd(put("slow"));
    // One frame lets the slow request begin, so that the next choice really meets a load under
    // way.
    frame();
    EXPECT_TRUE(stage().loadingIndicator());
    overtake();
    wait(500);  // the rig waits for the slow answer too
    EXPECT_EQ(title(), expected);
    EXPECT_FALSE(stage().loadingIndicator());
  }
}

TEST_F(StageLoading, GoesBackAndForwardWithParameters) {
  // Two properties share the name "room". The parameter goes to the text one, which becomes 101,
  // while the number keeps its 7. A parameter without a property of its name is dropped.
  const QString content =
      holder(property("room", R"(value="7")", "number") + property("room", R"(id="room" value="none")")) +
      R"(<mx:Label id="shown" text="{room.value}"/>)";
  const auto state = [this] {
    wait(200);
    return stage().label() + ' ' + read("shown.text").toText();
  };
  stage().setFile(put("a", content));
  stage().invalidateFile();
  wait(200);
  stage().navTo(put("b", content), Record::of({{"room", "101"}, {"unknown", "x"}}));
  EXPECT_EQ(state(), "b 101");
  EXPECT_EQ(listed(stage().dynamicProperties()), "room=7 room=101");
  // The same ord with other parameters is a step of its own in the history.
  stage().navTo(ordOf("b"), Record::of({{"room", "102"}}));
  EXPECT_EQ(state(), "b 102");
  // The third step back finds nothing before "a" and stays there. Returning to "a", which was
  // opened without parameters, brings back the stored "none".
  for (const char* expected : {"b 101", "a none", "a none"}) {
    stage().navBack();
    EXPECT_EQ(state(), expected);
  }
  stage().navForward();
  EXPECT_EQ(state(), "b 101");
  // A new choice in the middle of the history cuts off what lay ahead, so going forward from "c"
  // stays at "c".
  stage().navTo(put("c", content));
  stage().navForward();
  EXPECT_EQ(state(), "c none");
  // Steps belong to the host they were made on: after a change of host nothing leads back, and the
  // ord remains that of "c".
  stage().setHost("elsewhere");
  stage().navBack();
  EXPECT_EQ(stage().ord(), ordOf("c"));
}

TEST(NavigationHistoryTest, LeadsBackAThousandDashboardsAndNoFurther) {
  NavigationHistory history;
  for (int i = 1; i <= 3000; ++i) history.add({QString::number(i)});
  // With 3000 added and a thousand kept, entries 2001 to 3000 remain. From the last one, 999 steps
  // back reach 2001. One step further gives nothing and does not move the position, so 999 steps
  // forward end at 3000 again.
  EXPECT_EQ(history.go(1 - NavigationHistory::longest)->ord, "2001");
  EXPECT_FALSE(history.go(-1));
  EXPECT_EQ(history.go(999)->ord, "3000");
}

TEST_F(StageLoading, ReloadsAndLeadsBackToWhatWasShownHoweverItWasOpened) {
  const auto settled = [&] {
    wait(200);
    return title();
  };
  open(put("a"));
  stage().setFile(put("file"));
  stage().invalidateFile();
  // Called before the file has arrived: the label comes from the file's name, not from the ord "a"
  // shown before.
  stage().updateLabelFromOrd();
  EXPECT_EQ(stage().label(), "file") << "exports are named after it";
  ASSERT_EQ(settled(), "file");
  stage().reloadDashboard();
  EXPECT_EQ(settled(), "file");
  EXPECT_EQ(fetches("file"), 2);
  stage().navTo(ordOf("a"));
  EXPECT_EQ(settled(), "a");
  stage().navBack();
  EXPECT_EQ(settled(), "file");

  open(put("chosen"));
  stage().navTo(put("detail"));
  EXPECT_EQ(settled(), "detail");
  // A dashboard opened by setting the ord and one opened by setting a file are steps too, not just
  // those reached through navTo().
  for (const char* expected : {"chosen", "file"}) {
    stage().navBack();
    EXPECT_EQ(settled(), expected);
  }
}

TEST_F(StageLoading, FillsInADocumentThatIsReadInSlicesAndGivesUpOneThatIsReplaced) {
  // Pending properties wait for a document that is finished. "first" is given up halfway and must
  // not use them up, so "second" still receives room=101.
  stage().setPendingProperties(Record::of({{"room", "101"}}));
  stage().setMxml(longPage("first", {}));
  EXPECT_TRUE(stage().loadingIndicator());
  show(longPage("second", holder(property("room", R"(value="none")"))));
  EXPECT_EQ(title(), "second");
  // One child means that nothing half built from the first document was left on the stage.
  EXPECT_EQ(stage().numChildren(), 1);
  EXPECT_EQ(listed(stage().dynamicProperties()), "room=101");
  EXPECT_TRUE(listed(stage().dashboardStoredProperties()).startsWith("Mobile=true Screen Resolution X="));
  EXPECT_TRUE(
      listed(stage().dashboardSystemProperties()).startsWith("Host=" + host.address() + " Username="));

  // An unknown element turns up while slices are being read, after setMxml() has returned. The
  // error therefore ends in renderError(), and the indicator has to go out as well.
  stage().setMxml(longPage("bad", "<mx:NoSuchThing/>"));
  wait(1000);
  EXPECT_FALSE(stage().loadingIndicator());
  EXPECT_FALSE(stage().renderError().isEmpty());
}

TEST_F(StageLoading, MakesTheSameDashboardInSlicesAsInOnePiece) {
  const int least = SarvikLocalSettings::instance().asyncDeserializationMinSize();
  const QString markup = wallOfValues(150) + "<!--" + QString(least, ' ') + "-->";
  // Both rounds draw under the same host time, so the pictures cannot differ because of the clock.
  host.setTime(1'767'000'000'000);
  show(markup);
  const QImage inSlices = picture();
  // The last of the 150 values, counted from 0, is finished, so the first picture is not of a
  // half-read document.
  EXPECT_TRUE(find("v149").initialized());
  stage().setAsync(false);
  show(markup);
  EXPECT_TRUE(picture() == inSlices);
}

TEST_F(StageLoading, ReadsWhatOlderEditorsWroteAndKeepsItWhenSaving) {
  // Builds a collection that stands among the children with an id, not inside a property element.
  // The reader has to recognise the id, move the content to the stage and leave no member of that
  // name.
  const auto bare = [](const QString& id, const QString& name) {
    return QString(R"(<datatypes:SarvikParentedCollection id="%1">%2</datatypes:SarvikParentedCollection>)")
        .arg(id, property(name, R"(value="1")"));
  };
  show(page(
      "old",
      bare("dashboardDynamicProperties", "own") + bare("systemProperties", "Site") +
          R"(<dockable:MaximuPanel><mx:Label id="lost"/></dockable:MaximuPanel><mx:Label id="free" left="NaN"/>)"));
  // The old panel is dropped together with its content, and a position of NaN counts as not set.
  EXPECT_FALSE(stage().hasMember("lost"));
  EXPECT_FALSE(stage().hasMember("dashboardDynamicProperties"));
  EXPECT_FALSE(find("free").isOwnStyle("left"));
  show(save());
  EXPECT_EQ(listed(stage().dynamicProperties()), "own=1");
  EXPECT_TRUE(listed(stage().dashboardSystemProperties()).startsWith("Site=1 Host="));
  // After saving and reading again there are still four: the stage's own entries, such as Host,
  // are not added a second time.
  EXPECT_EQ(stage().dashboardSystemProperties()->length(), 4);
}

TEST_F(StageLoading, SweepsRemovedContainersTogetherOnceAllIsQuiet) {
  const QString point = "/AHU1/SupplyTemp";
  show(storedDashboard(placedValue("a", {0, 0, 90, 20}, point) + placedValue("b", {0, 30, 90, 20}, point)));
  // Every removal starts the delay anew. When the loop ends, "a" has been gone for 3 seconds but
  // "b" for only 1.5, so both are still registered. Another 0.6 seconds later the two are swept
  // together, along with the map that belongs to "b".
  for (const char* id : {"a", "b"}) {
    find<Container>("panel").removeChild(find(id).parent());
    wait(1500);
  }
  EXPECT_TRUE(stage().hasMember("a"));
  wait(600);
  EXPECT_FALSE(stage().hasMember("a"));
  EXPECT_FALSE(stage().hasMember("bMap"));
}

TEST_F(StageLoading, KeepsItsContextOverAnAbsenceAndItsDocumentWhileProtected) {
  open(put("a"));
  Application::instance().removeChild(&stage());
  wait(200);
  // Off the application the objects have no context. Once the stage is back, they must find it
  // again with the former ord.
  EXPECT_FALSE(SarvikRuntimeContextManager::getContextForObject(&find("title")));
  Application::instance().addChild(&stage());
  // While protected, the stage ignores clearStage(), which is why the title can still be found
  // below.
  stage().setProtectStage(true);
  stage().clearStage();
  stage().setProtectStage(false);
  EXPECT_EQ(SarvikRuntimeContextManager::getContextForObject(&find("title"))->currentFullNavOrd(),
            ordOf("a"));
}

TEST_F(StageLoading, TellsItsOrdReadably) {
  stage().setOrd("slot:/Floor$207|kvml:Main");
  EXPECT_EQ(stage().ord(), "station:|slot:/Floor$207|kvml:Main");
  // $20 is the escaped space and the 7 belongs to the name, which gives "Floor 7". The tooltip
  // shortens the path to its last part. An escape that is not hexadecimal cannot be read, and the
  // tooltip then shows the ord unchanged.
  EXPECT_EQ(stage().toolTip(), "Floor 7|kvml:Main");
  stage().setOrd("station:|slot:/Cost$zz");
  EXPECT_EQ(stage().toolTip(), stage().ord());
  stage().setOrd({});
}

TEST_F(StageLoading, MovesADashboardToAnotherHostOnceItsHostIsRelative) {
  const QString value = placedValue("v", {0, 0, 90, 20}, "/AHU1/SupplyTemp");
  // Writes the present host into the value, so that there is something for relativize() to take
  // out when its second argument is true.
  show(storedDashboard(QString(value).replace("navOrd=", "host=\"" + host.address() + "\" navOrd=")));
  RelativizationHelper::relativize(&stage(), true);
  const QString saved = save();
  clear();

  host::TestHost other;
  // The same point exists on both hosts, and 77 shows which of them answered. The saved page lies
  // on the second one, so the login there has to come before the ord is opened.
  other.setValue("/AHU1/SupplyTemp", "77");
  other.setFile("kvml/moved.kvml", saved.toUtf8());
  logIn(other.address(), "operator", "harbour");
  open(ordOf("moved"));
  EXPECT_TRUE(read("v.text").toText().startsWith("77")) << read("v.text").toText().toStdString();
}

TEST_F(StageLoading, PastesACopyThatIsLive) {
  show(storedDashboard(placedValue("v", {0, 0, 90, 20}, "/AHU1/SupplyTemp")));
  SarvikClipboard::instance().copy(find<Container>("v.parent"));
  SarvikClipboard::instance().paste(&find<Container>("panel"));
  // The value changes after pasting. A copy that had merely taken over the text would not follow.
  host.setValue("/AHU1/SupplyTemp", "77");
  const auto* copy = static_cast<Container*>(find<Container>("panel").getChildAt(1));
  EXPECT_TRUE(waitUntil([&] { return copy->get("chart").object()->get("text").toText().startsWith("77"); }));
}

TEST_F(StageLoading, LeavesAsManyObjectsAfter200DashboardsAsAfterOne) {
  const QString include = QString(R"(<components:KVMLInclude ord="%1"/>)").arg("file:!kvml/glance.kvml");
  // A dashboard with an include, the included one by itself and one that does not exist take
  // turns, so successful, nested and failed loads are all among the 200.
  const QString ords[] = {put("a", holder(property("room", {})) + include), "file:!kvml/glance.kvml",
                          ordOf("missing")};
  const auto objectsAfter = [&](int dashboards) {
    for (int i = 0; i < dashboards; ++i) {
      stage().setOrd(ords[i % 3]);
      wait(100);
    }
    clear();
    wait(70'000);  // what is kept for a while has gone by then
    return std::pair(Object::liveCount(), Object::liveReport().toStdString());
  };
  // The single dashboard goes first and creates whatever is made once and then kept. What the
  // second round has beyond it would be left by loading itself, and the report names it.
  const auto [one, reportOfOne] = objectsAfter(1);
  const auto [many, reportOfMany] = objectsAfter(200);
  EXPECT_EQ(many, one);
  EXPECT_EQ(reportOfMany, reportOfOne);
}

}  // namespace
}  // namespace sarvik
