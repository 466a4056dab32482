/*
 * Checks how components live on the display: the order of their setup and passes, sizes and
 * layout, style lookup, and complete release. A test adds components to the single Application,
 * calls frame() to run the waiting passes by hand, and then compares widths, colours or the notes
 * that Recording writes. Expectations about sizes need a frame() before them. The fixture closes
 * the Application after each test.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "error_log.h"
#include "toolkit/application.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

// Notes the hooks and events that reach it.
class Recording : public Container {
 public:
  Recording(const QString& name, QStringList& notes) : notes_(notes) {
    setName(name);
    for (Name event :
         {"preinitialize"_n, "initialize"_n, "creationComplete"_n, "addedToStage"_n, "removedFromStage"_n})
      addEventListener(event, Listener(this, &Recording::heard));
    // The list is shared, so making another recording also wipes what earlier ones have noted;
    // make them all before the part to be checked.
    notes_.clear();
  }
  std::function<void()> whileCommitting;

 protected:
  void createChildren() override { note("createChildren"); }
  void commitProperties() override {
    note("commit");
    if (whileCommitting) whileCommitting();
  }
  void measure() override {
    Container::measure();
    note("measure");
  }
  void updateDisplay(QSizeF size) override {
    Container::updateDisplay(size);
    note("display");
  }

 private:
  void note(const QString& text) { notes_ += name() + " " + text; }
  void heard(Event& event) { note(event.type().text()); }
  QStringList& notes_;
};

class ComponentTest : public testing::Test {
 protected:
  // The body runs before clock and notes are destroyed, so recordings taken down by close() can
  // still write through their reference.
  ~ComponentTest() override { Application::close(); }
  void frame() { Frames::instance().run(); }

  ManualClock clock;
  QStringList notes;
};

TEST_F(ComponentTest, LifeRunsInOrder) {
  auto outer = make<Recording>("outer", notes), inner = make<Recording>("inner", notes);
  outer->add(inner);
  EXPECT_EQ(notes, QStringList()) << "nothing happens off the display";
  Application::instance().add(outer);
  frame();
  // Setup and commit go from parent to child, measuring from child to parent because a container
  // needs its children's sizes, display from parent to child again, and creationComplete comes
  // last with the child first.
  EXPECT_EQ(notes, QStringList({"outer preinitialize", "outer initialize", "outer createChildren",
                                "outer addedToStage", "inner preinitialize", "inner initialize",
                                "inner createChildren", "inner addedToStage", "outer commit", "inner commit",
                                "inner measure", "outer measure", "outer display", "inner display",
                                "inner creationComplete", "outer creationComplete"}));
  notes.clear();
  Application::instance().removeChild(outer);
  Application::instance().add(outer);
  frame();
  // Only the first four notes count here, as the frame may add passes after them.
  EXPECT_EQ(notes.mid(0, 4), QStringList({"outer removedFromStage", "inner removedFromStage",
                                          "outer addedToStage", "inner addedToStage"}));
  EXPECT_FALSE(notes.contains("outer createChildren"));
}

TEST_F(ComponentTest, AMarkSetInsideAPassWaitsForALaterRoundAndAnErrorStopsNobodyElse) {
  auto first = make<Recording>("first", notes), second = make<Recording>("second", notes);
  Application::instance().add(first);
  Application::instance().add(second);
  frame();
  int commits = 0;
  // The first component marks itself during its first commit and then throws. That mark waits
  // until the second has had its turn, and the counter prevents a third round.
  first->whileCommitting = [&] {
    if (++commits == 1) first->invalidateProperties();
    throw Error("broken");
  };
  QStringList errors;
  const ErrorLog log(errors);
  notes.clear();
  first->invalidateProperties();
  second->invalidateProperties();
  frame();
  EXPECT_EQ(notes, QStringList({"first commit", "second commit", "first commit"}));
  EXPECT_EQ(errors.value(0), "Container \"first\": broken");
  EXPECT_TRUE(Passes::instance().isIdle());
}

class Probe : public Component {
 public:
  Probe(double width, double height) : width_(width), height_(height) {}
  // Changing width_ alone would go unnoticed; the mark makes the next frame measure again.
  void grow(double width) {
    width_ = width;
    invalidateSize();
  }

 protected:
  void measure() override { setMeasured(width_, height_, width_ / 2, height_ / 2); }

 private:
  double width_, height_;
};

TEST_F(ComponentTest, ASizeTravelsThroughTheWholeTreeInOneFrame) {
  auto box = make<Probe>(10, 10);
  Container* outermost = Application::instance().add(make<Container>());
  Container* parent = outermost;
  // Six containers nest inside outermost, so the width of the box must climb seven levels within a
  // single frame().
  for (int i = 0; i < 6; ++i) parent = parent->add(make<Container>());
  parent->add(box);
  frame();
  EXPECT_EQ(outermost->width(), 10);
  box->grow(50);
  frame();
  EXPECT_EQ(outermost->width(), 50);
  EXPECT_EQ(box->width(), 50);
}

TEST_F(ComponentTest, BoxesShareWhatTheOthersLeave) {
  struct Case {
    std::vector<double> percentages;  // 0: 40 px wide
    double minimum;                   // of the first child
    std::vector<double> widths;       // in 200 px, with gaps of 10
  };
  // Gaps take 20 of the 200, leaving 180. In the first case the fixed child takes 40, and 50 and
  // 25 percent of the remaining 140 give 70 and 35. Percentages above 100 in sum are scaled down,
  // so three equal ones get 60 each. A minimum of 100 leaves 80 for the other two, 40 each.
  for (const Case& one : {Case{{50, 0, 25}, unset, {70, 40, 35}}, Case{{100, 100, 100}, unset, {60, 60, 60}},
                          Case{{100, 100, 100}, 100, {100, 40, 40}}, Case{{0, 0, 0}, unset, {40, 40, 40}}}) {
    auto row = make<Container>();
    row->setLayout(std::make_unique<BoxLayout>(false));
    row->setStyle("horizontalGap"_n, 10);
    row->setWidth(200);
    std::vector<double> widths;
    for (double percent : one.percentages) {
      Probe* box = row->add(make<Probe>(40, 20));
      box->setMinWidth(0);
      if (percent > 0) box->setPercentWidth(percent);
    }
    static_cast<Probe*>(row->getChildAt(0))->setMinWidth(std::isnan(one.minimum) ? 0 : one.minimum);
    Application::instance().add(row);
    frame();
    for (Node* child : row->getChildren()) widths.push_back(child->width());
    EXPECT_EQ(widths, one.widths);
    Application::instance().removeAllChildren();
  }
}

TEST_F(ComponentTest, ConstraintsPlaceAndStretch) {
  auto canvas = make<Container>();
  canvas->setWidth(200);
  canvas->setHeight(100);
  auto child = [&](std::initializer_list<std::pair<Name, Value>> styles) {
    Probe* box = canvas->add(make<Probe>(40, 20));
    for (const auto& [name, value] : styles) box->setStyle(name, value);
    return box;
  };
  // Two fixed sides give the width, 200 - 10 - 20 = 170, and the bottom edge gives y, 100 - 20 =
  // 80. The text "20" counts as a number.
  Probe* stretched = child({{"left"_n, 10}, {"right"_n, "20"}, {"bottom"_n, 0}});
  // The styles are offsets from the middle: (200 - 40) / 2 + 5 = 85 and (100 - 20) / 2 = 40.
  Probe* centered = child({{"horizontalCenter"_n, 5}, {"verticalCenter"_n, 0}});
  Probe* relative = child({});
  relative->setPercentWidth(50);
  relative->setX(7);
  Application::instance().add(canvas);
  frame();
  EXPECT_EQ(QRectF(stretched->x(), stretched->y(), stretched->width(), stretched->height()),
            QRectF(10, 80, 170, 20));
  EXPECT_EQ(QPointF(centered->x(), centered->y()), QPointF(85, 40));
  EXPECT_EQ(QPointF(relative->x(), relative->width()), QPointF(7, 100));
}

TEST_F(ComponentTest, StylesComeFromTheStrongestLayer) {
  auto parent = make<Container>();
  Probe* child = parent->add(make<Probe>(1, 1));
  Application::instance().add(parent);
  StyleSheet& sheet = StyleSheet::instance();
  const uint32_t standard = child->color("color"_n);
  EXPECT_EQ(standard, sheet.global().getStyle("color"_n).toUInt());
  // From here each step adds a stronger layer and leaves the weaker ones in place, so a check
  // passes only if the new layer wins.
  parent->setStyle("color"_n, 1);
  EXPECT_EQ(child->color("color"_n), 1u) << "inherited";
  sheet.declaration("Component").setStyle("color"_n, 2);
  EXPECT_EQ(child->color("color"_n), 2u) << "of its type";
  sheet.declaration(".alarm").setStyle("color"_n, "#000003");
  child->setStyleName("alarm");
  EXPECT_EQ(child->color("color"_n), 3u) << "by name";
  child->setDefaultStyle("color"_n, 4);
  EXPECT_EQ(child->color("color"_n), 4u) << "given by its class";
  auto documentStyles = make<StyleDeclaration>();
  documentStyles->setStyle("color"_n, 5);
  child->setDocumentStyles(documentStyles);
  EXPECT_EQ(child->color("color"_n), 5u) << "of its document";
  child->setStyle("color"_n, 6);
  EXPECT_EQ(child->color("color"_n), 6u) << "its own";
  // A null is stored as the component's own value, unlike clearStyle(), which removes the entry
  // and lets the document's 5 through again.
  child->setStyle("color"_n, nullptr);
  EXPECT_TRUE(child->getStyle("color"_n).isNull()) << "none hides the lower layers";
  child->clearStyle("color"_n);
  EXPECT_EQ(child->color("color"_n), 5u);
  // The style sheet is a singleton, so a rule for Component left here could colour components in
  // later tests.
  sheet.declaration("Component").clearStyle("color"_n);
}

TEST_F(ComponentTest, NothingStaysWhenEverythingIsTakenDown) {
  Application::instance();
  // What the application and its first frame create must exist before counting, or it would be
  // taken for a leak.
  frame();
  const size_t before = Object::liveCount();
  for (int i = 0; i < 10; ++i) {
    auto box = Application::instance().add(make<Container>());
    box->setStyle("color"_n, i);
    // The child's listener points back to its parent, a circle that must not keep the two alive.
    box->add(make<Probe>(1, 1))->addEventListener("resize"_n, Listener(box, &Component::invalidateDisplay));
    if (i % 2) frame();
  }
  Application::instance().removeAllChildren();
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

}  // namespace
}  // namespace sarvik
