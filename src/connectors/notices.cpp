/*
 * Fetches the current Notices from a hook and words the two warnings about changes that may not
 * have taken effect.
 */
#include "connectors/notices.h"

namespace sarvik {

// Asks the hook at each call and keeps nothing.
Notices& Notices::instance() {
  return currentNotices();
}

void noticeNotSent(const QString& change) {
  Notices::instance().notify(QStringLiteral("The change could not be sent to the host: ") + change,
                             QStringLiteral("Error"), Notices::Kind::Warning);
}

void noticeLost(const QString& change) {
  Notices::instance().notify(QStringLiteral("The host has not confirmed the change: ") + change,
                             QStringLiteral("Error"), Notices::Kind::Warning);
}

}  // namespace sarvik
