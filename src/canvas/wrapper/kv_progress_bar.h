#pragma once

#include "toolkit/controls/progress/progress_bar.h"

namespace sarvik {

// A progress bar for those who place it by hand. Without a track it neither measures nor draws.
class KvProgressBar : public ProgressBar {
  KV_OBJECT(KvProgressBar)

 public:
  double getPrefferedHeight() const;
  Node* getTrackSkin() const { return track(); }

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
