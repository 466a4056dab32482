/*
 * Turns classes, functions and existing factories into one thing, an IFactory whose newInstance()
 * gives an object. ClassFactory creates from class information and then applies its presets.
 */
#include "core/factory.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(IFactory, Object, "");
KV_REGISTER(ClassFactory, IFactory, "")
    .property("generator", &ClassFactory::generator, &ClassFactory::setGenerator)
    .property("properties", &ClassFactory::properties, &ClassFactory::setProperties)
    .method("newInstance", &ClassFactory::newInstance);
KV_INTERFACE(IDataRenderer, "");

ClassFactory::ClassFactory(const ClassInfo& generator, Ref<Record> properties)
    : generator_(&generator), properties_(std::move(properties)) {}

// The presets are read at each call, so changing them affects later objects and not those already
// made. They are set after creation, and thus override what the constructor chose.
Ref<Object> ClassFactory::newInstance() {
  Ref<Object> object = generator_ ? generator_->create() : nullptr;
  if (object && properties_)
    for (const auto& [name, value] : properties_->members()) object->set(name, value);
  return object;
}

// The local class needs no registration of its own; callers see it as an IFactory.
Ref<IFactory> factoryOf(std::function<Ref<Object>()> maker) {
  struct Factory : IFactory {
    Ref<Object> newInstance() override { return maker(); }
    std::function<Ref<Object>()> maker;
  };
  auto factory = make<Factory>();
  factory->maker = std::move(maker);
  return factory;
}

Ref<IFactory> toFactory(const Value& value) {
  // A class is tested first, since it has to be wrapped before it can make anything.
  if (const ClassInfo* info = value.classInfo()) return make<ClassFactory>(*info);
  return value.as<IFactory>();
}

}  // namespace sarvik
