#pragma once

#include "toolkit/images/image.h"

namespace sarvik {

// The picture of a widget, by its address; one with ".gif" in it is played. "complete", "ioError" and, with
// each frame of an animation, "update" are those of its holder.
class PictureLoader : public Component {
  KV_OBJECT(PictureLoader)
  KV_MEMBER_THEN(QString, source, setSource, sourceChanged)  // an empty one hides the picture
  KV_MEMBER(bool, disabled, setDisabled, false)              // asks the owner not to move it

 public:
  Image* contentHolder() const { return holder_; }  // none before the first address
  double contentWidth() const { return holder_ ? holder_->contentWidth() : 0; }
  double contentHeight() const { return holder_ ? holder_->contentHeight() : 0; }

  void play();  // on from where it stands
  void stop();
  bool clearAll();

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void sourceChanged();
  void makeHolder();
  void forward(Event& event);

  Ref<Image> holder_;
  bool sourceChanged_ = false;
  bool isAnimation_ = false;
};

}  // namespace sarvik
