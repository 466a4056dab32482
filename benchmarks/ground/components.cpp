/*
 * Measures the making of controls in two ways: single components added to a canvas that is already
 * on the layer, and a full page of framed boxes that also goes through the passes. Each run takes
 * its page off the layer again, so the next one starts without it.
 */
#include "ground.h"
#include "measure.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/passes.h"

namespace sarvik {

namespace {

template <class T>
double timeToAdd() {
  // The cost per call comes in nanoseconds, and dividing by 1,000 gives the microseconds that are
  // printed.
  constexpr int nanoseconds = 1000, count = 2000;
  return measure::perCall(count,
                          [](int calls) {
                            auto page = make<Canvas>();
                            layer().addChild(page);
                            // No passes are run here, so the figure covers construction and adding
                            // but not layout.
                            for (int i = 0; i < calls; ++i) page->add(make<T>());
                            layer().removeChild(page);
                          }) /
         nanoseconds;
}

// Framed boxes with a name and a value, made of the controls that documents use.
double timeToLayOut(int boxes) {
  return measure::best(5, [boxes] {
    auto page = make<Canvas>();
    for (int i = 0; i < boxes; ++i) {
      Canvas* box = page->add(make<Canvas>());
      box->setStyle("borderStyle"_n, "solid");
      box->setStyle("backgroundColor"_n, 0xF4F4F4);
      // Forty boxes make a row: box 41 lies at 48, 40, and 2,000 boxes fill 50 rows.
      box->setX(i % 40 * 48);
      box->setY(i / 40 * 40);
      box->add(make<Label>())->setText(QStringLiteral("P%1").arg(i));
      Label* value = box->add(make<Label>());
      value->setText(QStringLiteral("%1 kW").arg(i / 10.0));
      value->setY(16);
    }
    layer().addChild(page);
    // The page is complete before it joins the layer, so this one run lays out all boxes together.
    Passes::instance().run();
    layer().removeChild(page);
  });
}

}  // namespace

void measureComponents() {
  measure::print("make a component and add it", timeToAdd<Component>(), "us", "2");
  measure::print("make a button and add it", timeToAdd<Button>(), "us");
  measure::print("2,000 framed canvases with two labels: made and laid out", timeToLayOut(2000), "ms");
}

}  // namespace sarvik
