/*
 * Shows progress bars, busy rings and scroll bars in states that are set once and then left alone.
 * The progress and busy cards share a row, and the scroll bars have the width of the page below
 * them. Small helpers make the common part of a control, and the fill functions add what differs.
 */
#include "page.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/progress/marker_animation.h"
#include "toolkit/controls/progress/progress_bar.h"
#include "toolkit/controls/scrolling/scroll_bar.h"

namespace sarvik::gallery {

namespace {

ProgressBar* addBar(Box& card, const QString& label) {
  ProgressBar* bar = card.add(make<ProgressBar>());
  bar->setPercentWidth(100);
  bar->setLabel(label);
  return bar;
}

void fillProgress(Box& card) {
  addBar(card, QStringLiteral("Reading the dashboard: 35 %"))->setProgress(35, 100);
  // One of one is a full bar, just as 100 of 100 would be.
  addBar(card, QStringLiteral("Done"))->setProgress(1, 1);
  addBar(card, QStringLiteral("Waiting for the host"))->setIndeterminate(true);
  ProgressBar* thick = addBar(card, QStringLiteral("Other styles"));
  thick->setProgress(64, 100);
  thick->setStyle("trackHeight"_n, 14);
  thick->setStyle("barColor"_n, 0x3C9A46);
}

void fillBusy(Box& card) {
  Canvas* canvas = card.add(make<Canvas>());
  canvas->setPercentWidth(100);
  canvas->setHeight(120);
  canvas->setClipContent(false);
  // The rings share y 60, half of the canvas height of 120, and differ in x. Each is started
  // before it joins the canvas.
  auto place = [canvas](const Ref<MarkerAnimation>& ring, double x) {
    ring->setX(x);
    ring->setY(60);
    ring->start();
    canvas->addChild(ring);
  };
  place(make<MarkerAnimation>(), 60);
  place(make<SmallMarkerAnimation>(), 180);
  place(make<MarkerAnimation>(12, 18, 8, 0x009DFF), 280);
}

void fillScrollBars(Box& card) {
  // The three cases follow the card's note: a page of 20 in a range of 100, a page as large as the
  // range, and an empty range from 0 to 0.
  for (const auto& [position, page] : {std::pair(30.0, 20.0), std::pair(0.0, 100.0), std::pair(0.0, 0.0)}) {
    ScrollBar* bar = card.add(make<ScrollBar>());
    bar->setDirection(QStringLiteral("horizontal"));
    bar->setPercentWidth(100);
    // The range comes before the position, so that 30 falls inside 0 to 100 when it is set.
    bar->setRange(0, page > 0 ? 100 : 0, page);
    bar->setScrollPosition(position);
  }
}

const Page indicatorsPage(50, "Indicators", "What is going on, and how far", [](Box& page) {
  Box& row = addRow(page);
  fillProgress(addCard(row, QStringLiteral("Progress")));
  fillBusy(addCard(row, QStringLiteral("Busy"), QStringLiteral("They rest while nobody sees them")));
  fillScrollBars(addCard(page, QStringLiteral("Scroll bars"),
                         QStringLiteral("Long content, short content, nothing to scroll")));
});

}  // namespace

}  // namespace sarvik::gallery
