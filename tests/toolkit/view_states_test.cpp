/*
 * Enters and leaves a view state that changes a property, styles and children, and checks that
 * leaving restores what was there.
 */
#include "core/class_info.h"
#include "stage_test.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {
namespace {

TEST_F(StageTest, AViewStateIsTakenBackWhenItIsLeft) {
  auto combo = make<Container>();
  combo->setLabel("closed");
  // "left" has no value here, so leaving the state must make it unset again.
  combo->setStyle("color"_n, 1);
  Label* caption = combo->add(make<Label>());
  int made = 0;
  combo->state("open")
      .set(combo, "label"_n, "open")
      .setStyle(combo, "color"_n, 2)
      .setStyle(combo, "left"_n, 3)
      .remove(caption)
      .add(combo, [&made]() -> Ref<Node> {
        // Counts the calls: the second round has to reuse the node of the first.
        ++made;
        return make<Container>();
      });
  QStringList notes;
  note(combo, notes, {"stateChanged"});
  auto look = [&] {
    return QStringLiteral("%1 %2 %3 %4")
        .arg(combo->label(), combo->getStyle("color"_n).toText(), combo->getStyle("left"_n).toText(),
             combo->getChildAt(0)->classInfo().shortName());
  };
  const QString before = look();
  for (int round = 0; round < 2; ++round) {
    combo->set("currentState"_n, "open");
    EXPECT_EQ(look(), "open 2 3 Container");
    combo->set("currentState"_n, "");
    EXPECT_EQ(look(), before);
  }
  EXPECT_EQ(made, 1);
  combo->setCurrentState("open");
  // An unknown name leads back to the base state.
  combo->setCurrentState("unheard of");
  EXPECT_EQ(look(), before);
  // Two rounds of two changes, then "open" and the unknown name: 4 + 2 = 6.
  EXPECT_EQ(notes.size(), 6);
}

}  // namespace
}  // namespace sarvik
