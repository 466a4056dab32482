#pragma once

#include "controls/frame_watchers/invalidatable_base.h"
#include "toolkit/node.h"

namespace sarvik {

class IFrame;

// A page with an applet stays in front, where it would hide the application's pop-ups. This tells the frames
// of such pages how far they are covered: by the blanket of a modal pop-up, or by objects of listed classes.
class IFrameAppletManager : public InvalidatableBase {
 public:
  static IFrameAppletManager& instance();
  static void setOverLapClasses(std::vector<const ClassInfo*> classes);
  IFrameAppletManager();

  void registerIFrame(IFrame& frame);
  void unregisterIFrame(IFrame& frame);
  void evaluateOverlay(IFrame& frame, bool isRetry = false);

 protected:
  void commitProperties() override;

 private:
  void added(Event& event);
  void consider(Node& node);
  void popUpLeft(Event& event);

  std::vector<const ClassInfo*> overLapClasses_;
  std::vector<WeakRef<Node>> popUps_;
  std::vector<WeakRef<IFrame>> frames_;
};

}  // namespace sarvik
