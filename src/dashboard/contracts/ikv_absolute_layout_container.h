#pragma once

#include <QPointF>
#include <optional>

#include "toolkit/container.h"

namespace sarvik {

class IHierarchyNavigatorControl;
class IQuilletModel;
class ISarvikOutlineView;
class LayeredSurface;
class StageContainer;

// The root canvas of a dashboard. It knows its components by the nodes of a model tree, which is made at the
// first question. Components have no nodes in included documents and in a viewer that was started with a
// dashboard; what is asked for them does nothing. A `target` is a node or a component.
class IKvAbsoluteLayoutContainer {
 public:
  using Models = std::vector<Ref<IQuilletModel>>;

  static const ClassInfo& staticClass();
  virtual ~IKvAbsoluteLayoutContainer() = default;

  virtual Container* rootPanel() const = 0;  // holds the dashboard's components; the rest is the canvas's own
  // What the panel stands on; none before it is shown.
  virtual LayeredSurface* getEditor() const { return nullptr; }
  virtual StageContainer* stageContainer() const { return nullptr; }  // none in included documents

  // --- the model tree ---
  virtual IQuilletModel* getModel(Object* /*target*/) { return nullptr; }  // none without a node
  virtual bool isOnStage(const IQuilletModel*) { return false; }
  virtual bool isSarvikContainer(Object* /*target*/) const { return false; }
  virtual void updateContainerTree(Container*) {}

  // --- selection ---
  virtual void selectComponent(Object* /*target*/, bool /*add*/ = true) {}  // none: nothing is selected
  virtual void clearSelection() = 0;
  virtual bool hasSelection() const { return false; }
  virtual Component* getSelectedComponet() const { return nullptr; }  // the first one
  virtual void updateSelection() {}
  virtual void highlightComponent(Object* /*target*/, bool /*withEffect*/ = false,
                                  bool /*withLabel*/ = false) {}
  virtual void redispatchMouseDownEvent(std::optional<QPointF> /*globalPoint*/) {}

  // --- arranging ---
  virtual void bringForward(IQuilletModel*) {}
  virtual void bringToFront(IQuilletModel*) {}
  virtual void sendBackward(IQuilletModel*) {}
  virtual void sendToBack(IQuilletModel*) {}
  // Of siblings; into a new group unless the node of one is given.
  virtual Ref<Container> group(const Models&, IQuilletModel* /*targetGroup*/ = nullptr) { return {}; }
  virtual void ungroup(Object* /*target*/) {}
  virtual void removeComponent(Component&) {}
  virtual void removeComponentByModel(IQuilletModel*) {}
  virtual void convertPxIncludeComponent(Container& /*include*/) {}  // into components of this dashboard

  // --- placing, which only the editor's canvas does ---
  virtual void placeComponentAt(QPointF /*globalPoint*/, Component*, bool /*select*/ = true) {}
  virtual Component* lastPlacedWidget() const { return nullptr; }
  virtual void startLastPlacedComponentDragging() {}

  // --- the editor's views of the tree ---
  virtual void registerOutline(ISarvikOutlineView*) {}
  virtual void unregisterOutline() {}
  // The outline shows what lies in the group of this node; none: everything.
  virtual void changeVisualComponentsTree(IQuilletModel* /*group*/ = nullptr) {}
  virtual void registerHierarchyNavigatorControl(IHierarchyNavigatorControl*) {}
  virtual void unregisterHierarchyNavigatorControl() {}
};

}  // namespace sarvik
