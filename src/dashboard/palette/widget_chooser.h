#pragma once

#include "core/event.h"
#include "core/observable_list.h"
#include "dashboard/palette/link.h"
#include "toolkit/container.h"

namespace sarvik {

class ISnapping;

// The editor's palette of reusable widgets, which it knows by their uids. It is an Object that answers the
// request below with itself. What has a body here is something that no dashboard depends on.
class IXMLWidgetChooser {
 public:
  virtual ~IXMLWidgetChooser() = default;

  // --- widgets ---
  virtual Ref<Object> getWidgetById(const QString& uid) = 0;       // its button, or none
  virtual Ref<Container> createWidgetControl(Object& button) = 0;  // a fresh one, or none
  virtual void updateWidgetByIdWithNotification(const QString& uid, const Value& markup = {},
                                                Node* madeFrom = nullptr) = 0;
  virtual void updateWidget(const QString& /*uid*/, Component&) {}
  virtual void editWidget(const QString& /*uid*/) {}

  // --- groups of widgets ---
  virtual bool checkWidgetGroup(const QString& uid) = 0;  // whether it belongs to one
  virtual Ref<List> getWidgetGroup(const QString& /*uid*/) { return {}; }
  virtual void registerPleatItemWithGroup(Component&) {}
  virtual void unregisterPleatItemWithGroup(Component&) {}
  virtual void showGroupBrowser(const QString& /*uid*/, Event*, Object* /*context*/ = nullptr) {}

  // --- links ---
  virtual WidgetLinksInfo getLinksForWidget(const QString& uid) = 0;
  virtual void updateLinksAfterDeletion(const QString& uid, int pointIndex) = 0;
  virtual Ref<List> getLinksForPleat(Component&) { return {}; }
  virtual void addLink(ISnapping&, int /*i1*/, ISnapping&, int /*i2*/, const QString& /*side*/) {}
  virtual bool removeLink(Link&) { return false; }
  virtual void checkRemoveLinks(Component&) {}
  virtual void showLinkedWidgetsBrowser(const QString& /*uid*/, const QString& /*side*/, Event*,
                                        Object* /*context*/) {}

  // --- the palette itself ---
  virtual QString host() const { return {}; }
  virtual void setHost(const QString&) {}
  virtual QString customPwmPath() const { return {}; }
  virtual void setCustomPwmPath(const QString&) {}
  virtual bool editing() const { return false; }
  virtual void setEditing(bool) {}
  virtual bool changed() const { return false; }
  virtual void setChanged(bool) {}
  virtual void uploadIndex() {}
  virtual void loadCustomPWMCallBack(const Value&, bool = false, const QString& = {}) {}
  virtual void updateSize(Event* = nullptr) {}
  virtual void onWidgetDrag(Event&) {}
  virtual void onMouseOver(Event&) {}
  virtual void onMouseOut(Event&) {}
};

// Sent on the stage.
class XMLWidgetChooserEvent : public Event {
  KV_OBJECT(XMLWidgetChooserEvent)

 public:
  // A palette puts itself into `relatedObject`.
  static inline const Name XMLWIDGETCHOOSER_REQUEST = "XMLWidgetChooserEvent_XMLWIDGETCHOOSER_REQUEST";
  // `relatedObject` lists the uids of the widgets whose group has changed.
  static inline const Name GROUP_CHANGED = "XMLWidgetChooserEvent_GROUP_CHANGED";

  explicit XMLWidgetChooserEvent(Name type = {}, Object* related = nullptr) : Event(type, true) {
    setRelatedObject(related);
  }
  bool concerns(const QString& widgetUid) const;
};

// Asked for on the stage until one answers; none in the viewer.
IXMLWidgetChooser* getWidgetChooser(const Node& shown);

}  // namespace sarvik
