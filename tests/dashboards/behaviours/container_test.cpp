/*
 * Checks what a component container keeps beside its content: behaviours, data maps, filters and
 * the polling sign. showWith() places two containers whose labels can feed each other through
 * maps, and the helpers above the tests write the markup for the members of the first. The tests
 * then click, change texts or send poll events and compare properties or drawn pixels. The last
 * test runs whole dashboards against a host with set values, including dashboards that were saved
 * and opened again.
 */
#include <QScopedValueRollback>

#include "behaviours/actions/set_property_action.h"
#include "behaviours/filters/filter_collection.h"
#include "behaviours/filters/filter_wrapper.h"
#include "behaviours/filters/kv_color_matrix_filter.h"
#include "behaviours/maps/property_value.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/transform/transform_proxy.h"
#include "dashboards/behaviours/behavior_test.h"
#include "environment/preferences/local_settings.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/poll_scheduler.h"
#include "live/values/value.h"
#include "runtime/application_mode.h"
#include "toolkit/controls/progress/progress_bar.h"

namespace sarvik {
namespace {

// Two placed labels: "a" in "first", which has these members, and "b" in "second".
class ContainerParts : public BehaviorTest {
 protected:
  // The black canvas gives the first container solid pixels that cast a shadow. It takes no part
  // in layout or mouse input, so clicks go to the label beneath it.
  void showWith(const QString& members, const QString& text = "A") {
    show(document(QString(R"(<mx:Canvas width="100%" height="100%" backgroundColor="0xFFFFFF">
      <components:SarvikComponentContainer id="first" x="50" y="50" width="100" height="100">
        %1<components:KvBoundLabel id="a" text="%2" width="100%" height="100%"/>
        <mx:Canvas width="100" height="100" backgroundColor="0" includeInLayout="false" mouseEnabled="false"/>
      </components:SarvikComponentContainer>
      <components:SarvikComponentContainer id="second" x="300" width="100" height="100">
        <components:KvBoundLabel id="b" text="255" width="100%" height="100%"/>
      </components:SarvikComponentContainer></mx:Canvas>)")
                      .arg(members, text)));
  }
  // Wraps the items in their list and the list in the property of the container, so that several
  // members can be joined as text.
  static QString member(const char* name, const char* list, const QString& items) {
    return QString("<components:%1><%2>%3</%2></components:%1>").arg(name, list, items);
  }
  static QString behaviors(const QString& items) {
    return member("sarvikBehaviors", "datatypes:SarvikBehaviorCollection", items);
  }
  static QString maps(const QString& items) {
    return member("sarvikDataBindings", "datatypes:SarvikParentedCollection", items);
  }
  // The map reads the text of a label as a number and passes a number on, so that "255" can serve
  // as a colour.
  static QString mapOfText(const char* id, const char* label) {
    return QString(R"(<datatypes:BaseDataMap id="%1" mappingMethod="num_num"><datatypes:sarvikValue>
        <datatypes:PropertyValue target="{%2}" field="text"/></datatypes:sarvikValue></datatypes:BaseDataMap>)")
        .arg(id, label);
  }
  SarvikComponentContainer& wrapper(const char* id) { return find<SarvikComponentContainer>(id); }
};

TEST_F(ContainerParts, ClicksTurnTheSelectionOverAndEndTheBindingOfWhatTheySet) {
  showWith(
      maps(mapOfText("map", "b")) +
          behaviors(behavior("click On", R"(SetPropertyAction target="{a}" field="text" value="on"/>)") +
                    behavior("click Off", R"(SetPropertyAction target="{a}" field="text" value="off"/>)") +
                    behavior("swipe down", "DelayAction/>")),
      "{map.value}");
  EXPECT_EQ(read("a.text").toText(), "255");
  // The reading of label "b" is registered at the container of "b", not at the one that holds the
  // map.
  EXPECT_EQ(read("second.sarvikBindingFromDescriptors.length").toInt(), 1);
  for (const char* expected : {"on true", "off false", "on true"}) {
    tap("a");
    // The swipe has a behaviour of its own but must not turn the selection over, or the next click
    // would run the wrong half.
    drag({100, 70}, {100, 130});
    EXPECT_EQ(read("a.text").toText() + ' ' + read("first.selected").toText(), expected);
  }
  // The first click wrote the text and so ended its binding to the map. Nothing else followed the
  // map, so it left the container too.
  EXPECT_TRUE(read("first.sarvikDataBindings").isNone());
}

TEST_F(ContainerParts, ACopiedActionAimsAtTheCopy) {
  showWith(behaviors(behavior("click", R"(SetPropertyAction id="set"/>)")));
  auto &first = wrapper("first"), &second = wrapper("second");
  // Filters are matched by their place in the list, so the second container needs one at index 0
  // as well.
  for (auto* one : {&first, &second}) one->sarvikFilters()->addItem(make<KvBlurFilter>());
  // A target within the first container is exchanged for its counterpart in the second. The stage
  // belongs to neither and stays as it is.
  const std::pair<Object*, Object*> cases[] = {
      {&first, &second},
      {first.chart(), second.chart()},
      {first.transformProxy(), second.transformProxy()},
      {read("first.sarvikFilters.0").object(), read("second.sarvikFilters.0").object()},
      {&stage(), &stage()}};
  for (const auto& [target, expected] : cases) {
    find<SetPropertyAction>("set").setTarget(target);
    const auto copy = find<SarvikBehavior>("first.sarvikBehaviors.0").clone(second.chart());
    EXPECT_EQ(dynamic_cast<SetPropertyAction&>(*copy->action()).target(), expected);
  }
}

TEST_F(ContainerParts, FiltersFollowMapsAndSurviveSaving) {
  // One map reads the other container and one reads the container's own label. Copying tells them
  // apart below.
  showWith(
      maps(mapOfText("outer", "b") + mapOfText("inner", "a")) +
          member(
              "sarvikFilters", "filters:SarvikFilterCollection",
              R"(<filters:KvBlurFilter enabled="false" quality="best"/><filters:KvDropShadowFilter id="shadow"
                      color="{outer.value}" distance="{inner.value}" angle="0" blurX="0" blurY="0" quality="high"/>)"),
      "20");
  show(save());
  // The container ends at x = 150. With a distance of 20 and an angle of 0 its shadow reaches 170,
  // so this point lies in the shadow alone.
  const QPoint beside(160, 100);
  EXPECT_EQ(picture().pixel(beside), 0xFF0000FFu);
  // The unknown quality "best" has become "low", while "high" is kept.
  EXPECT_EQ(read("first.sarvikFilters.0.quality").toText() + read("shadow.quality").toText(), "lowhigh");
  find("b").set("text"_n, "#00FF00");
  EXPECT_EQ(picture().pixel(beside), 0xFF00FF00u);

  auto& shadow = find<ISarvikFilter>("shadow");
  const Ref<ISarvikFilter> copy = shadow.clone();
  find("b").set("text"_n, "7");
  // The copy goes on following the map that reads label "b", so its colour is 7. The map of the
  // container's own label does not come along: the distance is 4 and not 20.
  EXPECT_EQ(copy->get("color"_n).toText() + copy->get("distance"_n).toText() + copy->quality(), "74high");

  for (const double wild : {std::nan(""), 1e12, -5.0}) {
    for (const char* field : {"blurX", "distance", "angle", "strength", "alpha"}) shadow.set(field, wild);
    // This point lies within the black canvas. Whatever the shadow makes of such values, the
    // content must still be drawn over it.
    EXPECT_EQ(picture().pixel(55, 55), 0xFF000000u) << wild;
  }
  // The blur was disabled from the start, so with the shadow off no filter is left to apply.
  shadow.setEnabled(false);
  frame();
  EXPECT_TRUE(wrapper("first").filters().empty());
}

TEST_F(ContainerParts, AColourAdjustmentIsBuiltWithEveryWrite) {
  const auto adjustment = make<KvColorMatrixFilter>();
  int changes = 0;
  adjustment->addEventListener("colorMatrixFilterChanged"_n,
                               Listener(adjustment, [&](Event&) { ++changes; }));
  adjustment->set("hue"_n, 0);
  // Passing null does not leave the adjustment without a filter: filter() is used below.
  adjustment->setFilter(nullptr);
  adjustment->setTint(0xFF0000);
  adjustment->setInverted(true);
  EXPECT_EQ(changes, 3);
  QImage image(1, 1, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  adjustment->filter()->apply(image, 1);
  // White tinted with 0xFF0000 is red, and red inverted is 0x00FFFF. The alpha stays full.
  EXPECT_EQ(image.pixel(0, 0), 0xFF00FFFFu) << "tinted first, then inverted";
}

TEST_F(ContainerParts, TheSignOfAFirstPollGoesWithTheSource) {
  auto& settings = SarvikLocalSettings::instance();
  // The settings are shared by the whole process, hence the reset at the end of the test.
  settings.setEnableDataPollingProgress(true);
  // The bar may lie among the content or above it, so both lists are searched.
  const auto showsSign = [this] {
    const Node::Children& children = wrapper("first").children();
    const auto isBar = [](const Ref<Node>& child) { return dynamic_cast<ProgressBar*>(child.get()); };
    return std::ranges::any_of(children.above, isBar) || std::ranges::any_of(children.content, isBar);
  };
  showWith(maps(
      R"(<datatypes:StringMap id="map" mappingMethod="value"><datatypes:sarvikValue><datatypes:SarvikValue>
      <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/FanSpeed"/>
      </datatypes:dataDefinition></datatypes:SarvikValue></datatypes:sarvikValue></datatypes:StringMap>)"));
  EXPECT_FALSE(showsSign());
  find<SarvikValue>("map.sarvikValue").dispatch("firstPollStarted"_n);
  EXPECT_TRUE(showsSign());
  // No event reports the end of the poll here. The sign has to go because its source is gone, or
  // it would stay for good.
  find<IDataMap>("map").setSarvikValue(nullptr);
  EXPECT_FALSE(showsSign());
  settings.setEnableDataPollingProgress(false);
}

TEST_F(ContainerParts, TheSampleFloorFollowsItsPointsAndOpensItsRoomsAlsoAfterSaving) {
  const auto colorAt = [this](const char* id, QPointF place) {
    // The place is given in the component's own coordinates, and the mask drops the alpha so that
    // plain RGB values can be compared.
    return picture().pixel(find(id).localToGlobal(place).toPoint()) & 0xFFFFFF;
  };
  open("file:!kvml/comfort.kvml");
  // The second round runs on the files that the first one saved, so it checks the saved form as
  // well as the other start mode.
  for (const bool startedWithDashboard : {false, true}) {
    for (const auto& [temperature, fan, tile, disc] :
         {std::tuple("22.5", "On", 0xFBF0D5u, 0xE3EFFBu), {"24.5", "Off", 0xE5534Bu, 0xEEF1F4u}}) {
      host.setValue("/Floors/Floor07/Room0703/Temperature", temperature);
      host.setValue("/AHU1/SupplyFan", fan);
      // One full poll interval has to pass before new values can arrive, and the rest leaves time
      // to draw them.
      wait(SarvikPollScheduler::instance().pollInterval() + 500);
      EXPECT_EQ(colorAt("rooms", {200, 70}), tile);
      EXPECT_EQ(colorAt("fan", {124, 124}), disc);
    }
    host.setFile("kvml/comfort.kvml", save().toUtf8());

    const QScopedValueRollback mode(ApplicationMode::startedWithDashboard, startedWithDashboard);
    tap(find("rooms").localToGlobal({200, 70}));
    wait(3000);
    // The room shows 24.5 because that was the last value set in the loop above.
    EXPECT_EQ(read("heading.text").toText() + ": " + readCard("temperature").toText(), "Room 0703: 24.5 °C");
    host.setFile("kvml/room.kvml", save().toUtf8());
    // A swipe to the right leads back to the floor, which the next round expects to find on
    // screen.
    drag({300, 300}, {500, 310});
    wait(1000);
    EXPECT_FALSE(stage().pendingProperties());
  }
}

}  // namespace
}  // namespace sarvik
