/*
 * Measures wall time in milliseconds and writes it to the debug output. stop reports the time
 * since the last start and starts anew, while timeWatch adds up times by name in a map shared by
 * the whole program, until printTimes writes them.
 */
#include "runtime/timing/elapse_timer.h"

#include <QDebug>
#include <QMap>

#include "core/clock.h"
#include "core/numbers.h"

namespace sarvik {

namespace {
QMap<QString, double>& totals() {
  static QMap<QString, double> totals;
  return totals;
}
}  // namespace

void ElapseTimer::stop(const QString& label) {
  const QString name = label.isEmpty() ? watchString : label;
  qDebug().noquote().nospace() << (name.isEmpty() ? QStringLiteral("TIMER") : name) << ": "
                               << numberToText(getTime() - start_) << " milliseconds";
  start();
}

double ElapseTimer::getTime() {
  return wallTime();
}

void ElapseTimer::timeWatch(const QString& name, double start) {
  // A new name starts from 0.
  totals()[name] += getTime() - start;
}

void ElapseTimer::printTimes() {
  // The exchange empties the map, so the next call prints only what was added since.
  for (auto [name, total] : std::exchange(totals(), {}).asKeyValueRange())
    qDebug().noquote().nospace() << name << ": " << numberToText(total);
}

}  // namespace sarvik
