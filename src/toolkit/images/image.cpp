/*
 * Loads what its source names, shows it as a child and, for pictures of several frames, runs the
 * animation. A new source only sets a flag; commitProperties() then calls load(), which ends in
 * loaded(), failed() or show(). Answers from the cache may come late, so question_ numbers the
 * loads and outdated answers are ignored. measure() and updateDisplay() work from contentSize_,
 * which show() sets. The animation goes from scheduleFrame() through a timer to nextFrame() and
 * back.
 */
#include "toolkit/images/image.h"

#include "core/class_info.h"
#include "toolkit/images/image_cache.h"
#include "toolkit/images/image_source.h"
#include "toolkit/layout/layout.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(Image, Component, "")
    .property("source", &Image::source, &Image::setSource)
    .property("content", &Image::content)
    .property("contentWidth", &Image::contentWidth)
    .property("contentHeight", &Image::contentHeight)
    .property("scaleContent", &Image::scaleContent, &Image::setScaleContent)
    .property("maintainAspectRatio", &Image::maintainAspectRatio, &Image::setMaintainAspectRatio)
    .property("smoothBitmapContent", &Image::smoothBitmapContent, &Image::setSmoothBitmapContent)
    .method("unload", &Image::unload)
    .method("play", &Image::play)
    .method("stop", &Image::stop)
    .method("pause", &Image::pause)
    .method("resume", &Image::resume)
    .style("horizontalAlign", StyleType::Text, "left")
    .style("verticalAlign", StyleType::Text, "top")
    .event("complete")
    .event("ioError")
    .event("bitmapDataChange")
    .event("update")
    .element("mx", "Image");

Image::Image() {
  // Frames are not scheduled off the stage, so the animation has to be taken up again here.
  addEventListener("addedToStage"_n, {this, &Image::scheduleFrame});
}

// --- what it shows ---

void Image::setSource(const Value& source) {
  assign(source_, source, "source"_n, [this] {
    sourceChanged_ = true;
    invalidateProperties();
  });
}

void Image::reload() {
  if (source_.isText()) ImageCache::named().forget(source_.toText());
  // The source stays the same, so the flag is set by hand to have it loaded again.
  sourceChanged_ = true;
  invalidateProperties();
}

void Image::unload() {
  setSource(nullptr);
  // Cleared after setSource(), which sets it, or the next commit would load again. The new number
  // makes an answer still under way worthless.
  sourceChanged_ = false;
  ++question_;
  retry_.cancel();
  show(nullptr, {0, 0});
}

void Image::commitProperties() {
  Component::commitProperties();
  if (std::exchange(sourceChanged_, false)) load();
}

void Image::load() {
  ++question_;
  retry_.cancel();
  // The order matters: picture data are shown at once, a text is tried as a built-in name before
  // it is fetched as an address, and an empty source shows nothing and reports no event. What
  // remains must pass the refusal test before a node is made of it.
  if (auto* data = source_.as<ImageData>()) return loaded(data);
  const QString text = source_.isText() ? source_.toText() : QString();
  if (const Ref<ImageData> known = builtInImage(text)) return loaded(known);
  if (!text.isEmpty()) return fetch(text);

  if (source_.isNone() || source_.isText()) return show(nullptr, {0, 0});
  if (refusesImageSource(*this, source_)) return failed();
  const Ref<Node> node = makeImageNode(source_);
  if (!node) return failed();
  const auto* component = dynamic_cast<const Component*>(node.get());
  // A node without a size of its own is measured by what it draws.
  const QSizeF size = node->ownSize().isEmpty() ? node->drawnBounds().size() : node->ownSize();
  show(node, size);
  if (component) contentSize_ = {component->preferredWidth(), component->preferredHeight()};
  dispatch("complete"_n);
}

void Image::fetch(const QString& address) {
  ImageCache::named().get(address, this, [=, this, question = question_](const Ref<ImageData>& data) {
    if (question != question_) return;
    // The retry is stored before loaded() reports the failure, so a listener that calls unload()
    // or starts another load can still cancel it.
    if (!data) retry_ = ImageCache::named().tryLater(address, this, [this] { load(); });
    loaded(data);
  });
}

void Image::loaded(const Ref<ImageData>& data) {
  if (!data) return failed();
  auto bitmap = make<Bitmap>(data);
  bitmap->setSmoothing(smoothBitmapContent_);
  show(bitmap, data->size());
  // This has to follow show(), which cancels the pending frame of the previous picture.
  scheduleFrame();
  dispatch("bitmapDataChange"_n);
  dispatch("complete"_n);
}

void Image::failed() {
  show(nullptr, {0, 0});
  dispatch("ioError"_n);
}

void Image::show(Ref<Node> content, QSizeF size) {
  next_.cancel();
  // Content that is shown again is neither removed nor added a second time.
  if (const Ref<Node> old = std::exchange(content_, std::move(content)); old && old != content_)
    removeChrome(old);
  if (content_ && content_->parent() != this) addChrome(content_);
  contentSize_ = size;
  invalidateSize();
  invalidateDisplay();
}

// --- how it shows it ---

void Image::setScaleContent(bool scale) {
  assign(scaleContent_, scale, "scaleContent"_n, [this] { invalidateDisplay(); });
}

void Image::setMaintainAspectRatio(bool maintain) {
  assign(maintainAspectRatio_, maintain, "maintainAspectRatio"_n, [this] { invalidateDisplay(); });
}

void Image::setSmoothBitmapContent(bool smooth) {
  assign(smoothBitmapContent_, smooth, "smoothBitmapContent"_n, [this] {
    if (Bitmap* shown = bitmap()) shown->setSmoothing(smoothBitmapContent_);
  });
}

void Image::measure() {
  Component::measure();
  constexpr double empty = 48;
  // A component's preferred size may have changed since it was shown, so it is read anew.
  if (auto* component = dynamic_cast<const Component*>(content_.get()))
    contentSize_ = {component->preferredWidth(), component->preferredHeight()};
  const bool isShown = !contentSize_.isEmpty();
  setMeasured(isShown ? contentSize_.width() : empty, isShown ? contentSize_.height() : empty);
}

void Image::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (!content_ || contentSize_.isEmpty()) return;
  const QString mode = !scaleContent_         ? QStringLiteral("none")
                       : maintainAspectRatio_ ? QStringLiteral("fitRatio")
                                              : QStringLiteral("fit");
  const FittedView place =
      scaleToFit(mode, contentSize_, size, text("horizontalAlign"_n), text("verticalAlign"_n));
  // With a scale of 0.5 both ways, content of 200 by 100 takes 100 by 50.
  const QSizeF fitted(contentSize_.width() * place.scaleX, contentSize_.height() * place.scaleY);
  // A component is given the size and lays itself out. A bitmap gets it too, so it can prepare
  // pixels for it, while other nodes are scaled.
  if (auto* component = dynamic_cast<Component*>(content_.get())) {
    component->setActualSize(fitted.width(), fitted.height());
    component->move(place.x, place.y);
    return;
  }
  content_->setX(place.x);
  content_->setY(place.y);
  if (Bitmap* shown = bitmap()) {
    shown->setWidth(fitted.width());
    shown->setHeight(fitted.height());
    // Unscaled content may be larger than the image and is cut off at its edges.
    shown->setRoom(scaleContent_ ? std::nullopt : std::optional(size));
  } else {
    content_->setScaleX(place.scaleX);
    content_->setScaleY(place.scaleY);
  }
}

// --- animated pictures ---

void Image::play() {
  // Stopping first returns to frame 0, whereas resume() alone goes on from the frame shown.
  stop();
  resume();
}

void Image::stop() {
  pause();
  if (Bitmap* shown = bitmap()) shown->setFrame(0);
}

void Image::pause() {
  isPlaying_ = false;
  next_.cancel();
}

void Image::resume() {
  isPlaying_ = true;
  scheduleFrame();
}

void Image::scheduleFrame() {
  const Bitmap* shown = bitmap();
  // A pending timer is left alone, so repeated calls do not speed up the animation.
  if (!isPlaying_ || !stage() || !shown || shown->data()->frameCount() < 2 || next_.isPending()) return;
  next_ = after(shown->data()->duration(shown->frame()), this, [this] { nextFrame(); });
}

void Image::nextFrame() {
  Bitmap* shown = bitmap();
  if (!stage() || !shown) return;  // it goes on when it is back on the display
  // While the picture can't be seen no timer runs and the frame stays; the next painting schedules
  // it again. The weak reference allows for an image that is gone by then.
  if (!canBeSeen(*shown))
    return shown->whenPainted([self = WeakRef<Image>(this)] {
      if (self) self->scheduleFrame();
    });
  // After the last frame it starts over: of three frames, 2 is followed by 0.
  shown->setFrame((shown->frame() + 1) % shown->data()->frameCount());
  dispatch("update"_n);
  scheduleFrame();
}

}  // namespace sarvik
