#pragma once

#include "dashboard/metadata/property_descriptor.h"

// The parts of a visible inspector, as editors and the processor talk to them. Lines and editors are
// components.

namespace sarvik {

class Component;
class DragEvent;
class Event;
class Function;
class PointerEvent;

using EditedTargets = std::vector<Ref<Object>>;

class IPropertyInspectorLine {
 public:
  virtual ~IPropertyInspectorLine() = default;

  virtual void setLabel(const QString& label) = 0;
  virtual Component* labelComponent() const = 0;
  virtual Component* editor() const = 0;
  virtual void setEditor(Component* editor) = 0;
  virtual Value data() const = 0;
  virtual void setData(const Value& data) = 0;
  virtual void setSelected(bool selected) = 0;
  virtual QString simpleStyleName() const = 0;
  virtual void setSimpleStyleName(const QString& name) = 0;
  virtual QString selectedStyleName() const = 0;
  virtual void setSelectedStyleName(const QString& name) = 0;
};

class IPropertyInspectorLine2 : public IPropertyInspectorLine {
 public:
  virtual PropertyDescriptor* propertyDescriptor() const = 0;
  virtual void bindProperty(Object* binding) = 0;
  virtual const ClassInfo* highLightFgClass() const = 0;
  virtual void setHighLightFgClass(const ClassInfo* type) = 0;
  virtual const ClassInfo* highLightBgClass() const = 0;
  virtual void setHighLightBgClass(const ClassInfo* type) = 0;
  virtual void updateHighLight() = 0;
  virtual Function* externalDoubleClickHandler() const = 0;
  virtual void setExternalDoubleClickHandler(Function* handler) = 0;
  virtual void doubleClickLabelHandler(Event& event) = 0;
};

// One line with what it edits.
struct EditorLine {
  IPropertyInspectorLine2& line;
  const EditedTargets& targets;
  PropertyDescriptor& descriptor;
};

class IEditorHighlightHandler {
 public:
  virtual ~IEditorHighlightHandler() = default;
  virtual std::vector<const ClassInfo*> getHighLightClass(const EditorLine& line) = 0;
};

class IEditorLineDragDropHandler {
 public:
  virtual ~IEditorLineDragDropHandler() = default;

  virtual void findBindingObj(Object* object) = 0;
  virtual bool isPropertyBindable(const EditorLine& line) = 0;
  virtual Ref<Object> getPropertyBindingObject(const EditorLine& line) = 0;
  virtual void editorLineMouseDownHandler(PointerEvent& event, const EditorLine& line) = 0;
  virtual void doubleClickLabelHandler(const EditorLine& line) = 0;
  virtual void editorLinePropertyChangeHandler(Object* object, const EditorLine& line) = 0;
  virtual void editorLineDragEnterHandler(DragEvent& event, const EditorLine& line) = 0;
  virtual void editorLineDragDropHandler(DragEvent& event, const EditorLine& line) = 0;
  // The same for a drop on a widget, which stands for its default property.
  virtual void propertyDragDropHandler(DragEvent& event, const EditedTargets& targets,
                                       PropertyDescriptor& descriptor) = 0;
  virtual void editorLineDragCompleteHandler(DragEvent& event, const EditorLine& line) = 0;
  virtual void defaultBindingHandler(Object* object, PropertyDescriptor& descriptor, Object* dispatcher,
                                     const Value& value, Component* component) = 0;
};

// The editor's dialog in which one property is made to follow another.
class IPropertyMappingEditor {
 public:
  struct Mapping {
    Ref<PropertyDescriptor> property;
    Ref<Object> target;
    Ref<PropertyDescriptor> sourceDescriptor;
    Ref<Object> sourceTarget;
    Ref<Object> sarvikContainer;  // holds the map
  };

  virtual ~IPropertyMappingEditor() = default;
  virtual void show(const Mapping& mapping) = 0;
};

// The editor in a line.
class IEditorLineEditor {
 public:
  virtual ~IEditorLineEditor() = default;

  virtual void initializeEditor(const EditedTargets& targets, PropertyDescriptor* descriptor) = 0;
  virtual PropertyDescriptor* propertyDescriptor() const = 0;  // the one that it was given
  virtual void initializePropertyValue() = 0;                  // reads the value and shows it
  virtual bool isMultiTarget() const = 0;                      // it edits all targets at once
  virtual QString labelIfBound() const = 0;                    // null for none
};

// An editor in a row of a mapping table.
class IMappingTableLineEditor {
 public:
  virtual ~IMappingTableLineEditor() = default;
  virtual void setInitHelper(PropertyDescriptor* descriptor) = 0;
};

class IImplicitHeightEditor {
 public:
  virtual ~IImplicitHeightEditor() = default;
  virtual bool showDefaultLabel() const = 0;  // false: its line shows no label
};

// The editor of a group of lines.
class IGroupEditor {
 public:
  virtual ~IGroupEditor() = default;
  virtual void readbackProperties() = 0;
  virtual void setCaptionText(const QString& text) = 0;
};

}  // namespace sarvik
