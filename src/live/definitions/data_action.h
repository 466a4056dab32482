#pragma once

#include "core/xml.h"
#include "live/contracts/iapi.h"

namespace sarvik {

// Something that a point can be told to do: take a value, be overridden for a while, or any command that the
// server names.
class SarvikDataAction : public Object {
  KV_OBJECT(SarvikDataAction)
  KV_MEMBER(QString, name, setName)
  // A kind of point or another type of the server; several joined with "|"; null for an action without
  // argument.
  KV_MEMBER(QString, parameterType, setParameterType)
  KV_MEMBER(QString, returnType, setReturnType)
  KV_MEMBER(bool, useDuration, setUseDuration, false)  // an override: takes a duration too
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  SarvikDataAction() = default;
  explicit SarvikDataAction(const Xml* element, SarvikDataDefinition* definition = nullptr);

  SarvikDataDefinition* dataDefinition() const { return dataDefinition_; }
  void setDataDefinition(SarvikDataDefinition* definition);

  Ref<SarvikDataAction> clone(SarvikDataDefinition* definition = nullptr) const;
  void invoke(ISarvikAPI::TextReply reply = {}, const Value& parameter = {}, const QString& duration = {});

 private:
  void read(const Xml& element);

  WeakRef<SarvikDataDefinition> dataDefinition_;
};

}  // namespace sarvik
