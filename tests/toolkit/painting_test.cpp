/*
 * Checks partial repainting against painting everything anew. The fixture puts a page on the
 * shared stage and paints it once in full; after that paint() brings the kept surface up to date
 * and returns the region it touched. Tests compare that region, single pixels or the entire
 * picture with what is expected. The largest one changes a page at random from fixed seeds and
 * demands the same pixels from both ways of painting.
 */
#include "toolkit/painting/painting.h"

#include <gtest/gtest.h>

#include <random>

#include "toolkit/container.h"
#include "toolkit/controls/scrolling/scroll_strip.h"
#include "toolkit/filters/blur_filter.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_field.h"

namespace sarvik {
namespace {

constexpr QSize windowSize(400, 300);

// A page on the stage, painted like a window.
class PaintingTest : public testing::Test {
 protected:
  // The stage must have its size before the page is laid out, and the full paint at the end leaves
  // no damage behind, so the first paint() of a test reports just what that test has done.
  PaintingTest() : surface(windowSize, QImage::Format_RGB32) {
    Stage::instance().setActualSize(windowSize.width(), windowSize.height());
    page = static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application)).add(make<Container>());
    page->setWidth(windowSize.width());
    page->setHeight(windowSize.height());
    Passes::instance().run();
    Painting::instance().paint(surface, 1, true);
  }
  // The stage outlives the test, and a page left on it would be painted in the next one.
  ~PaintingTest() override { page->parent()->call("removeChild"_n, {page}); }

  QRegion paint() {
    Passes::instance().run();
    return Painting::instance().paint(surface);
  }
  // Paints into a picture of its own and leaves the surface alone. Unlike paint() it runs no
  // passes, so where a layout may be pending paint() has to come first.
  QImage paintWhole() {
    QImage fresh(windowSize, QImage::Format_RGB32);
    Stage::instance().damageTree();  // no kept picture helps
    Painting::instance().paint(fresh, 1, true);
    return fresh;
  }

  QImage surface;
  Container* page;
};

// The rectangle is drawn at the shape's own origin and placed by x and y, so a move changes no
// drawing.
Ref<Shape> makeBox(double x, double y, double width, double height, uint32_t color) {
  auto box = make<Shape>();
  box->drawing().fillRect({0, 0, width, height}, color);
  box->setX(x);
  box->setY(y);
  return box;
}

TEST_F(PaintingTest, RepaintsWhatHasChangedAndNothingElse) {
  Ref<Shape> box = makeBox(10, 20, 30, 10, 0xFF0000);
  page->add(make<Container>())->add(makeBox(100, 100, 50, 50, 0x00FF00));
  page->add(box);
  paint();
  EXPECT_TRUE(paint().isEmpty());

  box->drawing().clear();
  box->drawing().fillRect({0, 0, 20, 10}, 0x0000FF);
  // The new drawing is 20 wide, but the old one was 30, and the strip it leaves has to be painted
  // white. The region is therefore that of the old extent.
  EXPECT_EQ(paint(), QRegion(10, 20, 30, 10));
  EXPECT_EQ(surface.pixelColor(15, 25), QColor(0, 0, 255));
  EXPECT_EQ(surface.pixelColor(35, 25), QColor(Qt::white));

  box->setX(200);
  // A move damages two places, the one left and the one taken. The green box in its own container
  // appears in none of these regions.
  EXPECT_EQ(paint(), QRegion(10, 20, 20, 10) + QRegion(200, 20, 20, 10));
  page->removeChild(box);
  EXPECT_EQ(paint(), QRegion(200, 20, 20, 10));
}

// Anything that may stand on a page, changed at random.
class RandomPage {
 public:
  // The page is the first container and is not among the nodes, so it takes in children but is not
  // itself changed.
  RandomPage(Container* page, unsigned seed) : random_(seed), containers_{page} {}

  void change() {
    Node* node = nodes_.empty() ? nullptr : nodes_[size_t(number(0, int(nodes_.size()) - 1))].get();
    // With no node yet the case is 0, which adds one. Of the 23 cases, two add, four change a view
    // and the last four redraw a shape; those numbers set how often each happens.
    switch (node ? number(0, 22) : 0) {
      case 0:
      case 1:
        return add();
      case 2:
        if (node->parent()) static_cast<Container*>(node->parent())->setChildIndex(node, number(0, 5));
        return;
      case 3:
        return move(node);
      case 4:
        // Steps of a quarter pixel, up to 10 either way, bring in edges that fall between pixels.
        return node->setX(node->x() + 0.25 * number(-40, 40));
      case 5:
        return node->setAlpha(number(0, 4) / 4.0);
      case 6:
        return node->setVisible(number(0, 2) > 0);
      case 7:
        return node->setRotation(number(0, 2) * number(0, 90));
      case 8:
        return node->setScaleX(number(1, 8) / 4.0);
      case 9:
        if (auto* text = dynamic_cast<TextField*>(node)) text->setText(QString::number(number(0, 9999)));
        return;
      case 10:
        if (number(0, 1)) return node->setFilters({});
        return node->setFilters({make<BlurFilter>(), make<DropShadowFilter>()});
      case 11:
        // Any node may become the mask, even the node itself or one that has been taken off the
        // page.
        return node->setMask(number(0, 1) ? nodes_[size_t(number(0, int(nodes_.size()) - 1))].get()
                                          : nullptr);
      case 12:
        return node->setCacheAsBitmap(number(0, 1));
      case 13:
        return takeOffOrPutBack(node);
      case 14:
        // Moves the mask rather than the node, so that what it covers has to be repainted although
        // it has not changed itself.
        if (Node* mask = node->mask()) move(mask);
        return;
      case 15:
      case 16:
      case 17:
      case 18:
        return changeView(*containers_[size_t(number(0, int(containers_.size()) - 1))]);
      default:
        if (dynamic_cast<Shape*>(node)) draw(node->drawing());
    }
  }

 private:
  // The same seed repeats a page only while the calls stay in the same order; an added call shifts
  // all later numbers. The standard leaves the distribution's results open, so another library may
  // give other pages.
  int number(int from, int to) { return std::uniform_int_distribution(from, to)(random_); }
  uint32_t color() { return uint32_t(number(0, 0xFFFFFF)); }

  void add() {
    Container* parent = containers_[size_t(number(0, int(containers_.size()) - 1))];
    Ref<Node> node;
    // One in five is a container and one in five a text; the rest are shapes.
    switch (number(0, 4)) {
      case 0: {
        auto container = make<Container>();
        container->setWidth(number(20, 200));
        container->setHeight(number(20, 200));
        container->setClipContent(number(0, 1));
        container->drawing().fillRect({0, 0, 100, 100}, color(), 0.5);
        // The list stops at twelve, the page included. Later containers still go on the page but
        // get no children.
        if (containers_.size() < 12) containers_.push_back(container);
        node = container;
        break;
      }
      case 1:
        node = make<TextField>(QStringLiteral("Text"), TextFormat{.size = double(number(8, 30))});
        break;
      default:
        node = make<Shape>();
        draw(node->drawing());
    }
    if (dynamic_cast<TextField*>(node.get()))
      static_cast<TextField*>(node.get())->setAutoSize(QStringLiteral("left"));
    nodes_.push_back(node);
    parent->addChild(node);
    move(node);
  }
  // Content is cut away altogether, changes there, and comes back.
  void changeView(Container& container) {
    if (&container == containers_.front()) return;
    switch (number(0, 3)) {
      case 0:
        // A third of the heights are 0, which hides the content altogether if it is clipped.
        return container.setHeight(number(0, 2) * number(20, 100));
      case 1:
        return container.setClipContent(number(0, 3) > 0);
      case 2:
        // 900 is far below the window of 300.
        return container.setY(number(0, 1) ? 900 : number(0, 50));
      default:
        container.setVerticalScrollPosition(number(0, 1) * number(0, 1000));
    }
  }
  // A node taken off lives on through nodes_. It comes back to the page itself and not to its
  // former parent.
  void takeOffOrPutBack(Node* node) {
    if (node->parent())
      static_cast<Container*>(node->parent())->removeChild(node);
    else
      containers_.front()->addChild(node);
  }
  void move(Node* node) {
    node->setX(number(-30, 350));
    node->setY(number(-30, 250));
  }
  // Shadow, line and fill are each left out at times, so figures occur with a line alone, a fill
  // alone, both or neither. Coordinates are quarters of a pixel, and lines are from 0 to 12 wide.
  void draw(Drawing& drawing) {
    drawing.clear();
    if (number(0, 3) == 0) drawing.shadow({0, 0, 90, 70}, number(0, 8));
    if (number(0, 2))
      drawing.lineStyle({.width = number(0, 6) * number(1, 4) / 2.0,
                         .color = color(),
                         .alpha = number(1, 2) / 2.0,
                         .scaleMode = number(0, 2) ? "normal" : "none",
                         .caps = number(0, 1) ? "square" : "round",
                         .joints = number(0, 1) ? "miter" : "round"});
    if (number(0, 2)) drawing.beginFill(color(), number(1, 2) / 2.0);
    for (int i = number(1, 3); i > 0; --i) {
      const double x = number(0, 40) / 4.0, y = number(0, 40) / 4.0, size = number(1, 200) / 4.0;
      switch (number(0, 3)) {
        case 0:
          drawing.rect(x, y, size, size / 2);
          break;
        case 1:
          drawing.circle(x, y, size);
          break;
        case 2:
          drawing.roundRect({x, y, 3 * size, 2 * size}, 5);
          break;
        default:
          drawing.polyline({{x, y}, {x + size, y + 3 * number(0, 9)}});
          if (number(0, 1)) drawing.lineTo(y, x + size);
      }
    }
    drawing.endFill();
  }

  std::mt19937 random_;
  // Plain pointers: the page belongs to the fixture, and the other containers are kept alive by
  // their entries in nodes_.
  std::vector<Container*> containers_;
  std::vector<Ref<Node>> nodes_;
};

TEST_F(PaintingTest, GivesTheSamePixelsInPiecesAndAsAWhole) {
  for (unsigned seed = 1; seed <= 8; ++seed) {
    RandomPage random(page, seed);
    for (int round = 0; round < 200; ++round) {
      // One to three changes come before each paint, and every fifth round is compared. The
      // surface is not painted afresh in between, so a mistake stays in it until then unless
      // something covers it.
      for (int i = 0; i <= round % 3; ++i) random.change();
      paint();
      if (round % 5 != 4) continue;
      // paint() has already run, so the surface is current. The message names the seed and round
      // needed to repeat a failure.
      ASSERT_EQ(surface, paintWhole()) << "seed " << seed << " after round " << round;
    }
    page->removeAllChildren();
  }
}

TEST_F(PaintingTest, ShowsWhatTheButtonsOfAStripHadCutOff) {
  ScrollStrip* strip = page->add(make<ScrollStrip>());
  strip->setWidth(300);
  Container* last = nullptr;
  // Together 330, too much for the strip of 300, so its buttons appear. Without the last one 280
  // fit, the buttons go, and x 270 in the second box must be painted again.
  for (const double width : {230, 50, 50}) {
    last = strip->add(make<Container>());
    last->setWidth(width);
    last->setHeight(30);
    last->drawing().fillRect({0, 0, width, 30}, 0xFF0000);
  }
  paint();
  strip->removeChild(last);
  paint();
  EXPECT_EQ(surface.pixelColor(270, 15), QColor(Qt::red));
}

TEST_F(PaintingTest, FollowsAMaskThatIsOffTheDisplay) {
  // The mask is on no page, so damage cannot reach the stage through its parents; moving the hole
  // has to repaint the masked box. Red shows where the hole is: first at 0 to 10, then at 50 to
  // 60.
  const auto mask = make<Container>();
  mask->setClipContent(false);
  Shape* hole = mask->add(makeBox(0, 0, 10, 10, 0));
  page->add(makeBox(0, 0, 100, 100, 0xFF0000))->setMask(mask);
  paint();
  hole->setX(50);
  paint();
  EXPECT_EQ(surface.pixelColor(5, 5), Qt::white);
  EXPECT_EQ(surface.pixelColor(55, 5), Qt::red);
}

TEST_F(PaintingTest, RepaintsOnlyAroundAChangeUnderAFilter) {
  page->add(makeBox(0, 0, 400, 300, 0x00FF00));
  Shape* box = page->add(makeBox(100, 100, 10, 10, 0xFF0000));
  page->setFilters({make<BlurFilter>()});
  paint();
  box->setX(120);
  // The move covers x 100 to 130 and y 100 to 110, and the blur may spread it by 10 on each side.
  // The green box fills the page, yet it must not be repainted as a whole.
  EXPECT_TRUE(QRect(90, 90, 50, 30).contains(paint().boundingRect()));
  EXPECT_EQ(surface, paintWhole());
}

// Boxes are put together from pieces; paths are not.
TEST_F(PaintingTest, ARoundedBoxLooksLikeItsPath) {
  // A large box, one hardly higher than its corners, and one that starts 5000 pixels left of the
  // window and ends within it, at x 99.
  for (const QRectF& rect : {QRectF(11, 11, 300, 200), QRectF(11, 11, 60, 16), QRectF(-5001, 11, 5100, 70)}) {
    QImage pictures[2];
    for (QImage& picture : pictures) {
      page->removeAllChildren();
      Drawing& drawing = page->add(make<Shape>())->drawing();
      drawing.lineStyle(2, 0x0000FF);
      drawing.beginFill(0xFF0000, 0.5);
      QPainterPath path;
      addRoundRect(path, rect, {8, 3, 0, 6});
      // True for the first picture alone, which is drawn as a box; the second draws the same
      // outline as a path.
      if (&picture == pictures)
        drawing.roundRect(rect, {8, 3, 0, 6});
      else
        drawing.path(path);
      picture = paintWhole();
    }
    // Green alone tells the parts apart: about 255 on the white ground, 127 in the half red fill
    // and 0 on the blue line. The 40 allows for edges that are smoothed differently.
    for (int y = 0; y < windowSize.height(); ++y)
      for (int x = 0; x < windowSize.width(); ++x)
        ASSERT_NEAR(qGreen(pictures[0].pixel(x, y)), qGreen(pictures[1].pixel(x, y)), 40) << x << ", " << y;
  }
}

}  // namespace
}  // namespace sarvik
