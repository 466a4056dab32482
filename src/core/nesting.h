#pragma once

namespace sarvik {

class Object;

// One level of work that can lead back to itself: an event, a style taken from another object, the conversion
// of an object. All share one limit, so that no ring and no chain in a document overflows the stack. Work
// that is too deep is left undone; nothing is thrown, and one error is reported when the outermost level has
// ended.
class Nesting {
 public:
  explicit Nesting(const Object& subject);
  ~Nesting();
  Nesting(const Nesting&) = delete;

  bool isTooDeep() const { return isTooDeep_; }

 private:
  bool isTooDeep_;
};

}  // namespace sarvik
