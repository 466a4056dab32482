#pragma once

#include <QStringList>
#include <variant>

#include "connectors/skyspark/zinc_values.h"

namespace sarvik::ZincEncoder {

using AnyValue = std::variant<Value, ZincValue>;
using Tags = std::vector<std::pair<QString, AnyValue>>;

QString encodeValue(const AnyValue& value);  // "" for what Zinc has no form of

// A grid of one row that changes a record. The operation is "add", which leaves the id out, or "update".
QString encodeCommit(const Tags& tags, const QStringList& markers, const QStringList& removed,
                     const QString& operation);
QString encodeCommitAdd(const Tags& tags, const QStringList& markers);
QString encodeCommitUpdate(const Tags& tags, const QStringList& markers, const QStringList& removed);

}  // namespace sarvik::ZincEncoder
