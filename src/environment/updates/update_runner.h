#pragma once

#include "environment/updates/update_build.h"
#include "toolkit/controls/containers/title_window.h"
#include "toolkit/controls/progress/progress_bar.h"
#include "toolkit/controls/text/text.h"

namespace sarvik {

// Installs builds on the host, the oldest first: it fetches each archive and hands it to the host. Nobody can
// stop it. What was installed stays when a later one fails.
class SarvikUpdateRunner : public TitleWindow {
 public:
  // The latest first.
  static void run(const std::vector<SarvikUpdateBuild>& builds);

  explicit SarvikUpdateRunner(const std::vector<SarvikUpdateBuild>& builds);

 private:
  void installNext();
  void upload(const QByteArray& archive);
  void installed();
  void restartStation();
  void reloadAfter(int seconds);
  void fail();

  std::vector<SarvikUpdateBuild> waiting_;
  SarvikUpdateBuild build_;  // being installed, or installed last
  const bool restartRequired_;
  Ref<Text> progress_;
  Ref<ProgressBar> step_;
};

}  // namespace sarvik
