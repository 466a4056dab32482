/*
 * Turns a list of alarms into a row of items and slides that row leftwards with a tween. A new or
 * changed list only marks the items as stale; commitProperties() rebuilds the row, updateDisplay()
 * places it and calls run(), and run() is called again at the end of each pass. playing_ and
 * isPaused_ are kept apart, and the row moves only when the first is set and the second is not.
 * run() begins with halt(), so a restart replaces the tween under way.
 */
#include "tables/alarms/alarm_marque.h"

#include "core/listening.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "toolkit/effects/tween.h"
#include "toolkit/lengths.h"
#include "toolkit/text/text_field.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(MarqueeItem, Component, "com.tolvane.sarvik.components");

KV_REGISTER(AlarmMarque, Canvas, "com.tolvane.sarvik.components")
    .property("dataProvider", &AlarmMarque::dataProvider, &AlarmMarque::setDataProvider)
    .property("list", &AlarmMarque::list)
    .property("playing", &AlarmMarque::playing)
    .method("start", &AlarmMarque::start)
    .method("stop", &AlarmMarque::stop)
    .method("pause", &AlarmMarque::pause)
    .method("resume", &AlarmMarque::resume)
    .style("backgroundColor", StyleType::Color, 0xE6EBF0);

// The dot has a radius of 4 around x = 4 and so ends at 8; text that starts at 14 leaves a gap of
// 6.
constexpr double tickerHeight = 40, dotRoom = 14;

// Case does not matter, and any other state, an empty one included, counts as not acknowledged.
bool isAcknowledged(const Value& alarm) {
  return textOf(alarm.object(), "ackState"_n).compare(u"acked", Qt::CaseInsensitive) == 0;
}

// --- an item ---

MarqueeItem::MarqueeItem(const Value& alarm)
    : text_(make<TextField>()), isAcknowledged_(isAcknowledged(alarm)) {
  const QString source = textOf(alarm.object(), "source"_n), what = textOf(alarm.object(), "description"_n);
  text_->setText(source.isEmpty() ? what : source + ": " + what);
  text_->setAutoSize("left");
  text_->setX(dotRoom);
  addChrome(text_);
}

void MarqueeItem::measure() {
  // The format comes first because the field sizes itself to its text, and the width read next
  // depends on the font.
  text_->setFormat(TextFormat::of(*this));
  setMeasured(dotRoom + text_->width(), text_->height());
}

void MarqueeItem::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  drawing().clear();
  // The state was read once in the constructor, so a changed alarm gets its new colour when the
  // ticker rebuilds its items.
  drawing().beginFill(isAcknowledged_ ? 0x8494A0 : 0xD63B3B);
  drawing().circle(4, size.height() / 2, 4);
  drawing().endFill();
}

// --- the ticker ---

AlarmMarque::AlarmMarque() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  setPercentWidth(100);
  setMinWidth(100);
  setMouseChildren(false);
  list_->setStyle("horizontalGap"_n, 40);
  // The row is left out of the layout because it may be far wider than the ticker; updateDisplay()
  // sizes and places it instead.
  list_->setIncludeInLayout(false);
  list_->setMaxWidth(largestLength);
  list_->setCacheAsBitmap(true);
  addChild(list_);
  addEventListener("rollOver"_n, {this, &AlarmMarque::pause});
  addEventListener("rollOut"_n, {this, &AlarmMarque::resume});
  addEventListener("addedToStage"_n, {this, &AlarmMarque::run});
  addEventListener("removedFromStage"_n, {this, &AlarmMarque::halt});
}

void AlarmMarque::start() {
  playing_ = true;
  run();
}

void AlarmMarque::stop() {
  playing_ = false;
  halt();
}

// playing_ is left alone, so a ticker that was stopped does not set off when the pointer leaves
// it.
void AlarmMarque::pause() {
  isPaused_ = true;
  halt();
}

void AlarmMarque::resume() {
  isPaused_ = false;
  run();
}

void AlarmMarque::setDataProvider(ObservableList* alarms) {
  // The listeners move while dataProvider_ still names the old list; after the assignment there
  // would be nothing to take them from.
  moveListeners(dataProvider_, alarms, {{"collectionChange"_n, {this, &AlarmMarque::alarmsChanged}}});
  assign(dataProvider_, alarms, "dataProvider"_n, [this] { alarmsChanged(); });
}

void AlarmMarque::alarmsChanged() {
  itemsAreStale_ = true;
  invalidateProperties();
}

void AlarmMarque::commitProperties() {
  Canvas::commitProperties();
  // Clearing the flag here lets several changes before one commit cost a single rebuild.
  if (!std::exchange(itemsAreStale_, false)) return;
  list_->removeAllChildren();
  for (const Value& alarm : itemsOf(dataProvider_)) list_->addChild(make<MarqueeItem>(alarm));
  beginsAnew_ = true;
  invalidateDisplay();
}

void AlarmMarque::measure() {
  // A measured width of 0 keeps a long row from stretching the parent.
  setMeasured(0, std::max(tickerHeight, list_->preferredHeight()));
}

void AlarmMarque::updateDisplay(QSizeF size) {
  Canvas::updateDisplay(size);
  list_->setActualSize(list_->preferredWidth(), list_->preferredHeight());
  // A rebuilt row enters from the right edge if the ticker is playing; after a mere resize it
  // keeps its x and is only centred vertically again.
  const bool isAtStart = std::exchange(beginsAnew_, false) && playing_;
  list_->move(isAtStart ? size.width() : list_->x(), std::round((size.height() - list_->height()) / 2));
  run();
}

void AlarmMarque::run() {
  halt();
  if (!playing_ || isPaused_ || !stage() || list_->numChildren() == 0) return;
  constexpr double pixelsPerSecond = 100;
  if (!isOnView(*this)) return whenOnView(*this, [this] { run(); });
  // A row that has left on the left starts over at the right edge. The time follows from the
  // distance, so the speed stays the same: a row 500 wide in a ticker 300 wide has 800 to go and
  // takes 8000 ms, but resumed at x = 100 it has 600 left and takes 6000.
  if (list_->x() <= -list_->width()) list_->setX(width());
  const double way = list_->x() + list_->width();
  if (way < 1) return;
  const Tween::Target toTheLeft{"x"_n, -list_->width(), false, [this] { return list_->x(); },
                                [this](double x) { list_->move(x, list_->y()); }};
  Tween::start(this, way / pixelsPerSecond * 1000, {toTheLeft},
               {.easing = easing("Linear.easeIn"),
                .onUpdate =
                    [this] {
                      // Once the ticker is out of view, run() cancels this tween and waits to be
                      // called when it is seen again.
                      if (!isOnView(*this)) run();
                    },
                .onEnd = [this] { run(); }});
}

void AlarmMarque::halt() {
  Tween::cancel(this);
}

}  // namespace sarvik
