/*
 * Checks that a running visit recovers from trouble on the network or with its session, without
 * repeating a command or a refused login. The tests first wait until a value is followed, then
 * disturb the host, let time pass and look at request counts and messages. Counters are reset
 * after that first value, so the login at the start is not counted.
 */
#include <gtest/gtest.h>

#include <QRegularExpression>

#include "connectors/script/fixture.h"
#include "connectors/visit.h"

namespace sarvik {
namespace {

using host::Trouble;

TEST(ScriptTrouble, ValuesFollowAgainAndCommandsAreCarriedOutOnceAtMost) {
  ApplianceVisit visit;
  ASSERT_TRUE(visit.follows("12"));
  const Trouble troubles[] = {
      {.kind = Trouble::Kind::Slow, .milliseconds = 20},
      {.kind = Trouble::Kind::Silent},
      {.kind = Trouble::Kind::Cut},
      {.kind = Trouble::Kind::Status},
      {.kind = Trouble::Kind::Status, .address = "data.php", .status = 403},
      {.kind = Trouble::Kind::Content},
      {.kind = Trouble::Kind::Expired},
  };
  int number = 12;
  for (const Trouble& trouble : troubles) {
    SCOPED_TRACE(&trouble - troubles);
    visit.host.resetCounts();
    visit.messages.toasts.clear();
    visit.host.setTrouble(trouble);
    QStringList results;
    // Runs from 13 to 19, one number for each trouble, so a setpoint found on the host belongs to
    // the command of this round.
    const QString wanted = QString::number(++number);
    visit.api->invoke([&](const QString& result) { results += result; }, *visit.definition, "Set", wanted);
    visit.pass(70'000);
    ASSERT_EQ(results.size(), 1);
    // A lost answer does not tell whether the command was carried out, so it is reported as failed
    // and not sent again.
    EXPECT_LE(visit.host.methods("Invoke"), 1);
    EXPECT_EQ(visit.messages.toasts.size(), results[0].isNull()) << "people hear of it";
    EXPECT_TRUE(results[0].isNull() || visit.host.value(Visit::setpoint) == wanted);
    // Asked before the trouble is cleared, because the new session has to work while it is still
    // set.
    EXPECT_TRUE(trouble.kind != Trouble::Kind::Expired || visit.follows("20")) << "by a new session";
    visit.host.clearTrouble();
    EXPECT_TRUE(visit.follows("21"));
  }
  visit.host.stop();
  visit.pass(70'000);
  visit.host.start();
  EXPECT_TRUE(visit.follows("22"));
  EXPECT_TRUE(visit.messages.alerts.isEmpty());
  static const QRegularExpression secrets("harbour|[0-9a-f]{8}-[0-9a-f]{4}-");
  EXPECT_TRUE(Messages::log.filter(secrets).isEmpty()) << qPrintable(Messages::log.join('\n'));
}

TEST(ScriptTrouble, ARefusedLoginIsNotTriedAgain) {
  ApplianceVisit visit;
  ASSERT_TRUE(visit.follows("12"));
  visit.host.resetCounts();
  // The refused password comes into play when the session expires; a minute later there must still
  // be just one login request.
  visit.api->setCredentials("operator", "changed since");
  visit.host.setTrouble({.kind = Trouble::Kind::Expired});
  EXPECT_TRUE(visit.waitUntil([&] { return visit.api->loginFail(); }));
  visit.pass(60'000);
  EXPECT_EQ(visit.host.requests("/cobbrel/login.htm"), 1);
  EXPECT_FALSE(visit.api->loginReady());
  EXPECT_EQ(visit.messages.alerts, QStringList("Error: Authentication Failed"));
}

TEST(ScriptTrouble, WhoLogsOutStaysOutThoughValuesGoOnAsking) {
  ApplianceVisit visit;
  ASSERT_TRUE(visit.follows("12"));
  visit.host.resetCounts();
  visit.api->logout();
  visit.pass(30'000);
  // Shows that polling goes on, so the missing login request is not mere silence.
  EXPECT_GT(visit.host.requests("/modules/orvalt/web/data.php"), 1);
  EXPECT_EQ(visit.host.requests("/cobbrel/login.htm"), 0);
}

}  // namespace
}  // namespace sarvik
