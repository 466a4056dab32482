#include "live/contracts/api.h"

#include <gtest/gtest.h>

#include "core/clock.h"
#include "live/contracts/isecurable_connector.h"

namespace sarvik {
namespace {

class Station : public ISarvikAPI, public ISecurableConnector {
 public:
  explicit Station(const QString& host) : ISarvikAPI(host) {}
  void setSynchronous(bool synchronous) override { isSynchronous = synchronous; }
  bool synchronous() const override { return isSynchronous; }
  void setSecondaryApi(ISarvikAPI* api) override { second = api; }
  ISarvikAPI* secondaryApi() override { return second; }
  void setHttps(bool https) override { isSecure = https; }

  Ref<ISarvikAPI> second;
  bool isSynchronous = false;
  bool isSecure = false;
};

Ref<ISarvikAPI> makeStation(const QString& host) {
  return make<Station>(host);
}

struct SarvikAPITest : testing::Test {
  ~SarvikAPITest() override { makeDefaultConnector.install(before); }

  ManualClock clock;
  decltype(makeDefaultConnector)::Body before = makeDefaultConnector.install(makeStation);
};

TEST_F(SarvikAPITest, MakesAPairForAHostWithoutConnector) {
  SarvikAPI::applicationAddress() = "https://plant:443/viewer";
  const Ref<ISarvikAPI> first = SarvikAPI::getInstance("plant");
  const Ref<ISarvikAPI> second = SarvikAPI::getInstance("plant", true);
  EXPECT_EQ(SarvikAPI::getInstance("plant"), first);
  EXPECT_NE(SarvikAPI::getInstance("Plant"), first);
  EXPECT_NE(second, first);
  EXPECT_TRUE(second->synchronous());
  EXPECT_EQ(second->destination(), "plant");
  EXPECT_TRUE(dynamic_cast<Station*>(first.get())->isSecure);
  EXPECT_FALSE(dynamic_cast<Station*>(SarvikAPI::getInstance("other").get())->isSecure);

  const Ref<ISarvikAPI> loose = SarvikAPI::getUnregisteredInstance("spare");
  EXPECT_NE(SarvikAPI::getInstance("spare"), loose);
  EXPECT_EQ(SarvikAPI::getUnregisteredInstance("plant"), first);

  // Without a host there is nobody to ask, and nothing to register.
  const Ref<ISarvikAPI> nobody = SarvikAPI::getInstance({});
  EXPECT_EQ(dynamic_cast<Station*>(nobody.get()), nullptr);
  EXPECT_EQ(SarvikAPI::getInstance("", true), nobody);
  SarvikAPI::applicationAddress() = {};
}

TEST_F(SarvikAPITest, FindsAConnectorUnderTheNameThatItsObjectsCarry) {
  const auto script = make<ISarvikAPI>("box/modules/web");
  EXPECT_TRUE(SarvikAPI::registerAPIInstance("box", script));
  EXPECT_EQ(SarvikAPI::getInstance("box", true), script);
  EXPECT_EQ(SarvikAPI::getInstance("box/modules/web"), script);

  const auto next = make<ISarvikAPI>("box/modules/web");
  EXPECT_FALSE(SarvikAPI::registerAPIInstance("box", next));
  EXPECT_EQ(SarvikAPI::getInstance("box/modules/web"), next);
  SarvikAPI::unregisterAPIInstance("box");
  EXPECT_NE(SarvikAPI::getInstance("box"), next);
  EXPECT_NE(SarvikAPI::getInstance("box/modules/web"), next);
}

}  // namespace
}  // namespace sarvik
