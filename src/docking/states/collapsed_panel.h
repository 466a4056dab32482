#pragma once

#include "docking/panels/dockable_panel.h"
#include "toolkit/controls/text/text.h"

namespace sarvik {

// The narrow strip that takes a collapsed panel's place and hides its content: upright in a horizontal box,
// lying in a vertical one. Documents keep the panel with it, but for the content, which is the strip's.
// Without a panel it restores into a new one.
class CollapsedPanel : public DockablePanel {
  KV_OBJECT(CollapsedPanel)
  KV_MEMBER(double, oldWidth, setOldWidth, unset)  // of the origin when it collapsed
  KV_MEMBER(double, oldHeight, setOldHeight, unset)
  KV_MEMBER(double, oldExplicitWidth, setOldExplicitWidth, unset)
  KV_MEMBER(double, oldExplicitHeight, setOldExplicitHeight, unset)

 public:
  explicit CollapsedPanel(Container* content = nullptr);

  DockablePanel* origin() const { return origin_; }
  void setOrigin(DockablePanel* origin);
  const Ref<PanelProperty>& oldProperty() const;  // the origin's own record
  void setOldProperty(const Ref<PanelProperty>& property) { oldProperty_ = property; }

  void putInHDividedBox();
  void putInVDividedBox();
  void restorePanel();

  Node* addChildAt(Node* child, int index) override;
  void setFrameless(bool) override {}
  void setTitle(const QString& title) override;

 protected:
  void createChildren() override;
  void layoutChrome(QSizeF size) override;
  void updateToolButtons() override;
  void showTools(double alpha) override;
  void minButtonClicked() override { restorePanel(); }
  void handleDoubleClickLabel(PointerEvent&) override {}  // the whole strip restores

 private:
  void arrange(bool isUpright);
  Ref<PanelProperty> optionsFromDocument() const;

  Ref<DockablePanel> origin_;
  mutable Ref<PanelProperty> oldProperty_;
  Ref<VBox> titleVBox_;  // the buttons of an upright strip
  Ref<Text> vTitle_;
};

}  // namespace sarvik
