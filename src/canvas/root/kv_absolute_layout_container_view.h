#pragma once

#include "canvas/model/iapp_editor.h"
#include "canvas/panels/kv_absolute_layout_panel.h"
#include "core/watch.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/contracts/ineed_clear.h"
#include "docking/contracts/iabsolute_canvas.h"
#include "px/panes/view_size_check.h"
#include "px/widgets/px_widget.h"

namespace sarvik {

class HierarchyNavigatorControlEvent;
class ISarvikStageContainer;
class Link;
class OutlineViewEvent;
class SarvikComponentContainer;

// The root of a dashboard. Its components lie in the root panel, which stands on a surface that the canvas
// places and scales. The content follows the canvas's size by percentages; only when both of its sizes are
// given in pixels does `scaleMode` count.
class KvAbsoluteLayoutContainerView : public PxWidget,
                                      public IKvAbsoluteLayoutContainer,
                                      public IAbsoluteCanvas,
                                      public IAutoSize,
                                      public INeedClear {
  KV_OBJECT(KvAbsoluteLayoutContainerView)
  KV_MEMBER_THEN(QString, scaleMode, setScaleMode, invalidateLayout, PxScaleMode::NONE)
  KV_MEMBER_THEN(QString, halign, setHalign, invalidateLayout, PxHAlign::HALIGN_CENTER)
  KV_MEMBER_THEN(QString, valign, setValign, invalidateLayout, PxVAlign::VALIGN_CENTER)
  KV_MEMBER_THEN(bool, openPXFile, setOpenPXFile, invalidateProperties, false)  // asks for a station graphic
  // These follow the user's preferences.
  KV_MEMBER(Ref<GridSettingsModel>, gridSettings, setGridSettings)
  KV_MEMBER(Ref<BackgroundSettingsModel>, backgroundSettings, setBackgroundSettings)
  KV_MEMBER(bool, snappingToComponents, setSnappingToComponents, false)
  KV_MEMBER(bool, ignoreSnappingPoints, setIgnoreSnappingPoints, false)

 public:
  using Models = IKvAbsoluteLayoutContainer::Models;

  KvAbsoluteLayoutContainerView();

  const QString& arrangement() const { return arrangement_; }  // `layout`, which mirrors the root panel's
  void setArrangement(const QString& arrangement);

  // Of a size and its percentage, the one that was set last counts.
  double contentWidth() const { return contentWidth_; }
  void setContentWidth(double width);
  double contentHeight() const { return contentHeight_; }
  void setContentHeight(double height);
  double percentContentWidth() const { return percentContentWidth_; }
  void setPercentContentWidth(double percent);
  double percentContentHeight() const { return percentContentHeight_; }
  void setPercentContentHeight(double percent);

  KvAbsoluteLayoutPanel* rootPanel() const override { return rootPanel_; }
  void setRootPanel(KvAbsoluteLayoutPanel* panel);
  Node* addChildAt(Node* child, int index) override;  // a content panel becomes the root panel
  IAppEditor* getEditor() const override { return editor_; }
  StageContainer* stageContainer() const override;

  // "panelBackgroundColor" is the root panel's "backgroundColor", and so on.
  Value getStyle(Name name) const override;
  void setStyle(Name name, const Value& value) override;

  void doAutoSize() override;
  bool resizeEnabled() const override { return rootPanel_ && rootPanel_->resizeEnabled(); }
  bool clearAll() override;  // by itself, soon after it has left the display
  bool isClean() const override { return isClean_; }

  // --- the model tree and the selection (canvas_selection.cpp) ---
  IQuilletModel* rootModel();
  IQuilletModel* getModel(Object* target) override;
  bool isOnStage(const IQuilletModel* model) override;
  bool isSarvikContainer(Object* target) const override;
  bool isSarvikComponent(Node* component) const;
  void selectComponent(Object* target, bool add = true) override;
  void clearSelection() override;
  bool hasSelection() const override { return editor_ && !editor_->selectedModels().empty(); }
  Component* getSelectedComponet() const override;
  void highlightComponent(Object* target, bool withEffect = false, bool withLabel = false) override;
  void redispatchMouseDownEvent(std::optional<QPointF> globalPoint) override;
  void registerOutline(ISarvikOutlineView* outline) override;
  void unregisterOutline() override;
  void changeVisualComponentsTree(IQuilletModel* group = nullptr) override;
  void registerHierarchyNavigatorControl(IHierarchyNavigatorControl* control) override;
  void unregisterHierarchyNavigatorControl() override;

  // --- arranging (canvas_arranging.cpp) ---
  void bringForward(IQuilletModel* model) override;
  void bringToFront(IQuilletModel* model) override;
  void sendBackward(IQuilletModel* model) override;
  void sendToBack(IQuilletModel* model) override;
  void moveItemTo(IQuilletModel* model, int index);
  void reparent(IQuilletModel* newParent, int position, const Models& models);  // each to that position
  Ref<Container> group(const Models& models, IQuilletModel* targetGroup = nullptr) override;
  void ungroup(Object* target) override;
  void removeComponent(Component& component) override { removeComponentByModel(getModel(&component)); }
  void removeComponentByModel(IQuilletModel* model) override;
  QPointF snapComponents(IQuilletModel& model, std::optional<QRectF> rect, QPointF start, QPointF proposed);
  QPointF snapPoint(IQuilletModel& model, QPointF globalPoint, int handle);
  void clearSnappingLines() { surface().clearSnappingLines(); }

  // --- what comes onto the canvas and leaves it (canvas_placing.cpp) ---
  // Both return the new node, or none when nothing was placed.
  IQuilletModel* replace(IQuilletModel& model, Component& component, bool keepSize);
  IQuilletModel* placeFromLink(IQuilletModel& model, Component& component, const Link& link);
  QSizeF measureWidget(SarvikComponentContainer& wrapper);
  bool enableDockLowerLevel() const override;
  bool enableDockHigherLevel() const override { return enableDockLowerLevel(); }
  Ref<Component> cloneComponent(Component& component, Container* target,
                                const DraggedGroup& dragged) override;
  Ref<Component> moveComponent(Component& component, Container* target, const DraggedGroup& dragged) override;
  void placeComponent(QPointF, Component&, PointerEvent*, const DraggedGroup&, Container*, int) override {}

  // --- station graphics become components of the dashboard (canvas_graphics.cpp) ---
  void convertPxIncludeComponent(Container& include) override;
  static Ref<SarvikComponentContainer> wrapComponentToSarvikComponentContainer(Component& component);
  static void wrapPxTreeHelper(Container& container);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  Ref<Component> placeComponentHelper(Component& component);  // what stands for it on a canvas, or none
  virtual Ref<IAppEditor> makeSurface() const;                // an editing canvas has one that takes input

 private:
  static Ref<KvAbsoluteLayoutPanel> defaultRootPanel();
  IAppEditor& surface();
  void followPreferences();
  void loadBackgroundPattern();
  void takeRootPanel();
  void placeUnscaled(QSizeF size);
  void placeScaled(QSizeF size);
  void stageChanged(Event& event);
  void dragEntered();
  void dragEnded();

  Ref<IQuilletModel> buildModel(Component& component, IQuilletModel* existing = nullptr);
  void addChildModels(IQuilletModel& model);
  IQuilletModel* selectNewModel(IQuilletModel& parent, Component& component, int index);
  void selectBelowRoot(IQuilletModel& model, bool add);
  void outlineRequested(OutlineViewEvent& request);
  void navigatorSelected(HierarchyNavigatorControlEvent& event);
  bool maySnapToComponents(const IQuilletModel& model) const;
  Ref<Container> groupFromCanvas(SarvikComponentContainer& wrapper, KvAbsoluteLayoutContainerView& canvas);
  Ref<Component> groupOf(Component& component, const DraggedGroup& dragged);
  void browseStationGraphics();
  void adoptStationGraphic(Event& read);

  Ref<KvAbsoluteLayoutPanel> rootPanel_;
  Ref<IAppEditor> editor_;
  Ref<IQuilletModel> rootModel_;
  WeakRef<IQuilletModel> highlighted_;
  WeakRef<ISarvikOutlineView> outline_;
  WeakRef<IHierarchyNavigatorControl> navigator_;
  WeakRef<ISarvikStageContainer> stageContainer_;
  std::vector<Subscription> watchers_;
  PendingCall stageCheck_;
  QString arrangement_ = QStringLiteral("absolute");
  double contentWidth_ = unset, contentHeight_ = unset;
  double percentContentWidth_ = 100, percentContentHeight_ = 100;
  ViewSizeCheck sizeCheck_;
  bool rootPanelChanged_ = true;
  bool arrangementChanged_ = true;
  bool isClean_ = false;
};

}  // namespace sarvik
