/*
 * Checks how the manager finds the runtime that an object belongs to, and how long a stage taken
 * off the display keeps its context and registrations. A lookup can go up through parents, ask the
 * object's listeners, or search member values if allowed. The manager is one shared instance, so
 * each test brings fresh stages, and a hand-driven clock steps through the delays.
 */
#include <gtest/gtest.h>

#include "core/error.h"
#include "kvml/kvml_runtime_context.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"
#include "toolkit/stage.h"

namespace sarvik {

class TestContext : public Object, public IKVMLRuntimeContext {};

// Registers its context on restoring and removes it on clearing, so contexts shows which of the
// two calls came last.
class ContextStage : public StageContainer {
 public:
  KVMLRuntimeContextManager contexts;
  Ref<TestContext> context = make<TestContext>();
  // During this constructor the call reaches the override below, and both members above are
  // already initialised.
  ContextStage() { stageRestoreAll(); }
  void stageRestoreAll() override { contexts.registerContextForRuntime(context.get(), runtime()); }
  void stageClearAll() override { contexts.clearContextForRuntime(runtime()); }
};

class Runtimes : public testing::Test {
 protected:
  ManualClock clock;
  KVMLRuntimeManager& manager = KVMLRuntimeManager::instance();
  Ref<ContextStage> stage = make<ContextStage>();
  Ref<ContextStage> other = make<ContextStage>();
};

TEST_F(Runtimes, AreFoundFromAnyObject) {
  manager.registerRuntime(other->runtime());
  manager.registerRuntime(stage->runtime());
  const auto canvas = stage->add(make<TestCanvas>());
  const auto series = make<TestSeries>();
  const auto stroke = make<TestSeries>();
  const auto stray = make<TestSeries>();
  EXPECT_EQ(manager.getRuntimeForObject(canvas), stage->runtime());
  EXPECT_EQ(manager.getRuntimeForObject(stage->runtime()), stage->runtime());
  EXPECT_EQ(manager.getRuntimeForObject(nullptr), nullptr);

  // The holder answers for an object that knows nobody.
  stroke->addEventListener("kvEvent_getParentRequest"_n, Listener(canvas, [&](Event& event) {
                             static_cast<KvEvent&>(event).setResult(canvas);
                           }));
  EXPECT_EQ(manager.getRuntimeForObject(stroke, false), stage->runtime());

  // A member value is found by searching; passing objects on the way says nothing about them.
  const auto shared = make<TestSeries>();
  other->add(make<TestCanvas>())->setSeries(shared);
  canvas->setSeries(series);
  // With false there is no search, and the series itself has no link to the canvas that holds it.
  EXPECT_EQ(manager.getRuntimeForObject(series, false), nullptr);
  EXPECT_EQ(manager.getRuntimeForObject(series), stage->runtime());
  EXPECT_EQ(manager.getRuntimeForObject(shared), other->runtime());

  EXPECT_EQ(manager.getRuntimeForObject(stray), nullptr);
  {
    // While this guard lives, an object that leads to no runtime gets this one; afterwards the
    // answer is null again.
    const KVMLRuntimeManager::DefaultRuntime byDefault(stage->runtime());
    EXPECT_EQ(manager.getRuntimeForObject(stray), stage->runtime());
  }
  EXPECT_EQ(manager.getRuntimeForObject(stray), nullptr);
}

// The walk leads from first to second and back, and must end without a runtime. Removing the
// member at the end breaks the circle, so the two records no longer hold each other.
TEST_F(Runtimes, WalkUpInACircleOnce) {
  const auto first = make<Record>(), second = make<Record>();
  first->set("parent"_n, second);
  second->set("owner"_n, first);
  EXPECT_EQ(manager.getRuntimeForObject(first), nullptr);
  first->remove("parent"_n);
}

// Absence has two stages. After 150 ms away the context is gone but the part is still registered,
// even at 1150 ms; after 5000 ms the registration has ended too. The 5000 ms that pass after each
// return show that a pending farewell is cancelled, not just late.
TEST_F(Runtimes, LeaveWithTheirStageAndReturnWithIt) {
  Stage& display = Stage::instance();
  const auto part = make<TestSeries>();
  // The part is never placed on the stage, so with the search off only this registration can
  // answer for it.
  manager.registerObjectWithRuntime(part, stage->runtime());
  const auto hasContext = [&] { return stage->contexts.getContextForRuntime(stage->runtime()) != nullptr; };
  auto& layer = dynamic_cast<Container&>(display.layer(Stage::Layer::Application));
  layer.addChild(stage);
  layer.removeChild(stage);
  clock.advance(90);
  layer.addChild(stage);
  clock.advance(5000);
  EXPECT_TRUE(hasContext());

  layer.removeChild(stage);
  clock.advance(150);
  EXPECT_FALSE(hasContext());
  EXPECT_EQ(manager.getRuntimeForObject(part, false), stage->runtime());
  clock.advance(1000);
  layer.addChild(stage);  // in time: the farewell is called off
  clock.advance(5000);
  EXPECT_TRUE(hasContext());
  EXPECT_EQ(manager.getRuntimeForObject(part, false), stage->runtime());

  layer.removeChild(stage);
  clock.advance(5000);
  EXPECT_EQ(manager.getRuntimeForObject(part, false), nullptr);
}

// Both halves are required: a null context and a null runtime are each refused with an error.
TEST_F(Runtimes, RefuseHalfAContext) {
  KVMLRuntimeContextManager contexts;
  EXPECT_THROW(contexts.registerContextForRuntime(nullptr, stage->runtime()), Error);
  EXPECT_THROW(contexts.registerContextForRuntime(stage->context.get(), nullptr), Error);
}

}  // namespace sarvik
