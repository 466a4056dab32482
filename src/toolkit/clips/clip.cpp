/*
 * Shows numbered frames of painted art and plays them in a loop. Each step schedules the next, and
 * painting schedules one too, so an unseen clip stops ticking until it is painted again. Jumps and
 * steps share goTo(), which changes the frame, asks for a repaint and runs the frame's action.
 */
#include "toolkit/clips/clip.h"

#include <QDebug>
#include <QPainter>

#include "core/class_info.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(Clip, Component, "")
    .property("currentFrame", &Clip::currentFrame)
    .property("totalFrames", &Clip::totalFrames)
    .property("currentLabel", &Clip::currentLabel)
    .method("gotoAndStop", &Clip::gotoAndStop)
    .method("gotoAndPlay", &Clip::gotoAndPlay)
    .method("play", &Clip::play)
    .method("stop", &Clip::stop);

Clip::Clip(QSizeF size, int totalFrames, Art art)
    : artSize_(size), art_(std::move(art)), totalFrames_(totalFrames) {
  Component::setActualSize(size.width(), size.height());
}

// --- frames ---

bool Clip::goTo(const Value& frame) {
  // An unknown label has index -1 and so becomes 0, which is no frame. Numbers are clamped: of 10
  // frames, 99 gives 10.
  const int number =
      frame.isText() ? int(labels_.indexOf(frame.toText())) + 1 : std::clamp(frame.toInt(), 1, totalFrames_);
  if (number == 0) {
    qDebug().noquote() << "Frame label not found:" << frame.toText();
    return false;
  }
  // Staying on the same frame succeeds without running its action again.
  if (std::exchange(frame_, number) == number) return true;
  damage();
  if (const auto action = actions_.value(number)) action();
  return true;
}

bool Clip::gotoAndStop(const Value& frame) {
  stop();
  return goTo(frame);
}

bool Clip::gotoAndPlay(const Value& frame) {
  // Playing starts before the jump, so that a frame action which calls stop() has the last word.
  play();
  return goTo(frame);
}

void Clip::play() {
  isPlaying_ = totalFrames_ > 1;
  scheduleStep();
}

void Clip::stop() {
  isPlaying_ = false;
  nextStep_.cancel();
}

void Clip::setFrameAction(int frame, std::function<void()> action) {
  actions_[frame] = std::move(action);
}

void Clip::scheduleStep() const {
  auto* self = const_cast<Clip*>(this);
  // The pending check keeps a single step under way, however often the clip is painted.
  if (isPlaying_ && !nextStep_.isPending())
    nextStep_ = after(1000 / frameRate_, self, [self] { self->step(); });
}

void Clip::step() {
  if (!canBeSeen(*this)) return damage();  // being painted starts it again
  // Scheduled before the frame changes, so that stop() in a frame action cancels this step too.
  scheduleStep();
  goTo(frame_ % totalFrames_ + 1);
}

// --- parts and painting ---

Node* Clip::part(Name name) const {
  for (const Ref<Node>& child : children_.content)
    if (child->name() == name.text()) return child;
  return nullptr;
}

Value Clip::get(Name name) const {
  Node* named = Component::hasMember(name) ? nullptr : part(name);
  return named ? Value(named) : Component::get(name);
}

QTransform Clip::childrenToOwn() const {
  if (artSize_.isEmpty()) return {};
  // Art 100 wide in a clip 150 wide is stretched by 1.5.
  return QTransform::fromScale(ownSize().width() / artSize_.width(), ownSize().height() / artSize_.height());
}

void Clip::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  damageTree();
}

void Clip::paint(QPainter& painter) const {
  scheduleStep();
  if (!art_) return;
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setTransform(childrenToOwn(), true);
  art_(painter, frame_);
  painter.restore();
}

}  // namespace sarvik
