#pragma once

#include "live/contracts/imap_value.h"

namespace sarvik {

// Fills "[Value] [Unit] at [NodeName]" with what the source says, and "[,0.00]" or "[XX]" with the number.
// Tokens that mean nothing stay as they are written.
QString fillTextPattern(const QString& pattern, const IMapValue& source, double number);

}  // namespace sarvik
