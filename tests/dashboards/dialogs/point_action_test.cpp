/*
 * Works the action menu and its parameter dialog by finger and keys, then checks both ends: what
 * the host received and what the cards read back. Tests start either from the cards of the
 * prepared dashboard or from one button, whose click action dataAction writes as markup and
 * showAction puts on the screen. From there the path is tap, pick, enter and invoke, and the order
 * matters, because each step looks for the pop-up that the step before it opened. The host's
 * values, its call counts and its clock are the shared state, so expected numbers such as 16 are
 * the values before a write.
 */
#include "dashboards/dialogs/dialog_test.h"
#include "dashboards/hosts_are_stations.h"
#include "dialogs/points/data_action_menu.h"
#include "environment/notifications/notification_item.h"

namespace sarvik {

namespace {

struct PointActions : DialogTest {
  // Selecting everything first makes the typed text replace the present value instead of being
  // added to it.
  void enter(const QString& text) {
    TextInput& input = *popUp<SarvikDataActionDlg>().parameter().textInput();
    touchOn(input);
    input.selectAll();
    type(text);
  }
  // The wait gives the host's answer time to arrive, since callers look at the host and at the
  // dialog's message directly afterwards.
  void invoke() {
    touchOn(popUp<SarvikDataActionDlg>().invokeButton());
    wait(200);
  }
  // Polls until the card shows the text. Only the beginning is compared, so whatever the card puts
  // after the value does not matter.
  bool reads(const QString& card, const QString& text) {
    return waitUntil([&] { return readCard(card).toText().startsWith(text); });
  }
  // A button "go" that runs the action.
  void showAction(const QString& action) {
    show(
        storedDashboard(QString(R"(<components:SarvikComponentContainer x="20" y="20" width="200" height="60">
      <components:sarvikBehaviors><datatypes:SarvikBehaviorCollection><datatypes:SarvikBehavior id="behavior" event="click">
        <datatypes:action>%1</datatypes:action>
      </datatypes:SarvikBehavior></datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>
      <components:KvButton id="go" width="200" height="60"/></components:SarvikComponentContainer>)")
                            .arg(action)));
    wait(500);
  }
  // The point is named relative to /AHU1. `attributes` land on the outer action, where a fixed
  // parameter is given, and `action` on the inner one, which holds the name and the parameter
  // type. One arg call with three strings fills all places in a single pass, so a percent sign
  // inside an argument is not taken for a place.
  static QString dataAction(const QString& point, const QString& attributes, const QString& action) {
    return QString(R"(<datatypes:DataActionAction id="act" %2>
      <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/%1"/></datatypes:dataDefinition>
      <datatypes:action><datatypes:SarvikDataAction %3/></datatypes:action></datatypes:DataActionAction>)")
        .arg(point, attributes, action);
  }
};
// Bases are constructed from left to right, so HostsAreStations is in place before the DialogTest
// part is built.
struct StationActions : HostsAreStations, PointActions {};

TEST_F(PointActions, ASetPointIsWrittenByFingerAndComesBack) {
  tap("setpoint");
  EXPECT_EQ(labelsOf(popUp<SarvikDataActionMenu>()), "Set|Override|Auto");
  pick("Set");
  wait(200);
  EXPECT_EQ(popUp<SarvikDataActionDlg>().title(), "Invoke: Set - AHU1 / Supply air set point");
  EXPECT_EQ(popUp<SarvikDataActionDlg>().parameter().value().toNumber(), 16);
  // Typing without touching the field shows that it has the focus and that its text is selected:
  // the result is 17.5, not 16 with more digits behind it.
  type("17.5");  // the field has the keys
  invoke();
  EXPECT_EQ(host.value("/AHU1/SupplySetpoint").toDouble(), 17.5);
  EXPECT_FALSE(shown<Component>());
  EXPECT_TRUE(reads("setpoint", "17.5"));

  for (const auto& [tile, state] : {std::pair<QString, QString>{"fan", "Off"}, {"mode", "Night purge"}}) {
    tap(tile);
    pick("Set");
    // These parameters are chosen from a list, so the state is picked by its text and nothing is
    // typed.
    pick(*popUp<SarvikDataActionDlg>().parameter().choices(), state);
    invoke();
    EXPECT_TRUE(reads(tile, state));
    frame();  // the mode follows the fan, and its text must not shrink under the finger
  }
}

TEST_F(PointActions, AWriteThatFailsSaysSoAndKeepsWhatWasEntered) {
  resize({400, 800});
  wait(200);
  // A hold also leads to the dialog, but "Set" is then picked from something other than
  // SarvikDataActionMenu.
  hold("setpoint");
  EXPECT_FALSE(shown<SarvikDataActionMenu>()) << "the hold was no tap";
  pick("Set");
  SarvikDataActionDlg& dialog = popUp<SarvikDataActionDlg>();
  // Text that is no number is stopped in the dialog, so the host's count of calls stays at zero.
  enter("warm");
  invoke();
  EXPECT_EQ(host.methods("Invoke"), 0);
  EXPECT_TRUE(dialog.message().contains("number"));

  // Only requests that contain "Invoke" fail. Reading goes on, so the card can be trusted to show
  // 16 because nothing was written.
  host.setTrouble({.kind = host::Trouble::Kind::Status, .containing = "Invoke"});
  enter("30");
  invoke();
  EXPECT_TRUE(dialog.message().contains("not confirmed"));
  EXPECT_TRUE(isOnScreen(dialog));
  EXPECT_EQ(dialog.parameter().value().toText(), "30");
  EXPECT_EQ(readCard("setpoint", "rawValue").toNumber(), 16);

  host.clearTrouble();
  wait(6000);
  // Nothing is typed again: the 30 that survived the failure is what gets sent now.
  invoke();
  EXPECT_FALSE(shown<SarvikDataActionDlg>());
  EXPECT_EQ(readCard("setpoint", "rawValue").toNumber(), 30);
}

TEST_F(PointActions, AWriteThatTheServiceAnswersWithNothingIsNotDone) {
  // Declaring the parameter as a string lets "warm" through the dialog's number check, so that it
  // is the answer to the call that decides.
  showAction(dataAction("SupplySetpoint", "", R"(name="Set" parameterType="string")"));
  tap("go");
  pick("Set");
  enter("warm");
  invoke();
  EXPECT_TRUE(popUp<SarvikDataActionDlg>().message().contains("not confirmed"));
  EXPECT_EQ(popUp<SarvikDataActionDlg>().parameter().value().toText(), "warm");
  EXPECT_EQ(clear(), QStringList());
  wait(10'000);  // for the toast to go
}

TEST_F(PointActions, TheMenuStaysOnTheScreenAndClosesWithItsDashboard) {
  // Thirty rows at the top left corner test that a long menu is kept within the stage.
  const auto endless = make<SarvikDataActionMenu>();
  endless->setDataProvider(make<List>(std::vector<Value>(30, make<SarvikDataAction>())));
  endless->show(stage(), {});
  EXPECT_TRUE(isOnScreen(*endless));
  endless->close();

  resize({400, 800});
  wait(200);
  tap("mode");
  EXPECT_TRUE(isOnScreen(popUp<SarvikDataActionMenu>()));
  pick("Auto");
  EXPECT_TRUE(isOnScreen(popUp<SarvikDataActionSubMenu>()));
  // A tap beside the menus closes the menu and its submenu together. Asking for Component matches
  // a pop-up of whatever type.
  tap(QPointF(5, 5));
  EXPECT_FALSE(shown<Component>());

  tap("mode");
  pick("Set");
  // With the dialog still open the dashboard is taken away. The dialog has to go with it, and
  // closing must not count as invoking.
  EXPECT_EQ(clear(), QStringList());
  EXPECT_FALSE(shown<Component>());
  EXPECT_EQ(host.methods("Invoke"), 0);
}

TEST_F(PointActions, KeysStayInTheDialogUntilItIsClosed) {
  tap("fan");
  pick("Set");
  const SarvikDataActionDlg& dialog = popUp<SarvikDataActionDlg>();
  // The focus has to stay inside the dialog after each Tab, otherwise keys would reach the
  // dashboard behind it.
  for (int presses = 0; presses < 8; ++presses) {
    press(KeyCode::Tab);
    EXPECT_TRUE(dialog.contains(Stage::instance().focus())) << presses;
  }
  tap(dialog.localToGlobal({40, 20}));  // its title, which takes no keys
  press(KeyCode::Escape);
  EXPECT_FALSE(shown<Component>());
}

TEST_F(PointActions, WhatIsOpenStaysOnAScreenThatIsTurnedAndMakesRoomForAMessage) {
  resize({800, 1280});
  const auto menu = make<SarvikDataActionMenu>();
  const auto action = make<SarvikDataAction>();
  menu->setDataProvider(make<List>(std::vector<Value>{make<SarvikDataAction>(), action}));
  // The menu is asked for ten pixels from the lower right corner, so it has to be moved to fit.
  // After the turn the height is only 800, and the old y of 1270 would be off the screen.
  menu->show(stage(), {790, 1270});
  EXPECT_TRUE(isOnScreen(*menu));
  resize({1280, 800});
  wait(200);
  EXPECT_TRUE(isOnScreen(*menu));
  touchOn(*menu->rowAt(1));
  // Two turns without a wait between them: the dialog has to fit the size that is left at the end.
  resize({800, 1280});
  resize({1280, 800});
  wait(200);
  SarvikDataActionDlg& dialog = popUp<SarvikDataActionDlg>();
  EXPECT_TRUE(isOnScreen(dialog));
  // Standing on the lower edge, the dialog can only make room for the message by moving up.
  dialog.move(dialog.x(), stage().height() - dialog.height());
  invoke();
  EXPECT_TRUE(dialog.message().contains("not confirmed"));
  EXPECT_TRUE(isOnScreen(dialog));
  menu->close();
}

TEST_F(StationActions, AnOverrideEndsAfterItsDuration) {
  host.setTime(1'700'000'000'000);
  tap("setpoint");
  pick("Override");
  enter("12");
  pick(popUp<SarvikDataActionDlg>().duration(), "1 Hour");
  invoke();
  EXPECT_EQ(host.value("/AHU1/SupplySetpoint").toDouble(), 12);
  // One hour is 3'600'000 ms, so this is one second past the end of the override, and the value
  // from before it returns.
  host.setTime(1'700'000'000'000 + 3'601'000);
  EXPECT_EQ(host.value("/AHU1/SupplySetpoint").toDouble(), 16);
}

TEST_F(PointActions, AChosenActionIsSentWithItsParameter) {
  // A parameter that is given is sent at once, even an empty one, which becomes false for a
  // boolean. The type decides how it is split: "12|on" stays whole as "numeric" but becomes 12 and
  // on as "numeric|string". The case without a parameter has to stay last, because the check after
  // the loop reads the menu that it leaves open.
  const struct {
    const char *point, *attributes, *action, *sent;  // nothing is sent without `sent`
  } cases[] = {{"SupplySetpoint", R"(paremeter="12|on")", R"(name="Set" parameterType="numeric")",
                "<parameter>12|on</parameter>"},
               {"SupplySetpoint", R"(paremeter="12|on")", R"(name="Set" parameterType="numeric|string")",
                "<parameter>12</parameter><parameter>on</parameter>"},
               {"SupplyFan", R"(paremeter="")", R"(name="Set" parameterType="boolean")",
                "<parameter>false</parameter>"},
               {"SupplyFan", "", R"(name="Auto")", "<action>Auto</action></Method>"},
               {"SupplyFan", "", R"(name="Explode")", nullptr},
               {"SupplyFan", "", R"(name="Set" parameterType="boolean")", nullptr}};
  for (const auto& [point, attributes, action, sent] : cases) {
    SCOPED_TRACE(action);
    showAction(dataAction(point, attributes, action));
    // Saving and showing again proves that the attributes survive being written.
    show(save());
    wait(500);
    // Counting starts here so that calls made while the dashboard loads are left out.
    host.resetCounts();
    tap("go");
    wait(200);
    EXPECT_EQ(host.methods("Invoke"), sent ? 1 : 0);
    if (sent)
      EXPECT_TRUE(std::ranges::any_of(
          host.log(), [sent = sent](const auto& request) { return request.body.contains(sent); }));
  }
  EXPECT_EQ(labelsOf(popUp<SarvikDataActionMenu>()), "Set") << "without a parameter the user is asked";
}

TEST_F(PointActions, AnotherDataOrdIsAnotherPoint) {
  showAction(dataAction("SupplySetpoint", R"(paremeter="7")", R"(name="Set" parameterType="numeric")"));
  // The markup names /AHU1/SupplySetpoint. Setting dataOrd at run time sends the 7 to the other
  // point, and the first one keeps its 16.
  find<Object>("act").set("dataOrd"_n, "slot:/Floors/Floor07/Room0703/Setpoint");
  wait(500);
  tap("go");
  wait(200);
  EXPECT_EQ(host.value("/Floors/Floor07/Room0703/Setpoint").toDouble(), 7);
  EXPECT_EQ(host.value("/AHU1/SupplySetpoint").toDouble(), 16);
}

TEST_F(PointActions, AnActionLeavesALiveValueTheDefinitionThatTheyShare) {
  show(storedDashboard(R"(<components:SarvikComponentContainer id="go" width="200" height="60">
      <components:sarvikDataProviders><datatypes:SarvikParentedCollection><datatypes:SarvikValue id="reading">
        <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/SupplySetpoint"/></datatypes:dataDefinition>
      </datatypes:SarvikValue></datatypes:SarvikParentedCollection></components:sarvikDataProviders>
      <components:sarvikBehaviors><datatypes:SarvikBehaviorCollection><datatypes:SarvikBehavior event="click">
        <datatypes:action><datatypes:DataActionAction id="act" dataDefinition="{reading.dataDefinition}"/></datatypes:action>
      </datatypes:SarvikBehavior></datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>
      <components:KvButton width="200" height="60"/></components:SarvikComponentContainer>)"));
  wait(500);
  tap("go");
  EXPECT_EQ(labelsOf(popUp<SarvikDataActionMenu>()), "Set|Override|Auto");
  const Object& reading = find<Object>("reading");
  EXPECT_EQ(read("reading.dataDefinition.parent").object(), &reading);
  // The action borrows the definition through a binding. Neither using it nor letting it go may
  // change its parent, which stays the live value.
  find<Object>("act").set("dataDefinition"_n, nullptr);
  EXPECT_EQ(read("reading.dataDefinition.parent").object(), &reading);
}

// The ords hold three lines, parted once by CR LF and once by LF alone. In the first, the point is
// the second of the fields between commas. The second names no point of the host, yet it is tried
// as well and does not keep the third from being written.
TEST_F(StationActions, ABatchTriesEveryLine) {
  showAction(
      R"(<datatypes:BatchDataAction action="Set" parameter="19" ords="slot:/AHU1,slot:/AHU1/SupplySetpoint,more&#13;&#10;slot:/No/Where&#10;slot:/Floors/Floor07/Room0703/Setpoint"/>)");
  tap("go");
  wait(200);
  EXPECT_EQ(host.methods("invoke"), 3);
  for (const char* point : {"/AHU1/SupplySetpoint", "/Floors/Floor07/Room0703/Setpoint"})
    EXPECT_EQ(host.value(point).toDouble(), 19);
}

}  // namespace

}  // namespace sarvik
