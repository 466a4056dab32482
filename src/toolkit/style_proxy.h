#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The `styleName` of a part that takes over some styles of its owner: the inheriting ones and those listed
// here. What the owner says of them wins over the part's class.
class StyleProxy : public Object, public IStyleClient {
  KV_OBJECT(StyleProxy)

 public:
  StyleProxy() = default;
  StyleProxy(Component* owner, std::vector<Name> names) : owner_(owner), names_(std::move(names)) {}
  bool passes(Name name) const;

  Value getStyle(Name name) const override;
  void setStyle(Name name, const Value& value) override;
  void clearStyle(Name name) override;
  Value styleName() const override;
  void setStyleName(const Value& name) override;

 private:
  WeakRef<Component> owner_;
  std::vector<Name> names_;
};

}  // namespace sarvik
