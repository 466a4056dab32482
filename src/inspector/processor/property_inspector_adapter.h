#pragma once

#include "core/hook.h"
#include "core/weak_table.h"
#include "dashboard/metadata/property_descriptor.h"
#include "inspector/facade/iproperty_inspector.h"

namespace sarvik {

class Component;
class ISarvikComponentContainer;
class ISarvikContainer;
struct Edit;

// Builds the pages, which know every kind of widget. It throws for a selection that cannot be described.
inline Hook<Ref<Object>(const Value& selection)> describeSelection("describeSelection");

// The property processor and describer. A commit ends the property's binding, tries the rules
// (property_rules.h) and falls back to the property itself or, where there is none, the style of that name. A
// target that has neither is an Error.
class PropertyInspectorAdapter final : public IPropertyProcessor, public IPropertyDescriber {
 public:
  static PropertyInspectorAdapter& instance();

  Value processBeforeEdit(Object* target, Name property) override;
  QString validateAndCommitProperty(Object* target, Name property, const Value& value,
                                    bool bindingExpression = false) override;

  // --- describing ---
  // Of none, a list of objects or the editor's record with `targets`. What cannot be described has only an
  // empty label. Some lines are the registry's own: clone one before changing it.
  Ref<Object> createDescription(const Value& selection) override;
  int getExpandableGroupState(const PropertyDescriptor& group) const;  // 1 expanded, 0 collapsed, -1 unknown
  void setExpandableGroupState(const PropertyDescriptor& group, bool expanded);
  static QString getMainCategoryName(const Object* object);  // "" when its class has no metadata
  static bool isEditableString(const QString& editorType);

  // --- containers. A transform proxy stands for its target. ---
  // What is not on the display, like a live value, has a wrapper only once it was registered with one.
  ISarvikComponentContainer* getSarvikComponentContainer(Object* object) const;
  void registerSarvikComponentContainerForObject(ISarvikComponentContainer& container, Object& object);
  ISarvikContainer* getISarvikContainer(Object* object) const;

  // --- the editor's selection; in the viewer nothing is selected ---
  static IPropertyInspectorController* controller() { return instance().controller_; }
  static void setController(IPropertyInspectorController* controller) { instance().controller_ = controller; }
  void selectObject(Object* object);
  bool checkComponentSelected(const Object* object) const;
  void checkUpdateSelectedComponent(const Object* object);
  void reselectObject();  // the inspector builds its pages again
  // While this object is the selected one, the inspector is not refreshed. None releases it.
  void blockReselectForObject(Object* object) { blocked_ = object; }
  void handleLocaleChanged();

  // An editor puts itself here before it commits; the refresh after a change of name takes it away.
  void setEditorComponent(Component* editor);
  void updatePropertyInspector(Object& renamed);

 private:
  PropertyInspectorAdapter();
  QString commitPlainly(const Edit& edit);
  bool isReselectBlocked() const { return blocked_ && checkComponentSelected(blocked_); }
  void updatePIAndSaveLastPage();

  IPropertyInspectorController* controller_ = nullptr;
  int lastSelectedPageIndex_ = -1;
  WeakRef<Object> editorComponent_;
  WeakRef<Object> blocked_;
  QHash<QString, bool> expandedGroups_;
  WeakTable<WeakRef<Object>> registeredContainers_;
};

// A part of a widget, like a chart's series, that the editor can select and that the widget can give up.
class IRemovablePart {
 public:
  virtual ~IRemovablePart() = default;
  virtual bool wasRemoved() const = 0;
};

}  // namespace sarvik
