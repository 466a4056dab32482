#pragma once

#include "dashboard/contracts/ineed_clear.h"
#include "platform/http.h"
#include "toolkit/controls/containers/canvas.h"
#include "toolkit/controls/text/label.h"
#include "toolkit/images/image.h"

namespace sarvik {

// A video of the online video service, shown by its title and thumbnail. The service's player is a program
// for another runtime, so playing opens the video in the system's browser, and `state`, `duration` and
// `currentTime` stay those of a widget without player.
class KvTube : public Canvas, public INeedClear {
  KV_OBJECT(KvTube)
  KV_MEMBER_THEN(QString, url, setUrl, takeId)
  KV_MEMBER(bool, playOnLoad, setPlayOnLoad, false)
  KV_MEMBER_THEN(QString, title, setTitle, invalidateProperties)
  KV_MEMBER_THEN(QString, thumbnailURL, setThumbnailURL, showThumbnail)

 public:
  KvTube();

  // Whatever is written counts; the latest request of a frame holds.
  void requestPlay(const Value&);
  void cancelPlay(const Value&) { isPlayRequested_ = false; }
  Image* wmodLoader() const { return thumbnail_; }

  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }
  bool clearAll() override;
  bool isClean() const override { return isClean_; }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  void takeId();
  void askFeed();
  void readFeed(const HttpResponse& response);
  void showThumbnail();

  QString videoId_;
  Ref<HttpCall> feed_;
  Ref<Image> thumbnail_;
  Ref<Label> caption_;
  bool isIdNew_ = false;
  bool isPlayRequested_ = false;
  bool isClean_ = false;
};

}  // namespace sarvik
