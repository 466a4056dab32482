#pragma once

#include <vector>

namespace sarvik {

class Node;

// A container that keeps what a document gives it inside parts of its own. Documents store what was given,
// and not the parts.
class IInnerChildren {
 public:
  virtual ~IInnerChildren() = default;
  virtual std::vector<Node*> givenChildren() const = 0;
};

}  // namespace sarvik
