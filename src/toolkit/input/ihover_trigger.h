#pragma once

namespace sarvik {

class Node;

// A node that brings another one into its place when the pointer comes over it. A finger cannot hover first,
// so its press goes to that other one.
class IHoverTrigger {
 public:
  virtual ~IHoverTrigger() = default;
  virtual Node* revealed() const = 0;  // none while it shows nothing
};

}  // namespace sarvik
