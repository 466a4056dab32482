/*
 * Loads markup onto a stage, saves it and compares the two texts, so reading and writing are
 * checked as a pair. Most tests pass a fragment to showInCanvas and strip the save with
 * savedContent or plain. Others bind objects from code before saving, call the serializer directly
 * to see how it fails, or feed the saved markup back into show and look at the live values again.
 */
#include <QRegularExpression>

#include "canvas/properties/dynamic_property.h"
#include "dashboards/dashboard_test.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/creation_policy.h"
#include "kvml/kvml_runtime_manager.h"
#include "stage/writing/serializer.h"
#include "stage/writing/serializer_error_dlg.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

// Creates the content of its pages only when it is told to.
class LatePages : public Container, public IKVMLCreationPolicy {
  KV_OBJECT(LatePages)

 public:
  QString kvCreationPolicy() const override { return "auto"; }
  void setKvCreationPolicy(const QString&) override {}
  Pending& childDescriptorsMap() override { return pending_; }
  void createAllChildren() override {
    for (const auto& page : pending_.keys()) {
      // The Ref is copied before the entry is removed, which keeps the descriptor alive for the
      // creation below. The page also stops being pending before its content is made.
      const Ref<KVMLComponentDescriptor> content = *pending_.find(page);
      pending_.remove(page);
      KVMLRuntimeManager::instance().getRuntimeForObject(this)->createContentOf(
          static_cast<Component&>(*page), *content);
    }
  }

 private:
  Pending pending_;
};
KV_REGISTER(LatePages, Container, "test").element("views", "LatePages");

class Writer : public DashboardTest {
 protected:
  void showInCanvas(const QString& content) {
    show(document("<mx:Canvas id=\"root\">" + content + "</mx:Canvas>"));
  }
  // Without namespaces and the property holder that every dashboard has.
  static QString plain(QString markup) {
    // The first alternative drops a namespace declaration with the space before it. The second is
    // greedy and runs to the last closing mark on the same line, since the dot does not match a
    // line break.
    static const QRegularExpression noise(
        R"( xmlns:\w+="[^"]*"|<components:VirtualSarvikContainer.*VirtualSarvikContainer>)");
    return markup.remove(noise);
  }
  QString savedContent() {
    // Cuts the 12 characters of the closing tag off the end without checking what they are, so the
    // root must be saved with its id as its sole attribute and with content inside.
    return plain(save()).remove("<mx:Canvas id=\"root\">").chopped(int(strlen("</mx:Canvas>")));
  }
  IKVMLRuntime& runtime() { return *stage().runtime(); }
};

// Most cases come back unchanged. The others show what saving normalises: #FF0000 becomes
// 16711680, which is 255 * 65536, visible="true" is left out, an int turns into a Number and an
// empty String gains its value attribute.
TEST_F(Writer, WritesWhatReadsBackTheSame) {
  const struct {
    const char* read;
    // A case with one string expects it back as it was. The default reads the member above, so
    // read has to stay declared first.
    const char* written = read;
  } cases[] = {
      {R"(<mx:Label width="50%" height="20"/>)"},
      {R"(<mx:Label visible="true" color="#FF0000"/>)", R"(<mx:Label color="16711680"/>)"},
      {R"(<mx:Label><mx:text><mx:String>{a.b}</mx:String></mx:text></mx:Label>)"},
      {R"(<mx:Button><mx:data><mx:String>12</mx:String></mx:data></mx:Button>)"},
      {R"(<mx:Button><mx:data><mx:Number/></mx:data></mx:Button>)"},
      {R"(<mx:Button><mx:data><mx:Array><mx:int>1</mx:int><mx:String value=""/><mx:String/></mx:Array></mx:data></mx:Button>)",
       R"(<mx:Button><mx:data><mx:Array><mx:Number>1</mx:Number><mx:String value=""/><mx:String value=""/></mx:Array></mx:data></mx:Button>)"},
      {R"(<mx:Button><mx:data><mx:Object a="1"><mx:id><mx:Number>2</mx:Number></mx:id></mx:Object></mx:data></mx:Button>)"},
      {R"(<mx:Label id="a" text="x"/><mx:Label text="{a.text}" fontSize="{nobody.size}" cacheAsBitmap="{a.visible}"/>)"},
      {R"(<mx:Button data="{color}"/><mx:SolidColor id="color" color="5"/>)"},
      {R"(<mx:Button data="{data}"/><mx:SolidColor id="data"/>)"},
      {R"(<mx:Button data="{outer}"/><mx:Array id="outer"><mx:SolidColor id="inner"/></mx:Array>)"},
      {R"(<mx:Label showEffect="Fade"/>)"},
      {R"(<mx:Label text="{root.parent.name}"/>)"},
      {R"(<mx:Label/><mx:Script><![CDATA[a < b]]></mx:Script>)"},
      {R"(<px:PxBoundLabel/>)", R"(<components:KvBoundLabel/>)"},
  };
  for (const auto& [markup, written] : cases) {
    showInCanvas(markup);
    EXPECT_EQ(savedContent(), written);
  }
}

TEST_F(Writer, GivesIdsToWhatCodeHasBound) {
  showInCanvas(
      R"(<mx:Label text="first" toolTip="{b.name}"/><mx:Label id="b"/><mx:Label text="last" toolTip="{b.name}"/>)");
  const auto& root = find<Container>("root");
  const auto color = make<SolidColor>(5u);
  // The outer labels have no id and the colour sits in no container, but a binding in markup needs
  // a name for its source. Saving must therefore name them and write the colour along.
  KVMLBindingUtils::bindProperty(root.getChildAt(1), "text", root.getChildAt(0), "text");
  KVMLBindingUtils::bindProperty(root.getChildAt(1), "toolTip", root.getChildAt(2), "text");
  KVMLBindingUtils::bindStyle(root.getChildAt(1), "color", color, "color");
  const QString markup = save();
  // Naming the sources in the first save must not make the second one differ.
  EXPECT_EQ(save(), markup);

  show(markup);
  EXPECT_EQ(read("b.text").toText(), "first");
  EXPECT_EQ(read("b.toolTip").toText(), "last");
  EXPECT_EQ(find("b").color("color"), 5u);
  EXPECT_EQ(save(), markup);
}

TEST_F(Writer, KeepsPagesThatWereNeverOpened) {
  // The label on the closed page has plain values, an effect and a binding to near, an object
  // outside the page that takes its own colour from far.
  const QString content =
      R"(<views:LatePages id="pages"><mx:Canvas label="Second">)"
      R"(<mx:Label id="late" text="{near.color}" minWidth="30" width="50%" fontSize="9" hideEffect="Fade"/>)"
      R"(<mx:Button percentHeight="{near.color}"><mx:data><mx:String>true</mx:String></mx:data></mx:Button>)"
      R"(</mx:Canvas></views:LatePages>)"
      R"(<mx:SolidColor id="near" color="{far.color}"/><mx:SolidColor id="far" color="5"/>)";
  showInCanvas(content);
  const QString markup = save();
  // The label's attributes are saved in another order, with width first and the binding last. The
  // replacement restores the order of content, so that the whole text can be compared at once.
  EXPECT_EQ(plain(markup).replace(
                R"(width="50%" minWidth="30" fontSize="9" hideEffect="Fade" text="{near.color}")",
                R"(text="{near.color}" minWidth="30" width="50%" fontSize="9" hideEffect="Fade")"),
            "<mx:Canvas id=\"root\">" + content + "</mx:Canvas>");

  show(markup);
  // Creates the page from markup that was saved while it was closed. The 5 of far has to arrive
  // through near as the text "5".
  find<LatePages>("pages").createAllChildren();
  wait(200);
  EXPECT_EQ(read("late.text").toText(), "5");
  // Once created, the page must be saved from its live objects; written from the old descriptor,
  // the new tool tip would be missing.
  find("late").setToolTip("changed");
  EXPECT_TRUE(save().contains("changed"));
}

TEST_F(Writer, KeepsAValueThatTheRowsOfARepeaterShare) {
  const QString row = document(R"(<components:SarvikComponentContainer>
      <components:sarvikDataBindings><datatypes:SarvikParentedCollection>
        <datatypes:StringMap sarvikValue="{supply}"/>
      </datatypes:SarvikParentedCollection></components:sarvikDataBindings>
      <mx:Label/></components:SarvikComponentContainer>)");
  // The row is a whole document inside an attribute, so its quotes and angle brackets have to be
  // escaped.
  showInCanvas(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel id="rows" simpleRepeater="true")"
               R"( numRepeaterChildren="2" kvItemRenderer=")" +
               row.toHtmlEscaped() + R"("/><datatypes:SarvikValue id="supply"/>)");
  wait(500);
  ASSERT_EQ(read("rows.numRepeaterChildren").toNumber(), 2);
  // Makes sure that a row has really taken the value over. Otherwise the check below would pass
  // without testing anything.
  ASSERT_TRUE(read("supply.parent").isObject()) << "a row has it now";
  EXPECT_TRUE(save().contains(R"(<datatypes:SarvikValue id="supply"/>)"));
}

TEST_F(Writer, SaysWhyItCannotWrite) {
  SarvikSerializer writer;
  // An empty stage and a failure both give a null text; lastSerialiserError tells them apart.
  EXPECT_TRUE(writer.serialize(runtime()).isNull());
  EXPECT_TRUE(runtime().lastSerialiserError().isNull()) << "an empty stage is no error";

  const std::pair<Value, const char*> cases[] = {
      {make<Component>(), "No mapping exists for class '"},
      {Record::of({{"Point name", 1}}), "'Point name' cannot be the name of a member"}};
  for (const auto& [data, why] : cases) {
    showInCanvas("");
    find<Container>("root").setData(data);
    EXPECT_TRUE(writer.serialize(runtime()).isNull());
    EXPECT_TRUE(runtime().lastSerialiserError().startsWith(why))
        << qPrintable(runtime().lastSerialiserError());
    // serialize reports a failure through a null text and the runtime's last error, whereas
    // serialize2 throws. The flag checked next has to be down after either way out.
    EXPECT_THROW(writer.serialize2(runtime(), find<Container>("root")), Error);
    EXPECT_FALSE(SarvikSerializer::isSerializing());
  }
  find<Container>("root").setData({});
}

TEST_F(Writer, ItsErrorDialogIsClosedByItsButton) {
  const auto dialog = make<SerializerErrorDlg>();
  dialog->show("No mapping exists for class 'Component'");
  wait(500);
  ASSERT_TRUE(PopUps::isShown(dialog));
  // The button is hit by position, in the middle of the width and 24 above the lower edge, so a
  // new layout of the dialog can break this step.
  tap(dialog->localToGlobal({dialog->ownSize().width() / 2, dialog->ownSize().height() - 24}));
  wait(500);
  EXPECT_FALSE(PopUps::isShown(dialog));
}

TEST_F(Writer, CopiesAContainerWithWhatOnlyItsBindingsLeadTo) {
  showInCanvas(R"(
      <mx:Canvas id="copied"><mx:Label text="{near.color}" toolTip="{foreign.value}"/></mx:Canvas>
      <components:SarvikComponentContainer toolTip="{other.color}">
        <components:dynamicProperties><datatypes:SarvikParentedCollection>
          <dynamicProperty:DynamicProperty id="foreign" name="n" type="string"/>
        </datatypes:SarvikParentedCollection></components:dynamicProperties>
        <mx:Label/>
      </components:SarvikComponentContainer>
      <mx:SolidColor id="near" color="{far.color}"/><mx:SolidColor id="far"/><mx:SolidColor id="other"/>)");
  // near is reached from the label and far from near, so both are written into the copy. foreign
  // belongs to the other container: the binding keeps its name, but the object stays out. other is
  // used outside the copy only and is missing too.
  EXPECT_EQ(plain(SarvikSerializer().serialize2(runtime(), find<Container>("copied"))),
            R"(<mx:Canvas id="copied"><mx:Label text="{near.color}" toolTip="{foreign.value}"/>)"
            R"(<mx:SolidColor id="near" color="{far.color}"/><mx:SolidColor id="far"/></mx:Canvas>)");
}

TEST_F(Writer, ALiveDashboardIsSavedWithoutItsReadingsAndLivesAgain) {
  open("file:!kvml/glance.kvml");
  const QString reading = read("supply.text").toText();
  // With an empty reading, the comparison after reloading would prove nothing.
  ASSERT_FALSE(reading.isEmpty());
  const QString markup = save();
  EXPECT_FALSE(markup.contains("rawValue"));
  show(markup);
  EXPECT_EQ(read("supply.text").toText(), reading);
  EXPECT_EQ(save(), markup);
}

}  // namespace
}  // namespace sarvik
