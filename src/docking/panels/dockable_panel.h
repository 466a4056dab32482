#pragma once

#include "docking/panels/closable_panel.h"

namespace sarvik {

class DragStarter;
class MaximuPanel;
struct DockSource;

// The panel of the docked layout: dragged by its title bar, and maximized, floated or collapsed by its
// buttons. In those states another panel shows its content, and a placeholder stands in it.
class DockablePanel : public ClosablePanel, public IDockPanel {
  KV_OBJECT(DockablePanel)
  KV_MEMBER(bool, isMainPanel, setIsMainPanel, false)  // the base of the layout: nothing docks at its sides

 public:
  explicit DockablePanel(Container* content = nullptr);
  ~DockablePanel() override;
  int panelType() const override { return PanelType::Dockable; }

  void maximizePanel();  // floats when the float option is on
  void floatPanel();
  void minimizePanel();
  // Hands its content over without animation, showing the first tab. Returns the index that was selected.
  int moveToMaxPanel(MaximuPanel& panel);

  bool dockAsk(const DockSource& source, const Component* accepter) const;  // may it dock at a side?
  void setIncludeInLayout(bool include) override;                           // it shows and hides with it

 protected:
  virtual void minButtonClicked() { minimizePanel(); }
  void createChildren() override;
  void updateToolButtons() override;
  void handleDoubleClickTitle() override;
  void handleMouseOver() override;

 private:
  void startDragDockPanel(PointerEvent& press);

  Ref<DragStarter> dragStarter_;
};

}  // namespace sarvik
