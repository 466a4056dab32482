#pragma once

#include "behaviours/chains/base_behavior_action.h"

namespace sarvik {

// Writes the dashboard that is on show to the user's host, and says whether the host took it.
class SaveDashboardAction : public BaseBehaviorAction {
  KV_OBJECT(SaveDashboardAction)
  KV_MEMBER(QString, type, setType, SAVE)  // with any other it goes to `path` and `filename`
  KV_MEMBER(QString, path, setPath)        // a folder, or a dashboard in it
  KV_MEMBER(QString, filename, setFilename)

 public:
  static inline const QString SAVE = QStringLiteral("Save Dashboard");
  static inline const QString SAVE_AS = QStringLiteral("Save Dashboard As");

  void execute(Event* event, bool revertable = false) override;
  void saveKvml(const QString& name, const QString& folder = {});
  Ref<BaseBehaviorAction> clone(Object* oldTarget, Object* newTarget) const override;
};

}  // namespace sarvik
