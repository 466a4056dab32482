#include "core/class_info.h"
#include "toolkit/stage_test.h"

namespace sarvik {
namespace {

class ControlsTest : public StageTest {};

// Documents make any of them by name, writers compare with fresh ones, and dashboards come and go all day.
TEST_F(ControlsTest, EachIsMadeByNameLivesOnTheDisplayAndLeavesNothingBehind) {
  Application::instance();
  frame();
  for (const ClassInfo* info : ClassInfo::all()) {
    if (!info->isA(Node::staticClass()) || info->isAbstract()) continue;
    auto live = [info] {
      const Ref<Object> made = info->create();
      auto* node = static_cast<Node*>(made.get());
      Application::instance().addChild(node);
      node->set("label"_n, "Label");
      node->set("text"_n, "Text");
      Frames::instance().run();
      if (auto* component = dynamic_cast<Component*>(node)) component->setFocus();
      Frames::instance().run();
      Stage::instance().setFocus(nullptr);
      Application::instance().removeChild(node);
    };
    live();  // what a class keeps for ever is made now
    const size_t before = Object::liveCount();
    live();
    EXPECT_EQ(Object::liveCount(), before)
        << info->shortName().toStdString() << Object::liveReport().toStdString();
  }
}

}  // namespace
}  // namespace sarvik
