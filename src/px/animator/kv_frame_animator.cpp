#include "px/animator/kv_frame_animator.h"

#include "core/class_info.h"
#include "core/list_of.h"
#include "dashboard/relativization/relativizable_url.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"

namespace sarvik {

KV_REGISTER(KvFrameAnimator, PxLabel, "com.tolvane.px.components")
    .element("px", "KvFrameAnimator")
    .feature(PxElement{"ZelAnimator"})
    .feature(DataBinder{.defaultBooleanProperty = "active", .acceptedDataType = DataType::RealTime})
    .property("frames", &KvFrameAnimator::frames, &KvFrameAnimator::setFrames)
    .silent()
    .writeOnly("image0", &KvFrameAnimator::setFrame<0>)
    .writeOnly("image1", &KvFrameAnimator::setFrame<1>)
    .writeOnly("image2", &KvFrameAnimator::setFrame<2>)
    .writeOnly("image3", &KvFrameAnimator::setFrame<3>)
    .writeOnly("image4", &KvFrameAnimator::setFrame<4>)
    .property("imageInactive", &KvFrameAnimator::imageInactive, &KvFrameAnimator::setImageInactive)
    .property("firstFrameIndex", &KvFrameAnimator::firstFrameIndex, &KvFrameAnimator::setFirstFrameIndex)
    .property("lastFrameIndex", &KvFrameAnimator::lastFrameIndex, &KvFrameAnimator::setLastFrameIndex)
    .property("intervalMillis", &KvFrameAnimator::intervalMillis, &KvFrameAnimator::setIntervalMillis);

constexpr QLatin1String frameField{"image"};

KvFrameAnimator::KvFrameAnimator() {
  addChrome(pictures_);
  timer_->addEventListener("timer"_n, {this, &KvFrameAnimator::tick});
  addEventListener("addedToStage"_n, {this, &Component::invalidateProperties});
  addEventListener("removedFromStage"_n, {this, &KvFrameAnimator::stopTimer});
}

void KvFrameAnimator::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>(
          {"imageInactive", "image0", "image1", "image2", "image3", "image4", "intervalMillis"})
      .registerSetter<BooleanPropertySetter>({"active"});
}

// --- pictures ---

Ref<List> KvFrameAnimator::frames() const {
  return listOf(frames_);
}

void KvFrameAnimator::setFrames(const Ref<List>& addresses) {
  frames_.clear();
  for (const Value& address : addresses ? addresses->items() : std::vector<Value>())
    frames_ += address.isNone() ? "" : RelativizableUrlUtils::withoutAnyOrdPrefix(address.toText());
  picturesChanged();
}

void KvFrameAnimator::writeFrame(int index, const QString& address) {
  writtenFrames_[index] = address.isNull() ? "" : RelativizableUrlUtils::withoutAnyOrdPrefix(address);
  picturesChanged();
}

bool KvFrameAnimator::set(Name name, const Value& value) {
  bool isFrame = false;
  const int index =
      name.text().startsWith(frameField) ? name.text().mid(frameField.size()).toInt(&isFrame) : 0;
  if (!isFrame || index < 0 || index >= frames_.size()) return PxLabel::set(name, value);
  writeFrame(index, fromValue<QString>(value));
  return true;
}

void KvFrameAnimator::setImageInactive(const QString& address) {
  assign(imageInactive_, RelativizableUrlUtils::withoutAnyOrdPrefix(address), "imageInactive"_n,
         [this] { picturesChanged(); });
}

void KvFrameAnimator::picturesChanged() {
  picturesChanged_ = true;
  invalidateProperties();
}

void KvFrameAnimator::loadPictures() {
  for (const auto& [index, address] : std::exchange(writtenFrames_, {})) {
    while (frames_.size() <= index) frames_ += QStringLiteral("");
    frames_[index] = address;
  }
  pictures_->load(inactivePicture, imageInactive_);
  for (int index = 0; index < frames_.size(); ++index) pictures_->load(index, frames_[index]);
  pictures_->unloadFrom(int(frames_.size()));
}

// --- the run ---

void KvFrameAnimator::setFirstFrameIndex(int index) {
  runChanged();
  assign(first_, index, "firstFrameIndex"_n);
}

void KvFrameAnimator::setLastFrameIndex(int index) {
  runChanged();
  assign(last_, index, "lastFrameIndex"_n);
}

void KvFrameAnimator::runChanged() {
  runChanged_ = true;
  invalidateProperties();
}

void KvFrameAnimator::setIntervalMillis(double milliseconds) {
  if (!std::isfinite(milliseconds) || milliseconds < 0) return;
  assign(interval_, milliseconds, "intervalMillis"_n, [this] {
    timer_->setDelay(std::max(interval_, Frames::interval));  // no screen shows more
    invalidateProperties();
  });
}

void KvFrameAnimator::commitProperties() {
  PxLabel::commitProperties();
  if (std::exchange(picturesChanged_, false)) loadPictures();
  if (std::exchange(runChanged_, false)) current_ = reverse_ ? last_ : first_;
  pictures_->show(!active_ ? inactivePicture : current_ < 0 ? noPicture : current_);
  if (!active_ || !stage() || interval_ == 0)
    timer_->stop();
  else if (!timer_->running())
    timer_->start();
}

void KvFrameAnimator::tick() {
  for (qsizetype tried = 0; active_ && tried < frames_.size(); ++tried) {
    if (!step()) return setActive(false);
    if (!frames_.value(current_).isEmpty()) return invalidateProperties();
  }
}

bool KvFrameAnimator::step() {
  const qint64 count = frames_.size();
  qint64 next = qint64(current_) + (reverse_ ? -1 : 1);
  const bool isBeyond = (first_ != last_ || !loop_) && (reverse_ ? next < first_ : next > last_);
  if (isBeyond && loop_) next = reverse_ ? last_ : first_;
  current_ = int(!reverse_ ? next % count : next < 0 ? count - 1 : next);
  return !isBeyond || loop_;
}

// --- size ---

void KvFrameAnimator::updateDisplay(QSizeF size) {
  PxLabel::updateDisplay(size);
  pictures_->setActualSize(size.width(), size.height());
}

void KvFrameAnimator::doAutoSize() {
  constexpr QSizeF withoutPictures(48, 48);
  const QSizeF largest = pictures_->largestSize();
  const QSizeF size = largest.isEmpty() ? withoutPictures : largest;
  setWidth(size.width());
  setHeight(size.height());
}

// --- references ---

bool KvFrameAnimator::findAndReplace(const QString& find, const QString& replacement, int operations) {
  const QStringList framesBefore = frames_;
  const QString inactiveBefore = imageInactive_;
  for (QString& address : frames_) address = OrdUtils::replaceNodeOrd(address, find, replacement, operations);
  if (frames_ != framesBefore) picturesChanged();
  setImageInactive(OrdUtils::replaceNodeOrd(imageInactive_, find, replacement, operations));
  return frames_ != framesBefore || imageInactive_ != inactiveBefore;
}

std::vector<Ref<RelativizableDataItem>> KvFrameAnimator::getRelativizableDataItems() {
  std::vector<Ref<RelativizableDataItem>> items;
  if (!imageInactive_.isEmpty()) items.push_back(referenceItem(*this, "imageInactive"_n));
  for (int index = 0; index < frames_.size(); ++index)
    if (!frames_[index].isEmpty())
      items.push_back(
          referenceItem(*this, Name(QString(frameField + QString::number(index))), frames_[index]));
  return items;
}

}  // namespace sarvik
