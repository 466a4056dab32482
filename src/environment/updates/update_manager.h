#pragma once

#include "environment/updates/update_build.h"
#include "toolkit/controls/containers/title_window.h"

namespace sarvik {

// Tells a super user what has been published since the running version, and installs it on the host when he
// says so.
class SarvikUpdateManager : public TitleWindow {
 public:
  // Opens the window when there is something newer, or in any case. Only HTTPS addresses are asked.
  static void checkUpdate(bool showAlways = false);

  // For all builds of the product, the latest first.
  explicit SarvikUpdateManager(std::vector<SarvikUpdateBuild> builds);

 private:
  static void manifestArrived(const QString& text, bool showAlways);

  double latestVersion() const { return builds_.empty() ? currentVersion_ : builds_.front().version; }
  void addHeadline();
  void addVersions();
  void addAutomaticOption();
  void addButtons();
  QString changeLog() const;
  void setAutomatic(bool automatic);
  void startUpdate();
  void runUpdates();
  void close();

  const double currentVersion_;
  const std::vector<SarvikUpdateBuild> builds_;
  std::vector<SarvikUpdateBuild> newBuilds_;  // than the running version
  bool restartRequired_ = false;
};

}  // namespace sarvik
