/*
 * Shows a picture through an inner image, which is made for the first address and replaced when
 * the address changes between still and animated. A new source is noted and takes effect in the
 * next commit. Events of the inner image are passed on under their own names.
 */
#include "px/widgets/picture_loader.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PictureLoader, Component, "com.tolvane.px.components.utils")
    .property("contentHolder", &PictureLoader::contentHolder)
    .silent()
    .property("contentWidth", &PictureLoader::contentWidth)
    .changes("complete")
    .property("contentHeight", &PictureLoader::contentHeight)
    .changes("complete")
    .method("play", &PictureLoader::play)
    .method("stop", &PictureLoader::stop)
    .method("clearAll", &PictureLoader::clearAll)
    .event("complete")
    .event("ioError")
    .event("update");

void PictureLoader::sourceChanged() {
  sourceChanged_ = true;
  invalidateProperties();
}

void PictureLoader::commitProperties() {
  Component::commitProperties();
  if (!std::exchange(sourceChanged_, false)) return;
  if (holder_) holder_->setVisible(!source_.isEmpty());
  // The hidden holder keeps its old source.
  if (source_.isEmpty()) return;
  const bool isAnimation = source_.contains(u".gif");
  // The exchange stands first so that isAnimation_ is current even without a holder; makeHolder
  // reads it.
  if (std::exchange(isAnimation_, isAnimation) != isAnimation || !holder_) makeHolder();
  holder_->setSource(source_);
}

void PictureLoader::makeHolder() {
  const Listener listener(this, &PictureLoader::forward);
  const Ref<Image> old = std::exchange(holder_, make<Image>());
  // The old holder loses its listeners, so a late event of it is not taken for one of the new
  // picture.
  for (Name event : staticClass().ownEvents()) {
    if (old) old->removeEventListener(event, listener);
    holder_->addEventListener(event, listener);
  }
  removeChrome(old);
  addChrome(holder_);
  if (!isAnimation_) holder_->pause();
}

void PictureLoader::forward(Event& event) {
  // A further frame needs no new layout, unlike a finished or failed load.
  if (event.type() != "update"_n) invalidateLayout();
  dispatch(event.type());
}

void PictureLoader::measure() {
  Component::measure();
  if (holder_) setMeasured(holder_->measuredWidth(), holder_->measuredHeight());
}

void PictureLoader::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (holder_) holder_->setActualSize(size.width(), size.height());
}

void PictureLoader::play() {
  // isAnimation_ becomes true just in a commit that also makes a holder, so there is one here.
  if (isAnimation_) holder_->resume();
}

void PictureLoader::stop() {
  if (isAnimation_) holder_->pause();
}

bool PictureLoader::clearAll() {
  if (holder_) holder_->unload();
  return true;
}

}  // namespace sarvik
