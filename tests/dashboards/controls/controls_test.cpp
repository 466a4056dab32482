/*
 * Works the dashboard's buttons, combo boxes, inputs, text areas and rich text by taps and typed
 * keys on documents shown on the stage, and drives a few objects directly without one. A typical
 * test shows inline markup or opens a stored file, acts, and reads the outcome back by a path such
 * as `limit.value`. Tables of cases run in a loop over one object or one kind of document, and a
 * row may start from what the row before left behind. The fixture's teardown adds its own checks,
 * so an error that a step causes fails the test even when its values are right.
 */
#include "controls/buttons/kv_button.h"
#include "controls/choices/kv_combo_box.h"
#include "controls/rich_text/kv_rich_text_editor.h"
#include "controls/text/kv_text_area.h"
#include "controls/text/kv_text_input.h"
#include "dashboards/dashboard_test.h"
#include "inspector/editors/enum_editor.h"
#include "live/ords/relativizable_data_item.h"
#include "live/values/value.h"
#include "platform/fake_system.h"
#include "runtime/history/history_manager.h"
#include "toolkit/input/input_events.h"

namespace sarvik {
namespace {

using Controls = DashboardTest;

QString shownText(const KvRichTextEditor& editor) {
  return editor.textArea().text();
}

TEST_F(Controls, TheCoolingDeskIsWorkedByFinger) {
  open("file:!kvml/cooling-desk.kvml");
  EXPECT_TRUE(shownText(find<KvRichTextEditor>("report1")).contains(" kW"));

  tap("chiller");
  // Rows count from zero, so row 2 is the third entry: that gives selectedIndex 2, the text in
  // `report3` and, after saving, the label Chiller 3.
  tap(centerOf(*find<ComboBox>("chiller").dropDown()->rowAt(2)));
  EXPECT_EQ(read("reports.selectedIndex").toInt(), 2);
  // Polled instead of read at once, because the values of the newly chosen page may arrive later
  // than the tap.
  EXPECT_TRUE(waitUntil([&] { return shownText(find<KvRichTextEditor>("report3")).contains(" kW"); }));

  tap("showPower");
  EXPECT_FALSE(read("showLoad.selected").toBoolean());
  EXPECT_TRUE(read("power1.visible").toBoolean());

  tap("limit");
  EXPECT_EQ(read("limitInput.text").toText(), "50");
  tap("limitInput");
  // With all text selected, typing replaces the 50 instead of adding to it. The x is dropped, so
  // 2x5 leaves 25, and it reaches `limit.value` without Enter.
  find<KvTextInput>("limitInput").selectAll();
  type("2x5");
  EXPECT_EQ(read("limit.value").toNumber(), 25);

  // The saved markup is loaded again, so the checks below read new objects. The rich text must
  // come back with %0% in it: the template is stored, not the text it was filled with.
  show(save());
  EXPECT_EQ(read("chiller.text").toText(), "Chiller 3");
  EXPECT_EQ(read("limitInput.text").toText(), "25");
  EXPECT_TRUE(read("report3.rawText").toText().contains("%0%"));
}

TEST_F(Controls, AButtonResolvesItsUrlAgainstTheDocumentsPlace) {
  show(document(R"(<mx:Canvas><components:KvButton id="b" label="Go" cornerRadius="6"/></mx:Canvas>)"));
  auto& button = find<KvButton>("b");
  EXPECT_EQ(button.brCornerRadius(), 6);
  // This is the base for relative ords: slot:Floor1 becomes /Building/Floor1 below it, while
  // slot:/Other starts at the root and is left alone.
  button.ctx()->setCurrentFullNavOrd("station:|slot:/Building");
  const std::pair<const char*, const char*> cases[] = {
      {"http://host/ord?station:|slot:/Plant|kvml:Main", "station:|slot:/Plant|kvml:Main"},
      {"slot:/Other", "slot:/Other"},
      {"example.org/a", "http://example.org/a"},
      {"https://host/ord?slot:/a", "https://host/ord?slot:/a"},
      {"no ord: at all", "no ord: at all"},
      {"slot:Floor1|kvml:Overview", "station:|slot:/Building/Floor1|kvml:Overview"}};
  // The order of the rows matters: the last one, the relative ord, stays on the button and is what
  // the steps after the loop work on.
  for (const auto& [url, actual] : cases) {
    button.setUrl(url);
    EXPECT_EQ(button.actualUrl(), actual);
  }
  // Writes the resolved ord into the url itself. The call to `relativize` then takes the base away
  // again, so the round trip ends at the text it began with.
  button.unrelativize();
  EXPECT_EQ(button.url(), button.actualUrl());
  button.relativize(false);
  EXPECT_EQ(button.url(), "slot:Floor1|kvml:Overview");
  // The operation limits where the search looks. Floor1 stands in the path and not in the host, so
  // the first call reports no change and the second one does.
  EXPECT_FALSE(button.findAndReplace("Floor1", "Floor2", FIND_REPLACE_OPERATION_HOST));
  EXPECT_TRUE(button.findAndReplace("Floor1", "Floor2", FIND_REPLACE_OPERATION_NODE_ORD));

  button.setUrl("https://host:8443/ord?slot:/a");
  // The address is offered as one item, split into the host without its port and the ord from the
  // query. Asking for the items must leave the url as it was, port included.
  const auto items = button.getRelativizableDataItems();
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0]->host() + ' ' + items[0]->navOrd(), "host slot:/a");
  EXPECT_EQ(button.url(), "https://host:8443/ord?slot:/a");
}

TEST_F(Controls, AButtonOpensAWebAddressInTheBrowser) {
  FakeSystem system;
  show(document(R"(<mx:Canvas><components:KvButton id="b" label="Go" url="example.org/a"/>
    <components:KvButton id="none" y="50" label="Stay"/></mx:Canvas>)"));
  // The button without a url goes first: had its tap opened anything, the list below would hold a
  // second entry.
  tap("none");
  tap("b");
  EXPECT_EQ(system.opened, QStringList("http://example.org/a"));
}

// Builds a document whose input shows the other button's corner radius, 7 at first, by way of a
// string map. An edit has to travel the same way back, from the input through the map to the
// button, and `mode` decides when it does.
QString inputOverNumber(const QString& mode) {
  return storedDashboard(QStringLiteral(R"(<components:SarvikComponentContainer width="200" height="40">
    <components:sarvikDataBindings><datatypes:SarvikParentedCollection>
      <datatypes:StringMap id="map" mappingMethod="formated"><datatypes:sarvikValue>
        <datatypes:PropertyValue target="{other}" field="trCornerRadius"/>
      </datatypes:sarvikValue></datatypes:StringMap>
    </datatypes:SarvikParentedCollection></components:sarvikDataBindings>
    <components:KvTextInput id="input" text="{map.value}" allowNumberOnly="true" modifyBindingSource="%1"/>
  </components:SarvikComponentContainer>
  <components:SarvikComponentContainer y="100" width="200" height="40">
    <components:KvButton id="other" tlCornerRadius="1" trCornerRadius="7"/>
  </components:SarvikComponentContainer>)")
                             .arg(mode));
}

TEST_F(Controls, AnInputWritesBackWhenItsModeSays) {
  // Each row holds the mode, then the radius expected after typing and after Enter. With "on
  // enter" the 7 survives the typing and gives way to -4.5 on Enter; with "null" it stays
  // throughout.
  const std::tuple<const char*, double, double> cases[] = {
      {"on change", -4.5, -4.5}, {"on enter", 7, -4.5}, {"null", 7, 7}};
  for (const auto& [mode, whenTyped, whenEntered] : cases) {
    show(inputOverNumber(mode));
    tap("input");
    find<KvTextInput>("input").selectAll();
    // The minus is sent alone and given time, since it is not a number yet and a bound value
    // coming back could overwrite it. Of the characters that follow, the letter and the surplus
    // dots leave no trace, which makes -4.5.
    type("-");
    wait(100);
    EXPECT_EQ(read("input.text").toText(), "-") << mode;
    type(".4a.5.");
    EXPECT_EQ(read("other.trCornerRadius").toNumber(), whenTyped) << mode;
    type("\n");
    EXPECT_EQ(read("other.trCornerRadius").toNumber(), whenEntered) << mode;
  }
}

TEST_F(Controls, ANumberStaysOneByAnyWayOfInput) {
  show(document(
      R"(<mx:Canvas><components:KvTextInput id="input" text="1.5" allowNumberOnly="true"/></mx:Canvas>)"));
  auto& input = find<KvTextInput>("input");
  tap("input");
  EXPECT_FALSE(input.textField().editor().insert("abc"));  // as a soft keyboard does, without a key
  // The caret stands between the 1 and the dot. Backspace would leave .5, which is refused, so
  // both the text and the caret stay put.
  input.setSelection(1, 1);
  press(KeyCode::Backspace);
  EXPECT_EQ(input.text(), "1.5");
  EXPECT_EQ(input.selectionBegin(), 1);
  // The filter applies to what a user enters; a text set by code is taken as it is, even with
  // allowNumberOnly.
  input.setText("letters");
  EXPECT_EQ(input.text(), "letters");
}

TEST_F(Controls, ATextAreaShowsANewTextOnceItCanBeSeen) {
  show(document(R"(<mx:Canvas><mx:Label id="source" text="&lt;b>C&lt;/b>"/>
    <components:KvTextArea id="bound" text="{source.text}"/>
    <mx:Canvas id="box" visible="false"><components:KvTextArea id="area" text="A"/></mx:Canvas></mx:Canvas>)"));
  auto& area = find<KvTextArea>("area");
  area.setText("B\nC");
  wait(4000);
  // Both texts are joined into one comparison: the property already holds the new text, B and C on
  // two lines, while the field of the hidden area still shows the old A.
  EXPECT_EQ(area.text() + area.textField().text(), "B\nCA");
  find("box").setVisible(true);
  wait(3000);
  EXPECT_EQ(area.textField().text(), "B\nC");
  EXPECT_EQ(area.numLines(), 2);

  auto& bound = find<KvTextArea>("bound");
  // Read as HTML, the bound markup appears in the field as a plain C, and the `text` property
  // turns empty.
  bound.setUseHtmlText(true);
  EXPECT_EQ(bound.text(), "");
  EXPECT_EQ(bound.textField().text(), "C");

  const double top = area.textField().y();
  // Exactly 60 more than the content needs, so aligning to the bottom must move the field down by
  // those 60.
  area.setHeight(area.measuredHeight() + 60);
  area.setStyle("verticalAlign"_n, "bottom");
  frame();
  EXPECT_EQ(area.textField().y(), top + 60);
}

TEST_F(Controls, AComboBoxMakesItemsOfLines) {
  const auto box = make<KvComboBox>();
  box->setDefaultValue("Medium");
  // A trailing line break yields an empty last item, and two bare line feeds in a row count as one
  // break, while two CR LF pairs keep the empty item between them. The default must match in case:
  // "medium" does not satisfy "Medium", so the index is -1.
  const std::tuple<const char*, const char*, int> cases[] = {{"Low\nMedium\nHigh\n", "Low,Medium,High,", 1},
                                                             {"a\n\nb", "a,b", -1},
                                                             {"a\r\n\r\nmedium", "a,,medium", -1},
                                                             {"", "", -1}};
  for (const auto& [lines, items, selected] : cases) {
    box->setKvDataProvider(lines);
    EXPECT_EQ(box->items()->source()->toText(), items);
    EXPECT_EQ(box->selectedIndex(), selected);
  }

  // Here the items stand before the default, the reverse of the loop above, where the default was
  // set first. High has to be chosen either way.
  show(document(
      R"(<mx:Canvas><components:KvComboBox id="box" kvDataProvider="Low&#10;High" defaultValue="High"/></mx:Canvas>)"));
  EXPECT_EQ(read("box.text").toText(), "High") << "the order of attributes counts";
}

// Answers with a fixed formatted text, which lets a test feed placeholders and markup characters
// into the editor as if they were readings.
class Reading : public SarvikValue {
 public:
  explicit Reading(QString text) : text_(std::move(text)) {}
  QString formatedValue() const override { return text_; }

 private:
  QString text_;
};

TEST_F(Controls, RichTextIsFilledWithEscapedValuesAndEditedAsATemplate) {
  show(document(R"(<mx:Canvas width="600" height="300">
    <components:KvRichTextEditor id="rich" rawText="&lt;b>%0%&lt;/b> %2% %10%"/></mx:Canvas>)"));
  auto& rich = find<KvRichTextEditor>("rich");
  const auto first = make<Reading>("%1%");
  rich.setDataProvider(make<ObservableList>(std::vector<Value>{first, make<Reading>("<i>5")}));
  EXPECT_EQ(shownText(rich), "%0% %2% %10%");
  // Until a value reports a change, the template shows unfilled. Then %0% becomes %1%, which is
  // filled in turn with the second reading, shown literally and not as italics. No third or
  // eleventh reading exists, so %2% and %10% remain.
  first->dispatch("valueChanged"_n);
  EXPECT_EQ(shownText(rich), "<i>5 %2% %10%");

  rich.setEditableInViewer(true);
  frame();
  EXPECT_TRUE(rich.controlBar());
  rich.textArea().setFocus();
  // While editing, the field holds the template again, %0% %2% %10%, twelve characters long. The
  // range from 3 to 12 is everything after %0%, so the typed mark replaces the rest and only the
  // placeholder stays bold.
  rich.textArea().setSelection(3, 12);
  type("!");
  EXPECT_EQ(rich.rawText(), R"(<P ALIGN="LEFT"><B>%0%</B>!</P>)");
  // The small height comes first, so the bar has to go away and then come back.
  for (const double height : {60, 300}) {
    rich.setHeight(height);
    wait(100);
    EXPECT_EQ(bool(rich.controlBar()), height > 200) << "it leaves no room for the text";
  }
  rich.setEditableInViewer(false);
  frame();
  EXPECT_FALSE(rich.controlBar());
  EXPECT_EQ(shownText(rich), "<i>5!");
}

TEST_F(Controls, RichTextShowsNoPlaceholderWhileItsPointsAreUnread) {
  show(storedDashboard(R"(<components:SarvikComponentContainer id="box" width="200" height="100">
    <components:sarvikDataProviders><datatypes:SarvikParentedCollection><datatypes:SarvikValue>
      <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/No" data="slot:/No/Point"/></datatypes:dataDefinition>
    </datatypes:SarvikValue></datatypes:SarvikParentedCollection></components:sarvikDataProviders>
    <components:KvRichTextEditor id="rich" rawText="Load %0%" dataProvider="{box.sarvikDataProviders}"/>
  </components:SarvikComponentContainer>)"));
  // The definition leads to slot:/No/Point, which gives no reading here, so a dash takes the place
  // of %0%.
  EXPECT_EQ(shownText(find<KvRichTextEditor>("rich")), "Load –");
}

TEST_F(Controls, AnEnumEditorCommitsToAllTargetsInOneStep) {
  const EditedTargets targets = {make<Button>(), make<Button>(), make<Button>()};
  // The targets now differ: right, top, right. Enter, without any choice made, writes top to all
  // three.
  targets[1]->set("labelPlacement"_n, "top");
  const auto descriptor = make<PropertyDescriptor>();
  descriptor->setVariable("labelPlacement");
  descriptor->setEnumeration("right,top");
  const auto editor = make<EnumEditor>();
  editor->initializeEditor(targets, descriptor);
  editor->initializePropertyValue();
  auto placements = [&] {
    QStringList all;
    for (const Ref<Object>& target : targets) all += target->get("labelPlacement"_n).toText();
    return all.join(' ');
  };
  editor->dispatchEvent(*make<KeyboardEvent>("keyDown"_n, KeyInput{.code = KeyCode::Enter}));
  EXPECT_EQ(placements(), "top top top");
  // A single undo gives each target its own former value back, so the commit has to be one step in
  // the history and not one for each button.
  SarvikHistoryManager::instance().undo();
  EXPECT_EQ(placements(), "right top right");
}

}  // namespace
}  // namespace sarvik
