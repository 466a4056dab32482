#pragma once

#include <QString>

namespace sarvik {

// The terms of one edition, beginning with a heading line.
QString agreementText(const QString& product);

}  // namespace sarvik
