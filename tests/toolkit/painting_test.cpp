#include "toolkit/painting/painting.h"

#include <gtest/gtest.h>

#include <random>

#include "toolkit/container.h"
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
  PaintingTest() : surface(windowSize, QImage::Format_RGB32) {
    Stage::instance().setActualSize(windowSize.width(), windowSize.height());
    page = static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application)).add(make<Container>());
    page->setWidth(windowSize.width());
    page->setHeight(windowSize.height());
    Passes::instance().run();
    Painting::instance().paint(surface, 1, true);
  }
  ~PaintingTest() override { page->parent()->call("removeChild"_n, {page}); }

  QRegion paint() {
    Passes::instance().run();
    return Painting::instance().paint(surface);
  }
  QImage paintWhole() {
    QImage fresh(windowSize, QImage::Format_RGB32);
    Stage::instance().damageTree();  // no kept picture helps
    Painting::instance().paint(fresh, 1, true);
    return fresh;
  }

  QImage surface;
  Container* page;
};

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
  EXPECT_EQ(paint(), QRegion(10, 20, 30, 10));
  EXPECT_EQ(surface.pixelColor(15, 25), QColor(0, 0, 255));
  EXPECT_EQ(surface.pixelColor(35, 25), QColor(Qt::white));

  box->setX(200);
  EXPECT_EQ(paint(), QRegion(10, 20, 20, 10) + QRegion(200, 20, 20, 10));
  page->removeChild(box);
  EXPECT_EQ(paint(), QRegion(200, 20, 20, 10));
}

// Anything that may stand on a page, changed at random.
class RandomPage {
 public:
  explicit RandomPage(Container* page) : containers_{page} {}

  void change() {
    Node* node = nodes_.empty() ? nullptr : nodes_[size_t(number(0, int(nodes_.size()) - 1))].get();
    switch (node ? number(0, 16) : 0) {
      case 0:
      case 1:
        return add();
      case 2:
        return static_cast<Container*>(node->parent())->setChildIndex(node, number(0, 5));
      case 3:
        return move(node);
      case 4:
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
        return node->setMask(number(0, 1) ? nodes_[size_t(number(0, int(nodes_.size()) - 1))].get()
                                          : nullptr);
      case 12:
        return node->setCacheAsBitmap(number(0, 1));
      default:
        if (dynamic_cast<Shape*>(node)) draw(node->drawing());
    }
  }

 private:
  int number(int from, int to) { return std::uniform_int_distribution(from, to)(random_); }
  uint32_t color() { return uint32_t(number(0, 0xFFFFFF)); }

  void add() {
    Container* parent = containers_[size_t(number(0, int(containers_.size()) - 1))];
    Ref<Node> node;
    switch (number(0, 4)) {
      case 0: {
        auto container = make<Container>();
        container->setWidth(number(20, 200));
        container->setHeight(number(20, 200));
        container->setClipContent(number(0, 1));
        container->drawing().fillRect({0, 0, 100, 100}, color(), 0.5);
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
  void move(Node* node) {
    node->setX(number(-30, 350));
    node->setY(number(-30, 250));
  }
  void draw(Drawing& drawing) {
    drawing.clear();
    if (number(0, 1)) drawing.lineStyle(number(0, 6) / 2.0, color(), number(1, 2) / 2.0);
    drawing.beginFill(color(), number(1, 2) / 2.0);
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
          drawing.roundRect({x, y, size, size}, 5);
          break;
        default:
          drawing.polyline({{x, y}, {x + size, y + 3}, {y, x + size}});
      }
    }
    drawing.endFill();
  }

  std::mt19937 random_{7};
  std::vector<Container*> containers_;
  std::vector<Ref<Node>> nodes_;
};

TEST_F(PaintingTest, GivesTheSamePixelsInPiecesAndAsAWhole) {
  RandomPage random(page);
  for (int round = 0; round < 300; ++round) {
    for (int i = 0; i <= round % 3; ++i) random.change();
    paint();
    if (round % 5 != 4) continue;
    const QImage whole = paintWhole();
    ASSERT_EQ(surface, whole) << "after round " << round;
  }
}

}  // namespace
}  // namespace sarvik
