#pragma once

#include <map>

#include "px/labels/px_label.h"
#include "px/widgets/picture_stack.h"

namespace sarvik {

// Shows pictures in turn while it is active and on the display, and another one while it is not active.
// Frames without an address are skipped. A run without `loop` ends by making it inactive.
class KvFrameAnimator : public PxLabel {
  KV_OBJECT(KvFrameAnimator)
  KV_MEMBER_THEN(bool, active, setActive, invalidateProperties, true)
  KV_MEMBER(bool, loop, setLoop, true)
  KV_MEMBER(bool, reverse, setReverse, false)

 public:
  KvFrameAnimator();
  void registerSetters() override;

  // Of a station's address only the ord is kept.
  Ref<List> frames() const;  // a copy
  void setFrames(const Ref<List>& addresses);
  template <int index>
  void setFrame(const QString& address) {
    writeFrame(index, address);
  }
  const QString& imageInactive() const { return imageInactive_; }
  void setImageInactive(const QString& address);

  // Writing either begins the run anew. While they are equal, a loop takes all frames.
  int firstFrameIndex() const { return first_; }
  void setFirstFrameIndex(int index);
  int lastFrameIndex() const { return last_; }
  void setLastFrameIndex(int index);
  double intervalMillis() const { return interval_; }  // 0 holds the frame
  void setIntervalMillis(double milliseconds);
  int currentFrame() const { return current_; }

  bool set(Name name, const Value& value) override;  // "image5" and on are the further frames
  void doAutoSize() override;

  void relativize(bool) override {}
  void unrelativize() override {}
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  static constexpr int inactivePicture = -1, noPicture = -2;

  void writeFrame(int index, const QString& address);
  void picturesChanged();
  void loadPictures();
  void runChanged();
  void stopTimer() { timer_->stop(); }
  void tick();
  bool step();  // false: the run has ended

  QStringList frames_;
  std::map<int, QString> writtenFrames_;  // they join the list in the next commit
  QString imageInactive_;
  Ref<PictureStack> pictures_ = make<PictureStack>(PictureStack::Keep::TopLeft);
  double interval_ = 100;
  Ref<Timer> timer_ = make<Timer>(interval_);
  int first_ = 0, last_ = 0, current_ = 0;
  bool picturesChanged_ = false;
  bool runChanged_ = false;
};

}  // namespace sarvik
