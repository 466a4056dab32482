#pragma once

#include "toolkit/clips/clip.h"
#include "toolkit/controls/progress/marker_animation.h"

namespace sarvik {

// Covers the window while the program gets ready, and lets no press through. Its position is its centre. At
// its end it leaves the stage and sends "complete".
class AppPreloader : public Component {
  KV_OBJECT(AppPreloader)

 public:
  // Shows one while the steps run, each after a frame of its own.
  static void showDuring(std::vector<std::function<void()>> steps);

  void showProgress(double done, double total);
  void initComplete();

  Clip* animation() const { return animation_; }
  MarkerAnimation* marker() const { return marker_; }  // none once all is done

 protected:
  virtual const ClassInfo* animationOverride() const { return nullptr; }  // goes before the theme's
  virtual Ref<MarkerAnimation> getMarker() const { return make<MarkerAnimation>(); }

  void createChildren() override;

 private:
  void runStep(std::vector<std::function<void()>> steps, size_t index);
  void setPartText(Name part, const QString& text);
  void center();
  void swallow(Event& event) { event.stopImmediatePropagation(); }
  void leave();

  Ref<Clip> animation_;
  Ref<MarkerAnimation> marker_;
  QSizeF stageSize_;
};

}  // namespace sarvik
