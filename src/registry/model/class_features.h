#pragma once

#include "core/function.h"
#include "dashboard/metadata/class_features.h"
#include "registry/model/feature.h"

// The features of an entity. What those with a struct mean is told in dashboard/metadata/class_features.h.
namespace sarvik::metadata {

// The entity's key: "package::Class", or the name of a page.
class MxClass : public Feature {
  KV_OBJECT(MxClass)
  KV_MEMBER(QString, name, setName)
};

// The entities whose properties follow its own, separated by commas.
class MxExtends : public Feature {
  KV_OBJECT(MxExtends)
  KV_MEMBER(QString, classes, setClasses)
};

// The names of properties that are dropped after MxExtends, separated by commas.
class MxExcludeProperty : public Feature {
  KV_OBJECT(MxExcludeProperty)
  KV_MEMBER(QString, properties, setProperties)
};

// The IContextMenuBuilder of its objects' press-and-hold menu.
class MxContextMenu : public Feature {
  KV_OBJECT(MxContextMenu)

 public:
  const ClassInfo* contextMenuBuilderClass() const { return builderClass_; }
  void setContextMenuBuilderClass(const ClassInfo* type) {
    assign(builderClass_, type, "contextMenuBuilderClass"_n);
  }

 private:
  const ClassInfo* builderClass_ = nullptr;
};

class DataBinder : public Feature, public sarvik::DataBinder {
  KV_OBJECT(DataBinder)

 public:
  const ClassInfo* binderClass() const { return makeBinder.binderClass; }
  void setBinderClass(const ClassInfo* type);
  const Value& binderParams() const { return makeBinder.binderParams; }
  void setBinderParams(const Value& parameters) {
    assign(makeBinder.binderParams, parameters, "binderParams"_n);
  }
  Ref<Function> compatibilityCheck() const;
  void setCompatibilityCheck(const Ref<Function>& check);

 private:
  Ref<Function> givenCheck_;
};

class InspectableClass : public Feature, public sarvik::InspectableClass {
  KV_OBJECT(InspectableClass)
};

class MxContainer : public Feature, public sarvik::MxContainer {
  KV_OBJECT(MxContainer)
};

class MxLabel : public Feature, public sarvik::MxLabel {
  KV_OBJECT(MxLabel)
};

class MxMainCategory : public Feature, public sarvik::MxMainCategory {
  KV_OBJECT(MxMainCategory)
  KV_MEMBER(QString, popupLabel, setPopupLabel)
};

class ShouldSerializeChildren : public Feature, public sarvik::ShouldSerializeChildren {
  KV_OBJECT(ShouldSerializeChildren)
};

}  // namespace sarvik::metadata
