#pragma once

#include "toolkit/controls/containers/panel_skin.h"

namespace sarvik {

// Outside the editor a content panel without a visible background shows no frame either.
class KvAbsolutelayoutPanelSkin : public PanelSkin {
  KV_OBJECT(KvAbsolutelayoutPanelSkin)
  KV_MEMBER_THEN(bool, hideInViewMode, setHideInViewMode, invalidateDisplay, false)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
