#pragma once

#include "core/watch.h"
#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

// Watches one text, and feeds one attribute of a widget with what it makes of it. It hears only of the
// changes that come after it was given its widget.
class OrdListenerForSingleAttribute : public Object {
  KV_OBJECT(OrdListenerForSingleAttribute)
  KV_MEMBER(WeakRef<Object>, widget, setWidget)
  KV_MEMBER(QString, attributeName, setAttributeName, "")
  KV_MEMBER_THEN(Ref<Object>, source, setSource, watchSource)  // an expression, or whatever has a `value`
  KV_MEMBER(QString, documentValue, setDocumentValue)          // what the widget's element says, if anything

 public:
  void withdraw();  // takes back what it fed, and feeds no more

 protected:
  virtual void onDataChange(const QString& /*text*/) {}
  // The text has the form that documents use. Without one the attribute is again what it was in the
  // document: the colour of an alarm must not outlast the alarm.
  void feed(const QString& text);

 private:
  void watchSource();
  void undo(Object& widget);

  Subscription watcher_;
  Ref<KVMLComponentDescriptor> fed_;  // what was written last
};

}  // namespace sarvik
