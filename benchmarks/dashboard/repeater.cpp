/*
 * Measures how long a repeater takes to show 1,000 rows, first built over several frames and then
 * given new values at once. A generated document supplies the row template, and lists of records
 * supply its data. While rows are being built, a listener on the content panel moves the rig's
 * clock on by the processor time spent, so code that looks at that clock sees building take time.
 * The section ends by reading one label back, which proves that the last values reached the screen
 * objects.
 */
#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "dashboard/section.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/group_markup.h"

namespace sarvik {
namespace {

constexpr int repeatedRows = 1000;
constexpr int widgetsInARow = 5;

// A label that shows one field of the row through a value map, as the editor stores it.
QString fieldWidget(int field) {
  // The first arg fills %1 and the second fills both kinds of id. Field 2 gives x="250" and a map
  // ___generated_id22 that reads from ___generated_id12.
  return QStringLiteral(R"(
    <components:SarvikComponentContainer x="%1" y="0" width="120" height="24" label="Field">
      <components:sarvikDataBindings>
        <datatypes:SarvikParentedCollection>
          <datatypes:StringMap id="___generated_id2%2" mappingMethod="value">
            <datatypes:sarvikValue>
              <datatypes:PropertyValue target="{___generated_id1%2}" field="value"/>
            </datatypes:sarvikValue>
          </datatypes:StringMap>
        </datatypes:SarvikParentedCollection>
      </components:sarvikDataBindings>
      <components:KvBoundLabel width="100%" height="100%" text="{___generated_id2%2.value}"/>
    </components:SarvikComponentContainer>)")
      .arg(field * 125)
      .arg(field);
}

QString repeaterDocument() {
  QString fields, widgets;
  for (int field = 0; field < widgetsInARow; ++field) {
    // The number at the end of this id must be the one that fieldWidget puts into its target, or
    // the map of that field has no source.
    fields += markup::property(QStringLiteral("f%1").arg(field), "string",
                               QStringLiteral(R"(inQuery="true" id="___generated_id1%1")").arg(field));
    widgets += fieldWidget(field);
  }
  const QString renderer = markup::group(
      R"(width="640" height="24")", markup::properties(fields, "queryProperties") + markup::panel(widgets));
  return storedDashboard(
      markup::group(R"(id="r" width="100%" height="100%")" + markup::holding("kvItemRenderer", renderer),
                    markup::panel({}, R"(layout="vertical" verticalScrollPolicy="auto")")));
}

// Rounds differ by eighths, which a double holds exactly, so the expected text can be compared
// literally. Row 999, field 0, round 5 gives 9990 + 0 + 0.625.
Ref<ObservableList> repeaterRows(int round) {
  auto rows = make<ObservableList>();
  for (int index = 0; index < repeatedRows; ++index) {
    auto row = make<Record>();
    for (int field = 0; field < widgetsInARow; ++field)
      row->set(QStringLiteral("f%1").arg(field), index * 10 + field + round / 8.0);
    rows->addItem(row);
  }
  return rows;
}

// Stands for the time that building takes, which the rig's clock would not see.
class SpentTime : public Object {
 public:
  SpentTime(Rig& rig, Container& panel) : rig_(rig) {
    panel.addEventListener("childAdd"_n, {this, &SpentTime::account});
  }
  // Has to be called at the start of a frame. Otherwise the first child added would also be
  // charged with the time since the last child of an earlier frame.
  void beginFrame() { since_ = measure::processorTime(); }

 private:
  void account() {
    const double now = measure::processorTime();
    // The exchange hands back the old mark and sets the new one, so no stretch is counted twice.
    // With a frame begun at 100 and children added at 103 and 105, the clock is moved by 3 and
    // then by 2.
    rig_.clock.spend(now - std::exchange(since_, now));
  }

  Rig& rig_;
  double since_ = 0;
};

const Section repeaterSection("repeater", [] {
  BuildingRig rig;
  rig.show(repeaterDocument());
  rig.picture();
  auto& repeater = rig.find<KvScalableAbsoluteLayoutPanel>("r");
  const auto spent = make<SpentTime>(rig, *repeater.contentPanel());

  double total = 0, longest = 0;
  const auto frame = [&] {
    const double start = measure::processorTime();
    spent->beginFrame();
    rig.clock.advance(Frames::interval);
    rig.picture();
    total += measure::processorTime() - start;
    longest = std::max(longest, measure::processorTime() - start);
  };
  repeater.setData(repeaterRows(0));
  while (repeater.containerContentNumChildren() < repeatedRows) frame();
  // Three more frames go into the total and the maximum, so work that follows the arrival of the
  // last row is counted too.
  for (int last = 0; last < 3; ++last) frame();
  measure::print("a repeater shows 1,000 rows of a group with 5 widgets", total, "ms", "600");
  measure::print("  its longest frame", longest, "ms", "50");

  rig.wait(1000);
  double best = std::numeric_limits<double>::infinity();
  for (int round = 1; round <= 5; ++round) {
    // The list is built before the timer starts, so only the exchange of data, the frame and the
    // picture are timed.
    const Ref<ObservableList> rows = repeaterRows(round);
    const double start = measure::processorTime();
    repeater.setData(rows);
    rig.frame();
    rig.picture();
    best = std::min(best, measure::processorTime() - start);
  }
  measure::print("the same rows with new values", best, "ms", "30");
  // From the last row, three steps down through first children lead to the label of field 0. After
  // round 5 it must read 9990.625; an older round would leave another fraction.
  const QString shown = rig.read("r.content")
                            .as<Container>()
                            ->getChildAt(repeatedRows - 1)
                            ->children()
                            .content[0]
                            ->children()
                            .content[0]
                            ->children()
                            .content[0]
                            ->get("text"_n)
                            .toText();
  if (shown != u"9990.625") throw Error(QStringLiteral("The last row shows '%1'").arg(shown));
});

}  // namespace
}  // namespace sarvik
