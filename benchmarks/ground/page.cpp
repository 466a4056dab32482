/*
 * Measures a page of small value boxes and dials: building it, changing all values and changing
 * just one. Setting a value only stores it and marks the component; the text or the needle follows
 * when the passes run, and painting comes after that. For this reason each timed change is paired
 * with a frame. The same measurement on a page with four times the boxes and pixels shows how the
 * costs grow.
 */
#include <QImage>

#include "ground.h"
#include "measure.h"
#include "toolkit/painting/painting.h"
#include "toolkit/passes.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

namespace {

// With a pixel between them they just fill a screen.
constexpr QSize boxSize(54, 13);
constexpr QSize dialSize(47, 44);

// A frame with a name and a value.
class ValueBox : public Component {
 public:
  explicit ValueBox(int number) {
    // The formats are static, so they are set up once and not for each of the thousands of boxes.
    static const TextFormat small{.size = 9, .color = 0x555555}, large{.size = 10};
    name_ = addChrome(make<TextField>(QStringLiteral("P%1").arg(number), small));
    value_ = addChrome(make<TextField>(QString(), large));
    value_->setX(28);
    for (TextField* text : {name_, value_}) {
      text->setY(-1);
      text->setAutoSize(QStringLiteral("left"));
    }
  }
  void setValue(double value) {
    shown_ = value;
    invalidateProperties();
  }

 protected:
  // Runs in the passes, so several values set before a frame lead to a single change of text.
  void commitProperties() override { value_->setText(QString::number(shown_, 'f', 1)); }
  void updateDisplay(QSizeF size) override {
    drawing().clear();
    drawing().lineStyle(1, 0xB7BABC);
    drawing().beginFill(0xF4F4F4);
    // One less than the size leaves room for the line: a box of 54 by 13 gets a rectangle of 53 by
    // 12.
    drawing().rect(0, 0, size.width() - 1, size.height() - 1);
    drawing().endFill();
  }

 private:
  TextField* name_;
  TextField* value_;
  double shown_ = 0;
};

// A disc with 11 ticks and a needle.
class Dial : public Component {
 public:
  Dial() : needle_(addChrome(make<Shape>())) {}
  void setValue(double value) {
    shown_ = value;
    invalidateProperties();
  }

 protected:
  // Values from 0 to 100 turn the needle from -120 to 120 degrees, and 50 points straight up.
  void commitProperties() override { needle_->setRotation(-120 + 2.4 * shown_); }
  void updateDisplay(QSizeF size) override {
    const double radius = std::min(size.width(), size.height()) / 2 - 1;
    const QPointF center(size.width() / 2, size.height() / 2);
    drawing().clear();
    drawing().lineStyle(1, 0x999999);
    drawing().beginFill(0x222222);
    drawing().circle(center.x(), center.y(), radius);
    drawing().endFill();
    drawing().lineStyle(1.5, 0xFFFFFF);
    for (int tick = 0; tick < 11; ++tick) {
      // The ticks cover the same 240 degrees as the needle. Angles here start at the right and y
      // grows downwards, so tick 0 is at -210, tick 5 at -90, which is the top, and tick 10 at 30.
      const double angle = (-210 + 24 * tick) * M_PI / 180;
      const QPointF direction(std::cos(angle), std::sin(angle));
      const QPointF inner = center + direction * radius * 0.8, outer = center + direction * radius * 0.95;
      drawing().moveTo(inner.x(), inner.y());
      drawing().lineTo(outer.x(), outer.y());
    }
    // The needle is drawn around its own origin, which is put at the centre so that it rotates
    // about the middle of the disc.
    needle_->setX(center.x());
    needle_->setY(center.y());
    needle_->drawing().clear();
    needle_->drawing().beginFill(0xAA0000);
    needle_->drawing().polyline({{-2, 4}, {0, -radius * 0.75}, {2, 4}});
    needle_->drawing().endFill();
  }

 private:
  Shape* needle_;
  double shown_ = 0;
};

// On a surface that grows with the page, so that each box costs the same.
class Page {
 public:
  // The list gets its length here but holds null pointers until make places the boxes, so no value
  // may be set before that.
  Page(int boxes, QSize size) : surface_(size, QImage::Format_RGB32), size_(size), boxes_(size_t(boxes)) {}
  ~Page() {
    if (page_) layer().removeChild(page_);
  }

  void make() {
    Stage::instance().setActualSize(size_.width(), size_.height());
    page_ = sarvik::make<Container>();
    page_->setWidth(size_.width());
    page_->setHeight(size_.height());
    place(boxes_, boxSize, 0, [](int i) { return sarvik::make<ValueBox>(i); });
    dials_.resize(boxes_.size() / 10);
    // 2,000 boxes in 34 columns take 59 rows of 14 pixels and end at 826. The dials start at 1080
    // * 78 / 100 = 842 and their five rows end at 1067, so nothing overlaps.
    place(dials_, dialSize, size_.height() * 78 / 100, [](int) { return sarvik::make<Dial>(); });
    change(0);
    layer().addChild(page_);
    frame();
  }
  void change(int round) {
    // Neighbouring rounds give a box different values: box 1 shows 3.7 in round 0 and 5.0 in round
    // 1. The remainders keep boxes below 100 and dials at 99 or less.
    for (size_t i = 0; i < boxes_.size(); ++i)
      boxes_[i]->setValue(double((i * 37 + size_t(round) * 13) % 1000) / 10);
    for (size_t i = 0; i < dials_.size(); ++i)
      dials_[i]->setValue(double((i * 7 + size_t(round) * 11) % 100));
  }
  void changeOne(int round) { boxes_.front()->setValue(round % 1000 / 10.0); }
  void frame() {
    Passes::instance().run();
    Painting::instance().paint(surface_);
  }

 private:
  template <class T, class Make>
  void place(std::vector<T*>& list, QSize size, int top, Make make) {
    const int columns = size_.width() / (size.width() + 1);
    for (int i = 0; i < int(list.size()); ++i) {
      auto component = make(i);
      component->setWidth(size.width());
      component->setHeight(size.height());
      component->move(i % columns * (size.width() + 1), top + i / columns * (size.height() + 1));
      // The list keeps a plain pointer, while the page holds the component as its child.
      list[size_t(i)] = component;
      page_->add(component);
    }
  }

  QImage surface_;
  QSize size_;
  Ref<Container> page_;
  std::vector<ValueBox*> boxes_;
  std::vector<Dial*> dials_;
};

struct Costs {
  double make, change, changeOne;
};

Costs measurePage(int boxes, QSize size) {
  Costs costs{1e9, 1e9, 1e9};
  for (int run = 0; run < 5; ++run) {
    Page page(boxes, size);
    costs.make = std::min(costs.make, measure::best(1, [&] { page.make(); }));
    // The counter goes on from the full changes into the single ones, so the first box gets a new
    // value in each timed round.
    int round = 0;
    costs.change = std::min(costs.change, measure::best(
                                              10,
                                              [&] {
                                                page.change(++round);
                                                page.frame();
                                              },
                                              measure::processorTime));
    costs.changeOne = std::min(costs.changeOne, measure::best(100, [&] {
                                 page.changeOne(++round);
                                 page.frame();
                               }));
  }
  return costs;
}

}  // namespace

void measurePage() {
  const Costs page = measurePage(2000, {1920, 1080});
  measure::print("page of 2,000 boxes and 200 dials: made, laid out, painted", page.make, "ms", "100");
  measure::print("its values and needles changed, laid out, painted (processor)", page.change, "ms", "12");
  // The other costs are in milliseconds; a single change is small enough to be shown in
  // microseconds.
  measure::print("one of its values changed, laid out, painted", page.changeOne * 1000, "us");
  // Read before the larger page is made, whose surface and components would raise the peak.
  measure::print("peak memory of the program", measure::peakMemory(), "MB", "80");
  const Costs large = measurePage(8000, {3840, 2160});
  // With four times the boxes, dials and pixels, a ratio of 4 means that the cost grows in step
  // with the page.
  measure::print("8,000 boxes: made, laid out, painted", large.make / page.make, "x", "4.5");
  measure::print("8,000 boxes: changed, laid out, painted", large.change / page.change, "x", "4.5");
}

}  // namespace sarvik
