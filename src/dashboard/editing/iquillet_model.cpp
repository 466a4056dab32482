/*
 * Implements what the editor's nodes have in common. The component is kept in the record of model
 * properties, not in a field, while child list and parent link are changed together by adding and
 * removing. Geometry is published by name but read and written through the virtual measures, which
 * subclasses supply.
 */
#include "dashboard/editing/iquillet_model.h"

#include "core/class_info.h"

namespace sarvik {

namespace {

// In the order of IQuilletModel::Measure.
constexpr const char* measureNames[] = {"x",         "y",         "z",         "width",  "height", "rotation",
                                        "rotationX", "rotationY", "rotationZ", "scaleX", "scaleY"};

// The index into the names is also the enum value: index 3 gives "width" and Measure::Width. Both
// orders must therefore change together. The lambdas copy `which`, because they outlive the loop.
void addMeasures(ClassBuilder<IQuilletModel, Object>& builder) {
  for (size_t index = 0; index < std::size(measureNames); ++index) {
    const auto which = IQuilletModel::Measure(index);
    builder.property(
        measureNames[index], [which](const IQuilletModel& model) { return model.measure(which); },
        [which](IQuilletModel& model, const Value& value) { model.setMeasure(which, value.toNumber()); });
  }
}

}  // namespace

// "component" is a second name for "uicomponent". Writing "children" does nothing; the list
// changes through the child methods.
KV_REGISTER(IQuilletModel, Object, "")
    .property("modelProperties", &IQuilletModel::modelProperties)
    .property("uicomponent", &IQuilletModel::uicomponent, &IQuilletModel::setUicomponent)
    .property("component", &IQuilletModel::uicomponent, &IQuilletModel::setUicomponent)
    .property("children", &IQuilletModel::children, [](IQuilletModel&, const Value&) {})
    .property("dragMode", &IQuilletModel::dragMode, &IQuilletModel::setDragMode)
    .include(addMeasures)
    .method("addChildModel", &IQuilletModel::addChildModel)
    .method("addChildModelAt", &IQuilletModel::addChildModelAt)
    .method("removeChildModel", &IQuilletModel::removeChildModel);

Name IQuilletModel::nameOf(Measure which) {
  return measureNames[size_t(which)];
}

Component* IQuilletModel::uicomponent() const {
  return modelProperties_->get("uicomponent"_n).as<Component>();
}

void IQuilletModel::setUicomponent(Component* component) {
  // A strong reference, because the record may hold the last one and the announcement still needs
  // the old component.
  const Ref<Component> old = uicomponent();
  if (old == component) return;
  modelProperties_->set("uicomponent"_n, component);
  announce("uicomponent"_n, old, component);
}

std::vector<Ref<IQuilletModel>> IQuilletModel::childModels() const {
  std::vector<Ref<IQuilletModel>> models;
  for (const Value& child : children_->toArray()) models.emplace_back(child.as<IQuilletModel>());
  return models;
}

// Null and a child already listed are ignored. The index is clamped: among 3 children, 7 appends
// at 3 and -1 inserts at 0. The list of a former parent is not touched.
void IQuilletModel::addChildModelAt(IQuilletModel* child, int index) {
  if (!child || children_->contains(child)) return;
  child->setParent(this);
  children_->addItemAt(child, std::clamp(index, 0, children_->length()));
}

void IQuilletModel::removeChildModel(IQuilletModel* child) {
  // Keeps the child alive once the list has let go of it; its parent is cleared only if it was in
  // this list.
  const Ref<IQuilletModel> kept = child;
  if (children_->removeItem(child)) child->setParent(nullptr);
}

}  // namespace sarvik
