#pragma once

namespace sarvik {

// What holds one property of a hosted widget: an Object with `name` and `value`, whose `parent` is the host.
class IHostedProperty {
 public:
  virtual ~IHostedProperty() = default;
};

}  // namespace sarvik
