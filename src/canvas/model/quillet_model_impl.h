#pragma once

#include <map>

#include "dashboard/editing/iquillet_model.h"

namespace sarvik {

// The editor's one road to the geometry of a component.
class QuilletModelImpl : public IQuilletModel {
  KV_OBJECT(QuilletModelImpl)

 public:
  explicit QuilletModelImpl(Component* component = nullptr) { setUicomponent(component); }

  double measure(Measure which) const override;
  void setMeasure(Measure which, double value) override;
  bool dragMode() const override { return dragMode_; }
  void setDragMode(bool dragged) override;

 protected:
  // Before a place or size is written: the constraints that the component has on that axis follow.
  void updateConstraints(Measure which, double value);
  void handleComponentAddedToStage();

 private:
  void write(Component& component, Measure which, double value);

  QPointF lastWritten_{unset, unset};
  std::map<Measure, double> pendingConstraints_;  // of a component without parent
  bool dragMode_ = false;
};

}  // namespace sarvik
