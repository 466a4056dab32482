#pragma once

#include <QHash>

#include "core/event.h"

namespace sarvik {

// The outcome of a login. Its token is no member by name: scripts and bindings cannot read it.
class AutoLoginEvent : public Event {
  KV_OBJECT(AutoLoginEvent)

 public:
  AutoLoginEvent() = default;
  AutoLoginEvent(Name type, const QString& domain, const QString& token)
      : Event(type), domain_(domain), token_(token) {}

  const QString& domain() const { return domain_; }
  const QString& token() const { return token_; }

 private:
  QString domain_;
  QString token_;
};

class AutoLoginSuccessEvent : public AutoLoginEvent {
 public:
  static constexpr const char* AUTO_LOGIN_SUCCESS = "autoLoginSuccess";
  AutoLoginSuccessEvent(const QString& domain, const QString& token)
      : AutoLoginEvent(AUTO_LOGIN_SUCCESS, domain, token) {}
};

class AutoLoginFailureEvent : public AutoLoginEvent {
 public:
  static constexpr const char* AUTO_LOGIN_FAILURE = "autoLoginFailure";
  AutoLoginFailureEvent(const QString& domain, const QString& token)
      : AutoLoginEvent(AUTO_LOGIN_FAILURE, domain, token) {}
};

// Logs in to the domains of web pages and included documents, one request at a time and the latest wish
// first. It remembers the token that each domain has accepted. Nothing is tried twice, and nothing is shown.
class AutoLoginManager : public Object {
 public:
  static AutoLoginManager& instance();
  static QString getDomainFromUrl(const QString& url);  // "https://plant:8443"

  QString nativeAppDomain;  // the viewer's own server, whose pages need no login
  bool isNativeAppDomain(const QString& url) const;

  // The viewer's own tokens go only to SarvikSettings::trustedLoginDomains.
  const QString& getAuthForNativeDomain() const { return nativeAuth_; }
  void setAuthForNativeDomain(const QString& token) { nativeAuth_ = token; }
  void setSarvikAuth(const QString& token) { sarvikAuth_ = token; }

  QString getAuthForDomain(const QString& domain);  // null without one
  // A null token does nothing; the empty one stands for the product's own.
  void setAuthForDomainAndAutoLogin(const QString& token, const QString& domain);

 private:
  struct ScheduledAuth {
    QString domain;
    QString auth;
  };

  bool maySend(const ScheduledAuth& login) const;
  void startNext();
  void finish(const ScheduledAuth& login, bool isAccepted);

  QHash<QString, QString> tokens_;  // by domain
  std::vector<ScheduledAuth> queue_;
  QString nativeAuth_ = QStringLiteral("");
  QString sarvikAuth_ = QStringLiteral("");
  bool isBusy_ = false;
};

}  // namespace sarvik
