/*
 * Shows content as a pop-up beside a host control and takes it down again. show() closes what is
 * open, then adds, sizes and places the content, and last starts to listen. The listeners only
 * call dismiss_, so the owner decides there whether to call hide().
 */
#include "toolkit/choices/drop_down.h"

#include <QLineF>

#include "toolkit/lengths.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

double DropDown::scale() const {
  constexpr double least = 0.5, most = 4;
  return std::clamp(lengthOrZero(host_.toStage().map(QLineF(0, 0, 0, 1)).length()), least, most);
}

void DropDown::show(Ref<Component> content, const std::function<void()>& prepare) {
  hide();
  content_ = content;
  content->setScaleX(scale());
  content->setScaleY(scale());
  PopUps::add(content, &host_);
  content->validateNow();
  if (prepare) prepare();
  // prepare() may have changed the content, so it is validated again before its preferred size is
  // read.
  content->validateNow();
  content->setActualSize(content->preferredWidth(), content->preferredHeight());
  PopUps::placeBeside(content, host_);

  // One receiver serves all four subscriptions, so hide() just lets go of it.
  listening_ = make<Object>();
  const Listener outside(listening_, [this](Event& event) {
    const auto* target = dynamic_cast<const Node*>(event.target());
    const bool isOnHost = host_.contains(target) && event.type() == "mouseDown"_n;
    if (!isOnHost && !content_->contains(target)) dismiss_();
  });
  Stage::instance().addEventListener("mouseDown"_n, outside, true);
  Stage::instance().addEventListener("mouseWheel"_n, outside, true);
  const Listener gone(listening_, [this](Event& event) {
    const auto* target = dynamic_cast<const Node*>(event.target());
    if (target && target->contains(&host_)) dismiss_();
  });
  host_.addEventListener("removedFromStage"_n, gone);
  Stage::instance().addEventListener("hide"_n, gone, true);
}

void DropDown::hide() {
  listening_ = nullptr;
  // content_ is emptied first, so a hide() called during the removal finds nothing to do.
  if (const Ref<Component> content = std::exchange(content_, nullptr)) PopUps::remove(content);
}

}  // namespace sarvik
