/*
 * Checks how a host and a view are read from launch addresses, from the address of the surrounding
 * page and from what a user types. The first two fill an arguments object that is asked for its
 * host and its ord, and the last goes through validateHost() alone.
 */
#include <gtest/gtest.h>

#include "platform/page_bridge.h"
#include "viewer/arguments/arguments.h"
#include "viewer/arguments/view_address.h"
#include "viewer/hosts/api_initializer_manager.h"

namespace sarvik {
namespace {

TEST(Addresses, OfALaunchNameHostOrdAndView) {
  const auto arguments = make<SarvikInvokerArguments>();
  // One object decodes all cases, so the last also shows that an earlier view does not linger.
  // What follows "&" is dropped, and a fragment is taken in place of the query.
  const std::array<QString, 3> cases[] = {
      {"orvalt://plant:81/?kvml=usr/a%20b.kvml", "plant:81", "file:!usr/a b.kvml"},
      {"orvalt://plant/site/?kvml=a.kvml", "plant/site", "file:!a.kvml"},
      {"orvalt://plant?slot:/A|sarvikview:Main&x=1|rest", "plant", "slot:/A|kvml:Main"},
      {"orvalt://plant/?ignored#slot:/A?kvml=Main", "plant", "slot:/A|kvml:Main"},
      {"orvalt://https://plant?kvml=a.kvml", "https://plant", "file:!a.kvml"},
      {"orvalt://plant/?nothing", "plant", ""}};
  for (const auto& [address, host, ord] : cases) {
    arguments->decodeInvokerParam(address);
    EXPECT_EQ(arguments->host(), host) << address.toStdString();
    EXPECT_EQ(arguments->stageOrd(), ord) << address.toStdString();
  }
  EXPECT_EQ(toStageOrd("a|sarvikview:b?kvml=c"), "a|kvml:b|sarvikView:c");
}

TEST(Addresses, OfAPageCountOnlyWithAView) {
  // Stands in for the browser: the script's text tells whether the whole address, the part behind
  // "#" or the part behind "?" is wanted.
  struct Page : PageBridge {
    Value call(const QString& function, const Arguments&) override {
      return function.contains("href") ? address : address.section(function.contains("hash") ? '#' : '?', 1);
    }
    QString address;
  };
  const auto page = make<Page>();
  // The bridge is shared by the process, so the former one is kept and put back at the end.
  const Ref<PageBridge> before = PageBridge::replace(page);
  const auto arguments = make<SarvikArguments>();
  page->address = "http://plant:81/x?slot:/A";
  arguments->load();
  EXPECT_FALSE(arguments->argumentsSet());
  // %7C is an encoded "|", which must be decoded before the ord is split.
  page->address += "#slot:/B%7CsarvikView:Main";
  arguments->load();
  EXPECT_TRUE(arguments->argumentsSet());
  EXPECT_EQ(arguments->host() + ' ' + arguments->stageOrd(), "plant:81 slot:/B|kvml:Main");
  PageBridge::replace(before);
}

TEST(Addresses, AsTypedBecomeHosts) {
  const std::pair<QString, QString> cases[] = {{" http://www.plant/ ", "plant"},
                                               {"plant//", "plant/"},
                                               {"HTTPS://www.plant:8443/", "https://plant:8443"},
                                               {"plant/IONEEM/start", "plant"},
                                               {"plant/proj/a", "plant/proj/a"},
                                               {"", ""}};
  for (const auto& [typed, host] : cases) EXPECT_EQ(ApiInitializerManager::validateHost(typed), host);
}

}  // namespace

}  // namespace sarvik
