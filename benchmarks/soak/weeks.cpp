#include <QCoreApplication>

#include "dashboard/section.h"
#include "measure.h"
#include "soak/soak_rig.h"

// bench_soak [overview [DAYS] | lobby [DAYS] | changes [COUNT] | station [COUNT]]
namespace sarvik {
namespace {

int argumentOr(int usual) {
  const int given = QCoreApplication::arguments().value(2).toInt();
  return given > 0 ? given : usual;
}

// Returns the processor time of a tick in the median hour, which other work on the machine sways least.
double runDay(SoakRig& rig) {
  std::array<double, 24> costs;
  for (double& cost : costs) {
    const double start = measure::threadTime();
    const int ticks = rig.ticks();
    rig.run(SoakRig::hour);
    cost = (measure::threadTime() - start) / (rig.ticks() - ticks);
  }
  std::ranges::sort(costs);
  return costs[costs.size() / 2];
}

// What is made once, at its first use or the first outage, is not left over.
void meetAnOutage(SoakRig& rig, const QString& ord) {
  rig.choose(ord);
  rig.run(SoakRig::hour);
}

void stayOn(const QString& name) {
  const int days = std::max(2, argumentOr(7));
  const QString ord = "file:!kvml/" + name + ".kvml";
  SoakRig rig;
  meetAnOutage(rig, ord);
  rig.noteWhatIsHeld();

  rig.choose(ord);
  const int ticksBefore = rig.ticks();
  const double first = runDay(rig);
  const SoakRig::Memory afterFirstDay = SoakRig::memory();
  double last = first;
  for (int day = 1; day < days; ++day) last = runDay(rig);

  measure::print(qPrintable(QString("%1: ticks in %2 days").arg(name).arg(days)), rig.ticks() - ticksBefore,
                 "");
  SoakRig::printGrowth(name + " after the first day", afterFirstDay);
  measure::print(qPrintable(name + ": a tick with its picture on the first day"), first, "ms");
  measure::print(qPrintable(name + ": on the last day, against that"), last / first, "x", "1.2");
  rig.printWhatIsLeftOver(name);
}

const Section overview("overview", [] { stayOn("overview"); });
const Section lobby("lobby", [] { stayOn("lobby"); });

// In whole rounds, so that both measures are taken at the same dashboard. The first seventh stands for the
// first day.
void changeDashboards(const QString& name) {
  SoakRig rig;
  const QStringList ords = rig.dashboards();
  const int rounds = std::max(2, int(std::ceil(double(argumentOr(1000)) / ords.size())));
  const int firstRounds = (rounds + 6) / 7;
  const auto goRound = [&](int times) {
    const double start = measure::threadTime();
    for (int round = 0; round < times; ++round)
      for (const QString& ord : ords) {
        rig.choose(ord);
        rig.run(15'000);
      }
    return (measure::threadTime() - start) / (times * ords.size());
  };

  meetAnOutage(rig, ords.first());
  const double first = goRound(firstRounds);
  rig.noteWhatIsHeld();
  const SoakRig::Memory afterFirstRounds = SoakRig::memory();
  goRound(rounds - 2 * firstRounds);
  const double last = goRound(firstRounds);

  measure::print(qPrintable(name + ": how many"), rounds * ords.size(), "");
  measure::print(qPrintable(name + ": one with its three ticks, at the start"), first, "ms");
  measure::print(qPrintable(name + ": at the end, against that"), last / first, "x", "1.2");
  rig.printWhatIsLeftOver(name);
  SoakRig::printGrowth(name + " after the first seventh", afterFirstRounds);
}

const Section changes("changes", [] { changeDashboards("changes"); });
// Which alone has alarms and graphics of its own.
const Section station("station", [] {
  OrvaltViewerMobile::defaultApi = "razorud";
  changeDashboards("changes on a station");
});

}  // namespace
}  // namespace sarvik
