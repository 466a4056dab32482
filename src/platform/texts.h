#pragma once

#include <QStringList>

namespace sarvik {

// A text of the program by the name of its bundle and its key, which may hold points; {0} and {1} stand for
// the arguments. Null without such a text, so that callers can take their own. See localeNotices() for
// changes.
QString text(const QString& bundle, const QString& key, const QStringList& arguments = {});

}  // namespace sarvik
