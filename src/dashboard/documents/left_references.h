#pragma once

#include <QSet>

#include "core/object.h"
#include "core/weak_table.h"

namespace sarvik {

// The members into which a script or an action has put objects. One that leads to a component may close a
// ring, which would keep a cleared document alive.
class LeftReferences : public Object {
 public:
  void note(Object& holder, Name member) { members_[&holder].insert(member); }
  void takeBackLater();  // when the clearing is over; what is then still on the display keeps what it has

 private:
  void takeBack();

  WeakTable<QSet<Name>> members_;
};

}  // namespace sarvik
