/*
 * Tests a stack of pages that shows one at a time and applies a new selection in the next frame.
 * StackOnDemand records when a page's content is asked for, and the fixture adds pages, runs
 * frames and lists the visible ones. A selection therefore has to be followed by frame() before
 * shown() can tell its effect.
 */
#include "toolkit/controls/containers/view_stack.h"

#include <gtest/gtest.h>

#include "core/watch.h"
#include "toolkit/application.h"
#include "toolkit/effects/fade.h"

namespace sarvik {
namespace {

// Makes a page's content when the page is first selected.
class StackOnDemand : public ViewStack {
 public:
  QStringList made;

 protected:
  void instantiateSelectedChild() override {
    // Pages have to be Containers, which is what addPage() makes.
    auto* page = dynamic_cast<Container*>(selectedChild());
    made += page->name();
    // The name is added before the width is set, so the first page made is 100 wide, the second
    // 200 and the third 300, in the order of selection and not of the index.
    if (page->numChildren() == 0) page->add(make<Component>())->setWidth(100 * made.size());
  }
};

class ViewStackTest : public testing::Test {
 protected:
  // Runs before the members are destroyed, so the application closes while the stack and the clock
  // still exist.
  ~ViewStackTest() override { Application::close(); }
  void frame() { Frames::instance().run(); }
  // A negative index appends the page.
  Container* addPage(const QString& name, int index = -1) {
    auto page = make<Container>();
    page->setName(name);
    stack->addChildAt(page, index < 0 ? stack->numChildren() : index);
    return page;
  }
  QString shown() const {
    QStringList names;
    for (const Node* page : stack->getChildren())
      if (page->visible()) names += page->name();
    return names.join(' ');
  }

  ManualClock clock;
  Ref<StackOnDemand> stack = make<StackOnDemand>();
};

TEST_F(ViewStackTest, ShowsTheSelectedPageWhoseContentIsMadeInTheCommitPass) {
  // The index is set while there are no pages yet, and it has to last until page "b" arrives.
  stack->setSelectedIndex(1);
  for (const char* name : {"a", "b", "c"}) addPage(name);
  EXPECT_EQ(stack->selectedIndex(), 1);
  int changes = 0;
  stack->addEventListener("change"_n, Listener(nullptr, [&](Event& event) {
                            EXPECT_EQ(event.target(), stack);
                            ++changes;
                          }));
  Application::instance().add(stack);
  frame();
  EXPECT_EQ(shown(), "b");
  EXPECT_EQ(stack->width(), 100);
  EXPECT_EQ(changes, 0) << "nothing was hidden before";

  stack->setSelectedIndex(0);
  EXPECT_EQ(shown(), "b") << "until the next commit pass";
  frame();
  EXPECT_EQ(shown(), "a");
  // An index past the end selects the last page.
  stack->setSelectedIndex(9);
  frame();
  EXPECT_EQ(shown(), "c");
  EXPECT_EQ(stack->made, QStringList({"b", "a", "c"}));
  EXPECT_EQ(stack->width(), 100) << "the size of the first page is kept";
  // Page "c" asked for 300 but is fitted to the stack, which kept the 100 of "b" until it may
  // resize.
  EXPECT_EQ(stack->selectedChild()->width(), 100);
  EXPECT_EQ(changes, 2);

  stack->setResizeToContent(true);
  frame();
  EXPECT_EQ(stack->width(), 300);
  stack->setSelectedIndex(-1);
  frame();
  EXPECT_EQ(shown(), "");
}

// Page "a" hides and "b" shows in the same frame with the same Fade object, so the effect may not
// keep the state of just one target.
TEST_F(ViewStackTest, PagesMayShareOneEffect) {
  auto fade = make<Fade>();
  for (const char* name : {"a", "b"}) {
    Container* page = addPage(name);
    page->setStyle("showEffect"_n, fade);
    page->setStyle("hideEffect"_n, fade);
  }
  Application::instance().add(stack);
  frame();
  stack->setSelectedIndex(1);
  frame();
  EXPECT_EQ(shown(), "b");
  EXPECT_LT(stack->getChildAt(1)->alpha(), 1);
  clock.advance(1000);
  EXPECT_EQ(stack->getChildAt(1)->alpha(), 1);
}

TEST_F(ViewStackTest, TheSelectedPageStaysWhenOthersComeAndGo) {
  Application::instance().add(stack);
  Container* a = addPage("a");
  frame();
  QList<int> indices;
  // The first value, 0, is reported when watching begins. Putting "b" in front makes it 1;
  // removing "a" leaves it 1, now for "c", and reports nothing. Clearing the stack gives 0 and -1,
  // and the new page 0 again.
  auto watching = watch(stack, "selectedIndex", [&](const Value& index) { indices += index.toInt(); });
  addPage("b", 0);
  addPage("c");
  frame();
  EXPECT_EQ(shown(), "a");
  // Keeps the page alive once the stack has let go of it, since it is looked at afterwards.
  const Ref<Container> kept = a;
  stack->removeChild(a);
  EXPECT_TRUE(a->visible()) << "another container gets it as it was";
  frame();
  EXPECT_EQ(shown(), "c") << "the one that took its place";
  stack->removeAllChildren();
  frame();
  addPage("d");
  frame();
  EXPECT_EQ(shown(), "d");
  EXPECT_EQ(indices, QList<int>({0, 1, 0, -1, 0}));
}

}  // namespace
}  // namespace sarvik
