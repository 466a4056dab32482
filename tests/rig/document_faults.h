#pragma once

#include <QStringList>

namespace sarvik {

class Rig;

// What the documents on the stage say and nobody could do: bindings without a source, points that do not
// answer, scripts that failed. It waits for the first answers.
QStringList documentFaults(Rig& rig);

// Adds the attributes that no element takes to `log` while it lives.
class UnknownAttributeLog {
 public:
  explicit UnknownAttributeLog(QStringList& log);
  ~UnknownAttributeLog();
  UnknownAttributeLog(const UnknownAttributeLog&) = delete;
};

}  // namespace sarvik
