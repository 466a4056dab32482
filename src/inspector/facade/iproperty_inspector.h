#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

class Event;
class IEditorHighlightHandler;
class IEditorLineDragDropHandler;
class Node;
class Stage;

// Reads and writes properties on behalf of actions, tools and editors.
class IPropertyProcessor {
 public:
  virtual ~IPropertyProcessor() = default;

  // What an editor shows; a plain value can be committed back and gives the same state.
  virtual Value processBeforeEdit(Object* target, Name property) = 0;
  // Null on success, else why the target refused the value.
  virtual QString validateAndCommitProperty(Object* target, Name property, const Value& value,
                                            bool bindingExpression = false) = 0;
};

class IPropertyDescriber {
 public:
  virtual ~IPropertyDescriber() = default;
  // With the members `propertyDescriptors`, `targets`, `label` and `mainTarget`.
  virtual Ref<Object> createDescription(const Value& selection) = 0;
};

// Hands reads and writes to its processor. It owns neither that nor its describer.
class IPropertyInspector : public IPropertyProcessor {
 public:
  virtual IPropertyDescriber* propertyDescriber() const = 0;
  virtual void setPropertyDescriber(IPropertyDescriber* describer) = 0;
  virtual IPropertyProcessor* propertyProcessor() const = 0;
  virtual void setPropertyProcessor(IPropertyProcessor* processor) = 0;
  virtual Value data() const = 0;  // the description or selection that is shown
  virtual void setData(const Value& data) = 0;
  virtual Value initialData() const = 0;  // the selection from which `data` is built again
  virtual void setInitialData(const Value& selection) = 0;
  virtual void ensureVisible(Object* component) = 0;
  virtual Stage* stage() const = 0;  // none unless it is on the display
};

class IGalleryBridge {
 public:
  virtual ~IGalleryBridge() = default;
  virtual void openColorGallery(uint32_t color, std::function<void(uint32_t chosen)> callback) = 0;
};

// An inspector with pages of editor lines.
class IPropertyInspectorEditable : public IPropertyInspector {
 public:
  virtual IEditorHighlightHandler* editorHighlightHandler() const = 0;
  virtual void setEditorHighlightHandler(IEditorHighlightHandler* handler) = 0;
  virtual IEditorLineDragDropHandler* editorLineDragDropHandler() const = 0;
  virtual void setEditorLineDragDropHandler(IEditorLineDragDropHandler* handler) = 0;
  virtual IGalleryBridge* galleryBridge() const = 0;
  virtual void setGalleryBridge(IGalleryBridge* bridge) = 0;
  virtual bool sortPages() const = 0;
  virtual void setSortPages(bool sort) = 0;
  virtual bool showCaption() const = 0;
  virtual void setShowCaption(bool show) = 0;
  virtual bool disableKeyboard() const = 0;
  virtual void setDisableKeyboard(bool disable) = 0;
  virtual QString title() const = 0;
  virtual void setTitle(const QString& title) = 0;
  virtual int selectedIndex() const = 0;  // of the open page
  virtual void setSelectedIndex(int index) = 0;
  virtual void selectAccordionPageByName(const QString& page) = 0;
  virtual void updateNow() = 0;  // builds the pages again
  virtual void updateLater(double milliseconds) = 0;
};

// An inspector in a pop-up.
class IAdvancedPropertyInspector : public IPropertyInspector {
 public:
  virtual void show(Node* anchor) = 0;
  virtual void close(Event* event = nullptr) = 0;
};

// Decides what the editor has selected. The viewer has none.
class IPropertyInspectorController {
 public:
  virtual ~IPropertyInspectorController() = default;
  virtual void selectObject(Object* object) = 0;
  virtual bool isEditMode() const = 0;
};

}  // namespace sarvik
