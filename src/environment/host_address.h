#pragma once

#include <QString>

namespace sarvik {

// A page of a host, over HTTPS where its connector uses that.
QString hostAddress(const QString& host, const QString& path);

}  // namespace sarvik
