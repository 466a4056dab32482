/*
 * Tests which objects a sweep of the runtime takes out of the internal document, where they stand
 * under their ids, and which it must leave. SetUp() shows a source whose dynamic property is read
 * by a map, which the label `shown` follows in turn. The tests then remove, insert or move
 * objects, call sweep() where needed, and ask has() which ids are left. History items take part
 * because an undo entry can still bring back what has left the display.
 */
#include "behaviours/maps/base_data_map.h"
#include "behaviours/maps/property_value.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboards/dashboard_test.h"
#include "inspector/history/deleted_object_storage.h"
#include "inspector/history/structure_history_items.h"
#include "kvml/bindings/kvml_binding_utils.h"

namespace sarvik {
namespace {

class Sweep : public DashboardTest {
 protected:
  // "shown" follows the dynamic property of "source" through a map; "source" alone reads "private".
  void SetUp() override {
    show(storedDashboard(R"(
        <components:SarvikComponentContainer id="source" toolTip="{private.color}">
          <components:dynamicProperties><datatypes:SarvikParentedCollection>
            <dynamicProperty:DynamicProperty id="property" name="n" type="string" value="on"/>
          </datatypes:SarvikParentedCollection></components:dynamicProperties>
          <components:KvBoundLabel/>
        </components:SarvikComponentContainer>
        <components:SarvikComponentContainer id="reader">
          <components:sarvikDataBindings><datatypes:SarvikParentedCollection>
            <datatypes:StringMap id="map" mappingMethod="formated"><datatypes:sarvikValue>
              <datatypes:PropertyValue id="reading" target="{property}" field="value"/>
            </datatypes:sarvikValue></datatypes:StringMap>
          </datatypes:SarvikParentedCollection></components:sarvikDataBindings>
          <components:KvBoundLabel id="shown" text="{map.value}"/>
        </components:SarvikComponentContainer>)"));
    // No element declares this object; the binding on the source's toolTip is what leads to it.
    stage().runtime()->internalDocument().insert("private", make<SolidColor>(5u));
    wait(200);
  }

  bool has(const QString& id) { return stage().runtime()->internalDocument().contains(id); }
  void sweep(const std::vector<Ref<Object>>& removed = {}) { stage().runtime()->gc(removed); }
  // The id must name a component for which the canvas has a model, since the result is
  // dereferenced unchecked.
  IQuilletModel& modelOf(const QString& id) {
    return *find<IKvAbsoluteLayoutContainer>("canvas").getModel(&find(id));
  }
};

TEST_F(Sweep, TakesIdsAndBindingsOfWhatWasRemoved) {
  // Keeps the component alive through the test, so its ids and bindings have to go because of the
  // sweep and not because the object is destroyed.
  const Ref<Component> source = &find("source");
  // Weak, so it turns empty once the sweep has dropped the last reference to the object.
  const WeakRef<Object> color = read("private").object();
  stage().runtime()->internalDocument().insert("stray", make<SolidColor>());
  sweep({source});
  EXPECT_TRUE(has("stray")) << "no container has left the display";

  static_cast<Container*>(source->parent())->removeChild(source);
  sweep({source});
  EXPECT_FALSE(has("source") || has("private") || has("stray"));
  EXPECT_FALSE(color);
  EXPECT_FALSE(KVMLBindingUtils::getBindingDescriptor(source, "toolTip"));
  EXPECT_TRUE(has("property") && has("map")) << "a binding still leads there";
}

TEST_F(Sweep, RemovesTheMapsThatReadAPropertyWithoutOwner) {
  ASSERT_EQ(read("shown.text").toText(), "on");
  // Leaves the property without an owner. `reading` targets it, `map` holds `reading`, and the
  // label binds to `map`, so the sweep has to follow that whole chain.
  find<ObservableList>("source.dynamicProperties").removeAll();
  sweep();
  EXPECT_FALSE(has("property") || has("reading") || has("map"));
  EXPECT_FALSE(KVMLBindingUtils::getBindingDescriptor(&find("shown"), "text"));
  EXPECT_FALSE(save().contains("StringMap"));
}

TEST_F(Sweep, FollowsStyles) {
  const auto fill = make<SolidColor>();
  // From the display, this style is the one way that leads to the object.
  find("shown").setStyle("backgroundImage", fill);
  stage().runtime()->internalDocument().insert("fill", fill);
  sweep();
  EXPECT_TRUE(has("fill"));
  find("shown").clearStyle("backgroundImage");
}

// A repeater whose query has not answered, and another one on a page that was never opened.
TEST_F(Sweep, LeavesWhatTheRowsOfARepeaterWillBindTo) {
  const QString group = R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel kvItemRenderer="%1"/>)";
  // The row is a whole document, kept as escaped text in an attribute. The ids `first` and
  // `second` are bound to in that text alone, as no row has been made from it yet.
  const QString row = document(R"(<mx:Label id="own" text="{%1.color}" toolTip="{own.text}"/>)");
  show(storedDashboard(
      group.arg(row.arg("first").toHtmlEscaped()) + "<components:KvViewStack><mx:Canvas/><mx:Canvas>" +
      group.arg(row.arg("second").toHtmlEscaped()) + "</mx:Canvas></components:KvViewStack>"));
  InternalDocument& objects = stage().runtime()->internalDocument();
  objects.insert("first", make<SolidColor>());
  objects.insert("second", make<PropertyValue>());  // which has no parent until a row takes it
  objects.insert("own", make<SolidColor>());
  sweep();
  EXPECT_TRUE(has("first") && has("second"));
  // The row has a label of its own with this id, so its toolTip binding means that label and not
  // the object inserted above.
  EXPECT_FALSE(has("own"));
}

TEST_F(Sweep, LeavesWhatUndoMayBringBack) {
  const Ref<IQuilletModel> item = &modelOf("reader"), parent = item->parent().get();
  const QString whole = save();
  // The reader already stands at place 1 behind the source, so the entry describes an addition
  // that has been made, and undo() can come first.
  const auto entry = make<ObjectAddHistoryItem>(*item, *parent, 1);
  entry->undo();
  wait(3000);
  EXPECT_FALSE(save().contains("StringMap"));
  // Gone from the saved text, yet still known by id, because redo() will need these objects again.
  EXPECT_TRUE(has("reader") && has("map"));

  entry->redo();
  frame();
  EXPECT_EQ(parent->childModels().back(), item);
  EXPECT_EQ(save(), whole);
  // Equal text does not prove that the bindings work again; a new value has to travel from the
  // property through the map to the label.
  find<Object>("property").set("value", "off");
  wait(200);
  EXPECT_EQ(read("shown.text").toText(), "off");

  entry->undo();
  // Once the entry is cleared nothing can bring the reader back, so the next sweep takes its ids.
  entry->clear();
  sweep();
  EXPECT_FALSE(has("reader") || has("map"));
}

TEST_F(Sweep, UndoPutsComponentsBackInTheirPlaces) {
  const Ref<IQuilletModel> item = &modelOf("source"), parent = item->parent().get();
  auto& panel = static_cast<Container&>(*parent->uicomponent());
  // Models and components are kept in separate lists, which must agree on the place before it is
  // returned.
  const auto place = [&] {
    EXPECT_EQ(parent->children()->getItemIndex(item), panel.getChildIndex(item->uicomponent()));
    return panel.getChildIndex(item->uicomponent());
  };
  // The old and the new parent are the same, so this is a mere change of order from place 0 to 1.
  const auto move = make<ParentChangeHistoryItem>(*item, *parent, *parent, 0, 1);
  move->redo();
  EXPECT_EQ(place(), 1);
  move->undo();
  EXPECT_EQ(place(), 0);

  // The component and its model are taken out by hand before the entry is made; undo() then has to
  // put both back.
  panel.removeChild(item->uicomponent());
  parent->removeChildModel(item);
  const auto deletion = make<ObjectDeleteHistoryItem>(*item, *parent, 0);
  EXPECT_TRUE(DeletedObjectStorage::instanceFor(panel).contains(*item->uicomponent()));
  deletion->undo();
  EXPECT_EQ(place(), 0);
  EXPECT_FALSE(DeletedObjectStorage::instanceFor(panel).contains(*item->uicomponent()));
}

TEST_F(Sweep, UndoMovesComponentsBackOutOfAGroupWithTheirBindings) {
  const QString group = R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel width="200" height="200">
      <absoluteLayout:KvAbsoluteLayoutPanel id="content" name="content"/></absoluteLayout:KvScalableAbsoluteLayoutPanel>)";
  show(storedDashboard(placedValue("a", {0, 0, 90, 20}, "/AHU1/SupplyTemp") +
                       placedValue("b", {0, 30, 90, 20}, "/AHU1/SupplyTemp") + group));
  const QString before = save();
  const Ref<IQuilletModel> a = &modelOf("a.parent"), b = &modelOf("b.parent"), panel = a->parent().get();
  // Both go to place 0 of the group, b first. When a follows it pushes b to place 1, so they keep
  // their order. Undoing runs the other way round: a returns to place 0 and then b to 1.
  const auto second = make<ParentChangeHistoryItem>(*b, *panel, modelOf("content"), 1, 0);
  const auto first = make<ParentChangeHistoryItem>(*a, *panel, modelOf("content"), 0, 0);
  second->redo();
  first->redo();
  // Sent after the move, so the label can show 77 only if its binding still works inside the
  // group.
  host.setValue("/AHU1/SupplyTemp", "77");
  wait(6000);
  EXPECT_EQ(find<Container>("content").numChildren(), 2);
  EXPECT_TRUE(read("b.text").toText().startsWith("77"));
  first->undo();
  second->undo();
  wait(3000);
  EXPECT_EQ(panel->childModels()[1], b);
  EXPECT_EQ(save(), before);
}

}  // namespace
}  // namespace sarvik
