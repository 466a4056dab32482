/*
 * Finds the palette by sending a request over the stage, and tells whether a group change concerns
 * a widget.
 */
#include "dashboard/palette/widget_chooser.h"

#include "core/class_info.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(XMLWidgetChooserEvent, Event, "");

bool XMLWidgetChooserEvent::concerns(const QString& widgetUid) const {
  return !widgetUid.isEmpty() && toObservableList(relatedObject())->contains(widgetUid);
}

IXMLWidgetChooser* getWidgetChooser(const Node& shown) {
  static WeakRef<Object> chooser;
  // The weak reference lets a palette that has gone be asked for again. One already found is
  // returned even for a node without a stage.
  if (!chooser && shown.stage()) {
    auto request = make<XMLWidgetChooserEvent>(XMLWidgetChooserEvent::XMLWIDGETCHOOSER_REQUEST);
    shown.stage()->dispatchEvent(*request);
    chooser = request->relatedObject();
  }
  return dynamic_cast<IXMLWidgetChooser*>(chooser.get());
}

}  // namespace sarvik
