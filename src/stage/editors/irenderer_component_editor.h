#pragma once

#include "core/event.h"
#include "toolkit/container.h"

namespace sarvik {

// A docking panel in which the item renderer that a property of some object holds is edited. It sends a
// CloseEditorEvent when it is done.
class IRendererComponentEditor {
 public:
  virtual ~IRendererComponentEditor() = default;

  virtual Object* ownerObject() const = 0;
  virtual void setOwnerObject(Object* owner) = 0;
  virtual QString propertyName() const = 0;
  virtual void setPropertyName(const QString& name) = 0;
  virtual Container* rendererComponent() const = 0;
  virtual void setRendererComponent(Container* renderer) = 0;
  virtual Container* rendererComponentContainer() const = 0;  // its root canvas
};

class CloseEditorEvent : public Event {
 public:
  static constexpr const char* CLOSE_EDITOR = "EditorEvent.CLOSE_EDITOR";
  static constexpr const char* ACCEPT = "Accept";
  static constexpr const char* CANCEL = "Cancel";

  explicit CloseEditorEvent(const QString& cause = {}) : Event(CLOSE_EDITOR, true), cause_(cause) {}
  const QString& cause() const { return cause_; }

 private:
  QString cause_;
};

}  // namespace sarvik
