#pragma once

#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_descriptor.h"

namespace sarvik {

class DynamicProperty;
class SarvikDataDefinitionNodes;

// The binder of a widget that shows one point through a default property, and the base of all others. A
// dynamic property named "default" on the container takes the place of the widget's default properties.
class LogicBinderBase : public Object, public ILogicBinder {
  KV_OBJECT(LogicBinderBase)
  KV_MEMBER(QString, defaultStringProperty, setDefaultStringProperty)
  KV_MEMBER(QString, defaultBooleanProperty, setDefaultBooleanProperty)
  KV_MEMBER(QString, defaultNumericProperty, setDefaultNumericProperty)
  KV_MEMBER(QString, defaultEnumProperty, setDefaultEnumProperty)

 public:
  static constexpr std::array DEFAULT_PROPERTIES = {"defaultStringProperty", "defaultBooleanProperty",
                                                    "defaultNumericProperty", "defaultEnumProperty"};

  explicit LogicBinderBase(ISarvikContainer& container);  // which holds its binder
  ISarvikContainer* container() const { return dynamic_cast<ISarvikContainer*>(container_.get()); }
  void takeDefaultProperties(const DataBinder& declared);

  bool isAcceptableDataDefinition(const SarvikDataDefinition* definition, uint32_t count) override;
  // Binds the default property to what a query has made of a table. Any other value is an Error: binders that
  // take values say how.
  bool bindToData(SarvikValue& value) override;
  bool addDefaultBinding(SarvikTreeNode* node, SarvikDataDefinition* definition,
                         const QString& dataType) override;
  Component* getChart() override;
  void defaultDragEnterHandler(DragEvent& event) override;
  void defaultDragDropHandler(DragEvent& event, const DataDropped& onData = {},
                              const TableDropped& onTable = {}) override;

  QString getDefaultPropertyName(const PropertyDescriptor* dropped) const;
  QString getAnyDefaultPropertyName() const;
  // How the window that binds tables to the widget looks: "chartBindingState", "gaugeBindingState".
  virtual QString bindingState() const { return QStringLiteral("simpleBindingState"); }

 protected:
  static bool meansAll(const Value& unbound) { return strictlyEqual(unbound, "ALL"); }
  void doDefaultBinding(SarvikDataDefinition& definition, SarvikTreeNode* node, const QString& property);
  // Copies one property to another once the definition has been updated, and then refreshes the collection.
  void addDeferredProperty(SarvikDataDefinition& definition, Object& target, Name targetProperty,
                           Object& source, Name sourceProperty, ObservableList* collection = nullptr);

 private:
  // Where something that is bound to a property of that name is written.
  struct Target {
    Ref<Object> object;
    Ref<PropertyDescriptor> descriptor;  // none: there is no such property
  };
  struct DeferredPropertySetVO {
    WeakRef<Object> keyObject, targetObject;
    Name targetProperty;
    WeakRef<Object> srcObject;
    Name srcProperty;
    WeakRef<ObservableList> collection;
  };

  DynamicProperty* defaultDynamicProperty() const;
  QString defaultPropertyFor(const SarvikDataDefinition* definition) const;
  Target resolve(const QString& property) const;
  Target resolveOrComplain(const QString& property) const;
  bool isPlain() const { return typeid(*this) == typeid(LogicBinderBase); }
  bool accepts(const DragEvent& event);
  void dropPoints(SarvikDataDefinitionNodes& points, const DragEvent& event, const DataDropped& onData);
  void dropOnDefaultProperty(DragEvent& event);
  void dropPropertyLine(PropertyDescriptor& dragged, Object* source);
  void dataDefinitionUpdateEventHandler(Event& event);

  WeakRef<Object> container_;
  std::vector<DeferredPropertySetVO> deferredUpdateQueue_;
};

}  // namespace sarvik
