/*
 * Logs in to a station again for those who wait for it, with what keep() has stored. renew() lets
 * callers join an attempt that is running, and endAttempt() ends it for them together; drop() does
 * so too, with a no, and forgets the credentials.
 */
#include "connectors/station/station_sessions.h"

#include <map>

#include "connectors/connection_watch.h"
#include "connectors/notices.h"
#include "connectors/session_signs.h"
#include "connectors/station/kv_authentification.h"
#include "runtime/texts/url_util.h"

namespace sarvik::StationSessions {

namespace {

struct Session {
  Credentials credentials;
  SessionRenewal renewal;
  Ref<KvAuthentification> attempt;
};

// Entries of this map stay in place, which the callbacks of a running attempt count on: they hold
// a reference to theirs.
std::map<QString, Session>& sessions() {
  static auto& all = *new std::map<QString, Session>;
  return all;
}

void endAttempt(Session& session, bool isRenewed) {
  // Cleared first, as end() may lead to a new attempt. The old one is held until this function
  // ends, for it may be the caller.
  const Ref<KvAuthentification> ending = std::exchange(session.attempt, nullptr);
  session.renewal.end(isRenewed);
}

}  // namespace

void keep(const Credentials& credentials) {
  sessions()[URLUtil::getServerNameWithPort(credentials.loginPage)].credentials = credentials;
}

void drop(const QString& address) {
  // Taken out first, so that a waiter who renews again gets a no at once.
  auto dropped = sessions().extract(URLUtil::getServerNameWithPort(address));
  if (dropped) endAttempt(dropped.mapped(), false);
}

void renew(const QString& address, SessionRenewal::Renewed then) {
  const auto found = sessions().find(URLUtil::getServerNameWithPort(address));
  if (found == sessions().end()) return then(false);
  Session& session = found->second;
  if (!session.renewal.join(std::move(then))) return;

  // A refusal is final, since stations lock an account whose password is wrong too often.
  auto refused = [&session, address](const HttpResponse* failure) {
    // Trouble that is no refusal keeps the credentials for a later renewal.
    if (failure && !hasRefusingStatus(*failure)) return endAttempt(session, false);
    ConnectionWatch::of(URLUtil::getServerNameWithPort(address))->noteRefusal();
    drop(address);
    Notices::instance().alert("Authentication Failed", "Error");
  };
  Authentication::authList().remove(found->first);
  const auto [loginPage, user, password, md5] = session.credentials;
  session.attempt = make<KvAuthentification>();
  session.attempt->authenticateWithNegativeCallback(
      loginPage, user, password, md5, [&session] { endAttempt(session, true); }, refused);
}

}  // namespace sarvik::StationSessions
