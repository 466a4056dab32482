#pragma once

#include "toolkit/node.h"

namespace sarvik {

// What was added is scrolled to its start while this lives, and then as it was.
class ScrolledToStart {
 public:
  ScrolledToStart() = default;
  ~ScrolledToStart();
  ScrolledToStart(const ScrolledToStart&) = delete;

  void add(Node& node);         // with all that lies in it
  void addLegends(Node& node);  // only the legends in it

 private:
  std::vector<std::function<void()>> scrollBack_;
};

}  // namespace sarvik
