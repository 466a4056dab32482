#pragma once

namespace sarvik {

// A connector whose server wants to know that the user accepted the agreement; found by dynamic_cast.
class IAcceptsEula {
 public:
  virtual ~IAcceptsEula() = default;
  virtual void acceptEula() = 0;
};

}  // namespace sarvik
