/*
 * Carries a source's value to the target of a binding and lists the binding in its registry. Both
 * enter() and end() leave the registry while the old ends are still set, because leave() finds the
 * entries through them. Where an object was left is remembered apart from the ends, so
 * takeBackObject() still works after end().
 */
#include "kvml/bindings/binding_handle.h"

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/bindings/binding_registry.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

KV_REGISTER(BindingHandle, Object, "");

// Components copy their plain styles to their parts, where an object would be out of takeBackObject()'s
// reach.
static Value asStyle(const StyleInfo* style, const Value& value) {
  // A style without info keeps its objects, as nothing says that it is plain.
  const bool takesObjects = !style || style->type == StyleType::Class || style->type == StyleType::List ||
                            style->type == StyleType::Object;
  return takesObjects || !value.isObject() || value.as<StyleDeclaration>() ? value : Value(value.toText());
}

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
  // Ending the old subscription first keeps a second call from leaving two writers.
  following_.end();
  // With no property to watch, the source itself is written once.
  if (!sourceProperty_) return write(*target, source);
  follower_ = target;
  following_ = watch(source.object(), sourceProperty_.text(), [this](const Value& value) {
    if (const Ref<Object> object = follower_.get()) write(*object, value);
  });
}

void BindingHandle::write(Object& target, const Value& value) {
  if (isWriting_) return;
  const Ref<BindingHandle> self = this;  // writing may end it
  isWriting_ = true;
  // This is set before the write, so it already holds if the write ends the binding.
  holder_ = value.isObject() ? &target : nullptr;
  guard(&target, [&] {
    if (kind_ == Kind::Property)
      target.set(targetProperty_, value);
    else if (auto* client = dynamic_cast<IStyleClient*>(&target))
      client->setStyle(targetProperty_, asStyle(target.classInfo().style(targetProperty_), value));
  });
  isWriting_ = false;
}

void BindingHandle::takeBackObject() {
  // Writing null also clears holder_, so a second call does nothing.
  if (const Ref<Object> holder = holder_.get()) write(*holder, nullptr);
}

void BindingHandle::enter(Object* target, Object* source) {
  const Ref<BindingHandle> self = this;  // the registry may be its last owner
  registry().leave(*this);
  target_ = target;
  // The registry does not list a binding without a target, so the source is dropped too; otherwise
  // leave() would erase a place that was never set.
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
