#include <gtest/gtest.h>

#include "core/clock.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/stage_container.h"
#include "live/ords/runtime_context_manager.h"
#include "live/values/value.h"
#include "live/values/value_collection.h"

namespace sarvik {
namespace {

TEST(SarvikRuntimeContext, ReducesTheOrdOfItsNode) {
  const auto context = make<SarvikRuntimeContext>();
  context->setHost("h");
  context->setDataHost("");
  EXPECT_EQ(context->dataHost(), "h");
  context->setDataHost("d");
  EXPECT_EQ(context->dataHost(), "d");

  int told = 0;
  context->addEventListener("currentOrdNavChange"_n, Listener(nullptr, [&](Event&) { ++told; }));
  for (int i = 0; i < 2; ++i) context->setCurrentFullNavOrd("local:|fox:|station:|slot:/a|kvml:Main");
  EXPECT_EQ(told, 2);
  EXPECT_EQ(context->currentNavOrd(), "station:|slot:/a");
  context->setCurrentFullNavOrd("local:|local:");
  EXPECT_EQ(context->currentNavOrd(), QString(""));
  context->setCurrentFullNavOrd("");
  EXPECT_TRUE(context->currentNavOrd().isNull());
}

TEST(SarvikRuntimeContext, IsFoundFromAnythingInItsDocument) {
  ManualClock clock;
  const auto stage = make<StageContainer>();
  const auto context = make<SarvikRuntimeContext>();
  context->setHost("plant");
  context->setCurrentFullNavOrd("station:|slot:/Site");
  SarvikRuntimeContextManager::instance().registerContextForRuntime(context, stage->runtime());

  const auto group = make<SarvikValueCollection>();
  group->setParent(stage.get());
  const auto value = make<SarvikValue>();
  group->addItem(value);
  value->setDataDefinition(make<SarvikDataDefinition>());
  value->dataDefinition()->setNavOrd("slot:Fan");
  EXPECT_EQ(value->dataDefinition()->actualHost(), "plant");
  EXPECT_EQ(value->absoluteNodeOrd(), "station:|slot:/Site/Fan");

  // While a document is read, its objects hang nowhere yet.
  const auto loose = make<SarvikDataDefinition>(), early = make<SarvikDataDefinition>();
  loose->setNavOrd("slot:Fan");
  EXPECT_EQ(loose->absoluteNavOrd(), "slot:Fan");
  {
    const KVMLRuntimeManager::DefaultRuntime reading(stage->runtime());
    early->setNavOrd("slot:Fan");
    EXPECT_EQ(early->absoluteNavOrd(), "station:|slot:/Site/Fan");
  }
  SarvikRuntimeContextManager::instance().clearContextForRuntime(stage->runtime());
  EXPECT_EQ(SarvikRuntimeContextManager::getContextForObject(value), nullptr);
}

}  // namespace
}  // namespace sarvik
