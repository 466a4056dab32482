#pragma once

#include "core/record.h"

namespace sarvik {

// Makes objects on demand: renderers, icons, skins and indicators are passed as factories or classes.
class IFactory : public Object {
  KV_OBJECT(IFactory)

 public:
  virtual Ref<Object> newInstance() = 0;
};

// A class with preset members, which can be read and changed later.
class ClassFactory : public IFactory {
  KV_OBJECT(ClassFactory)

 public:
  ClassFactory() = default;
  explicit ClassFactory(const ClassInfo& generator, Ref<Record> properties = {});

  const ClassInfo* generator() const { return generator_; }
  void setGenerator(const ClassInfo* generator) { generator_ = generator; }
  Record* properties() const { return properties_; }
  void setProperties(Record* properties) { properties_ = properties; }

  Ref<Object> newInstance() override;  // none without a class

 private:
  const ClassInfo* generator_ = nullptr;
  Ref<Record> properties_;
};

// A factory for a value that is a factory, a class or none.
Ref<IFactory> toFactory(const Value& value);
Ref<IFactory> factoryOf(std::function<Ref<Object>()> maker);

// Shows one item. Each write of `data` sends "dataChange".
class IDataRenderer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDataRenderer() = default;
  virtual Value data() const = 0;
  virtual void setData(const Value& data) = 0;
};

}  // namespace sarvik
