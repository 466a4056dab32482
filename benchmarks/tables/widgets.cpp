/*
 * Times two widgets, each alone on its page: a paged table that takes ten long histories and then
 * turns pages, and a ticker that runs through 500 alarms. A timed run makes the change, lets one
 * frame interval pass and takes the picture, so layout and painting are in the number.
 */
#include "dashboard/section.h"
#include "live/values/time_value_pair.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"
#include "tables/alarms/alarm_marque.h"
#include "tables/histories/kv_history_table2.h"

namespace sarvik {
namespace {

template <class T>
T& showAlone(Rig& rig) {
  rig.show(document(R"(<mx:Canvas id="page" width="100%" height="100%"/>)"));
  T* widget = rig.find<Container>("page").add(make<T>());
  widget->setPercentWidth(100);
  return *widget;
}

double timeOfFrame(Rig& rig, int runs, const std::function<void()>& change) {
  const auto work = [&] {
    change();
    rig.wait(Frames::interval);
    rig.picture();
  };
  return measure::best(runs, work, measure::processorTime);
}

const Section pagedHistories("histories", [] {
  Rig rig;
  auto& table = showAlone<KvHistoryTable2>(rig);
  table.setPercentHeight(100);
  const auto all = make<ObservableList>();
  for (int number = 0; number < 10; ++number) {
    const auto series = make<SarvikValueSeries>();
    series->setEnabled(false);
    // A year of quarter hours is 365 * 24 * 4 = 35,040 samples, 900,000 ms apart.
    for (int sample = 0; sample < 35'040; ++sample) {
      const Date time{1.7e12 + sample * 900e3};
      series->series()->addItem(make<SarvikTimeValuePair>(time, time, sample % 977, series));
    }
    all->addItem(series);
  }
  measure::print("ten histories of a year's quarter hours in a paged table",
                 timeOfFrame(rig, 1, [&] { table.setDataProvider(all); }), "ms");
  // Each run goes on five pages from where the one before ended.
  measure::print("  a page turned",
                 timeOfFrame(rig, 5, [&] { table.setRowsPageIndex(table.rowsPageIndex() + 5); }), "ms");
});

const Section alarmTicker("ticker", [] {
  Rig rig;
  auto& ticker = showAlone<AlarmMarque>(rig);
  const auto alarms = make<ObservableList>();
  for (int number = 0; number < 500; ++number)
    alarms->addItem(Record::of({{"description", "Room temperature above 23 °C"}}));
  ticker.setDataProvider(alarms);
  // Brings the ticker into its run before the timing.
  rig.wait(15'000);
  constexpr int frames = 120;
  double total = 0;
  // Nothing is changed, since the passing time alone moves the ticker. The mean of 120 single
  // frames lets costly ones count, which the best of them would hide.
  for (int frame = 0; frame < frames; ++frame) total += timeOfFrame(rig, 1, [] {});
  measure::print("a frame of the ticker with 500 alarms", total / frames, "ms");
});

}  // namespace
}  // namespace sarvik
