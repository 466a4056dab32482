#pragma once

#include "platform/video_decoder.h"
#include "toolkit/component.h"
#include "toolkit/video/video_file.h"

namespace sarvik {

// Plays a video, painted like anything else on the stage; where there is no frame it is transparent. Nothing
// is fetched or loaded before the first play(). At its end the video goes back to its start and "rewind" is
// sent; one that cannot be played sends "ioError", and is tried again when that was the host's trouble.
class VideoDisplay : public Component {
  KV_OBJECT(VideoDisplay)
  KV_MEMBER_THEN(QString, source, setSource, close)  // a web address
  KV_MEMBER_THEN(double, volume, setVolume, applyVolume, 1)
  KV_MEMBER(double, bufferTime, setBufferTime, 0.1)  // always met: a video plays when all of it has come
  KV_MEMBER_THEN(bool, maintainAspectRatio, setMaintainAspectRatio, damage, true)
  KV_MEMBER_THEN(bool, smoothing, setSmoothing, damage, true)

 public:
  void play();
  void stop();
  void close();  // also lets go of the video and its picture
  bool playing() const { return playing_; }
  int videoWidth() const { return std::max(videoSize().width(), 0); }  // 0 before the first frame
  int videoHeight() const { return std::max(videoSize().height(), 0); }

  QRectF drawnBounds() const override { return QRectF(QPointF(), ownSize()); }
  bool containsPoint(QPointF local) const override { return drawnBounds().contains(local); }
  void paint(QPainter& painter) const override;

 private:
  QSize videoSize() const { return decoder_ ? decoder_->size() : QSize(); }
  void open(const QString& path);
  void frameArrived();
  void pauseForRest();
  void afterDecoder(void (VideoDisplay::*step)());
  void rewind();
  void fail();
  void applyVolume();

  Ref<VideoFile> file_;
  std::unique_ptr<VideoDecoder> decoder_;
  PendingCall retry_;
  mutable QImage frame_;  // null until the latest is painted
  bool playing_ = false;
};

}  // namespace sarvik
