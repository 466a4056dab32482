#pragma once

#include "dashboard/contracts/iauto_size.h"
#include "px/brushes/image_address.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/images/image.h"
#include "toolkit/video/video_display.h"

namespace sarvik {

// Plays one video while it is `active`. A camera shows through until there are frames.
class KvVideo : public Canvas, public IAutoSize, public ImageAddress {
  KV_OBJECT(KvVideo)
  KV_MEMBER_THEN(bool, smoothing, setSmoothing, passSettings, true)
  KV_MEMBER_THEN(bool, maintainAspectRatio, setMaintainAspectRatio, passSettings, true)
  KV_MEMBER_THEN(double, volume, setVolume, passSettings, 1)
  KV_MEMBER_THEN(double, bufferTime, setBufferTime, passSettings, 0.1)

 public:
  const QString& source() const { return source_; }  // an ord, a resource path or a web address
  void setSource(const QString& source);
  // Each write counts: it starts a video again that was closed.
  bool active() const { return active_; }
  void setActive(bool active);
  bool autoRepeat() const { return autoRepeat_; }
  void setAutoRepeat(bool autoRepeat);
  const QString& videoUrl() const { return videoUrl_; }
  Image* bgImage() const { return icon_; }  // both are made on the display
  VideoDisplay* videoDisplay() const { return display_; }

  void doAutoSize() override;
  bool resizeEnabled() const override { return true; }
  void unrelativize() override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  void createChildren() override;
  void updateDisplay(QSizeF size) override;
  Name addressField() const override { return "source"_n; }
  QString ownHostText() const override { return QStringLiteral(""); }

 private:
  void resolve();
  void passSettings();
  void followActive();
  void repeat();

  QString source_;
  QString videoUrl_;
  Ref<Image> icon_;
  Ref<VideoDisplay> display_;
  bool active_ = false;
  bool autoRepeat_ = true;
};

}  // namespace sarvik
