/*
 * Joins a scaled content panel, the renderer of a row and the instance of a symbol in one class;
 * all three work on the same panel. Writes from outside are stored, often with a flag, and the
 * overrides commitProperties and updateDisplay act on them later. A symbol moves in two
 * directions: setNeedUpdateFlag draws markup from the palette into the group, while needUpdate
 * sends the edited content back. Editing inside is bracketed by startForceUnlock and
 * finishForceUnlock, in that order.
 */
#pragma once

#include "canvas/machinery/component_ord.h"
#include "canvas/machinery/group_machinery.h"
#include "canvas/panels/kv_absolute_layout_panel.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/editing/iquillet_model.h"
#include "dashboard/editing/istate_icons_client.h"
#include "dashboard/editing/isymbol.h"
#include "px/panes/px_canvas_pane.h"
#include "px/panes/view_size_check.h"

namespace sarvik {

class IKvAbsoluteLayoutContainer;
class XMLWidgetChooserEvent;

// A group of components on a content panel, which it scales into its own size. It is also a repeater, the
// usual renderer of one, and the instance of a symbol.
class KvScalableAbsoluteLayoutPanel : public WithGroupMachinery<PxCanvasPane>,
                                      public ComponentOrd,
                                      public IAutoSize,
                                      public IRepeaterChildRenderer,
                                      public IStateIconsClient,
                                      public ISymbol {
  KV_OBJECT(KvScalableAbsoluteLayoutPanel)
  // "100%": the content is as large as the group. Else a scale mode, which fits the view size into it.
  KV_MEMBER_THEN(QString, contentScaleMode, setContentScaleMode, applyContentScaleMode,
                 QStringLiteral("100%"))
  KV_MEMBER(bool, limitActions, setLimitActions, false)  // a negative size flips it
  KV_MEMBER(QString, widgetKvml, setWidgetKvml)          // of a symbol, for when no palette answers
  KV_MEMBER(WeakRef<IQuilletModel>, model, setModel)     // while the user edits inside
  KV_MEMBER_THEN(QString, querySearchField, setQuerySearchField, searchFieldChanged)
  KV_MEMBER_THEN(QString, querySearchValue, setQuerySearchValue, requestSearch)
  KV_MEMBER_THEN(bool, queryShowOnlySearchResult, setQueryShowOnlySearchResult, requestSearch, false)

 public:
  KvScalableAbsoluteLayoutPanel();
  ~KvScalableAbsoluteLayoutPanel() override;

  // --- content and size ---
  KvAbsoluteLayoutPanel* contentPanel() const { return dynamic_cast<KvAbsoluteLayoutPanel*>(content()); }
  // Rows are drawn into the same panel that holds ordinary content.
  Container* repeaterContainer() override { return contentPanel(); }
  int containerContentNumChildren() const;
  bool clipContentProperty() const { return clipContent(); }
  void setClipContentProperty(bool clip);
  // Measures the content for the view size; with "100%" the group's own size changes too.
  void doAutoSize() override;
  void giveViewSizeWidth(double width);  // as a document does: a useless one is reported
  void giveViewSizeHeight(double height);
  // needUpdate asks this as well, so an empty symbol is not published.
  bool resizeEnabled() const override { return containerContentNumChildren() > 0; }
  void setActualSize(double width, double height) override;
  Node* addChildAt(Node* child, int index) override;

  // --- as the renderer of a row ---
  Value data() const override { return WithGroupMachinery::data(); }
  void setData(const Value& data) override { WithGroupMachinery::setData(data); }
  Ref<ObservableList> queryProperties() const override { return queryProperties_; }
  void setQueryProperties(const Ref<ObservableList>& properties) override;
  void setRepeaterData(IEditableRepeaterData* rows) override;
  Value repeaterChildData() const override { return row_; }
  void setRepeaterChildData(const Value& row) override;
  IFactory* factory() const override { return factory_; }
  // Held weakly, so the group does not keep the factory alive.
  void setFactory(IFactory* factory) override { factory_ = factory; }

  // --- as a symbol ---
  bool symbolMode() const override { return GroupMachinery::symbolMode(); }
  void setSymbolMode(bool symbol) override;
  // The bodies lead the interface to the state that the machinery keeps, so that there is one copy
  // of it.
  bool symbolJustCreated() const override { return GroupMachinery::symbolJustCreated(); }
  void setSymbolJustCreated(bool created) override { GroupMachinery::setSymbolJustCreated(created); }
  QString widgetUid() const override { return GroupMachinery::widgetUid(); }
  void setWidgetUid(const QString& id) override;
  bool needUpdateFlag() const { return needUpdateFlag_; }
  void setNeedUpdateFlag(bool needed);
  void needUpdate() override;
  static void updateComponents(const QString& widgetUid);  // its instances are built anew
  // Does nothing while another call for this group is under way, nor without own properties.
  void synchronizeDynamicProperties(IModelContainer& content);
  void handDown(IDynamicProperty& property) override;
  // False for a symbol's content that was built from markup, which can build it again.
  bool shouldSerializeChildren() const override;
  Icons getSmartIcons() override { return smartIcons(*this, widgetUid()); }

  // --- for the editor ---
  void setMouseChildren(bool enabled) override;
  bool enabledForcedUnlock() const override { return true; }
  void startForceUnlock(IQuilletModel* model) override;
  // Works on the model that startForceUnlock stored, so that call has to come first.
  void finishForceUnlock() override;
  static void traverseCleanReversedChildren(IQuilletModel* node);

 protected:
  // addChildAt and gatherContent both decide by this what is a content panel and what is a
  // component to move into one.
  bool isContentType(const Node& child) const override;
  bool isReplaceable(const Container& holder) const override;
  void createContentPane() override;
  void applyContentProperties() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

  void dataChanged() override;
  void rowsShown() override;
  void rendererReleased(Node& renderer) override;
  void addedToStage() override;
  void onDragEnter(DragEvent& event) override;
  void onDrapDrop(DragEvent& event) override;
  void removeChangeWatcher() override;

 private:
  // This mode has to be told apart before the base gets it: applyContentScaleMode passes NONE in
  // its place.
  bool fillsItself() const { return contentScaleMode_ == u"100%"; }
  void applyContentScaleMode();
  void gatherContent();
  void contentChildrenChanged() { dispatch("contentChildrenChanged"_n); }
  void applicationModeChanged();

  void requestFill();
  void commitRow();
  void searchFieldChanged();
  void requestSearch();
  void search();
  int findSearchedRenderer(const Container& panel) const;

  IModelContainer* symbolContent() const;
  void commitSymbol();
  QString lookUpWidgetMarkup();
  // Null when the markup would hold itself or builds nothing; commitSymbol then keeps the old
  // content.
  Ref<Container> buildSymbolContent(const QString& markup);
  void replaceSymbolContent(IKvAbsoluteLayoutContainer& canvas, Container& built);
  Ref<Container> contentAsOnePiece(IKvAbsoluteLayoutContainer& canvas);
  void followWidgetGroups();
  void widgetGroupChanged(XMLWidgetChooserEvent& event);

  Ref<SarvikParentedCollection> queryProperties_;
  Value row_ = nullptr;
  Ref<Object> rows_;  // that the row is one of, when they can be edited
  WeakRef<IFactory> factory_;
  // Knows which sides were given from outside, until doAutoSize measures anew.
  ViewSizeCheck sizeCheck_;
  bool rowChanged_ = false;
  bool isSearchRequested_ = false;
  // This and needUpdateFlag_ lead to the same build; commitSymbol clears both together.
  bool symbolModeChanged_ = false;
  bool needUpdateFlag_ = false;
  // Set by replaceSymbolContent; from then on a symbol leaves its children out of the document.
  bool holdsBuiltContent_ = false;
  bool isSynchronizing_ = false;
};

}  // namespace sarvik
