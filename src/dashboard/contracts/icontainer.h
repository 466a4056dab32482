#pragma once

#include "dashboard/contracts/imodel_container.h"

namespace sarvik {

class Event;
class IDataMap;
class ILogicBinder;
class IMapValue;
class Node;
class SarvikBehaviorCollection;
class SarvikFilterCollection;
class TransformProxy;

// A container that wraps or groups widgets on a dashboard. The holder of a dashboard's own properties is one
// too and never on the display; it has what the container must say here, and nothing of the rest.
class ISarvikContainer : public virtual IModelContainer {
 public:
  static const ClassInfo& staticClass();

  virtual Node* chart() const { return nullptr; }     // the widget inside
  virtual ILogicBinder* binder() { return nullptr; }  // brings values into the widget
  virtual QString widgetUid() const = 0;              // of the palette's widget that it was made from
  virtual void setWidgetUid(const QString& id) = 0;
  virtual Value widgetButton() const = 0;  // and its button there
  virtual void setWidgetButton(const Value& button) = 0;

  // The value maps that drive bound properties; none rather than an empty list. Both changes send
  // "sarvikBindingsChanged".
  virtual Ref<ObservableList> sarvikDataBindings() const = 0;
  virtual void setSarvikDataBindings(const Ref<ObservableList>& maps) = 0;
  virtual void addMap(IMapValue* source, IDataMap& map) = 0;
  virtual void removeMap(IDataMap& map) = 0;
  // Bindings by which maps elsewhere read an object in here. Who changes the list sends the same event.
  virtual Ref<ObservableList> sarvikBindingFromDescriptors() const = 0;
  virtual void setSarvikBindingFromDescriptors(const Ref<ObservableList>& bindings) = 0;

  virtual SarvikBehaviorCollection* sarvikBehaviors() const { return nullptr; }
  virtual void setSarvikBehaviors(SarvikBehaviorCollection*) {}
  // Each click event turns the selection over once, however often it is shown.
  virtual bool checkSelected(Event*) { return false; }

  virtual SarvikFilterCollection* sarvikFilters() const { return nullptr; }
  virtual void setSarvikFilters(SarvikFilterCollection*) {}
  virtual void updateFilters() {}                                 // on the next commit
  virtual ISarvikContainer* maskComp() const { return nullptr; }  // what masks this one
  virtual void setMaskComp(ISarvikContainer*) {}
  virtual ISarvikContainer* maskTarget() const { return nullptr; }  // what this one masks
  virtual void setMaskTarget(ISarvikContainer*) {}

  // The pointer in own coordinates, for bindings: "none", "all" or "boundary", which stays inside the
  // container.
  virtual QString bindableMousePosition() const { return {}; }
  virtual void setBindableMousePosition(const QString&) {}
  virtual double bindableMouseX() const { return 0; }
  virtual double bindableMouseY() const { return 0; }

  virtual TransformProxy* transformProxy() const { return nullptr; }  // the editor's handle of the container
  virtual void setTransformProxy(TransformProxy*) {}                  // also written as `transformManager`
};

}  // namespace sarvik
