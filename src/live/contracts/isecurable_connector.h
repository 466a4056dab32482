#pragma once

namespace sarvik {

// A connector that is told from outside to use HTTPS; found by dynamic_cast.
class ISecurableConnector {
 public:
  virtual ~ISecurableConnector() = default;
  virtual void setHttps(bool https) = 0;
};

}  // namespace sarvik
