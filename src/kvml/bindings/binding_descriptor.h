#pragma once

#include "kvml/bindings/binding_handle.h"

namespace sarvik {

// A binding that a document declares with a text in braces: the id of the source, or id, dot and property. It
// is written back as it was read.
class BindingDescriptor : public BindingHandle {
  KV_OBJECT(BindingDescriptor)

 public:
  BindingDescriptor() = default;
  BindingDescriptor(Kind kind, Name targetProperty, const QString& expression)
      : BindingDescriptor(kind, targetProperty, expression, parse(expression)) {}

  // Whether a document's text is a binding and no plain value.
  static bool isExpression(const QString& text);

  const QString& expression() const { return expression_; }          // with its braces
  const QString& sourceObjectId() const { return sourceObjectId_; }  // empty: the expression names nothing
  const QString& targetObjectId() const { return targetObjectId_; }
  // The id that its element declares, or one that was made up for the binding's sake.
  void setTargetObjectId(const QString& id, bool isDeclared);
  bool isTargetIdDeclared() const { return isTargetIdDeclared_; }
  // The object that its element became, whoever else has its id; none before that is made.
  Object* carrier() const { return carrier_; }
  void setCarrier(Object* object) { carrier_ = object; }

  // What goes on until both ends exist; it ends with the binding.
  void wait(Subscription waiting) { following_ = std::move(waiting); }

  QString describeSource() const override { return expression_; }

 protected:
  BindingRegistry& registry() const override;

 private:
  struct Source {
    QString id;
    Name property;
  };
  static Source parse(const QString& expression);
  BindingDescriptor(Kind kind, Name targetProperty, const QString& expression, const Source& source)
      : BindingHandle(kind, targetProperty, source.property),
        expression_(expression),
        sourceObjectId_(source.id) {}

  QString expression_;
  QString sourceObjectId_;
  QString targetObjectId_;
  bool isTargetIdDeclared_ = false;
  WeakRef<Object> carrier_;
};

}  // namespace sarvik
