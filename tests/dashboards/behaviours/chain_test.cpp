/*
 * Checks when behaviours start, how they follow one another, and how paired events undo what they
 * did. Events reach the pad by pointer, gesture or direct dispatch. The tests then let time pass
 * and compare the properties written, the notes taken and the progress codes of the collection.
 * Times matter throughout: many expectations look at an animation or a delay while it is still
 * under way.
 */
#include <QScopedValueRollback>

#include "behaviours/actions/set_state_action.h"
#include "core/class_info.h"
#include "dashboards/behaviours/behavior_test.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "runtime/application_mode.h"

namespace sarvik {
namespace {

class Chains : public BehaviorTest {
 protected:
  // Behaviours that note the name of their event.
  void listenFor(const QStringList& events) {
    // Starts from an empty collection, so the index of a behaviour equals its place in the list of
    // events.
    showBehaviors("");
    for (const QString& event : events) {
      const auto noting = make<SarvikBehavior>();
      // The action captures a plain pointer, because a Ref would make the behaviour and its action
      // keep each other alive. The event is read when the action runs, so a later setEvent shows
      // up in the notes.
      noting->setAction(make<Noting>([this, noting = noting.get()] { notes += noting->event(); }));
      collection().addBehaviorAt(event, noting, collection().length());
    }
    frame();
  }
  // Empties the notes as it returns them, so each call tells only what happened since the last
  // one.
  QString taken() {
    wait(100);
    return std::exchange(notes, {}).join(", ");
  }
  void gesture(Name type, GestureEvent::Step step, const GestureEvent::Movement& movement) {
    find("pad").dispatchEvent(*make<GestureEvent>(type, step, movement));
    wait(60);
  }
  static QString setOut(const char* attributes) {
    return QString(R"(SetPropertyAction target="{out}" %1/>)").arg(attributes);
  }
  // One digit for each behaviour, in order. In these tests 0 is at rest, 2 a single run under way,
  // 4 the first half of a pair under way, and 5 that half done and waiting to be undone.
  QString codes() {
    QString all;
    for (const Value& behavior : collection().toArray())
      all += behavior.object()->get("inProgress"_n).toText();
    return all;
  }

  struct Noting : BaseBehaviorAction {
    explicit Noting(std::function<void()> note) : note(std::move(note)) {}
    void execute(Event*, bool) override { note(); }
    std::function<void()> note;
  };
  QStringList notes;
  using enum PointerInput::Action;
};

TEST_F(Chains, StartOnTheEventsThatTheyName) {
  listenFor({"click", "mouseUpGlobal", "swipe right", "swipe up", "swipe left", "alarm", "creationComplete"});
  // The behaviours were added after the pad had been shown, and still hear of its creation.
  EXPECT_EQ(taken(), "creationComplete");
  tap(onPad);
  EXPECT_EQ(taken(), "click") << "a release counts only after a press that was listened for";
  // Six pixels still make a click, thirty make neither a click nor a swipe, and sixty make a
  // swipe. A diagonal drag counts in both directions.
  drag(onPad, onPad + QPointF(6, 0));
  EXPECT_EQ(taken(), "click");
  drag(onPad, onPad + QPointF(30, 0));
  EXPECT_EQ(taken(), "");
  drag(onPad, onPad + QPointF(60, -60));
  EXPECT_EQ(taken(), "swipe right, swipe up");
  find("pad").dispatch("alarm"_n);
  EXPECT_EQ(taken(), "alarm");

  find<SarvikBehavior>("behaviors.0").setEvent("mouseDown");
  frame();
  mouse(Press, onPad, true);
  // The release lies outside the pad and is heard all the same, since the press on the pad now has
  // a listener.
  mouse(Release, besidePad);
  EXPECT_EQ(taken(), "mouseDown, mouseUpGlobal");
  {
    // In edit mode swipes still work, but the mouseDown and mouseUpGlobal behaviours stay silent
    // during the same drag.
    const QScopedValueRollback editing(ApplicationMode::name, QStringLiteral("edit"));
    drag(onPad, onPad - QPointF(60, 0));
    EXPECT_EQ(taken(), "swipe left");
  }

  collection().setTarget(&find("out"));
  // A new target counts as created once more, and events of the old one are no longer heard.
  EXPECT_EQ(taken(), "creationComplete");
  find("pad").dispatch("alarm"_n);
  EXPECT_EQ(taken(), "");
  collection().sortBehaviors();
  // Sorting goes by event name: "alarm" moves from sixth place to first, "swipe up" to last.
  EXPECT_EQ(read("behaviors.0.event").toText() + read("behaviors.6.event").toText(), "alarmswipe up");
}

TEST_F(Chains, HearOfAZoomOrRotationOnce) {
  using Step = GestureEvent::Step;
  listenFor({"zoom in", "zoom out", "rotate cw", "rotate ccw"});
  gesture("gestureZoom"_n, Step::Begin, {.scaleX = 1.1, .scaleY = 1.1});
  gesture("gestureZoom"_n, Step::Update, {.scaleX = 1.11, .scaleY = 1.11});
  // A scale of 1.11 is too little to count as a zoom.
  EXPECT_EQ(taken(), "");
  for (const double scale : {1.2, 1.3, 1.4})
    gesture("gestureZoom"_n, Step::Update, {.scaleX = scale, .scaleY = scale});
  gesture("gestureZoom"_n, Step::End, {});
  EXPECT_EQ(taken(), "zoom in");

  gesture("gestureRotate"_n, Step::Update, {.rotation = 3});
  EXPECT_EQ(taken(), "zoom in") << "turning ends the zoom";
  gesture("gestureRotate"_n, Step::End, {});
  EXPECT_EQ(taken(), "rotate cw");
  // Neither step is followed by an End, so even 30 degrees the other way bring no note.
  for (const double degrees : {-3, -30}) gesture("gestureRotate"_n, Step::Update, {.rotation = degrees});
  EXPECT_EQ(taken(), "");
}

TEST_F(Chains, RunLinksTogetherOrInTurnAndOnceAtATime) {
  // The third link waits for the second alone. That one has no delay, so the text is written while
  // the first link still has most of its second to run.
  showBehaviors(behavior("go", R"(DelayAction duration="1000"/>)", "After Previous") +
                behavior("go", R"(DelayAction duration="0"/>)", "With Previous") +
                behavior("go", setOut(R"(field="a.b.text" value="done")"), "After Previous"));
  find("pad").dispatch("go"_n);
  EXPECT_EQ(codes(), "220");
  wait(200);
  // Of the path "a.b.text" the write reaches the text of the label itself.
  EXPECT_EQ(read("out.text").toText() + codes(), "done200");
  find("out").set("text"_n, "again");
  // The first link is still running, so the whole chain ignores this event. Otherwise the third
  // link would replace "again" with "done".
  find("pad").dispatch("go"_n);
  wait(100);
  const uint64_t frames = Frames::instance().count();
  wait(600);
  EXPECT_EQ(Frames::instance().count(), frames) << "waiting costs no frames";
  wait(200);
  EXPECT_EQ(read("out.text").toText() + codes(), "again000");
}

// If each dispatch ran the other behaviour at once, the two would call each other without end. The
// upper bound shows that the exchange is spread over frames.
TEST_F(Chains, ThatStartEachOtherGoOnFrameByFrame) {
  listenFor({"ping", "pong"});
  for (const int index : {0, 1})
    find<SarvikBehavior>("behaviors." + QString::number(index)).setAction(make<Noting>([this, index] {
      notes += "x";
      find("pad").dispatch(index ? "ping"_n : "pong"_n);
    }));
  find("pad").dispatch("ping"_n);
  wait(1000);
  EXPECT_GE(notes.size(), 2);
  EXPECT_LE(notes.size(), 60);
}

TEST_F(Chains, UndoAPairInReverseFromWhereItStands) {
  showBehaviors(
      behavior("rollOver & Out", setOut(R"(field="x" value="700" animate="true" duration="1000")")) +
      behavior("rollOver & Out", R"(DelayAction/>)", "After Previous") +
      behavior("rollOver & Out", setOut(R"(field="text" value="over")"), "After Previous"));
  const auto x = [&] { return read("out.x").toNumber(); };
  mouse(Move, onPad);
  wait(500);
  EXPECT_NEAR(x(), 600, 5);
  mouse(Move, besidePad);
  wait(500);
  // The way back starts at 600, where the label stands, and takes the full second. After half of
  // it the label is at 550, and not yet home as it would be at the outward speed.
  EXPECT_NEAR(x(), 550, 5);
  mouse(Move, onPad);
  // Covers the second of animation and the half second that a delay lasts by default, with some
  // time to spare.
  wait(1700);
  EXPECT_EQ(read("out.text").toText() + codes(), "over555");
  mouse(Move, besidePad);
  wait(400);
  // Undoing begins with the last link. The text is back at once, while the position waits for the
  // delay to pass again.
  EXPECT_EQ(read("out.text").toText() + read("out.x").toText(), "before700");
  wait(1300);
  EXPECT_EQ(read("out.x").toText() + ' ' + codes(), "500 000") << "not the value of halfway";
}

TEST_F(Chains, SetAStateAndTakeItBack) {
  showBehaviors(
      behavior("mouseDown & Up", R"(SetStateAction id="state"><datatypes:actions><mx:ArrayCollection>
      <datatypes:SetPropertyAction target="{pad}" field="backgroundColor" value="255" animate="true"/>
      <datatypes:SetPropertyAction target="{out}" field="width" value="50%"/>
      <datatypes:SetPropertyAction target="{out}" field="y" value="40" animate="true" duration="0"/>
      <datatypes:SetPropertyAction field="x" value="1" animate="true" duration="100"/>
      </mx:ArrayCollection></datatypes:actions></datatypes:SetStateAction>)"));
  show(save());
  // The page was just rebuilt from its saved form, so the target has to be set once more.
  collection().setTarget(&find("pad"));
  find("out").setPercentWidth(10);
  frame();
  mouse(Press, onPad, true);
  // Half of the default second passes before a single frame is drawn, so red and blue both stand
  // midway at 0x80. The duration of 0 puts y at 40 in that same frame.
  clock.spend(500);
  frame();
  EXPECT_EQ(read("pad.backgroundColor").toUInt(), 0x800080u);
  EXPECT_EQ(read("out.percentWidth").toText() + ' ' + read("out.y").toText() + ' ' + codes(), "50 40 4");
  wait(600);
  EXPECT_EQ(codes(), "5");
  mouse(Release, besidePad);
  wait(1100);
  EXPECT_EQ(read("pad.backgroundColor").toUInt(), 0xFF0000u);
  EXPECT_EQ(read("out.percentWidth").toText() + ' ' + read("out.y").toText() + ' ' + codes(), "10 0 0");

  // The Ref keeps the action alive after the state drops it, so that its parent and binding can
  // still be examined.
  const Ref<SetPropertyAction> replaced = &find<SetPropertyAction>("state.actions.2");
  find<SetStateAction>("state").addProperty(&find("out"), "y", 5);
  // An action for the same target and field is replaced, not joined by another: the count stays at
  // four.
  EXPECT_EQ(read("state.actions.length").toInt(), 4);
  EXPECT_FALSE(replaced->parent() || KVMLBindingUtils::getBindingDescriptor(replaced, "target"_n));
}

TEST_F(Chains, GiveBackThePixelsThatAPercentageReplaced) {
  for (const QString animate : {"false", "true"}) {
    showBehaviors(
        behavior("mouseDown & Up",
                 R"(SetPropertyAction target="{pad}" field="width" value="50%" duration="100" animate=")" +
                     animate + "\"/>"));
    mouse(Press, onPad, true);
    wait(300);
    // The page is 1280 wide, so 50% makes 640. Undoing has to bring back the width of 400 and end
    // the percentage, or layout would stretch the pad again.
    EXPECT_EQ(find("pad").width(), 640);
    mouse(Release, onPad);
    wait(300);
    EXPECT_EQ(read("pad.width").toText() + ' ' + codes(), "400 0");
  }
}

TEST_F(Chains, LeaveNoRingWhenTheyWriteAnAncestor) {
  for (const QString holder : {"Button", "Label"}) {  // with a member of that name, and without
    SCOPED_TRACE(holder.toStdString());
    show(document(QString(R"(<mx:Canvas id="all"><mx:%1 id="out"/>
        <components:SarvikComponentContainer><components:sarvikBehaviors>
        <datatypes:SarvikBehaviorCollection>%2</datatypes:SarvikBehaviorCollection>
        </components:sarvikBehaviors><mx:Button/></components:SarvikComponentContainer></mx:Canvas>)")
                      .arg(holder, behavior("click", setOut(R"(id="change" field="data" value="{all}")")))));
    find<SetPropertyAction>("change").execute(nullptr);
    // The second argument makes the action take back what the first call did.
    find<SetPropertyAction>("change").execute(nullptr, true);
    // The action remembers the canvas that holds it. A counted reference here would form a ring
    // and outlive the page, which the empty list from clear() rules out.
    EXPECT_EQ(read("change.revertValue").object(), &find("all"));
    EXPECT_EQ(clear(), QStringList());
  }
}

TEST_F(Chains, ShortenADelayThatIsTakenBack) {
  showBehaviors(behavior("mouseDown & Up", "DelayAction/>"));
  // Time already waited is counted back as well: 500 - 100 leaves 400, less another 100 gives 300.
  // After 300 ms nothing is left, as 200 - 300 is below zero. A delay that has run out costs its
  // full 500 again.
  for (const auto& [held, left] : {std::pair(100, 300), {300, 0}, {600, 500}}) {
    mouse(Press, onPad, true);
    wait(held);
    mouse(Release, onPad);
    const double released = monotonicTime();
    waitUntil([&] { return codes() == "0"; });
    EXPECT_NEAR(monotonicTime() - released, left, 41) << held;
  }
}

TEST_F(Chains, MakeEachActionByItsNameAndCopyIt) {
  const auto behavior = make<SarvikBehavior>("click");
  for (const char* name : {"Close Dashboard", "Open Dashboard", "Open Web", "Set Property", "Set State",
                           "Delay", "Logout", "Refresh Browser"}) {
    behavior->setActionName(name);
    const Ref<BaseBehaviorAction> action = behavior->action();
    // Repeating the name keeps the existing action and thus its settings, and an unknown name
    // changes nothing. Only the empty name removes the action.
    behavior->setActionName(name);
    behavior->setActionName("Dance");
    EXPECT_EQ(behavior->action(), action);
    EXPECT_EQ(behavior->clone(nullptr)->actionName(), name);
  }
  behavior->setActionName("");
  EXPECT_FALSE(behavior->action());
}

}  // namespace
}  // namespace sarvik
