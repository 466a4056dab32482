/*
 * Checks two searches up the parent chain. selectTarget starts at a label deep in the page, passes
 * the dock panel to a callback, opens the right page and selects the component on the canvas;
 * Pages and Canvas just note what they were told. findParentOfType climbs through real parents,
 * through objects that answer by event, and through records that name a parent or owner.
 */
#include "dashboard/walks/target_labels.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "dashboard/contracts/idock_parts.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/contracts/istacked_container.h"
#include "dashboard/dashboard_parts.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/stage_container.h"
#include "kvml/test_components.h"
#include "runtime/application_mode.h"

namespace sarvik {
namespace {

using namespace parts;

class Pages : public Container, public IStackedContainer {
  KV_OBJECT(Pages)

 public:
  Container* selectedChild() const override { return selected_; }
  void setSelectedChild(Container* child) override { selected_ = child; }
  int selectedIndex() const override { return getChildIndex(selected_); }
  void setSelectedIndex(int) override {}

 private:
  Container* selected_ = nullptr;
};
KV_REGISTER(Pages, Container, "test");

class Canvas : public Container, public IKvAbsoluteLayoutContainer {
  KV_OBJECT(Canvas)

 public:
  Container* rootPanel() const override { return nullptr; }
  void clearSelection() override { selected = nullptr; }
  void selectComponent(Object* component, bool) override { selected = component; }
  Object* selected = nullptr;
};
KV_REGISTER(Canvas, Container, "test");

class DockPanel : public Container, public IDockPanel {};

TEST(TargetLabels, LeadTheEditorToAnObject) {
  auto stage = make<StageContainer>();
  auto panel = stage->add(make<DockPanel>());
  auto canvas = panel->add(make<Canvas>());
  auto pages = canvas->add(make<Pages>());
  auto page = pages->add(make<Container>());
  auto container = page->add(make<Wrapper>());
  const auto label = container->add(make<TestLabel>());
  Object* selectedPanel = nullptr;
  const auto select = [&] { selectTarget(label, [&](Object& found) { selectedPanel = &found; }); };
  select();
  EXPECT_FALSE(selectedPanel) << "nobody is editing";
  // The mode outlives this test, so edit is set just around the one call and replaced by view
  // before the checks.
  ApplicationMode::name = "edit";
  select();
  ApplicationMode::name = "view";
  EXPECT_EQ(selectedPanel, panel);
  // page is the child of pages that leads to the label, and container is the wrapper right around
  // it, so these two get selected.
  EXPECT_EQ(pages->selectedChild(), page);
  EXPECT_EQ(canvas->selected, container);
}

// A value object answers through whoever holds it.
TEST(ParentSearch, GoesThroughHoldersAndEndsInCircles) {
  auto container = make<Wrapper>();
  auto label = container->add(make<TestLabel>());
  auto stroke = make<TestSeries>();
  // The series has no parent of its own; its listener names the label, from which the search goes
  // on to the container.
  stroke->addEventListener("kvEvent_getParentRequest"_n, Listener(nullptr, [&](Event& event) {
                             static_cast<KvEvent&>(event).setResult(label);
                           }));
  EXPECT_EQ(findParentOfType<ISarvikContainer>(stroke), container);
  // The search begins with the object itself; passing true in the next call leaves it out, and
  // nothing above is a series.
  EXPECT_EQ(findParentOfType<TestSeries>(stroke), stroke);
  EXPECT_EQ(findParentOrOwnerOfType<TestSeries>(stroke, true), nullptr);
  const auto a = make<Record>(), b = Record::of({{"parent", a}});
  // b's parent is a and a's owner is b, so a search that didn't notice the circle would not end.
  a->set("owner", b);
  EXPECT_FALSE(findParentOfType<Container>(a));
  // Cuts the circle so both records can be freed.
  a->set("owner", nullptr);
}

}  // namespace
}  // namespace sarvik
