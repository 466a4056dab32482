#pragma once

#include "toolkit/container.h"
#include "toolkit/controls/text/text.h"
#include "viewer/controls/busy_indicator.h"

namespace sarvik {

// Covers the window while the program logs in by itself. Its button sends "cancel".
class LaunchScreen : public Container {
 public:
  LaunchScreen();

  void show(const QString& host);
  void hide();

 private:
  Ref<BusyIndicator> busy_;
  Ref<Label> note_;
};

}  // namespace sarvik
