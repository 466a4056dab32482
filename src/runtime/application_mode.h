#pragma once

#include <QString>

namespace sarvik {

// How the program runs. The navigation and the start-up write it.
struct ApplicationMode {
  static inline QString name = QStringLiteral("view");  // "edit": the editor is working on the dashboard
  static inline bool startedWithDashboard = false;      // the start arguments name the dashboard to show
  static inline bool dynamicMode = false;  // a dropped point stands for those of all its node's siblings
};

inline bool isEditMode() {
  return ApplicationMode::name == u"edit";
}
// Not the mode "view": that one may have begun with the list of dashboards.
inline bool isViewerMode() {
  return ApplicationMode::startedWithDashboard;
}

}  // namespace sarvik
