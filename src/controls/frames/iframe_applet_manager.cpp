#include "controls/frames/iframe_applet_manager.h"

#include "controls/frames/iframe.h"
#include "toolkit/stage.h"

namespace sarvik {

template <class T>
static void dropFrom(std::vector<WeakRef<T>>& list, const Object* object) {
  std::erase_if(list, [&](const WeakRef<T>& known) { return !known || known.get() == object; });
}

IFrameAppletManager& IFrameAppletManager::instance() {
  static auto& manager = *make<IFrameAppletManager>().leak();
  return manager;
}

// Listening on the stage costs an event for every node that is added anywhere; blankets have a layer.
IFrameAppletManager::IFrameAppletManager() {
  Component& layer = Stage::instance().layer(Stage::Layer::PopUps);
  layer.addEventListener("added"_n, {this, &IFrameAppletManager::added});
  for (const Ref<Node>& shown : layer.children().content) consider(*shown);
}

void IFrameAppletManager::setOverLapClasses(std::vector<const ClassInfo*> classes) {
  const Listener listener(&instance(), &IFrameAppletManager::added);
  Stage::instance().removeEventListener("added"_n, listener);
  if (!classes.empty()) Stage::instance().addEventListener("added"_n, listener);
  instance().overLapClasses_ = std::move(classes);
}

void IFrameAppletManager::added(Event& event) {
  if (auto* node = dynamic_cast<Node*>(event.target())) consider(*node);
}

void IFrameAppletManager::consider(Node& node) {
  if (node.name() != u"modalWindow" &&
      std::ranges::none_of(overLapClasses_, [&](const ClassInfo* type) { return node.isA(*type); }))
    return;
  dropFrom(popUps_, &node);
  popUps_.emplace_back(&node);
  node.addEventListener("removedFromStage"_n, {this, &IFrameAppletManager::popUpLeft});
  for (Name type : {"move"_n, "resize"_n})
    node.addEventListener(type, {this, &InvalidatableBase::invalidateProperties});
  invalidateProperties();
}

void IFrameAppletManager::popUpLeft(Event& event) {
  Object& popUp = *event.currentTarget();
  popUp.removeEventListener("removedFromStage"_n, {this, &IFrameAppletManager::popUpLeft});
  for (Name type : {"move"_n, "resize"_n})
    popUp.removeEventListener(type, {this, &InvalidatableBase::invalidateProperties});
  dropFrom(popUps_, &popUp);
  invalidateProperties();
}

void IFrameAppletManager::registerIFrame(IFrame& frame) {
  unregisterIFrame(frame);
  frames_.emplace_back(&frame);
  evaluateOverlay(frame);
}

void IFrameAppletManager::unregisterIFrame(IFrame& frame) {
  dropFrom(frames_, &frame);
}

void IFrameAppletManager::commitProperties() {
  for (const WeakRef<IFrame>& frame : frames_)
    if (frame) evaluateOverlay(*frame);
}

void IFrameAppletManager::evaluateOverlay(IFrame& frame, bool isRetry) {
  constexpr double timeForLayout = 100;
  if (!frame.overlayEnabled()) return;
  if (!isRetry && frame.ownSize().isNull()) {
    after(timeForLayout, &frame, [this, &frame] { evaluateOverlay(frame, true); });
    return;
  }
  OverlayData data;
  data.setTarget(frame);
  for (const WeakRef<Node>& popUp : popUps_)
    if (popUp) data.addOverlay(*popUp);
  frame.setAppletOverlayData(data);
}

}  // namespace sarvik
