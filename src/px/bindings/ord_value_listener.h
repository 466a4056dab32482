#pragma once

#include "live/values/expression.h"
#include "live/values/value.h"
#include "px/bindings/ord_listener_for_single_attribute.h"
#include "px/iord_value_listener.h"

namespace sarvik {

// One binding of a widget: a point, the formats that the station works out with each poll of it, and the
// converters that watch them. It polls from when it has an ord and a widget until it is discarded.
class OrdValueListener : public Object, public IOrdValueListener {
  KV_OBJECT(OrdValueListener)
  KV_MEMBER_THEN(QString, ord, setOrd, setUp)  // may be relative to the widget's graphic

 public:
  static constexpr QLatin1String DEFAULT_EXPRESSION_FORMAT{"%.%"};

  Object* widget() const { return widget_; }
  void setWidget(Object* widget) override;
  void withdraw();  // ends it, and leaves the widget as its document has it
  SarvikValue* sarvikValue() const { return value_; }
  ObservableList* expressions() const { return expressions_; }
  // Converters of the same format share one.
  SarvikExpression* getExpressionForFormat(const QString& format = DEFAULT_EXPRESSION_FORMAT);

  std::vector<Ref<OrdListenerForSingleAttribute>> attributeListeners;

 private:
  void setUp();

  WeakRef<Object> widget_;
  Ref<ObservableList> expressions_ = make<ObservableList>();
  Ref<SarvikValue> value_ = make<SarvikValue>();
};

// Whether one of a widget's bindings, while it lasts, gives it one of these attributes.
bool isFedByPoint(const List* bindings, const QStringList& attributes);

// For a point of which only the results of expressions are wanted.
Ref<SarvikDataDefinition> textPoint(const QString& host, const QString& navOrd, const QString& dataOrd);

}  // namespace sarvik
