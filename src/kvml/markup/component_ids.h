#pragma once

#include <QString>
#include <functional>

namespace sarvik {

// An id that nobody has declared: "___generated_id" and the digits of a number that only grows. The clipboard
// knows such ids by this form.
QString generateComponentId(const std::function<bool(const QString& id)>& isTaken);

}  // namespace sarvik
