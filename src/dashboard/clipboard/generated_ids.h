#pragma once

#include <QString>

namespace sarvik {

// Gives each made-up id that the markup declares a new one, wherever it stands. Ids that it only refers to
// belong to the document around it, and stay.
QString regenerateIds(const QString& markup);

}  // namespace sarvik
