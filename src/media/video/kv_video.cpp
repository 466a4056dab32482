/*
 * Plays the video that a source names, keeping the display in step with source, settings and
 * active flag. Setters may run before createChildren() has made the display, so they store their
 * value and leave out what needs the display; createChildren() then hands everything over at once.
 * A changed source goes through resolve(), which works out the address, gives it to the display
 * and ends in followActive(), so the new video starts or stops by the flag.
 */
#include "media/video/kv_video.h"

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/relativization/relativizable_url.h"
#include "environment/users/user_manager.h"
#include "live/contracts/api.h"
#include "live/ords/relativizable_data_item.h"
#include "toolkit/images/image_source.h"

namespace sarvik {

KV_REGISTER(KvVideo, Canvas, "com.tolvane.sarvik.components")
    .element("components", "KvVideo")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .property("source", &KvVideo::source, &KvVideo::setSource)
    .property("active", &KvVideo::active, &KvVideo::setActive)
    .property("autoRepeat", &KvVideo::autoRepeat, &KvVideo::setAutoRepeat)
    .property("videoUrl", &KvVideo::videoUrl)
    .property("resizeEnabled", &KvVideo::resizeEnabled)
    .property("bgImage", &KvVideo::bgImage)
    .property("videoDisplay", &KvVideo::videoDisplay)
    .method("doAutoSize", &KvVideo::doAutoSize)
    .implements<IAutoSize>()
    .implements<IRelativizable>();

// It keeps to the middle, where a video of any shape covers it.
static const bool hasCameraIcon = addBuiltInImage("videoCamera", R"(
<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48" fill="#A9B6C1">
  <rect x="17" y="18.5" width="10" height="11" rx="1.5" ry="2"/>
  <path d="M27.7 22.4l3.3-2.9v9l-3.3-2.9z"/>
</svg>)");

void KvVideo::createChildren() {
  Canvas::createChildren();
  // Added before the display, so that the camera lies behind the video.
  icon_ = addChrome(make<Image>());
  icon_->setMaintainAspectRatio(false);
  icon_->setSource("videoCamera");
  display_ = addChrome(make<VideoDisplay>());
  display_->addEventListener("rewind"_n, {this, &KvVideo::repeat});
  addEventListener("CleanUp"_n, {display_.get(), &VideoDisplay::close});
  passSettings();
  resolve();  // only now is it sure to belong to a document
}

void KvVideo::updateDisplay(QSizeF size) {
  Canvas::updateDisplay(size);
  if (!display_) return;
  icon_->setActualSize(size.width(), size.height());
  display_->setActualSize(size.width(), size.height());
}

void KvVideo::setSource(const QString& source) {
  assign(source_, RelativizableUrlUtils::withoutAnyOrdPrefix(source), "source"_n);
  resolve();
}

void KvVideo::resolve() {
  QString address = source_.isEmpty() ? QString() : source_;
  const QString host = UserManager::instance().host();
  // Only an address that doesn't begin with "http" is looked up at the user's host; with no host
  // known it stays as written.
  if (!address.isEmpty() && !address.startsWith(u"http") && !host.isEmpty())
    address = SarvikAPI::getInstance(host)->getResourceUrl(address);
  if (!address.isEmpty()) address = RelativizableUrlUtils::untokenizeUrl(address, *this);
  assign(videoUrl_, address, "videoUrl"_n);
  if (display_) display_->setSource(videoUrl_);
  followActive();
}

void KvVideo::passSettings() {
  if (!display_) return;
  display_->setSmoothing(smoothing_);
  display_->setMaintainAspectRatio(maintainAspectRatio_);
  display_->setVolume(volume_);
  display_->setBufferTime(bufferTime_);
}

void KvVideo::setActive(bool active) {
  assign(active_, active, "active"_n);
  followActive();
}

void KvVideo::setAutoRepeat(bool autoRepeat) {
  assign(autoRepeat_, autoRepeat, "autoRepeat"_n);
  // Switched on for an active video, this plays at once instead of waiting for the next "rewind";
  // switched off, it doesn't stop what is playing.
  repeat();
}

void KvVideo::followActive() {
  if (!display_) return;
  if (active_) return display_->play();
  display_->stop();
}

void KvVideo::repeat() {
  if (display_ && active_ && autoRepeat_) display_->play();
}

void KvVideo::doAutoSize() {
  if (!display_) return;
  // Unless both sides are above zero the widget takes 64 by 48; a width of 320 with a height of 0
  // still counts as unknown.
  const bool isKnown = display_->videoWidth() > 0 && display_->videoHeight() > 0;
  setWidth(isKnown ? display_->videoWidth() : 64);
  setHeight(isKnown ? display_->videoHeight() : 48);
}

void KvVideo::unrelativize() {
  // The resolved address becomes the source itself; an empty one is skipped, so a source that gave
  // no address is kept.
  if (!videoUrl_.isEmpty()) setSource(videoUrl_);
}

std::vector<Ref<RelativizableDataItem>> KvVideo::getRelativizableDataItems() {
  return {referenceItem(*this, addressField())};
}

}  // namespace sarvik
