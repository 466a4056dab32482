#pragma once

#include "controls/frames/base_iframe.h"
#include "controls/pages/overlay_data.h"

namespace sarvik {

// A web frame that follows the stacks around it, and whose page gives way to pop-ups while it must stay in
// front.
class IFrame : public BaseIFrame {
  KV_OBJECT(IFrame)
  KV_MEMBER_THEN(bool, overlayMode, setOverlayMode, overlayModeChanged, false)  // as if it held an applet

 public:
  bool overlayEnabled() const { return overlayMode_ || page().containsApplet(); }
  const OverlayData& appletOverlayData() const { return overlay_; }
  void setAppletOverlayData(const OverlayData& data);

 protected:
  void addMediators() override;
  void clearMediators() override;
  bool updatedShouldShowInBackground() const override;
  void containsAppletChange() override;
  void commitProperties() override;

 private:
  void overlayModeChanged();

  OverlayData overlay_;
  bool isOverlayNew_ = false;
  bool isModeNew_ = false;
};

}  // namespace sarvik
