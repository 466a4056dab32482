#pragma once

#include <QSet>

#include "core/value.h"

namespace sarvik {

struct KVMLComponentDescriptor;

// The ids of the document around it that markup in a text binds to. A repeater without rows and a page that
// was never opened have no bindings yet, but will need these objects.
QSet<QString> idsBoundInMarkup(const Value& text);
// Likewise, of all texts in content that is not built yet.
QSet<QString> idsBoundInMarkup(const KVMLComponentDescriptor& content);

}  // namespace sarvik
