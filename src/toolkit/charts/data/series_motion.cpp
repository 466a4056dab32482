/*
 * Moves the rectangles of a series between old and new places when its data changes. step() is
 * given the places where items belong and returns where to draw them; new data with other places
 * makes it call start(), which picks the effects and runs a tween over their joint duration. The
 * tween only sets time_ and asks for rendering, so the movement itself is computed in step(). The
 * hide effect plays first, on the old items, then the show effect on the new.
 */
#include "toolkit/charts/data/series_motion.h"

#include "toolkit/charts/base/chart_element.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

static QRectF partOfTheWay(const QRectF& from, const QRectF& to, double part) {
  return {from.topLeft() + (to.topLeft() - from.topLeft()) * part,
          from.size() + (to.size() - from.size()) * part};
}

void SeriesMotion::start(const Places& places) {
  constexpr size_t mostItems = 1000;  // more are not told apart, and not worth the frames
  // What was last drawn is the starting point, so data that changes halfway through an effect
  // causes no jump back to the old target.
  before_ = drawn_;
  show_ = places.size() <= mostItems ? series_.getStyle("showDataEffect"_n).as<SeriesEffect>() : nullptr;
  hide_ = before_.size() <= mostItems && !before_.empty()
              ? series_.getStyle("hideDataEffect"_n).as<SeriesEffect>()
              : nullptr;
  if (!isRunning()) return;
  time_ = 0;
  const double duration = (hide_ ? hide_->totalDuration() : 0) + (show_ ? show_->totalDuration() : 0);
  const auto advance = [this](double time) {
    time_ = time;
    series_.invalidateRendering();
  };
  const auto end = [this] {
    show_ = nullptr;
    hide_ = nullptr;
  };
  Tween::start(&series_, duration, {{"dataEffectTime"_n, duration, false, [] { return 0.0; }, advance}},
               {.easing = [](double part) { return part; }, .onEnd = end});
}

SeriesMotion::Places SeriesMotion::step(Places places, const std::function<QRectF(const QRectF&)>& origin) {
  // New data that leaves all places as they were starts nothing.
  if (std::exchange(hasNewData_, false) && places != target_) start(places);
  target_ = places;
  const QRectF region(QPointF(), series_.ownSize());
  const double hiding = hide_ ? hide_->totalDuration() : 0;
  if (time_ < hiding) {
    // While the old items go, their number is returned, which may differ from the number passed
    // in.
    places = before_;
    for (size_t i = 0; i < places.size(); ++i)
      places[i] = partOfTheWay(places[i], hide_->hiddenPlace(places[i], origin(places[i]), region),
                               hide_->progressOf(i, places.size(), time_));
  } else if (show_) {
    for (size_t i = 0; i < places.size(); ++i) {
      // Without a hide effect an old item passes its last place on to the new one of the same
      // index. Otherwise, and for items beyond the old number, the way begins at the origin.
      const QRectF before = !hide_ && i < before_.size() ? before_[i] : origin(places[i]);
      places[i] = partOfTheWay(show_->hiddenPlace(places[i], before, region), places[i],
                               show_->progressOf(i, places.size(), time_ - hiding));
    }
  }
  drawn_ = places;
  return places;
}

}  // namespace sarvik
