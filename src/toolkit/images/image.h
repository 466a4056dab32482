#pragma once

#include "core/clock.h"
#include "toolkit/component.h"
#include "toolkit/images/bitmap.h"

namespace sarvik {

// Loads a picture, or whatever else its source makes, and shows it fitted to its size; the styles
// horizontalAlign and verticalAlign place it where room is left. An address is a full one ("http://..."):
// KvMedia shows pictures of the host by their ord.
//
// A new source takes effect in the next commit. The old picture stays until the new one is there; the same
// source again does nothing. "complete" says that content is shown, "ioError" that there is none to show.
// When that is the host's trouble, the picture is asked for again until there is an answer.
class Image : public Component {
  KV_OBJECT(Image)

 public:
  Image();

  const Value& source() const { return source_; }  // see image_source.h
  virtual void setSource(const Value& source);
  void reload();  // fetches an address anew
  void unload();

  Node* content() const { return content_; }  // none until it is loaded
  double contentWidth() const { return contentSize_.width(); }
  double contentHeight() const { return contentSize_.height(); }
  bool scaleContent() const { return scaleContent_; }
  void setScaleContent(bool scale);
  bool maintainAspectRatio() const { return maintainAspectRatio_; }
  virtual void setMaintainAspectRatio(bool maintain);
  bool smoothBitmapContent() const { return smoothBitmapContent_; }
  void setSmoothBitmapContent(bool smooth);

  // Animated pictures play by themselves, as long as they can be seen, and send "update" with each frame.
  void play();   // from the first frame
  void stop();   // back to the first frame
  void pause();  // where it stands
  void resume();

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  Bitmap* bitmap() const { return dynamic_cast<Bitmap*>(content_.get()); }

 private:
  void load();
  void loaded(const Ref<ImageData>& data);
  void show(Ref<Node> content, QSizeF size);
  void fetch(const QString& address);
  void failed();
  void scheduleFrame();
  void nextFrame();

  Value source_;
  Ref<Node> content_;
  QSizeF contentSize_{0, 0};
  uint32_t question_ = 0;  // which answer is awaited
  bool sourceChanged_ = false;
  bool scaleContent_ = true;
  bool maintainAspectRatio_ = true;
  bool smoothBitmapContent_ = true;
  bool isPlaying_ = true;
  PendingCall next_;
  PendingCall retry_;
};

}  // namespace sarvik
