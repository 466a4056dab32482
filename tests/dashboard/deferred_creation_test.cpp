/*
 * Checks that content held back inside stacks can be created in one go, container by container
 * over several frames, or after asking the user. The fixture loads a page with such stacks, counts
 * completion events in ends, and moves time by hand through the clock, so a frame passes when a
 * test says so.
 */
#include "dashboard/documents/deferred_creation.h"

#include <gtest/gtest.h>

#include "kvml/stage_container.h"
#include "kvml/test_components.h"
#include "toolkit/controls/containers/alert.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

// Stacks within stacks: the inner ones exist once the page around them does.
const QString nested = QStringLiteral(R"(<t:Canvas xmlns:t="urn:test" id="root">
  <t:Label id="source" text="bound"/>
  <t:Stack id="first"><t:Canvas><t:Stack id="inner"><t:Canvas><t:Label id="deep" text="{source.text}"/></t:Canvas>
  </t:Stack></t:Canvas></t:Stack>
  <t:Stack id="second"><t:Canvas><t:Label/></t:Canvas></t:Stack>
</t:Canvas>)");

class DeferredCreation : public testing::Test {
 protected:
  DeferredCreation() {
    registerTestNamespace();
    stage->setAsync(false);
    stage->setMxml(nested);
    stage->addEventListener("createAllChildrenCompleteEvent"_n,
                            Listener(nullptr, [this](Event&) { ++ends; }));
  }
  bool exists(const char* id) { return stage->get(id).isObject(); }

  // Declared before the stage, so it exists when the stage is made and outlives it.
  ManualClock clock;
  Ref<StageContainer> stage = make<StageContainer>();
  int ends = 0;
};

TEST_F(DeferredCreation, HappensAtOnce) {
  EXPECT_TRUE(detectDeferedCreation(*stage));
  createAllChildrenSync(*stage);
  EXPECT_FALSE(detectDeferedCreation(*stage));
  // The label was made late, yet its binding still reaches source on the outer page.
  EXPECT_EQ(stage->get("deep").as<TestLabel>()->text(), "bound");
  createAllChildrenAsync(*stage);
  clock.advance(1000);
  EXPECT_EQ(ends, 0) << "there was nothing to do";
}

TEST_F(DeferredCreation, HappensFrameByFrame) {
  createAllChildrenAsync(*stage);
  EXPECT_FALSE(exists("inner"));
  // 17 ms is just over one frame at 60 per second, so each step fills one container: second, then
  // first, then inner.
  clock.advance(17);
  EXPECT_FALSE(exists("inner")) << "the last container comes first";
  clock.advance(17);
  EXPECT_TRUE(exists("inner") && !exists("deep"));
  EXPECT_EQ(ends, 0);
  clock.advance(17);
  EXPECT_TRUE(exists("deep"));
  clock.advance(1000);
  EXPECT_EQ(ends, 1);
}

TEST_F(DeferredCreation, AsksTheUser) {
  int goneOn = 0;
  std::vector<bool> busy;
  const auto ask = [&](Alert::Answer answer) {
    detectDeferedCreationAndPromptUser(
        *stage, "Sarvik", [&] { ++goneOn; }, [&](bool is) { busy.push_back(is); });
    if (auto* alert = dynamic_cast<Alert*>(PopUps::topmostModal())) alert->answer(answer);
    // Leaves time for the three frames that the nested stacks need, 3 * 17 = 51 ms.
    clock.advance(100);
  };
  ask(Alert::Answer::No);
  EXPECT_EQ(goneOn, 0);
  EXPECT_TRUE(detectDeferedCreation(*stage));
  ask(Alert::Answer::Yes);
  EXPECT_EQ(goneOn, 1);
  // One pair in all: the refusal before it reported nothing.
  EXPECT_EQ(busy, std::vector({true, false}));
  EXPECT_TRUE(exists("deep"));
  detectDeferedCreationAndPromptUser(*stage, "Sarvik", [&] { ++goneOn; });
  EXPECT_EQ(goneOn, 2) << "there is nothing to ask";
  EXPECT_FALSE(PopUps::topmostModal());
}

}  // namespace
}  // namespace sarvik
