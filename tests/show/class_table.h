#pragma once

#include <QByteArray>

namespace sarvik {

// The namespaces of documents, and every class with its elements, own members and defaults: what
// tools/reference makes its pages from.
QByteArray classTableAsJson();

}  // namespace sarvik
