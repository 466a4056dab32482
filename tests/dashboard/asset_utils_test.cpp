#include "dashboard/documents/asset_utils.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"

namespace sarvik {
namespace {

class Context : public Object, public IPxContext {
 public:
  const QString& host() const override { return host_; }

 private:
  QString host_ = QStringLiteral("server");
};

TEST(AssetUtils, ResolvesForTheHostOfTheDocument) {
  setAssetResolver([](const QString& asset, const QString& host) { return host + '/' + asset; });
  auto stage = make<StageContainer>();
  auto label = stage->add(make<TestLabel>());
  EXPECT_EQ(convertAssetOrdToUrl("http://h/img.png", *label), "http://h/img.png");
  EXPECT_THROW(convertAssetOrdToUrl("file:!a.png", *label), Error);
  PxContextManager::instance().registerContextForRuntime(make<Context>(), stage->runtime());
  EXPECT_EQ(convertAssetOrdToUrl("file:!a.png", *label), "server/file:!a.png");
  EXPECT_EQ(convertAssetOrdToUrl("http://[HOST]/a.png", *label), "server/http://[HOST]/a.png");
  setAssetResolver({});
}

}  // namespace
}  // namespace sarvik
