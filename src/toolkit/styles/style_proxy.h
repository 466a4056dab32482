#pragma once

#include <vector>

#include "toolkit/component.h"

namespace sarvik {

// As a `styleName`: passes on the inheriting styles of a component and those others that are named, each
// under its own name. A tab bar takes so what its navigator says of tabs, without its background.
class StyleProxy : public Object, public IStyleClient {
  KV_OBJECT(StyleProxy)

 public:
  explicit StyleProxy(Component* source = nullptr, std::vector<Name> names = {})
      : source_(source), names_(std::move(names)) {}

  Value getStyle(Name name) const override;
  void setStyle(Name name, const Value& value) override;
  void clearStyle(Name name) override;
  Value styleName() const override;
  void setStyleName(const Value& name) override;

 private:
  WeakRef<Component> source_;
  std::vector<Name> names_;
};

}  // namespace sarvik
