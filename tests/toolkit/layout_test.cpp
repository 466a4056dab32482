/*
 * Lays out small trees of components in a real Application and compares the resulting positions
 * and sizes with figures worked out by hand. Sizes written as text become children, one run of the
 * frames settles the layout, and the outcome is read back as text or numbers. The Application is
 * shared, so each test closes it at its end. The later tests change a width or a caption and run
 * the frames again to see the layout follow.
 */
#include <gtest/gtest.h>

#include "toolkit/application.h"
#include "toolkit/controls/containers/form.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/layout/flow_layout.h"
#include "toolkit/layout/tile_layout.h"

namespace sarvik {
namespace {

// "10x20 30x5%": sizes of children, or percentages.
void addChildren(Container& container, const QString& sizes) {
  for (const QString& size : sizes.split(' ')) {
    Component* child = container.add(make<Component>());
    const QStringList sides = size.split('x');
    // chopped() takes the bool as a count and so cuts one character, the '%', or none: "50%x100%"
    // sets percentWidth to "50" and percentHeight to "100".
    child->set(sides[0].endsWith('%') ? "percentWidth"_n : "width"_n,
               sides[0].chopped(sides[0].endsWith('%')));
    child->set(sides[1].endsWith('%') ? "percentHeight"_n : "height"_n,
               sides[1].chopped(sides[1].endsWith('%')));
  }
}

// Whole numbers are written without a point and 10.5 as "10.5", so the expected places can be
// compared as plain text.
QString places(const Container& container) {
  QStringList places;
  for (const Node* child : container.getChildren())
    places += QStringLiteral("%1,%2 %3x%4")
                  .arg(child->x())
                  .arg(child->y())
                  .arg(child->width())
                  .arg(child->height());
  return places.join(" | ");
}

struct Case {
  const char* what;
  enum { Rows, Columns, Flow } layout;
  const char* children;
  double width, height;  // of the container; NaN: measured
  std::vector<std::pair<const char*, Value>> styles;
  QSizeF size;
  const char* places;
};

TEST(Layouts, PlaceTheirChildren) {
  // The gaps are 8 across and 6 down. Tiles share one cell size, that of the widest and the
  // tallest child: in the first case 30x15, so two cells take 30 + 8 + 30 = 68 of the 80 and a
  // third would need 106. The second row starts at 15 + 6 = 21 and the height is 36. Five cells
  // without a given size make three columns. Positions are rounded down: a child 10 wide, centred
  // in the cell of 21 that starts at 29, would stand at 34.5 and is put at 34.
  const Case cases[] = {
      {"as many cells a row as fit",
       Case::Rows,
       "20x10 30x10 10x15 10x10",
       80,
       unset,
       {},
       {80, 36},
       "0,0 20x10 | 38,0 30x10 | 0,21 10x15 | 38,21 10x10"},
      {"a square of cells without a given size",
       Case::Rows,
       "10x10 10x10 10x10 10x10 10x10",
       unset,
       unset,
       {},
       {46, 26},
       "0,0 10x10 | 18,0 10x10 | 36,0 10x10 | 0,16 10x10 | 18,16 10x10"},
      {"columns",
       Case::Columns,
       "20x10 30x10 10x15",
       unset,
       36,
       {},
       {68, 36},
       "0,0 20x10 | 0,21 30x10 | 38,0 10x15"},
      {"the first cell of a row stands even where it does not fit",
       Case::Rows,
       "50x10 50x10",
       30,
       unset,
       {},
       {30, 26},
       "0,0 50x10 | 0,16 50x10"},
      {"children in their cells",
       Case::Rows,
       "21x11 10x10 50%x100%",
       82,
       unset,
       {{"horizontalAlign", "center"}, {"verticalAlign", "bottom"}},
       {82, 11},
       "0,0 21x11 | 34,1 10x10 | 63,0 10.5x11"},
      {"the block in a container with paddings",
       Case::Rows,
       "10x10 10x10",
       61,
       41,
       {{"tileHorizAlign", "center"}, {"tileVertAlign", "bottom"}, {"paddingLeft", 2}, {"paddingTop", 3}},
       {61, 41},
       "17,31 10x10 | 35,31 10x10"},
      {"rows like words",
       Case::Flow,
       "30x10 30x20 30x10",
       70,
       unset,
       {{"verticalAlign", "middle"}},
       {70, 36},
       "0,5 30x10 | 38,0 30x20 | 0,26 30x10"},
      {"rows at the right",
       Case::Flow,
       "30x10 50%x20",
       70,
       unset,
       {{"horizontalAlign", "right"}},
       {70, 36},
       "40,0 30x10 | 35,16 35x20"},
      {"one row without a given width",
       Case::Flow,
       "30x10 30x20",
       unset,
       unset,
       {},
       {68, 20},
       "0,0 30x10 | 38,0 30x20"},
  };
  ManualClock clock;
  for (const Case& expected : cases) {
    SCOPED_TRACE(expected.what);
    auto container = make<Container>();
    if (expected.layout == Case::Flow)
      container->setLayout(std::make_unique<FlowLayout>());
    else
      container->setLayout(std::make_unique<TileLayout>(expected.layout == Case::Rows));
    // The cells of 50 overflow their container of 30, whose expected height of 10 + 6 + 10 = 26
    // leaves no room for a scroll bar.
    container->setHorizontalScrollPolicy("off");
    container->setStyle("horizontalGap", 8);
    container->setStyle("verticalGap", 6);
    for (const auto& [name, value] : expected.styles) container->setStyle(name, value);
    container->setWidth(expected.width);
    container->setHeight(expected.height);
    addChildren(*container, expected.children);
    Application::instance().add(container);
    Frames::instance().run();
    EXPECT_EQ(QSizeF(container->width(), container->height()), expected.size);
    EXPECT_EQ(places(*container), expected.places);
  }
  Application::close();
}

TEST(Layouts, TheHeightOfAFlowFollowsTheWidthThatItIsGiven) {
  ManualClock clock;
  auto column = make<Container>(), flow = make<Container>();
  column->setLayout(std::make_unique<BoxLayout>(true));
  column->setWidth(50);
  flow->setLayout(std::make_unique<FlowLayout>());
  // At 50 wide the two children of 30 need two rows, 20 high; at 100 they fit into one, 10 high.
  // The height can be measured only after the column has given the width.
  flow->setPercentWidth(100);
  addChildren(*flow, "30x10 30x10");
  column->add(flow);
  Application::instance().add(column);
  Frames::instance().run();
  EXPECT_EQ(flow->height(), 20);
  column->setWidth(100);
  Frames::instance().run();
  EXPECT_EQ(flow->height(), 10);
  Application::close();
}

TEST(Layouts, ATextStandsOnItsBaselineFromTheFirstFrame) {
  const ManualClock clock;
  auto* field = Application::instance().add(make<Container>())->add(make<TextInput>());
  field->setHeight(100);
  // The style fixes where the text line stands in the parent, so the field moves up by its own
  // baseline: with a baseline of 55 it would be at y 15. One run of the frames has to be enough
  // for that.
  field->setStyle("baseline"_n, 70);
  Frames::instance().run();
  EXPECT_GT(field->baselinePosition(), 50);  // its text is in the middle
  EXPECT_EQ(field->y(), 70 - field->baselinePosition());
  Application::close();
}

TEST(Layouts, TheFieldsOfAFormStandInOneColumn) {
  ManualClock clock;
  Form* form = Application::instance().add(make<Form>());
  form->setWidth(300);
  std::vector<Component*> fields;
  for (const char* caption : {"User", "Root address"}) {
    FormItem* item = form->add(make<FormItem>());
    item->setPercentWidth(100);
    item->setLabel(caption);
    fields.push_back(item->add(make<TextInput>()));
    fields.back()->setPercentWidth(100);
  }
  // Settles the layout and returns the shared left edge of the fields, after checking that they
  // begin together and that the first ends at the form's right edge, 300.
  auto column = [&] {
    Frames::instance().run();
    EXPECT_EQ(fields[0]->localToGlobal({}).x(), fields[1]->localToGlobal({}).x());
    EXPECT_EQ(fields[0]->localToGlobal({fields[0]->width(), 0}).x(), 300);
    return fields[0]->localToGlobal({}).x();
  };
  const double natural = column();
  static_cast<FormItem*>(form->getChildAt(0))->setLabel("A caption that is longer than the other");
  EXPECT_GT(column(), natural);
  // A given caption width replaces the measured one; the fields then start 12 after it, at 150 +
  // 12 = 162.
  form->setCaptionWidth(150);
  EXPECT_EQ(column(), 162);
  Application::close();
}

}  // namespace
}  // namespace sarvik
