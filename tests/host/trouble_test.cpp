#include <gtest/gtest.h>

#include "host/client.h"

namespace sarvik::host {
namespace {

TEST(Trouble, SpoilsTheAnswersItConcernsUntilItIsOver) {
  using Kind = Trouble::Kind;
  TestHost host;
  Client client(host, 500);
  client.logIn();
  const QByteArray command =
      "<Method name=\"Invoke\"><path>/AHU1/SupplySetpoint</path><action>Set</action><parameter>15</parameter>"
      "</Method>";
  const struct {
    Trouble trouble;
    int status;
    bool isDone;  // whether the command was carried out
  } cases[] = {
      {{.kind = Kind::Slow, .milliseconds = 20}, 200, true},
      {{.kind = Kind::Slow, .milliseconds = 60'000}, 0, true},
      {{.kind = Kind::Silent}, 0, true},
      {{.kind = Kind::Cut}, 0, true},
      {{.kind = Kind::Status, .status = 503}, 503, false},
      {{.kind = Kind::Content}, 200, false},
      {{.kind = Kind::Expired}, 403, false},
  };
  for (const auto& [trouble, status, isDone] : cases) {
    host.setValue("/AHU1/SupplySetpoint", "12");
    host.setTrouble(trouble);
    EXPECT_EQ(client.ask(command).status, status) << int(trouble.kind);
    EXPECT_EQ(host.value("/AHU1/SupplySetpoint"), isDone ? "15" : "12") << int(trouble.kind);
    host.clearTrouble();
    EXPECT_EQ(client.ask(command).status, 200) << int(trouble.kind);
  }

  host.setTrouble({.kind = Kind::Status, .address = "data.php", .times = 1});
  EXPECT_EQ(client.get("/core/kvconfig.xml").status, 200);
  EXPECT_EQ(client.ask(command).status, 500);
  EXPECT_EQ(client.ask(command).status, 200);
  EXPECT_EQ(client.get("/control?trouble=content&address=nav&content=10").status, 200);
  EXPECT_EQ(client.get("/kvml/demo.nav").body, "10");
}

TEST(Trouble, AStoppedHostComesBackAtItsAddressAndKnowsItsUsers) {
  TestHost host;
  Client client(host);
  client.logIn();
  host.stop();
  auto isRefused = [&] { return client.ask("").errorText == "Connection refused"; };
  EXPECT_TRUE(isRefused() || isRefused() || isRefused()) << "at first only the open connections end";
  host.start();
  EXPECT_EQ(client.ask("").status, 200);
}

}  // namespace
}  // namespace sarvik::host
