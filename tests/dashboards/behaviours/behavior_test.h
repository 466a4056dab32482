/*
 * Gives the behaviour tests a page with a collection of behaviours and the means to trigger them.
 * Tests compose markup with behavior(), pass it to showBehaviors(), and then send pointer input or
 * events to the pad.
 */
#pragma once

#include "behaviours/chains/behavior_collection.h"
#include "dashboards/dashboard_test.h"

namespace sarvik {

// Behaviours on the canvas "pad", which lies at the top left beside the label "out".
class BehaviorTest : public DashboardTest {
 protected:
  // The action is written without its opening "<datatypes:" but with its own end, as in
  // "DelayAction/>". Escaping the event keeps names such as "mouseDown & Up" valid in the markup.
  static QString behavior(const QString& event, const QString& action, const QString& startType = "At Once") {
    return QString(R"(<datatypes:SarvikBehavior event="%1" startType="%2"><datatypes:action>
        <datatypes:%3</datatypes:action></datatypes:SarvikBehavior>)")
        .arg(event.toHtmlEscaped(), startType, action);
  }

  void showBehaviors(const QString& behaviors) {
    show(document(R"(<mx:Canvas width="100%" height="100%" backgroundColor="0xFFFFFF">
        <mx:Canvas id="pad" width="400" height="300" backgroundColor="0xFF0000"/>
        <mx:Label id="out" x="500" text="before"/>
        <components:SarvikComponentContainer width="0" height="0"><components:sarvikBehaviors>
        <datatypes:SarvikBehaviorCollection id="behaviors">)" +
                  behaviors + R"(</datatypes:SarvikBehaviorCollection>
        </components:sarvikBehaviors></components:SarvikComponentContainer></mx:Canvas>)"));
    // The container around the collection has no content to listen to, so the pad is made the
    // target by hand. Showing the page anew requires this again.
    collection().setTarget(&find("pad"));
    frame();
  }
  SarvikBehaviorCollection& collection() { return find<SarvikBehaviorCollection>("behaviors"); }

  void mouse(PointerInput::Action action, QPointF at, bool buttonDown = false) {
    Display::instance().pointer({action, at, buttonDown});
  }

  static constexpr QPointF onPad{100, 100}, besidePad{900, 600};
};

}  // namespace sarvik
