#pragma once

#include "dashboard/contracts/idock_parts.h"
#include "docking/contracts/dock_position.h"
#include "docking/contracts/idockable_container.h"
#include "docking/looks/tool_button.h"
#include "docking/panels/title_panel.h"

namespace sarvik {

class ChildChangeEvent;
class DockableTabNavigator;
class PointerEvent;
class TabEditBox;

// A panel around exactly one dock container, with tool buttons and a title that follows its content.
//
// A dock container that is added takes the place of the present one. Any other child goes into the present
// one, or into a new DockableTabNavigator.
class ClosablePanel : public TitlePanel, public IDockHolder {
  KV_OBJECT(ClosablePanel)
  KV_MEMBER(bool, autoRemove, setAutoRemove, true)  // it leaves its parent when its last child goes

 public:
  explicit ClosablePanel(Container* content = nullptr);
  ~ClosablePanel() override;
  virtual int panelType() const { return PanelType::Closable; }

  // --- content ---
  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;
  Container* mainChild() const { return mainChild_; }  // the dock container, or the proxy that holds it
  Container* getDockContainer() const { return dockContainer_; }  // an IDockableContainer; may be none
  DockableTabNavigator* tabNavigator() const;                     // the dock container when it is one
  Container* currentTabChild() const;                             // also while it is shown elsewhere
  void clearChildren() override;
  void setFrameless(bool frameless) override;

  // --- title ---
  void changeTitle(const QString& title, bool relabelsTab = false);  // "titleChanging" may prevent it
  void setPanelTitle(const QString& title) { changeTitle(title); }
  void setTitle(const QString& title) override;
  bool isPointerOverTitleTarget() const;  // where a drop becomes a tab while the tab bar is hidden

  // --- options ---
  const Ref<PanelProperty>& property() const { return property_; }
  void setProperty(const Ref<PanelProperty>& property);  // takes a copy
  const PanelProperty::Options& options() const { return property_->options; }
  void setShowCloseButton(bool shown);
  void setShowPrintButton(bool shown);
  void setShowMaxButton(bool shown);
  void setShowMinButton(bool shown);
  void setShowFloatButton(bool shown);
  void setShowMenuButton(bool shown);
  void setLabelEditable(bool editable);
  void setAllowSeparate(bool allowed);
  void setDockId(const QString& id);

  // --- tools ---
  ToolButton& menuButton() const { return *menuButton_; }
  ToolButton& minButton() const { return *minButton_; }
  ToolButton& maxButton() const { return *maxButton_; }
  ToolButton& closeButton() const { return *closeButton_; }
  virtual void handleClose();
  void showMenu();
  void print();
  std::function<void()> closePanelOverride;  // in place of closing

  // The mark of the selected panel, in the style "selectionColor". It is no part of its own styles.
  bool isHighlighted() const { return highlight_; }
  void setHighlighted(bool highlighted);

 protected:
  void placeContent(Container* content);  // for constructors
  virtual void updateToolButtons();
  static void setToolTip(ToolButton& button, const char* key);
  using Component::setToolTip;
  void removeFloatTitle();  // ends an edit of the title and takes the title bar away
  virtual void handleDoubleClickLabel(PointerEvent& event);
  virtual void handleDoubleClickTitle() {}

  void createChildren() override;
  void layoutChrome(QSizeF size) override;
  void styleChanged(Name name) override;

 private:
  IDockableContainer* dock() const { return dynamic_cast<IDockableContainer*>(dockContainer_.get()); }
  void takeDockContainer(Container& container);
  void takeProxy(Container& proxy, Container* container);
  void forgetDockContainer();
  void shareOptions();
  void makeContainerTransparent();
  void handleChangeChild(ChildChangeEvent& event);
  void updateButtonStyles();
  void updateMenuButton();
  void drawHighlight();

  Ref<PanelProperty> property_;
  WeakRef<Container> dockContainer_;
  WeakRef<Container> mainChild_;
  Ref<ToolButton> menuButton_, minButton_, maxButton_, closeButton_;
  WeakRef<TabEditBox> titleEditBox_;
  Shape* highlight_ = nullptr;
};

}  // namespace sarvik
