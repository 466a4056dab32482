/*
 * Ties a widget to a point and starts and ends the polling. A change of ord or widget runs setUp,
 * which clears the value and, once both are there, gives the converters their widget and the value
 * its expressions and definition. The results then reach the widget through the converters, which
 * watch the expressions kept in expressions_.
 */
#include "px/bindings/ord_value_listener.h"

#include "core/class_info.h"
#include "live/definitions/string_data_definition.h"
#include "px/px_context.h"

namespace sarvik {

KV_REGISTER(OrdValueListener, Object, "com.tolvane.px.components.bindings")
    .property("widget", &OrdValueListener::widget, &OrdValueListener::setWidget)
    .transient()
    .property("sarvikValue", &OrdValueListener::sarvikValue)
    .transient()
    .property("expressions", &OrdValueListener::expressions)
    .transient();

Ref<SarvikDataDefinition> textPoint(const QString& host, const QString& navOrd, const QString& dataOrd) {
  const auto point = make<SarvikStringDataDefinition>();
  point->setHost(host);
  point->setNavOrd(navOrd);
  point->setData(dataOrd);
  return point;
}

bool isFedByPoint(const List* bindings, const QStringList& attributes) {
  const auto feeds = [&](const Ref<OrdListenerForSingleAttribute>& converter) {
    return attributes.contains(converter->attributeName());
  };
  return bindings && std::ranges::any_of(bindings->items(), [&](const Value& item) {
           const auto* binding = item.as<OrdValueListener>();
           // A binding without a widget has ended or has not begun, so it does not count.
           return binding && binding->widget() && std::ranges::any_of(binding->attributeListeners, feeds);
         });
}

void OrdValueListener::setWidget(Object* widget) {
  assign(widget_, WeakRef<Object>(widget), "widget"_n, [this] { setUp(); });
}

void OrdValueListener::withdraw() {
  // Converters restore the attributes while they still have the widget. Letting go of it here then
  // leads to setUp, which clears the definition and sets no new one.
  for (const auto& converter : attributeListeners) converter->withdraw();
  setWidget(nullptr);
}

SarvikExpression* OrdValueListener::getExpressionForFormat(const QString& format) {
  // Formats are compared as exact text. The list keeps the new expression alive once the local
  // reference is gone.
  for (const Value& item : expressions_->toArray())
    if (auto* known = item.as<SarvikExpression>(); known && known->expression() == format) return known;
  const auto expression = make<SarvikExpression>();
  expression->setExpression(format);
  expressions_->addItem(expression);
  return expression;
}

void OrdValueListener::setUp() {
  value_->setDataDefinition(nullptr);
  value_->setExpressions(nullptr);
  if (ord_.isNull() || !widget_) return;
  // Converters hear just the changes that follow their widget, so they get it before the value
  // gets its definition.
  for (const auto& converter : attributeListeners) converter->setWidget(widget_);
  const IPxContext* context = pxContextOf(*widget_);
  if (!context) return;
  const QString ord = absoluteOrdIn(*context, ord_);
  value_->setExpressions(expressions_);
  value_->setDataDefinition(textPoint(context->host(), ord, ord));
}

}  // namespace sarvik
