/*
 * Tests groups in symbol mode, whose content is built from the markup in widgetKvml and which
 * exchange dynamic properties with that content. fanWidget gives the inner markup, and fanSymbol
 * wraps it in a group with a size and property values of its own. The palette further down answers
 * the request for a widget chooser and keeps one markup in memory, so that a change published by
 * one instance can be seen in another.
 */
#include "dashboard/palette/widget_chooser.h"
#include "dashboards/groups/group_test.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

using SymbolTest = GroupTest;

QString fanWidget() {
  // Each property stands for one case: speed is overridden by the symbol, state is put out by the
  // content, and extra is unknown to the symbol's own markup.
  return markup::group(
      R"(width="30" height="30")",
      markup::properties(markup::property("speed", "number", R"(value="1")") +
                         markup::property("state", "string", R"(value="on" id="___generated_id1")") +
                         markup::property("extra", "string", R"(value="new")")));
}

QString fanSymbol(const QString& id) {
  return markup::group("id=\"" + id + R"(" width="80" height="60" symbolMode="true" widgetUid="fan")" +
                           markup::holding("widgetKvml", fanWidget()),
                       markup::properties(markup::property("speed", "number", R"(value="5")") +
                                          markup::property("state", "string", R"(output="true")")));
}

TEST_F(SymbolTest, IsBuiltFromItsMarkupAndExchangesProperties) {
  showOnCanvas(fanSymbol("s"));
  show(save());
  group("s").setNeedUpdateFlag(true);
  wait(100);
  ASSERT_EQ(group("s").containerContentNumChildren(), 1);
  const Group& content = child(group("s"), 0);
  EXPECT_EQ(content.ownSize(), QSizeF(80, 60));
  EXPECT_EQ(listed(group("s").dynamicProperties()), "speed=5 state=on extra=new");
  // A write to the symbol's property has to reach the content: speed goes from 5 to 6 there, and
  // the other two stay.
  find<DynamicProperty>("s.dynamicProperties.0").setValue(6);
  EXPECT_EQ(listed(content.dynamicProperties()), "speed=6 state=on extra=new");
  EXPECT_EQ(save().count("<absoluteLayout:KvScalableAbsoluteLayoutPanel"), 1) << "the content is not saved";
  EXPECT_EQ(save().count(R"(name="state")"), 1);
}

TEST_F(SymbolTest, KeepsItsContentWhenTheMarkupIsOfNoUse) {
  showOnCanvas(markup::group(R"(id="s" symbolMode="true" widgetKvml="&lt;nonsense")",
                             markup::panel(R"(<mx:Label text="kept"/>)")));
  EXPECT_TRUE(reportedOnce({"\"s\""}));
  EXPECT_TRUE(save().contains("kept"));

  // The inner group is bound to the markup of "s", so the content would again contain the whole
  // symbol, level within level.
  const QString inner = markup::group(R"(symbolMode="true" widgetKvml="{s.widgetKvml}")");
  showOnCanvas(markup::group(R"(id="s" symbolMode="true")" + markup::holding("widgetKvml", inner)));
  EXPECT_TRUE(reportedOnce({"\"s\"", "holds itself"}));

  // Each level adds a space, so no level has quite the same markup as the one above it. A plain
  // comparison of texts would not notice this ring.
  const QString altered = markup::group(
      R"(script="parent.widgetKvml = parent.parent.parent.widgetKvml + ' '; parent.symbolMode = true")");
  showOnCanvas(markup::group(R"(id="s" symbolMode="true")" + markup::holding("widgetKvml", altered)));
  wait(500);
  EXPECT_TRUE(reportedOnce({"\"s\"", "holds itself"}));
}

class OneWidgetPalette : public Object, public IXMLWidgetChooser {
 public:
  OneWidgetPalette() {
    Stage::instance().addEventListener(XMLWidgetChooserEvent::XMLWIDGETCHOOSER_REQUEST,
                                       {this, [this](Event& request) { request.setRelatedObject(this); }});
  }
  // The id is ignored, so every symbol gets the same record, with whatever markup was stored last.
  Ref<Object> getWidgetById(const QString&) override { return Record::of({{"kvml", kvml}}); }
  Ref<Container> createWidgetControl(Object&) override { return nullptr; }
  void updateWidgetByIdWithNotification(const QString&, const Value& markup, Node*) override {
    kvml = markup;
  }
  bool checkWidgetGroup(const QString&) override { return false; }
  WidgetLinksInfo getLinksForWidget(const QString&) override { return {}; }
  void updateLinksAfterDeletion(const QString&, int index) override { removedPoint = index; }

  Value kvml = document(fanWidget());
  int removedPoint = -1;
};

TEST_F(SymbolTest, PublishesItsContentToAllInstances) {
  const auto palette = make<OneWidgetPalette>();
  showOnCanvas(fanSymbol("s") + fanSymbol("other"));
  // The edit is made in the content of "s" alone; "other" can get the new label only by way of the
  // palette.
  child(group("s"), 0).setLabel("Changed");
  group("s").needUpdate();
  wait(200);
  ASSERT_EQ(group("other").containerContentNumChildren(), 1);
  EXPECT_EQ(child(group("other"), 0).label(), "Changed");

  group("s").setSnappingPoints(
      make<ObservableList>(std::vector<Value>{make<SnappingPoint>(), make<SnappingPoint>()}));
  group("s").snappingPoints()->removeItemAt(1);
  // The field starts at -1, so 1 proves both that the palette was told and that it got the index
  // of the removed point.
  EXPECT_EQ(palette->removedPoint, 1);
}

}  // namespace
}  // namespace sarvik
