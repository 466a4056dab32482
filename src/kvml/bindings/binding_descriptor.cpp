/*
 * Splits the text of a declared binding into source id and property, and directs such bindings to
 * the registry of declared ones.
 */
#include "kvml/bindings/binding_descriptor.h"

#include <algorithm>

#include "core/class_info.h"
#include "kvml/bindings/binding_registry.h"

namespace sarvik {

KV_REGISTER(BindingDescriptor, BindingHandle, "");

// No id for what names no source: "{}", "{.x}", "{a.b.c}", "{a.}".
BindingDescriptor::Source BindingDescriptor::parse(const QString& expression) {
  // Without its braces, "a.b" gives the id a and the property b; "a" alone leaves the property
  // empty.
  const QStringList parts = expression.mid(1, expression.size() - 2).split(QLatin1Char('.'));
  if (parts.size() > 2 || parts.last().isEmpty()) return {};
  return {parts.first(), parts.size() == 2 ? Name(parts.last()) : Name()};
}

bool BindingDescriptor::isExpression(const QString& text) {
  if (text.size() < 2 || text.front() != QLatin1Char('{') || text.back() != QLatin1Char('}')) return false;
  // A brace, bar or caret inside makes it a plain value: "{a|b}" is no binding, but "{}" passes
  // and parse() then finds no id.
  return std::none_of(text.begin() + 1, text.end() - 1,
                      [](QChar c) { return QStringView(u"{|^}").contains(c); });
}

void BindingDescriptor::setTargetObjectId(const QString& id, bool isDeclared) {
  targetObjectId_ = id;
  isTargetIdDeclared_ = isDeclared;
}

BindingRegistry& BindingDescriptor::registry() const {
  return BindingRegistry::declared();
}

}  // namespace sarvik
