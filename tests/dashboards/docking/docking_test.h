/*
 * Writes docking layouts as markup, shows them on the test stage and turns the resulting tree into
 * a short text that tests can compare. Markup from panel() and box() is nested and handed to
 * document() and show(); layout() then reads the live tree. Panels are found through a tab's
 * letter, which is its id and its label, so a layout must not use a letter twice. The lookups
 * start afresh on each call, because docking moves tabs from one panel to another.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "docking/boxes/dockable_divided_box.h"
#include "docking/geometry/dock_helper.h"
#include "docking/states/collapsed_panel.h"
#include "docking/states/float_panel.h"
#include "docking/states/maximu_panel.h"
#include "docking/tabs/dockable_tab_navigator.h"
#include "toolkit/stage.h"

namespace sarvik {

// Docked layouts on a stage of 1280 by 800.
class DockingTest : public DashboardTest {
 protected:
  using Touch = TouchPoint::State;

  // The display is a shared instance, so a press that a test leaves unfinished would otherwise
  // carry over to the next one.
  ~DockingTest() override { Display::instance().pointerInput().cancel(); }

  // A panel with one tab for each letter; the letters are the tabs' labels and ids.
  static QString panel(const QString& id, const QString& tabs, const QString& attributes = {}) {
    QString pages;
    for (const QChar tab : tabs)
      pages += QString(R"(<components:SarvikComponentContainer id="%1" label="%1"><mx:Label text="%1"/>
                          </components:SarvikComponentContainer>)")
                   .arg(tab);
    // The percent signs in "100%" survive, since arg() replaces only a percent sign that a number
    // follows.
    return QString(R"(<dockable:DockablePanel id="%1" width="100%" height="100%" %2>
                      <dockable:DockableTabNavigator>%3</dockable:DockableTabNavigator></dockable:DockablePanel>)")
        .arg(id, attributes, pages);
  }
  static QString box(QChar direction, const QString& children) {
    return QString(
               R"(<dockable:Dockable%1DividedBox width="100%" height="100%">%2</dockable:Dockable%1DividedBox>)")
        .arg(QString(direction), children);
  }
  // Tabs ABC at the left, D above E at the right.
  void showThreePanels(const QString& leftAttributes = {}) {
    show(document(box(
        u'H', panel("west", "ABC", leftAttributes) + box(u'V', panel("north", "D") + panel("south", "E")))));
  }

  // The tree in short: "H(ABC V(D E))"; "-" for a panel whose content is elsewhere.
  QString layout() const { return shapeOfAll(stage()); }
  // Children that are not dock holders are passed over, so the text has panels and divided boxes
  // only.
  static QString shapeOfAll(const Container& container) {
    QStringList shapes;
    for (Node* child : container.getChildren())
      if (dynamic_cast<IDockHolder*>(child)) shapes += shapeOf(*child);
    return shapes.join(u' ');
  }
  static QString shapeOf(Node& node) {
    if (auto* divided = dynamic_cast<DockableDividedBox*>(&node))
      return (divided->isVertical() ? "V(" : "H(") + shapeOfAll(*divided) + ")";
    // The cast to a reference throws for a holder that is neither a divided box nor a closable
    // panel, which fails the test.
    const DockableTabNavigator* tabs = dynamic_cast<ClosablePanel&>(node).tabNavigator();
    if (!tabs) return "-";
    QString labels = dynamic_cast<CollapsedPanel*>(&node) ? "strip:"
                     : dynamic_cast<FloatPanel*>(&node)   ? "float:"
                     : dynamic_cast<MaximuPanel*>(&node)  ? "max:"
                                                          : "";
    for (Node* tab : tabs->getChildren()) labels += static_cast<Container*>(tab)->label();
    return labels;
  }

  template <class Panel = ClosablePanel>
  Panel& panelOf(const char* tab) const {
    // Two steps up: from the tab to its navigator, then to the panel. The cast throws when the
    // panel is of another type, so panelOf<FloatPanel>("A") also checks that A floats.
    return dynamic_cast<Panel&>(*find(tab).parent()->parent());
  }
  DockableTabNavigator& tabsOf(const char* tab) const { return *panelOf(tab).tabNavigator(); }
  PositionedTab& tabOf(const char* tab) const {
    return *tabsOf(tab).getTabAt(tabsOf(tab).getChildIndex(&find(tab)));
  }
  static QRectF rectOf(const Node& node) { return DockHelper::getRect(node, Stage::instance()); }
  static QPointF at(const Node& node, double across, double down) {
    return rectOf(node).topLeft() + QPointF(node.width() * across, node.height() * down);
  }
  // A point 16 below the top edge and 60% across.
  static QPointF gripOf(const Node& panel) { return at(panel, 0.6, 0) + QPointF(0, 16); }

  // The tap on the grip brings the buttons out, so the button's centre is worked out after the
  // wait.
  void useTool(ClosablePanel& panel, ToolButton& (ClosablePanel::*button)() const) {
    tap(gripOf(panel));
    wait(600);
    tap(centerOf((panel.*button)()));
    wait(1000);
  }
  void doubleTap(QPointF point) {
    tap(point);
    tap(point);
    wait(1000);
  }
  void mouse(PointerInput::Action action, QPointF point, bool control = false) {
    using Action = PointerInput::Action;
    // A move keeps the last state, so press, move, release is seen as one drag.
    if (action != Action::Move) isButtonDown_ = action == Action::Press;
    Display::instance().pointer({.action = action,
                                 .position = point,
                                 .buttonDown = isButtonDown_,
                                 .modifiers = {.control = control}});
    frame();
  }

 private:
  bool isButtonDown_ = false;
};

}  // namespace sarvik
