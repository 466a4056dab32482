/*
 * Stands in for its source as a style client: reads are limited to inheriting and listed names,
 * while writes reach the source whatever the name.
 */
#include "toolkit/styles/style_proxy.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(StyleProxy, Object, "").implements<IStyleClient>();

Value StyleProxy::getStyle(Name name) const {
  const bool passes =
      StyleSheet::inherits(name) || std::find(names_.begin(), names_.end(), name) != names_.end();
  // An empty value lets the asking StyleChain go on to its next layer.
  return passes && source_ ? source_->getStyle(name) : Value();
}

void StyleProxy::setStyle(Name name, const Value& value) {
  if (source_) source_->setStyle(name, value);
}

void StyleProxy::clearStyle(Name name) {
  if (source_) source_->clearStyle(name);
}

Value StyleProxy::styleName() const {
  return source_ ? source_->styleName() : Value();
}

void StyleProxy::setStyleName(const Value& name) {
  if (source_) source_->setStyleName(name);
}

}  // namespace sarvik
