#pragma once

#include <QStringList>

namespace sarvik {

// Fit for scripts: what is no ASCII letter or digit becomes "_", and a leading digit gets one in front.
QString safeColumnName(QString name);

// Names that come more than once, or are reserved, are numbered past the names that others have: "a_1",
// "a_2".
QStringList madeUnique(const QStringList& names, const QStringList& reserved = {});

}  // namespace sarvik
