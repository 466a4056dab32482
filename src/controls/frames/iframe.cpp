#include "controls/frames/iframe.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "controls/frame_watchers/view_stack_mediator.h"
#include "controls/frames/iframe_applet_manager.h"
#include "core/class_info.h"
#include "platform/system.h"
#include "runtime/settings/settings.h"

namespace sarvik {

KV_REGISTER(IFrame, BaseIFrame, "com.tolvane.sarvik.components.iframe")
    .property("overlayEnabled", &IFrame::overlayEnabled)
    .feature(InitialStyles{[](Component& widget) {
      auto& frame = static_cast<IFrame&>(widget);
      frame.setId(uniqueId());
      frame.setName(frame.id());
      frame.setSource(SarvikSettings::defaultWebPage);
    }});

void IFrame::addMediators() {
  BaseIFrame::addMediators();
  addPropertyMediator(make<ViewStackSelectedChildChangeDetectorIFrameVisualPropertyMediator>(*this));
}

void IFrame::clearMediators() {
  BaseIFrame::clearMediators();
  IFrameAppletManager::instance().unregisterIFrame(*this);
}

bool IFrame::updatedShouldShowInBackground() const {
  return !overlayMode_ && BaseIFrame::updatedShouldShowInBackground();
}

void IFrame::overlayModeChanged() {
  isModeNew_ = true;
  handleShouldMoveToBackgroundChange();
}

void IFrame::containsAppletChange() {
  if (overlayEnabled())
    IFrameAppletManager::instance().registerIFrame(*this);
  else
    setAppletOverlayData({});
}

// The page comes back late, so that it does not flash between two dialogs.
void IFrame::setAppletOverlayData(const OverlayData& data) {
  constexpr double returnDelay = 300;
  if (data.equals(overlay_)) return;
  overlay_ = data;
  isOverlayNew_ = true;
  if (data.noOverlap())
    after(returnDelay, this, [this] { invalidateProperties(); });
  else
    invalidateProperties();
}

void IFrame::commitProperties() {
  const Ref<Object> self(this);
  BaseIFrame::commitProperties();
  if (std::exchange(isModeNew_, false)) containsAppletChange();
  if (std::exchange(isOverlayNew_, false)) overlay_.arrangePosition(page(), *this);
}

}  // namespace sarvik
