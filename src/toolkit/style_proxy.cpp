/*
 * Answers style questions from its owner, but only for names that inherit or are listed; writes
 * and the style name go to the owner unfiltered. Once the owner is gone, reads give an empty value
 * and writes do nothing.
 */
#include "toolkit/style_proxy.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(StyleProxy, Object, "").implements<IStyleClient>();

bool StyleProxy::passes(Name name) const {
  return StyleSheet::inherits(name) || std::find(names_.begin(), names_.end(), name) != names_.end();
}

Value StyleProxy::getStyle(Name name) const {
  return owner_ && passes(name) ? owner_->getStyle(name) : Value();
}
void StyleProxy::setStyle(Name name, const Value& value) {
  if (owner_) owner_->setStyle(name, value);
}
void StyleProxy::clearStyle(Name name) {
  if (owner_) owner_->clearStyle(name);
}
Value StyleProxy::styleName() const {
  return owner_ ? owner_->styleName() : Value();
}
void StyleProxy::setStyleName(const Value& name) {
  if (owner_) owner_->setStyleName(name);
}

}  // namespace sarvik
