/*
 * Checks how asset ORDs and URLs with tokens turn into URLs for a host. ResourceHost answers for
 * "server" by putting "server/" before the ORD, so that prefix in a result shows that the API was
 * asked. Context names the host for the runtime of a stage.
 */
#include "dashboard/documents/asset_utils.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/relativization/relativizable_url.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"
#include "live/contracts/api.h"

namespace sarvik {
namespace {

class Context : public Object, public IPxContext {
 public:
  const QString& host() const override { return host_; }

 private:
  QString host_ = QStringLiteral("server");
};

class ResourceHost : public ISarvikAPI {
 public:
  ResourceHost() : ISarvikAPI("server") {}
  QString getResourceUrl(const QString& ord, Record*) const override { return "server/" + ord; }
};

struct AssetUtils : testing::Test {
  // The registry of APIs outlives the fixture, so the destructor has to take the host out again.
  AssetUtils() { SarvikAPI::registerAPIInstance("server", make<ResourceHost>()); }
  ~AssetUtils() override { SarvikAPI::unregisterAPIInstance("server"); }
};

TEST_F(AssetUtils, ResolvesForTheHostOfTheDocument) {
  auto stage = make<StageContainer>();
  auto label = stage->add(make<TestLabel>());
  EXPECT_EQ(convertAssetOrdToUrl("http://h/img.png", *label), "http://h/img.png");
  // No context is registered for this runtime yet, so an ORD has no host to resolve against. The
  // complete URL above needs none.
  EXPECT_THROW(convertAssetOrdToUrl("file:!a.png", *label), Error);
  PxContextManager::instance().registerContextForRuntime(make<Context>(), stage->runtime());
  EXPECT_EQ(convertAssetOrdToUrl("file:!a.png", *label), "server/file:!a.png");
  EXPECT_EQ(convertAssetOrdToUrl("http://[HOST]/a.png", *label), "http://server/a.png");
}

TEST_F(AssetUtils, ResolvesTokensAndOrdsOfTheOwnHostOnly) {
  // Tokens are replaced in http URLs but not in file ones. An /ord? address goes to the API when
  // its host is "server", written out or as [HOST]; that of another host stays as it is.
  const std::pair<QString, QString> cases[] = {
      {"file:///[HOST]/a.png", "file:///[HOST]/a.png"},
      {"http://[HOST]/x?of=[HOST]&at=[ORD]&f=file:!sarvik/a",
       "http://server/x?of=server&at=slot:/AHU&f=sarvikHome:a"},
      {"http://other/file:!sarvik/a", "http://other/file:!sarvik/a"},
      {"http://server/ord?file:!a.png", "server/file:!a.png"},
      {"http://[HOST]/ord?file:!a.png", "server/file:!a.png"},
      {"http://other/ord?file:!a.png", "http://other/ord?file:!a.png"}};
  for (const auto& [url, expected] : cases)
    EXPECT_EQ(RelativizableUrlUtils::untokenizeUrl(url, "server", "slot:/AHU"), expected);
  // Without a host the ORD comes back unchanged.
  EXPECT_EQ(RelativizableUrlUtils::untokenizeUrl("file:!a.png", QString()), "file:!a.png");
}

}  // namespace
}  // namespace sarvik
