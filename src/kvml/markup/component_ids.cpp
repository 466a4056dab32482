/*
 * Counts up from the wall clock at the first call, passing over numbers whose ids are taken.
 */
#include "kvml/markup/component_ids.h"

#include "core/clock.h"

namespace sarvik {

QString generateComponentId(const std::function<bool(const QString& id)>& isTaken) {
  static auto next = static_cast<qint64>(wallTime());
  QString id;
  do {
    id = QStringLiteral("___generated_id") + QString::number(next++);
  } while (isTaken(id));
  return id;
}

}  // namespace sarvik
