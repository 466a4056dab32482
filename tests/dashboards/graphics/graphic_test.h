/*
 * Serves graphics from a simulated station, shows them in an include and finds their widgets by
 * name. A test stores a file with serve, loads it with showOrd, or does both with showGraphic, and
 * only then asks for widgets, texts, places or colours.
 */
#pragma once

#include "dashboard/walks/tree_walk.h"
#include "dashboards/dashboard_test.h"
#include "dashboards/hosts_are_stations.h"
#include "stage/graphics/px_include_component.h"

namespace sarvik {

// Graphics of the sample station in an include of 400 by 300, "graphic", at the screen's corner.
struct GraphicTest : HostsAreStations, DashboardTest {
  GraphicTest() { host.setTime(1'767'000'000'000); }

  void serve(const QString& name, const QString& content) {
    host.setFile("px/" + name, ("<px version='1.0'><content>" + content + "</content></px>").toUtf8());
  }
  void showOrd(const QString& ord) {
    show(
        document(QStringLiteral("<mx:Canvas><components:PxIncludeComponent id='graphic' ord='%1' width='400' "
                                "height='300'/></mx:Canvas>")
                     .arg(ord)));
    wait(1000);
  }
  void showGraphic(const QString& content) {
    serve("test.px", content);
    showOrd("file:^px/test.px");
  }
  void poll() { wait(5500); }

  PxIncludeComponent& include() const { return find<PxIncludeComponent>("graphic"); }
  PxIncludeStage& graphic() const { return *include().stageContainer(); }

  // Goes depth first, a node before its children and the content before what lies above it, so the
  // first of several equal names wins. Null if there is none.
  static Node* search(Node& node, const QString& name) {
    if (node.name() == name) return &node;
    for (const auto* layer : {&node.children().content, &node.children().above})
      for (const Ref<Node>& child : *layer)
        if (Node* found = search(*child, name)) return found;
    return nullptr;
  }
  template <class T = Component>
  T& widget(const QString& name) const {
    // The cast gives null both for a name that is not found and for a widget of another type, so
    // the error covers both.
    auto* found = dynamic_cast<T*>(search(graphic(), name));
    if (!found) throw Error("No widget " + name);
    return *found;
  }
  QString textOf(const QString& name, Name member = "text"_n) const {
    return widget(name).get(member).toText();
  }
  QRectF rectOf(const QString& name) const {
    const Component& found = widget(name);
    // The corner is in screen coordinates but the size is the widget's own, so a scaled widget
    // covers a different area.
    return {found.localToGlobal({}), QSizeF(found.width(), found.height())};
  }
  uint32_t colorAt(QPointF point) { return picture().pixel(point.toPoint()) & 0xFFFFFF; }
};

}  // namespace sarvik
