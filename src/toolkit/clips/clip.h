#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Artwork with numbered frames, from 1. It measures as large as its art, and is stretched to any other size
// together with its parts, which it has as members by their names.
class Clip : public Component {
  KV_OBJECT(Clip)

 public:
  using Art = std::function<void(QPainter& painter, int frame)>;  // may leave the painter in any state

  explicit Clip(QSizeF size = {0, 0}, int totalFrames = 1, Art art = {});

  int currentFrame() const { return frame_; }
  int totalFrames() const { return totalFrames_; }
  void setLabels(const QStringList& labels) { labels_ = labels; }  // of the first frames, in their order
  QString currentLabel() const { return labels_.value(frame_ - 1); }
  // A number, which is kept within the frames, or a label. An unknown label leaves the frame and gives false.
  bool gotoAndStop(const Value& frame);
  bool gotoAndPlay(const Value& frame);
  void play();  // round and round, as long as it can be seen
  void stop();
  void setFrameRate(double perSecond) { frameRate_ = perSecond; }
  void setFrameAction(int frame, std::function<void()> action);  // runs whenever the clip comes to that frame

  // Parts lie over the art, in its coordinates.
  template <class Part>
  Ref<Part> addPart(const QString& name, Ref<Part> part) {
    part->setName(name);
    insertChild(children_.content, part, -1);
    return part;
  }
  bool hasMember(Name name) const override { return Component::hasMember(name) || part(name); }
  Value get(Name name) const override;

  QTransform childrenToOwn() const override;
  QRectF drawnBounds() const override { return QRectF(QPointF(), ownSize()); }
  bool containsPoint(QPointF local) const override { return art_ && drawnBounds().contains(local); }
  void paint(QPainter& painter) const override;

 protected:
  void measure() override { setMeasured(artSize_.width(), artSize_.height()); }
  void updateDisplay(QSizeF size) override;

 private:
  Node* part(Name name) const;
  bool goTo(const Value& frame);
  void scheduleStep() const;
  void step();

  QSizeF artSize_;
  Art art_;
  QStringList labels_;
  QHash<int, std::function<void()>> actions_;
  int frame_ = 1;
  int totalFrames_;
  double frameRate_ = 24;
  bool isPlaying_ = false;
  mutable PendingCall nextStep_;
};

}  // namespace sarvik
