/*
 * Measures what shadows, round corners, pixel density and a filter add to the painting of about
 * 2,000 framed labels. A set of looks describes a page, which is built on the application layer
 * and painted into an image of its own. First pictures are timed on fresh pages, while changes are
 * timed repeatedly on one standing page. Most results are printed as a plain cost followed by the
 * ratio of the decorated one.
 */
#include "ground.h"
#include "measure.h"
#include "toolkit/controls/containers/panel.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/painting/painting.h"
#include "toolkit/passes.h"

namespace sarvik {

namespace {

// The defaults describe the plain page, so a caller names only what differs from it.
struct Looks {
  int panels = 200;
  double density = 1;
  bool shadows = false;
  double cornerRadius = 0;
  bool filter = false;
};

// 2,000 labels, each in a frame of its own, in panels on a canvas that is scaled to fit the screen.
class PanelPage {
 public:
  explicit PanelPage(const Looks& looks)
      : looks_(looks), surface_(screen * looks.density, QImage::Format_RGB32) {
    surface_.fill(Qt::white);
  }
  // Clears the layer for the next page. The canvas exists only after make, which both users of
  // this class call first.
  ~PanelPage() { layer().removeChild(canvas_); }

  void make() {
    constexpr double scale = 0.83;
    Stage::instance().setActualSize(screen.width(), screen.height());
    canvas_ = sarvik::make<Container>();
    canvas_->setScaleX(scale);
    canvas_->setScaleY(scale);
    place(*canvas_, {QPointF(), screen});
    if (looks_.filter) canvas_->setFilters({sarvik::make<DropShadowFilter>()});
    // 200 panels stand in 20 columns and 10 rows, 12 panels in 4 columns and 3 rows. The count
    // must not be below the number of columns, or the rows come out as zero.
    const int columns = looks_.panels > 12 ? 20 : 4;
    // Dividing by the scale makes the cells larger, so that they fill the screen once the canvas
    // is scaled: 1920 / 0.83 / 20 is about 115.7 units, shown as 96 pixels.
    const QSizeF cell(screen.width() / scale / columns, screen.height() / scale / (looks_.panels / columns));
    for (int i = 0; i < looks_.panels; ++i)
      addPanel({QPointF(i % columns * cell.width(), i / columns * cell.height()), cell - QSizeF(8, 8)});
    changeAll();
    layer().addChild(canvas_);
    frame();
  }
  void changeAll() {
    for (Label* label : labels_) change(*label);
  }
  void changeOneAPanel() {
    // Labels are stored panel by panel, so a step of one panel's share meets the first label of
    // each. With 12 panels that is 1992 / 12 = 166.
    for (size_t i = 0; i < labels_.size(); i += labels_.size() / size_t(looks_.panels)) change(*labels_[i]);
  }
  void changeOne() { change(*labels_[labels_.size() / 2]); }
  void frame() {
    Passes::instance().run();
    Painting::instance().paint(surface_, looks_.density);
  }

 private:
  static constexpr QSize screen{1920, 1080};
  static void place(Component& component, const QRectF& rect) {
    component.move(rect.x(), rect.y());
    component.setWidth(rect.width());
    component.setHeight(rect.height());
  }

  // The counter runs across all labels, so a label gets a different text at each round and its
  // change is real. The first texts are 3.7 and 7.4, and the 27th wraps round to 0.2.
  void change(Label& label) { label.setText(QString::number(++changes_ * 37 % 997 / 10.0, 'f', 1)); }
  void addPanel(const QRectF& rect) {
    auto* panel = canvas_->add(sarvik::make<Panel>());
    panel->setArrangement(QStringLiteral("absolute"));
    panel->setStyle("headerHeight"_n, 0);
    panel->setStyle("dropShadowEnabled"_n, looks_.shadows);
    panel->setStyle("cornerRadius"_n, looks_.cornerRadius);
    place(*panel, rect);
    const int columns = int(rect.width() / 52);
    // The division drops the remainder: 12 panels hold 166 labels each, 1,992 in all.
    for (int i = 0; i < 2000 / looks_.panels; ++i) {
      auto* frame = panel->add(sarvik::make<Container>());
      frame->setStyle("borderStyle"_n, "solid");
      frame->setStyle("backgroundColor"_n, 0xF4F4F4);
      frame->setStyle("cornerRadius"_n, looks_.cornerRadius);
      place(*frame, QRectF(2 + i % columns * 51, 2 + i / columns * 23, 49, 21));
      // These are plain pointers to labels that the canvas tree owns, usable as long as the canvas
      // stands.
      labels_.push_back(frame->add(sarvik::make<Label>()));
      place(*labels_.back(), {0, 0, 46, 18});
    }
  }

  Looks looks_;
  QImage surface_;
  Ref<Container> canvas_;
  std::vector<Label*> labels_;
  int changes_ = 0;
};

double firstPicture(const Looks& looks) {
  double best = 1e9;
  // A page has only one first picture, so each run needs a new one. Its construction and removal
  // lie outside the timed part.
  for (int run = 0; run < 7; ++run) {
    PanelPage page(looks);
    best = std::min(best, measure::best(
                              1, [&] { page.make(); }, measure::processorTime));
  }
  return best;
}

// The first picture is made before timing starts, so only the given change and the frame after it
// are measured.
double costOf(const Looks& looks, void (PanelPage::*change)()) {
  PanelPage page(looks);
  page.make();
  const auto work = [&] {
    (page.*change)();
    page.frame();
  };
  return measure::best(30, work, measure::processorTime);
}

void printAgainst(const char* name, double plain, const char* look, double cost) {
  measure::print(name, plain, "ms");
  // Cost is given relative to the plain page: 15 ms against 10 ms prints 1.5.
  measure::print(look, cost / plain, "x", "2");
}

}  // namespace

void measureLooks() {
  printAgainst("2,000 framed labels in 200 panels, scaled: first picture", firstPicture({}), "  with shadows",
               firstPicture({.shadows = true}));
  printAgainst("in 12 panels: one label of each changed", costOf({.panels = 12}, &PanelPage::changeOneAPanel),
               "  with shadows", costOf({.panels = 12, .shadows = true}, &PanelPage::changeOneAPanel));
  printAgainst("at density 2: all labels changed", costOf({.density = 2}, &PanelPage::changeAll),
               "  with round corners", costOf({.density = 2, .cornerRadius = 5}, &PanelPage::changeAll));
  measure::print("under a filter on the canvas: one label changed",
                 costOf({.filter = true}, &PanelPage::changeOne), "ms", "2");
}

}  // namespace sarvik
