#pragma once

#include "canvas/machinery/component_ord.h"
#include "canvas/machinery/container_machinery.h"
#include "canvas/wrapper/kv_progress_bar.h"
#include "dashboard/contracts/iauto_size.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/icomponent_query.h"
#include "dashboard/editing/imouse_event_handler.h"
#include "dashboard/editing/istate_icons_client.h"
#include "docking/boxes/closable_box.h"
#include "docking/contracts/idock_into.h"
#include "kvml/creation_policy.h"
#include "px/ipx_component.h"
#include "toolkit/component_events.h"
#include "toolkit/controls/progress/base_loading_animation.h"

namespace sarvik {

class DragEvent;
class SarvikDataDefinition;
class SarvikTreeNode;
class SarvikValue;
class XMLWidgetChooserEvent;
struct DataBinder;

// A class feature of widgets that are not docked into a canvas.
struct NeverOnCanvas {};

// The wrapper of one placed widget, which is its `chart` whatever its kind. It holds all that connects the
// widget to live data, and can stand as a tab of a dock. Widget and binder are fixed for its life.
class SarvikComponentContainer : public WithMachinery<ClosableVBox>,
                                 public ISarvikComponentContainer,
                                 public ComponentOrd,
                                 public IKVMLShouldSerializeChildren,
                                 public IAutoSize,
                                 public IDockInto,
                                 public IStateIconsClient,
                                 public IMouseEventHandler,
                                 public IPxComponent {
  KV_OBJECT(SarvikComponentContainer)
  KV_MEMBER(bool, showLegend, setShowLegend, true)
  KV_MEMBER(bool, reselectAfterBinding, setReselectAfterBinding, true)  // refreshes the inspector
  KV_MEMBER_THEN(bool, disableMinSize, setDisableMinSize, applyMinSize, false)
  KV_MEMBER(double, absolutePreferedWidth, setAbsolutePreferedWidth, unset)
  KV_MEMBER(double, absolutePreferedHeight, setAbsolutePreferedHeight, unset)
  KV_MEMBER(QString, componentName, setComponentName)  // given by the tool that drew its shape
  KV_MEMBER(Ref<ObservableList>, sarvikQueries, setSarvikQueries)

 public:
  SarvikComponentContainer();
  ~SarvikComponentContainer() override;

  // --- the widget ---
  // The first child that takes data, else the first chart, else the only child.
  Node* chart() const override;
  void setChart(Node* widget);
  const DataBinder* binderDescriptor() const;  // none when no child takes data
  ILogicBinder* binder() override;
  Component* kvLegend() const { return legend_; }
  Ref<List> chartRenderers() const;  // those inside the widget that mirror its dynamic properties
  Node* sarvikComponent() const { return extraChild_; }
  void setSarvikComponent(Node* child);  // as the last child, in place of the one before

  Node* addChildAt(Node* child, int index) override;
  Value getStyle(Name name) const override;
  void setMouseChildren(bool enabled) override;
  void notifyStyleChangeInChildren(Name name, bool recursive) override;
  Ref<ObservableList> dynamicProperties() const override;
  void handDown(IDynamicProperty& property) override;
  bool shouldSerializeChildren() const override { return true; }
  void registerSetters() override {}
  void doAutoSize() override;
  bool resizeEnabled() const override;
  bool clearAll() override;

  // --- data (component_container_data.cpp) ---
  Ref<ObservableList> sarvikDataProviders() const override { return providers_; }
  void setSarvikDataProviders(const Ref<ObservableList>& providers);
  // They poll only while it is on the display.
  bool dataProvidersEnabled() const { return providersEnabled_; }
  void setDataProvidersEnabled(bool enabled);
  bool addSarvikValueBinding(const Ref<Object>& value) override;
  bool addValueOrSeries(const Ref<Object>& value) { return addSarvikValueBinding(value); }
  void removeDataSeries(const Value& item);  // "ALL": all of them
  void addQuery(const Ref<Object>& query);
  // For a dropped point. Only the type "historic" makes a series.
  void addBinding(SarvikTreeNode* node, SarvikDataDefinition* definition, const QString& type);
  Ref<Object> createDataProvider(SarvikTreeNode* node, const Ref<SarvikDataDefinition>& definition,
                                 const QString& type);
  void showLoadingIndicator(Indicator kind = Indicator::Loading) override;
  void hideLoadingIndicator() override;

  // --- docks (component_container_docking.cpp) ---
  Ref<Container> clone() override;
  Ref<Menu> getMenu() override;
  bool allowDockIn(Component* source) const override;
  bool allowLiveDockin(Component* source) const override;
  void liveDockIn(Component* child, PointerEvent* event) override;
  Container* createDockCanvas() override;
  QRectF getDockRect() const override;
  bool instantDockin() const override { return instantDockin_; }
  void setInstantDockin(bool instant) { instantDockin_ = instant; }
  Ref<Container> replaceChart(const QString& widgetClass, bool removeOld = true,
                              const QString& labelSuffix = {}) override;

  // --- the editor (component_container_editing.cpp) ---
  Icons getSmartIcons() override { return smartIcons(*this, widgetUid()); }
  bool insideRenderer() const;
  void addDropDataChildren(const Ref<List>& definitionNodes);
  void showBindingAxisSelectorWindow(BindingRequest request);
  void updatePropertyInspector();
  std::optional<QRectF> childrenClip() const override;

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  bool followsChildrenOf(const Component& parent) const override;

 private:
  // Few wrappers ever need these.
  struct Loading {
    WeakRef<BaseLoadingAnimation> busy;
    WeakRef<KvProgressBar> progress;
    std::vector<WeakRef<Object>> awaited;  // values whose first poll has started
    PendingCall nextLook;
  };
  struct DuctResize {
    QSizeF sizeBefore;
    PendingCall end;
  };

  bool isTab() const;
  void adopt(Node* widget) const;
  void applyMinSize();
  void stageChanged(Event& event);
  void checkOnStage();
  void init();
  void showLegendOf(Node& widget);
  void stopItemChange(Event& event);

  void providersChanged(CollectionEvent& event);
  void monitor(const std::vector<Value>& providers);
  void firstPollStarted(Event& event);
  void firstPollEnded(Event& event);
  void stopWaitingFor(const Object* value);
  void lookAfterAwaited();
  Loading& loading();
  void placeIndicators(QSizeF size);
  void keepQuery(const Ref<Object>& query);
  void dropQueries();

  std::vector<Ref<SarvikValue>> boundValues() const;

  void dragEntered(DragEvent& event);
  void dropped(DragEvent& event);
  void bindDropped(const List& definitionNodes, const QString& type);
  void widgetGroupChanged(XMLWidgetChooserEvent& event);
  void resizedAsDuct(ResizeEvent& event);
  void refreshInspector(bool afterRemoval);
  void leaveInspector();

  mutable Ref<Node> chart_;
  Ref<Object> binder_;
  Ref<ObservableList> providers_;
  WeakRef<Component> legend_;
  WeakRef<Node> extraChild_;
  std::unique_ptr<Loading> loading_;
  std::unique_ptr<DuctResize> ductResize_;
  PendingCall stageCheck_;
  bool providersEnabled_ = false;
  bool instantDockin_ = false;
  bool overflows_ = false;
};

}  // namespace sarvik
