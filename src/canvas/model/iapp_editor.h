#pragma once

#include <optional>

#include "dashboard/editing/iquillet_model.h"
#include "environment/preferences/background_settings_model.h"
#include "environment/preferences/grid_settings_model.h"
#include "toolkit/modelview/layered_surface.h"

namespace sarvik {

// The surface on which the root panel of a canvas stands, with the user's background and grid, and the nodes
// that are selected. This class itself shows no views of nodes and takes no input: that is the editor's.
class IAppEditor : public LayeredSurface {
  KV_OBJECT(IAppEditor)
  KV_MEMBER_THEN(Ref<GridSettingsModel>, gridSettings, setGridSettings, updateGrid)
  KV_MEMBER_THEN(Ref<BackgroundSettingsModel>, backgroundSettings, setBackgroundSettings, updateGrid)
  KV_MEMBER(bool, snappingToComponents, setSnappingToComponents, false)
  KV_MEMBER(bool, enableContainerFeedbackFrame, setEnableContainerFeedbackFrame, true)
  KV_MEMBER(bool, nonvisualComponentLabelVisible, setNonvisualComponentLabelVisible, false)

 public:
  using Models = std::vector<Ref<IQuilletModel>>;

  void setEditorMode(bool enabled) override;
  void updateGrid();                              // draws background and grid again
  void clearAll() override { clearSelection(); }  // the dashboard stays on it

  const Models& selectedModels() const { return selected_; }
  void clearSelection() { selected_.clear(); }
  void selectAlone(IQuilletModel& model) { selected_ = {&model}; }
  void addToSelection(IQuilletModel& model);  // only a sibling of those that are selected
  void deselect(const IQuilletModel& model);  // and what lies in it
  virtual void duplicateSelection() {}

  // Where something that is being dragged locks in; nothing where it moves freely. `snapped` is the grid's
  // answer.
  using Snap = std::optional<QPointF>;
  virtual Snap snapComponentsToGrid(IQuilletModel&, std::optional<QRectF>, QPointF /*start*/,
                                    QPointF /*to*/) {
    return {};
  }
  virtual Snap snapComponentsToOtherComponents(IQuilletModel&, QRectF, QPointF /*start*/, QPointF /*to*/,
                                               Snap snapped) {
    return snapped;
  }
  virtual Snap snapGlobalPointToGrid(IQuilletModel&, QPointF) { return {}; }
  virtual Snap snapPointToOtherComponents(IQuilletModel&, QPointF, int /*handle*/, Snap snapped) {
    return snapped;
  }
  virtual void clearSnappingLines() { layer(Layer::Snapping).drawing().clear(); }
  virtual void updateEditingGroupMasks() {}

 private:
  void drawBackground(const QRectF& area);
  void drawGrid(const QRectF& area);

  Models selected_;
};

}  // namespace sarvik
