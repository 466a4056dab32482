/*
 * Answers requests to list, read and replace schedules. They are loaded once from a file and then
 * changed in memory only.
 */
#include "host/schedules.h"

#include <QFile>

namespace sarvik::host {

Schedules::Schedules(const QString& file) {
  QFile source(file);
  if (!source.open(QIODevice::ReadOnly)) qFatal("No schedules at %s", qPrintable(file));
  // A file that is not well-formed gives an empty list, while one that can't be opened ends the
  // program.
  schedules_ = Element::parse(source.readAll()).value_or(Element()).children;
}

QByteArray Schedules::answer(const Element& method) {
  QByteArray markup;
  if (method.attribute("name") == "GetScheduleList") {
    for (const Element& schedule : schedules_) {
      markup += "<node>";
      for (const char* name : {"path", "name", "color", "type"}) markup += tag(name, schedule.value(name));
      markup += "</node>";
    }
    return markup;
  }
  const auto named = std::ranges::find(schedules_, method.value("path"),
                                       [](const Element& one) { return one.value("path"); });
  if (named == schedules_.end()) return tag("error", "No such schedule");
  if (method.attribute("name") == "PutSchedule") {
    // The new children replace all the old ones, so what the request leaves out is lost. The path
    // is among them, as it was just read from there, and the schedule can be found again.
    named->children = method.children;
    return tag("result", "ok");
  }
  // Any other method name reads the schedule.
  for (const Element& element : named->children) markup += element.markup();
  return markup;
}

}  // namespace sarvik::host
