/*
 * Fetches a video into a file, opens a decoder on it and paints its latest frame. play() starts
 * the chain and may be called at any stage of it; `playing_` holds the wish to play, which open()
 * obeys once the decoder exists. The decoder's reports of its end or failure are put off to a
 * later call before they change anything here. close() takes all of it down, and a failure goes
 * through it too.
 */
#include "toolkit/video/video_display.h"

#include <QDebug>
#include <QPainter>

#include "core/class_info.h"
#include "core/rest.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(VideoDisplay, Component, "")
    .property("playing", &VideoDisplay::playing)
    .property("videoWidth", &VideoDisplay::videoWidth)
    .property("videoHeight", &VideoDisplay::videoHeight)
    .method("play", &VideoDisplay::play)
    .method("stop", &VideoDisplay::stop)
    .method("close", &VideoDisplay::close)
    .event("rewind")
    .event("ioError");

void VideoDisplay::play() {
  if (source_.isEmpty() || std::exchange(playing_, true)) return;
  if (decoder_) return decoder_->play();
  // The fetch is already under way, after a stop() for instance; setting `playing_` above is
  // enough for open() to start the video.
  if (file_) return;
  file_ = make<VideoFile>();
  file_->fetch(source_, [this](const QString& path) {
    if (path.isNull()) return fail();
    // The file is held weakly, so that a close() during the preparation leaves nothing to open.
    VideoDecoder::prepare([this, path, file = WeakRef<VideoFile>(file_)] {
      if (file) open(path);
    });
  });
}

void VideoDisplay::stop() {
  retry_.cancel();
  if (std::exchange(playing_, false) && decoder_) decoder_->stop();
}

void VideoDisplay::close() {
  retry_.cancel();
  playing_ = false;
  decoder_ = nullptr;
  file_ = nullptr;
  frame_ = {};
  damage();
}

void VideoDisplay::open(const QString& path) {
  const auto failed = [this](const QString& reason) {
    qDebug().noquote() << "A video cannot be played:" << reason;
    afterDecoder(&VideoDisplay::fail);
  };
  decoder_ = VideoDecoder::open(path, {.frameArrived = [this] { frameArrived(); },
                                       .ended = [this] { afterDecoder(&VideoDisplay::rewind); },
                                       .failed = failed});
  if (!decoder_) return fail();
  applyVolume();
  if (playing_) decoder_->play();
}

void VideoDisplay::frameArrived() {
  // Only forgotten here; paint() fetches the new one, so frames that are never painted cost no
  // fetch.
  frame_ = {};
  if (canBeSeen(*this)) return damage();
  if (Rest::current()) afterDecoder(&VideoDisplay::pauseForRest);
}

void VideoDisplay::pauseForRest() {
  // Asked again, for this runs on a later call and the video may have been stopped or closed
  // since.
  if (!playing_ || !decoder_) return;
  decoder_->setPaused(true);
  Rest::after(0, file_, [this] {
    if (playing_) decoder_->setPaused(false);
  });
}

// Listeners may close the video, which the decoder must not see from within its own call.
void VideoDisplay::afterDecoder(void (VideoDisplay::*step)()) {
  sarvik::callLater(file_, [this, step] { (Ref<VideoDisplay>(this).get()->*step)(); });
}

void VideoDisplay::rewind() {
  // Stopped before the event, so that a listener's play() is not turned away as already playing.
  stop();
  dispatch("rewind"_n);
}

void VideoDisplay::fail() {
  constexpr double patience = 30'000;
  // Keeps this object alive should a listener drop the last reference to it.
  const Ref<Object> self(this);
  // Must be read before close(), which lets go of the file.
  const bool mayComeLater = file_ && file_->mayComeLater();
  close();
  // Set after close(), which would cancel it, and before the event, so that a listener can still
  // call it off with stop() or close(). The wait is 30 seconds.
  if (mayComeLater) retry_ = Rest::after(patience, this, [this] { play(); });
  dispatch("ioError"_n);
}

void VideoDisplay::applyVolume() {
  // Written so that NaN is silent, like zero and negative volumes; 1.5 plays as 1.
  if (decoder_) decoder_->setVolume(volume_ > 0 ? std::min(volume_, 1.0) : 0);
}

void VideoDisplay::paint(QPainter& painter) const {
  // Also covers a missing decoder, whose size is empty, so the next line may use it.
  if (videoSize().isEmpty()) return;
  if (frame_.isNull()) frame_ = decoder_->frame();
  QRectF place = drawnBounds();
  // A 1920x1080 frame in a 400x400 area becomes 400x225, and centring puts its top at 87.5.
  if (maintainAspectRatio_) place.setSize(QSizeF(frame_.size()).scaled(place.size(), Qt::KeepAspectRatio));
  place.moveCenter(drawnBounds().center());
  painter.save();
  painter.setRenderHint(QPainter::SmoothPixmapTransform, smoothing_);
  painter.setRenderHint(QPainter::Antialiasing, painter.deviceTransform().isRotating());
  painter.drawImage(place, frame_);
  painter.restore();
}

}  // namespace sarvik
