#pragma once

#include <QLocalServer>

#include "core/object.h"

namespace sarvik {

// The addresses that the program is asked to open. The first program of a user stays reachable for later
// ones: each hands over its address and may end, and "launch" is sent here.
class Launcher : public Object {
 public:
  explicit Launcher(const QString& name = QStringLiteral("sarvik-viewer"));

  // Takes the address from the program's arguments, if there is one. False when a program that was running
  // before has taken it over.
  bool start(const QStringList& arguments);
  const QString& address() const { return address_; }  // the latest; null before the first

 private:
  void receive();

  const QString place_;
  QString address_;
  QLocalServer server_;
};

}  // namespace sarvik
