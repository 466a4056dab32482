/*
 * Turns the name of an entry in the behaviour table into listeners, and the events they hear into
 * starts of that entry's chains. listenersFor picks the route: plain events go through run, hover
 * and press pairs through applyPair and revertPair, gestures through swiped or a shared
 * ZoomAndRotation. Pointer events that belong to the editor or a scroll bar are dropped on each
 * route. A handled press also puts a listener on the stage, so that a release outside the target
 * is heard, and a swipe leaves a mark by which the click after it is ignored.
 */
#include <QLineF>

#include "behaviours/chains/behavior_collection.h"
#include "behaviours/chains/behavior_events.h"
#include "dashboard/contracts/icomponent_container.h"
#include "runtime/application_mode.h"
#include "toolkit/controls/scrolling/scroll_bar.h"
#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"

// Which events of the target start which behaviours.
namespace sarvik {

namespace {

// The offset has to be a unit step along one axis, as swiped tests it by dot product.
struct SwipeName {
  QStringView name;
  QPoint offset;
};
constexpr SwipeName swipeNames[] = {{BehaviorEvents::SWIPE_LEFT, {-1, 0}},
                                    {BehaviorEvents::SWIPE_RIGHT, {1, 0}},
                                    {BehaviorEvents::SWIPE_UP, {0, -1}},
                                    {BehaviorEvents::SWIPE_DOWN, {0, 1}}};
// In the order of ZoomAndRotation::Direction.
constexpr std::array directionNames{BehaviorEvents::ZOOM_IN, BehaviorEvents::ZOOM_OUT,
                                    BehaviorEvents::ROTATE_CW, BehaviorEvents::ROTATE_CCW};

// The pointer is the editor's while it edits, and a scroll bar's over a scroll bar.
bool isForSomebodyElse(const Event* event) {
  // Null fails the cast too, so a start without an event is let through even in edit mode.
  if (!dynamic_cast<const PointerEvent*>(event)) return false;
  const auto* innermost = dynamic_cast<const Node*>(event->target());
  // Only the bar and its direct children are recognised, not nodes deeper inside it.
  return isEditMode() || dynamic_cast<const ScrollBar*>(innermost) ||
         (innermost && dynamic_cast<const ScrollBar*>(innermost->parent()));
}

}  // namespace

std::vector<SarvikBehaviorCollection::Heard> SarvikBehaviorCollection::listenersFor(const QString& name) {
  const auto on = [this](Name type, std::function<void(Event&)> action) {
    return Heard{type, Listener(this, std::move(action))};
  };
  const auto runs = [this, name](Event& event) { run(name, &event); };
  const auto applies = [this, name](Event& event) { applyPair(name, event); };

  if (name.isEmpty() || name == u"creationComplete") return {};
  if (name == u"click")
    return {on("click"_n, runs), on("mouseDown"_n, [this](Event& event) {
              // Notes where the press began, for hasMoved to compare with the click.
              if (const auto* press = dynamic_cast<PointerEvent*>(&event)) pressedAt_ = press->stagePoint;
            })};
  if (name == u"rollOver & Out")
    return {on("rollOver"_n, applies),
            on("rollOut"_n, [this, name](Event& event) { revertPair(name, event); })};
  // The target is asked for the press alone; applyPair waits for the release on the stage.
  if (name == u"mouseDown & Up") return {on("mouseDown"_n, applies)};
  if (name == u"click On" || name == u"click Off")
    return {on("click"_n, [this, name](Event& event) { toggle(name, name == u"click On", event); })};
  if (name == BehaviorEvents::TWO_FINGERS_TAP) return {on("gestureTwoFingerTap"_n, runs)};
  if (std::ranges::find(swipeNames, name, &SwipeName::name) != std::end(swipeNames))
    return {on("gestureSwipe"_n, [this, name](Event& event) { swiped(name, event); })};

  // A name in neither table is taken as an event type itself. Otherwise the index is the
  // direction: "rotate cw" stands at 2, which is Direction::Clockwise.
  const auto found = std::ranges::find(directionNames, name);
  if (found == directionNames.end()) return {on(Name(name), runs)};
  const auto direction = ZoomAndRotation::Direction(found - directionNames.begin());
  // All directions share one object, because it has to see the fingers turn from zooming to
  // rotating in order to end the zoom.
  if (!zoomAndRotation_)
    zoomAndRotation_ = std::make_unique<ZoomAndRotation>(
        [this](auto ended, GestureEvent& event) { run(directionNames[size_t(ended)].toString(), &event); });
  return {on(ZoomAndRotation::isZoom(direction) ? "gestureZoom"_n : "gestureRotate"_n,
             [this, direction](Event& event) {
               if (auto* gesture = dynamic_cast<GestureEvent*>(&event))
                 zoomAndRotation_->handle(direction, *gesture);
             })};
}

void SarvikBehaviorCollection::forEachHead(const QString& name, void (SarvikBehavior::*start)(Event*),
                                           Event* event) {
  const auto entry = table_.find(name);
  if (entry == table_.end()) return;
  // Behaviours that have a previous one are skipped; only the heads of chains start here.
  for (const auto& behavior : Chain(entry->second))  // an action may change the table
    if (!behavior->previous()) (behavior.get()->*start)(event);
}

void SarvikBehaviorCollection::listenOnStage(Name type, const Listener& listener) {
  if (target_ && target_->stage()) Stage::instance().addEventListener(type, listener);
}

// --- plain events ---

void SarvikBehaviorCollection::run(const QString& name, Event* event) {
  if (isForSomebodyElse(event)) return;
  const Name type = event ? event->type() : Name();
  // takeSwipe is asked first because it also clears the swipe's mark and stage listener; after a
  // true hasMoved it would not be called at all.
  if (type == "click"_n && (takeSwipe(event) || hasMoved(*event))) return;
  // Added before the chains start: should one take the target off the stage, listenOnStage would
  // no longer add anything.
  if (type == "mouseDown"_n)
    listenOnStage("mouseUp"_n, Listener(this, &SarvikBehaviorCollection::pressEnded));
  forEachHead(name, &SarvikBehavior::callBack, event);
}

void SarvikBehaviorCollection::pressEnded(Event& event) {
  Stage::instance().removeEventListener("mouseUp"_n, Listener(this, &SarvikBehaviorCollection::pressEnded));
  run(QStringLiteral("mouseUpGlobal"), &event);
}

// By more than a hundredth of the screen's diagonal, or of that of what it shows.
bool SarvikBehaviorCollection::hasMoved(const Event& click) const {
  const auto* pointer = dynamic_cast<const PointerEvent*>(&click);
  // Clicks by key and clicks without a noted press never count as moved.
  if (!pointer || pointer->isByKey || !pressedAt_ || pointer->stagePoint == *pressedAt_) return false;
  const double distance = QLineF(*pressedAt_, pointer->stagePoint).length();
  const auto exceeds = [distance](QSizeF size) {
    return distance > std::hypot(size.width(), size.height()) / 100;
  };
  const Stage& stage = Stage::instance();
  // Passing either limit is enough, so the smaller one decides. A size of 1600 by 1200 has a
  // diagonal of 2000 and allows a distance of 20.
  return exceeds(stage.ownSize()) || exceeds(stage.bounds(&stage).size());
}

void SarvikBehaviorCollection::toggle(const QString& name, bool wanted, Event& event) {
  if (isForSomebodyElse(&event) || takeSwipe(&event) || !target_) return;
  // The selection asked about is the target's own if it is a container, else that of the component
  // container directly above it. Without either, nothing runs.
  auto* container = dynamic_cast<ISarvikContainer*>(target_.get());
  if (!container) container = dynamic_cast<ISarvikComponentContainer*>(target_->parent());
  if (container && container->checkSelected(&event) == wanted) run(name, &event);
}

// --- revertable pairs ---

void SarvikBehaviorCollection::applyPair(const QString& name, Event& event) {
  if (isForSomebodyElse(&event)) return;
  // Hover pairs come through here too, but their end is heard on the target as rollOut.
  if (event.type() == "mouseDown"_n)
    listenOnStage("mouseUp"_n, Listener(this, &SarvikBehaviorCollection::pairEnded));
  forEachHead(name, &SarvikBehavior::callRevertable, &event);
}

void SarvikBehaviorCollection::revertPair(const QString& name, Event& event) {
  if (!isForSomebodyElse(&event)) forEachHead(name, &SarvikBehavior::callRevert, &event);
}

void SarvikBehaviorCollection::pairEnded(Event& event) {
  if (isForSomebodyElse(&event)) return;
  Stage::instance().removeEventListener("mouseUp"_n, Listener(this, &SarvikBehaviorCollection::pairEnded));
  revertPair(QStringLiteral("mouseDown & Up"), event);
}

// --- swipes ---

void SarvikBehaviorCollection::swiped(const QString& name, Event& event) {
  const auto* swipe = dynamic_cast<GestureEvent*>(&event);
  const QPoint wanted = std::ranges::find(swipeNames, name, &SwipeName::name)->offset;
  // For "swipe left", (-1, 0), a movement of (-1, 0) gives 1, the opposite one -1 and a vertical
  // one 0, so only the matching entry goes on.
  if (!swipe || QPoint::dotProduct(wanted, {swipe->movement.offsetX, swipe->movement.offsetY}) != 1) return;
  wasSwiped_ = true;
  listenOnStage("mouseDown"_n, Listener(this, &SarvikBehaviorCollection::endSwipe));
  run(name, &event);
}

// Whether the click belongs to a swipe, for every entry that asks about the same one.
bool SarvikBehaviorCollection::takeSwipe(Event* click) {
  // The first entry to ask clears the mark and remembers the click; later entries asking about
  // that same event find it in swipeClick_ and ignore it as well.
  if (!std::exchange(wasSwiped_, false)) return click && click == swipeClick_.get();
  swipeClick_ = click;
  Stage::instance().removeEventListener("mouseDown"_n, Listener(this, &SarvikBehaviorCollection::endSwipe));
  return true;
}

}  // namespace sarvik
