#include "connectors/skyspark/zinc_encoder.h"

#include "connectors/skyspark/zinc_times.h"

namespace sarvik::ZincEncoder {

QString encodeValue(const AnyValue& any) {
  if (auto* zinc = std::get_if<ZincValue>(&any)) return (*zinc ? *zinc : SNull::val())->toZinc();
  const auto& value = std::get<Value>(any);
  if (value.isNone()) return SNull::val()->toZinc();
  if (value.isBoolean()) return SBool::of(value.toBoolean())->toZinc();
  if (value.isNumber()) return SNumber(value.toNumber()).toZinc();
  if (value.isText()) return SStr::escape(value.toText());
  return value.isDate() ? SDateTime::encodeDate(value.date()) : QStringLiteral("");
}

QString encodeCommit(const Tags& tags, const QStringList& markers, const QStringList& removed,
                     const QString& operation) {
  QStringList names, values;
  for (const auto& [name, value] : tags) {
    if (name == u"id" && operation == u"add") continue;
    names += name;
    values += encodeValue(value);
  }
  names += markers + removed;
  values += QStringList(markers.size(), "M") + QStringList(removed.size(), "R");
  return "ver:\"1.0\" commit:" + SStr::escape(operation) + u'\n' + names.join(u',') + u'\n' +
         values.join(u',') + u'\n';
}

QString encodeCommitAdd(const Tags& tags, const QStringList& markers) {
  return encodeCommit(tags, markers, {}, "add");
}

QString encodeCommitUpdate(const Tags& tags, const QStringList& markers, const QStringList& removed) {
  return encodeCommit(tags, markers, removed, "update");
}

}  // namespace sarvik::ZincEncoder
