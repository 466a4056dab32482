#include "dashboard/section.h"
#include "measure.h"
#include "rig/building_rig.h"
#include "rig/documents.h"
#include "sheets/model/table_data.h"
#include "toolkit/passes.h"

namespace sarvik {
namespace {

const Section slicedReading("slices", [] {
  BuildingRig rig(wallScreen(2000));
  rig.show(wallOfValues(20));
  rig.picture();
  rig.clear();
  rig.picture();
  const QString markup = wallOfValues(2000);
  const double start = measure::processorTime();
  double longest = measure::best(
      1, [&] { rig.stage().setMxml(markup); }, measure::processorTime);
  int frames = 0;
  for (; rig.stage().loadingIndicator() || Passes::instance().isSpreading(); ++frames) {
    const auto frame = [&] {
      rig.frame();
      rig.picture();
    };
    const double took = measure::best(1, frame, measure::processorTime);
    longest = std::max(longest, took);
  }
  measure::print("2,000 widgets read in slices: the longest frame", longest, "ms", "50");
  measure::print("  frames", frames, "");
  measure::print("  all of them", measure::processorTime() - start, "ms");
});

const Section dashboardsInTurn("turns", [] {
  BuildingRig rig;
  rig.host.setFile("kvml/wall.kvml", wallOfValues(50).toUtf8());
  rig.host.setFile(
      "kvml/outer.kvml",
      document(R"(<mx:Canvas><components:KVMLInclude ord="file:!kvml/wall.kvml"/></mx:Canvas>)").toUtf8());
  const QString ords[] = {"file:!kvml/outer.kvml", "file:!kvml/glance.kvml", "file:!kvml/wall.kvml"};
  const auto objectsAfter = [&](int dashboards) {
    for (int i = 0; i < dashboards; ++i) rig.open(ords[i % 3]);
    rig.clear();
    rig.wait(70'000);
    return double(Object::liveCount());
  };
  const double few = objectsAfter(3);
  measure::print("objects after 200 dashboards more than after each of them once", objectsAfter(200) - few,
                 "", "0");
});

Ref<ObservableList> rowsOf(int count, const QStringList& columns) {
  const std::vector<Name> names(columns.begin(), columns.end());
  std::vector<Value> rows;
  for (int i = 0; i < count; ++i) {
    const auto row = make<Record>();
    for (Name name : names) row->set(name, QString::number(i % 997));
    rows.emplace_back(row);
  }
  return make<ObservableList>(std::move(rows));
}

const Section largeSheet("sheets", [] {
  Rig rig;
  const QStringList columns = {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"};
  const auto table = make<KvTableData>();
  KvTableSheet& sheet = *table->addBlankSheet();
  const Ref<ObservableList> rows = rowsOf(100'000, columns);
  const auto timeOf = [&](const std::function<void()>& change) {
    return measure::best(
        1,
        [&] {
          change();
          rig.frame();
        },
        measure::processorTime);
  };
  measure::print("100,000 ready rows put into a sheet",
                 timeOf([&] { sheet.assign(rows, KvTableColumn::listOf(columns)); }), "ms", "15");
  const auto formula = make<KvTableColumn>("sum", KvTableColumn::Type::Formula);
  sheet.columns()->addItem(formula);
  measure::print("a formula column over them", timeOf([&] { formula->setScript("A * 1.8 + B * 2"); }), "ms",
                 "400");
  measure::print("  with toNumber()", timeOf([&] { formula->setScript("toNumber(A) + toNumber(B)"); }), "ms",
                 "400");
  formula->setScript("A + B");
  measure::print("  in numeric mode", timeOf([&] { formula->setUseNumericFormula(true); }), "ms", "400");
  formula->setUseNumericFormula(false);
  measure::print("  that reads other rows",
                 timeOf([&] { formula->setScript("row ? A - rows[row - 1].A : 0"); }), "ms");
});

}  // namespace
}  // namespace sarvik
