#include "connectors/notices.h"

#include "core/error.h"

namespace sarvik {

namespace {
Notices*& current() {
  static Notices standard;
  static Notices* notices = &standard;
  return notices;
}
}  // namespace

Notices& Notices::instance() {
  return *current();
}

Notices* Notices::replace(Notices* notices) {
  return std::exchange(current(), notices);
}

void Notices::alert(const QString& text, const QString& title, std::function<void()>) {
  reportError(nullptr, title + QStringLiteral(": ") + text);
}

void Notices::notify(const QString& text, const QString& title, Kind, double) {
  reportError(nullptr, title + QStringLiteral(": ") + text);
}

void Notices::showLasting(const QString& text, const QString& title) {
  notify(text, title, Kind::Warning);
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
