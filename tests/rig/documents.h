#pragma once

#include <QString>

namespace sarvik {

// The markup with all namespaces declared on its first element, each under its usual prefix.
QString document(const QString& markup);

}  // namespace sarvik
