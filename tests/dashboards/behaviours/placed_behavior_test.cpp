/*
 * Shows stored dashboards whose parts carry behaviours, then plays taps, drags, touches, keys and
 * pointer moves on them. Small builders assemble the markup: one wraps a property change in the
 * element that a component keeps its behaviours in, others make labels and stacks to put it on.
 * The highlight tests follow one path: note the look or the saved text, move the pointer onto the
 * button, check the change, move to a point beside the pad and compare again. The remaining tests
 * cover which part receives a tap, scrolling against swiping, and when behaviours run on pages
 * that are made late.
 */
#include "dashboards/behaviours/behavior_test.h"
#include "rig/export_documents.h"
#include "rig/group_markup.h"

namespace sarvik {
namespace {

// What an author has placed on a dashboard.
class PlacedBehaviors : public BehaviorTest {
 protected:
  // Returns a complete collection with one behaviour, to be passed on as the members of a label,
  // group or stack. Two behaviours on one component need a single collection, so tests with two of
  // them build the wrapper themselves.
  static QString sets(const QString& event, const QString& target, const QString& field,
                      const QString& value) {
    return "<components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>" +
           behavior(event, QString(R"(SetPropertyAction target="{%1}" field="%2" value="%3"/>)")
                               .arg(target, field, value)) +
           "</datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>";
  }
  // Returns the action alone, without event or collection, for a button that reacts to two events.
  static QString paints(const QString& color) {
    return QString(R"(SetPropertyAction target="{button}" field="backgroundColor" value="%1"/>)").arg(color);
  }
  // The id goes to the inner label, not to the container that holds the behaviours. The label
  // fills the container of 200 by 100, and its short text leaves most of that area empty. One call
  // of arg fills all three places, so a marker inside the members would not be filled by the text.
  static QString label(const QString& id, const QString& members = {}, const QString& text = "i") {
    return QString(R"(<components:SarvikComponentContainer width="200" height="100">%2
        <components:KvBoundLabel id="%1" text="%3" width="100%" height="100%"/></components:SarvikComponentContainer>)")
        .arg(id, members, text);
  }
  static QString stack(const QString& content) {
    return R"(<components:KvViewStack id="stack" width="400" height="300">)" + content +
           "</components:KvViewStack>";
  }
};

TEST_F(PlacedBehaviors, ALabelThatActsIsTappedBesideItsTextAndOneThatDoesNotLetsTheTapPass) {
  // Neither label has a position, so "caption" lies exactly over "button". The tap has to pass
  // through the caption to be counted.
  show(storedDashboard(label("button", sets("click", "button", "text", "tapped")) + label("caption")));
  tap(QPointF(10, 10));
  EXPECT_EQ(read("button.text").toText(), "tapped");
}

TEST_F(PlacedBehaviors, AGroupThatActsIsTappedBetweenItsPartsAndOneThatDoesNotLetsTheTapPass) {
  // The group holds nothing but an empty content panel, so a tap on it meets no part of its own.
  const QString group = R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel width="200" height="100">%1
      <absoluteLayout:KvAbsoluteLayoutPanel name="content"/></absoluteLayout:KvScalableAbsoluteLayoutPanel>)";
  // A group reads its members under its own prefix. The replacement changes the opening and the
  // closing tag of the behaviours and leaves the datatypes tags alone.
  const QString acts = sets("click", "out", "text", "tapped").replace("components:s", "absoluteLayout:s");
  // Three things lie over each other: the group that acts, one that does not, and the label that
  // shows the result. The tap must get through the upper two.
  show(storedDashboard(group.arg(acts) + group.arg(QString()) + label("out")));
  tap(QPointF(10, 10));
  EXPECT_EQ(read("out.text").toText(), "tapped");
}

TEST_F(PlacedBehaviors, AFingerThatRollsOffTheEdgeAsItLiftsHasTapped) {
  show(storedDashboard(label("button", sets("click", "button", "text", "tapped"))));
  // The label ends at x 200. A finger lifted at 211 is 11 past the edge and has not tapped; one
  // lifted at 203 is 3 past it and has.
  drag({197, 50}, {211, 50});
  EXPECT_EQ(read("button.text").toText(), "i");
  drag({197, 50}, {203, 50});
  EXPECT_EQ(read("button.text").toText(), "tapped");
}

TEST_F(PlacedBehaviors, ALabelHasItsOwnTextAgainWhenThePointerLeaves) {
  // The empty text is a case of its own: it has to come back as empty and not as the hint. "100"
  // is a hint that could also be read as a number.
  for (const QString own : {"", "Valve"})
    for (const QString hint : {"Open", "100"}) {
      // The hint is moved down by 200, away from the pointer, so only the behaviour of the button
      // can change it.
      show(storedDashboard(label("button", sets("rollOver & Out", "hint", "text", hint)) +
                           "<mx:Canvas y=\"200\">" + label("hint", {}, own) + "</mx:Canvas>"));
      mouse(PointerInput::Action::Move, {10, 10});
      wait(50);
      EXPECT_EQ(read("hint.text").toText(), hint);
      mouse(PointerInput::Action::Move, besidePad);
      wait(50);
      EXPECT_EQ(fromValue<QString>(read("hint.text")), own) << hint.toStdString();
    }
}

TEST_F(PlacedBehaviors, AHighlightGoesWithThePointerWhereNoColourWasSet) {
  show(storedDashboard(label("button", sets("rollOver & Out", "plain", "backgroundColor", "255")) +
                       R"(<mx:Canvas id="plain" y="200" width="50" height="50"/>)"));
  mouse(PointerInput::Action::Move, {10, 10});
  wait(50);
  EXPECT_EQ(read("plain.backgroundColor").toInt(), 255);
  mouse(PointerInput::Action::Move, besidePad);
  wait(50);
  // The colour must be unset again. A leftover number, even 0, would count as a colour that
  // somebody chose.
  EXPECT_TRUE(read("plain.backgroundColor").isNone());
}

TEST_F(PlacedBehaviors, WhatAppearsUnderAHighlightIsNotTakenBackToNothing) {
  // The same value, 0.5, is written as a text and as an alpha. The second member of each pair is
  // what "late" has by itself, 1 being the usual alpha.
  for (const auto& [member, own] : {std::pair("text", "Valve"), {"alpha", "1"}}) {
    show(storedDashboard(
        label("button", sets("rollOver & Out", "late", member, "0.5")) + "<mx:Canvas y=\"200\">" +
        stack("<mx:Canvas/><mx:Canvas>" + label("late", {}, "Valve") + "</mx:Canvas>") + "</mx:Canvas>"));
    mouse(PointerInput::Action::Move, {10, 10});
    wait(50);
    // The page with "late" is opened while the pointer is already on the button. A highlight that
    // noted the old value on entry could have noted nothing, and giving that back would empty the
    // label.
    find("stack").set("selectedIndex"_n, 1);
    wait(50);
    mouse(PointerInput::Action::Move, besidePad);
    wait(50);
    EXPECT_EQ(read(QString("late.") + member).toText(), own);
  }
}

TEST_F(PlacedBehaviors, APressThatIsDraggedOffLeavesNoHighlight) {
  const std::array<const char*, 3> changes[] = {
      {"alpha", "0.5", "0.2"}, {"text", "over", "down"}, {"width", "150", "50%"}, {"color", "255", "128"}};
  // Two highlights overlap on one member. For alpha the value goes from its own to 0.5 on entry
  // and to 0.2 on the press. If the release put back what it found, 0.5 would stay although the
  // pointer has left.
  for (const auto& [member, over, down] : changes) {
    // Hides the helper of the fixture and returns a bare behaviour, so that two fit into one
    // collection. The init capture makes an ordinary variable of the structured binding, which
    // C++17 does not let a lambda capture by name.
    const auto sets = [member = member](const char* event, const char* value) {
      return behavior(
          event,
          QString(R"(SetPropertyAction target="{button}" field="%1" value="%2"/>)").arg(member, value));
    };
    show(storedDashboard(
        label("button", "<components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>" +
                            sets("rollOver & Out", over) + sets("mouseDown & Up", down) +
                            "</datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>")));
    // Look and saved text are both kept, since a member can look right again and still be written
    // out as if it had been set.
    const QString before = save(), look = read(QString("button.") + member).toText();
    drag({10, 10}, besidePad);
    wait(100);
    EXPECT_EQ(read(QString("button.") + member).toText(), look) << member;
    EXPECT_EQ(save(), before) << member;
  }
}

TEST_F(PlacedBehaviors, SavingUnderThePointerKeepsNoHighlight) {
  const std::pair<const char*, const char*> changes[] = {
      {"alpha", "0.3"}, {"color", "255"}, {"text", "over"}, {"width", "150"}, {"width", "50%"}};
  // Width appears twice because a number and a percentage are different settings: 150 fixes the
  // width, while 50% leaves it to the container.
  for (const auto& [member, value] : changes) {
    show(storedDashboard(label("button", sets("rollOver & Out", "button", member, value))));
    const QString before = save(), look = read(QString("button.") + member).toText();
    mouse(PointerInput::Action::Move, {10, 10});
    wait(50);
    // Makes sure that the highlight is on. Without it the comparisons below would agree for the
    // wrong reason.
    EXPECT_NE(read(QString("button.") + member).toText(), look);
    const QString saved = save();
    mouse(PointerInput::Action::Move, besidePad);
    wait(1500);
    EXPECT_EQ(save(), before) << member;
    // The text saved under the pointer is loaded and saved once more, so a highlight that had
    // slipped into it would now show as a difference.
    show(saved);
    EXPECT_EQ(save(), before) << member;
  }
}

TEST_F(PlacedBehaviors, SavingUnderThePointerKeepsThePlaceOfWhatItTurnsOrResizes) {
  const std::pair<const char*, const char*> changes[] = {
      {"box.transformProxy", "scaleX"}, {"box.transformProxy", "rotationZ"}, {"box", "width"}, {"box", "x"}};
  for (const int angle : {0, 10})
    for (const auto& [target, member] : changes) {
      // The replacement gives the container an id and a place, so the behaviour changes the very
      // box that carries it. The wider markers of the inner label read 100% and are not touched.
      show(storedDashboard(label("button", sets("rollOver & Out", target, member, "30"))
                               .replace("width=\"200\"", R"(id="box" x="100" y="100" width="200")")));
      // A turned box is the harder case: its stored place and the place where it appears differ,
      // so a change of size or angle could shift what is saved.
      find<Object>("box.transformProxy").set("rotationZ", angle);
      wait(100);
      const QString before = save();
      // The box reaches from 100 to 300 across and from 100 to 200 down, so this is its middle.
      mouse(PointerInput::Action::Move, {200, 150});
      wait(1500);
      EXPECT_EQ(read(QString(target) + '.' + member).toInt(), 30);
      EXPECT_EQ(save(), before) << target << ' ' << member << ' ' << angle;
      mouse(PointerInput::Action::Move, besidePad);
      wait(1500);
    }
}

TEST_F(PlacedBehaviors, WhatWasNotGivenOrIsZoomedIsSavedAsItWasUnderAHighlightAndAfterIt) {
  const std::array<const char*, 3> changes[] = {
      {"airValue", "minimum", "5"}, {"air", "dateRange", "today"}, {"caption", "width", "150"}};
  // Each change runs with and without a zoomed chart, as both a zoom and a highlight are passing
  // states that the document must not take over.
  for (const auto& [target, member, value] : changes)
    for (const bool isZoomed : {false, true}) {
      show(storedDashboard(label("button", sets("rollOver & Out", target, member, value)) +
                           R"(<mx:Label id="caption" text="Air" y="450"/>)" +
                           markup::wrapper(R"(y="100" width="600" height="300")",
                                           markup::provider("SarvikValueSeries", "/AHU1/SupplyTemp",
                                                            R"(id="air" dateRange="yesterday")"),
                                           markup::lineChart("air"))));
      wait(3000);
      // Taken before the zoom, so the expectations below hold the zoom to account as well as the
      // highlight.
      const QString before = save();
      // Dragging across the chart from 250 to 350 zooms into that part.
      if (isZoomed) drag({250, 250}, {350, 250});
      wait(3000);
      mouse(PointerInput::Action::Move, {10, 10});
      wait(3000);
      EXPECT_EQ(read(QString(target) + '.' + member).toText(), value);
      EXPECT_EQ(save(), before) << member << isZoomed;
      mouse(PointerInput::Action::Move, besidePad);
      wait(3000);
      EXPECT_EQ(save(), before) << member << isZoomed;
    }
}

TEST_F(PlacedBehaviors, WhatDocumentsKeepInAnotherFormOrNotAtAllComesBackAfterAHighlight) {
  // The label is given as htmlText but changed through text, and minWidth and the scroll policy do
  // not appear in the markup at all. A way back that relied on the attributes would find nothing
  // for these.
  const std::array<const char*, 3> changes[] = {{"rich", "text", "off"},
                                                {"rich", "minWidth", "90"},
                                                {"found", "value", "off"},
                                                {"group", "verticalScrollPolicy", "off"}};
  for (const auto& [target, member, value] : changes) {
    show(storedDashboard(
        label("button", sets("rollOver & Out", target, member, value)) +
        R"(<mx:Label id="rich" y="450" htmlText="&lt;b&gt;Air&lt;/b&gt;"/>)" +
        markup::group(R"(id="group" y="200" width="200" height="100" contentScaleMode="none")",
                      "<absoluteLayout:dynamicProperties><datatypes:SarvikParentedCollection>" +
                          markup::property("found", "string", R"(id="found" output="true" value="seven")") +
                          "</datatypes:SarvikParentedCollection></absoluteLayout:dynamicProperties>")));
    // The value is read through the same path before and after, so what counts is how the member
    // answers and not how it was written.
    const QString path = QString(target) + '.' + member, before = read(path).toText();
    mouse(PointerInput::Action::Move, {10, 10});
    wait(1000);
    EXPECT_EQ(read(path).toText(), value);
    mouse(PointerInput::Action::Move, besidePad);
    wait(1000);
    EXPECT_EQ(read(path).toText(), before);
  }
}

TEST_F(PlacedBehaviors, APressThatSlidesOffLeavesNoHighlight) {
  show(storedDashboard(label(
      "button", "<components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>" +
                    behavior("rollOver & Out", paints("255")) + behavior("mouseDown & Up", paints("65280")) +
                    "</datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>")));
  const QString before = save();
  using State = TouchPoint::State;
  // One touch sets off both behaviours, as a finger arrives and presses at once.
  touch(State::Pressed, {50, 50});
  wait(50);
  // Sliding off ends the roll-over but not the press, so the colour of the press must hold until
  // the finger lifts.
  touch(State::Moved, besidePad);
  wait(50);
  EXPECT_EQ(read("button.backgroundColor").toInt(), 65280) << "still pressed";
  EXPECT_EQ(save(), before);
  touch(State::Released, besidePad);
  wait(50);
  // The release must go back to no colour, and not to the 255 that the press had found beneath it.
  EXPECT_TRUE(read("button.backgroundColor").isNone());
  EXPECT_EQ(save(), before);
}

TEST_F(PlacedBehaviors, AButtonActsOnAKeyAlsoAfterItWasTapped) {
  show(storedDashboard(QString(R"(<components:SarvikComponentContainer x="600" width="200" height="60">%1
      <components:KvButton id="button" label="go" width="100%" height="100%"/></components:SarvikComponentContainer>)")
                           .arg(sets("click", "button", "label", "done"))));
  tap(QPointF(620, 10));
  // The tap has already written "done". Another text is put in its place, so that finding "done"
  // at the end can only be the work of the key.
  find("button").set("label"_n, "again");
  press(KeyCode::Enter);
  wait(100);
  EXPECT_EQ(read("button.label").toText(), "done");
}

TEST_F(PlacedBehaviors, APageWithoutBackgroundIsScrolledAndSwipedAndLetsTapsPass) {
  // The stack has no background and lies over "below". Its first page holds 2000 of content in a
  // height of 300 and can scroll; the other two are empty.
  show(storedDashboard(
      label("below", sets("click", "below", "text", "tapped")) +
      stack(
          sets("swipe up", "stack", "selectedIndex", "2") +
          R"(<mx:Canvas id="long"><mx:Canvas width="9" height="2000"/></mx:Canvas><mx:Canvas/><mx:Canvas/>)")));
  tap(QPointF(50, 10));
  EXPECT_EQ(read("below.text").toText(), "tapped");
  // The upward drag of 200 is both a scroll and the gesture that would turn to page 2. The page
  // that can scroll takes it.
  drag({300, 250}, {300, 50});
  EXPECT_GT(read("long.verticalScrollPosition").toNumber(), 100);
  EXPECT_EQ(read("stack.selectedIndex").toInt(), 0) << "what scrolls does not swipe as well";
  // The empty page has nothing to scroll, so the same drag now counts as a swipe.
  find("stack").set("selectedIndex"_n, 1);
  wait(2000);
  drag({300, 250}, {300, 50});
  EXPECT_EQ(read("stack.selectedIndex").toInt(), 2);
}

TEST_F(PlacedBehaviors, ALatePageIsBoundFromItsFirstFrameAndBeforeItsBehavioursRun) {
  // "late" takes its text from "out", and its own behaviour overwrites "out". If the behaviour ran
  // before the binding, the first frame would already read "made" and not "early".
  show(storedDashboard(label("out", {}, "early") +
                       stack("<mx:Canvas/><mx:Canvas>" +
                             label("late", sets("creationComplete", "out", "text", "made"), "{out.text}") +
                             "</mx:Canvas>")));
  find("stack").set("selectedIndex"_n, 1);
  frame();
  EXPECT_EQ(read("late.text").toText(), "early");
  wait(300);
  EXPECT_EQ(read("out.text").toText(), "made");
}

TEST_F(PlacedBehaviors, OfALargeDocumentWaitForItsBindings) {
  // The behaviour names its target as {out}, which is itself a binding, and 20,000 canvases make
  // the document slow to build. The result is read straight after show, with no wait in between.
  show(storedDashboard(label("out") + stack(sets("creationComplete", "out", "text", "made")) +
                       QString("<mx:Canvas/>").repeated(20'000)));
  EXPECT_EQ(read("out.text").toText(), "made");
}

}  // namespace
}  // namespace sarvik
