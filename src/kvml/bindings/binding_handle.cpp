#include "kvml/bindings/binding_handle.h"

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/bindings/binding_registry.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

KV_REGISTER(BindingHandle, Object, "");

namespace {
void write(Object& target, BindingHandle::Kind kind, Name name, const Value& value) {
  guard(&target, [&] {
    if (kind == BindingHandle::Kind::Property)
      target.set(name, value);
    else if (auto* client = dynamic_cast<IStyleClient*>(&target))
      client->setStyle(name, value);
  });
}
}  // namespace

BindingRegistry& BindingHandle::registry() const {
  return BindingRegistry::codeMade();
}

Value BindingHandle::sourceValue() const {
  Object* source = source_;
  return source && sourceProperty_ ? source->get(sourceProperty_) : Value(source);
}

QString BindingHandle::describeSource() const {
  const QString source = source_ ? source_->describe() : QStringLiteral("null");
  return sourceProperty_ ? source + QLatin1Char('.') + sourceProperty_.text() : source;
}

void BindingHandle::follow(Object* target, const Value& source) {
  following_.end();
  if (!sourceProperty_) return write(*target, kind_, targetProperty_, source);
  following_ =
      watch(source.object(), sourceProperty_.text(),
            [target = WeakRef<Object>(target), kind = kind_, name = targetProperty_](const Value& value) {
              if (const Ref<Object> object = target.get()) write(*object, kind, name, value);
            });
}

void BindingHandle::enter(Object* target, Object* source) {
  const Ref<BindingHandle> self = this;  // the registry may be its last owner
  registry().leave(*this);
  target_ = target;
  source_ = target ? source : nullptr;
  registry().enter(*this);
}

void BindingHandle::end() {
  const Ref<BindingHandle> self = this;
  following_.end();
  registry().leave(*this);
  target_ = source_ = nullptr;
}

}  // namespace sarvik
