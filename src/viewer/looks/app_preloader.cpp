/*
 * Runs a list of start-up steps behind a cover, one by one, and shows how far they have come.
 * showDuring() puts a preloader on the stage and starts runStep(), which shows the progress,
 * waits, runs one step and calls itself with the next index. When the list is used up,
 * initComplete() plays the end of the animation, and leave() then undoes what createChildren() had
 * set up on the stage.
 */
#include "viewer/looks/app_preloader.h"

#include "core/class_builder.h"
#include "core/error.h"
#include "core/frames.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/progress/preloader_animations.h"
#include "toolkit/controls/progress/preloader_styles.h"
#include "toolkit/design/design.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

KV_REGISTER(AppPreloader, Component, "").abstract().event("complete");

void AppPreloader::showDuring(std::vector<std::function<void()>> steps) {
  Stage::instance().addChrome(make<AppPreloader>())->runStep(std::move(steps), 0);
}

void AppPreloader::runStep(std::vector<std::function<void()>> steps, size_t index) {
  showProgress(double(index), double(steps.size()));
  if (index == steps.size()) return initComplete();
  // The wait lets the new percentage be painted before the step holds up the thread. Two steps
  // show 0, 50 and 100.
  after(2 * Frames::interval, this, [this, steps = std::move(steps), index] {
    guard(this, steps[index]);
    runStep(steps, index + 1);
  });
}

void AppPreloader::createChildren() {
  Component::createChildren();
  constexpr double reach = 16'384;  // the first picture is painted before the window's size is known here
  drawing().fillRect({-reach, -reach, 2 * reach, 2 * reach}, Design::night);
  PreloaderStyles::choose(PreloaderStyles::SARVIK_DARK_THEME);
  // A subclass's animation goes first, then the theme's symbol. PreloaderAnimation steps in when
  // neither names a class or when the created object is no Clip.
  const ClassInfo* type = animationOverride();
  if (!type) type = PreloaderStyles::instance()->getProperty("preloaderSymbol"_n).classInfo();
  if (type) animation_ = dynamic_cast<Clip*>(type->create().get());
  if (!animation_) animation_ = make<PreloaderAnimation>();
  addChrome(animation_)->validateNow();
  animation_->setActualSize(animation_->measuredWidth(), animation_->measuredHeight());
  animation_->move(-animation_->width() / 2, -animation_->height() / 2);
  marker_ = getMarker();
  if (marker_) addChrome(marker_);
  setPartText("versionTxt"_n, SarvikSettings::version.left(3));

  Stage::instance().addEventListener("mouseDown"_n, {this, &AppPreloader::swallow}, true, 100);
  addEventListener("frame"_n, {this, &AppPreloader::center});
  center();
}

void AppPreloader::setPartText(Name part, const QString& text) {
  if (!animation_->hasMember(part)) return;
  if (auto* field = animation_->get(part).as<TextField>()) field->setText(text);
}

void AppPreloader::center() {
  constexpr double offScreen = -2000;
  const QSizeF size = Stage::instance().ownSize();
  // This runs on each frame, so an unchanged size ends it here. A stage of 1280 by 800 moves the
  // centre to 640, 400; one without width parks the cover off screen.
  if (std::exchange(stageSize_, size) == size) return;
  move(size.width() > 0 ? std::floor(size.width() / 2) : offScreen, std::floor(size.height() / 2));
}

void AppPreloader::showProgress(double done, double total) {
  if (!animation_) return;
  // A total of zero gives 0 instead of a division by zero, and 1 of 3 gives 33.
  const int percent = done > 0 && total > 0 ? int(std::min(100 * done / total, 100.0)) : 0;
  setPartText("percentageCounter"_n, QString::number(percent));
  animation_->gotoAndStop(percent);
}

void AppPreloader::initComplete() {
  if (!animation_) return;
  if (marker_) removeChrome(std::exchange(marker_, nullptr));
  // The action is set before the animation plays on from the frame before its last, so that
  // reaching the last one triggers it.
  animation_->setFrameAction(animation_->totalFrames(), [this] {
    constexpr double closing = 100;
    animation_->stop();
    after(closing, this, [this] { leave(); });
  });
  animation_->gotoAndPlay(animation_->totalFrames() - 1);
}

void AppPreloader::leave() {
  // This listener sits on the stage and would go on swallowing presses after the cover has gone.
  // It is removed with the same capture flag that it was added with.
  Stage::instance().removeEventListener("mouseDown"_n, {this, &AppPreloader::swallow}, true);
  removeEventListener("frame"_n, {this, &AppPreloader::center});
  if (animation_) removeChrome(std::exchange(animation_, nullptr));
  if (parent()) parent()->removeChrome(this);
  dispatch("complete"_n);
}

}  // namespace sarvik
