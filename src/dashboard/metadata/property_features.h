#pragma once

#include <functional>

#include "core/class_info.h"

// What a registration says about one member, by `.with(...)` or describeMember(). Without any of it a member
// is labelled after its name and edited as its declared type asks. Resource keys are "Bundle.key"; their
// text, when there is one, stands in place of the declared one.

namespace sarvik {

struct PropertyLabel {
  QString label;
  QString resourceKey{};
};

struct PropertyCategory {
  QString category;
  QString resourceKey{};
};

struct PropertyOrder {
  int order = 0;
};

// The kind of editor: "color", "slider", "trigger", "enum" and so on.
struct PropertyType {
  QString type;
};

// As PropertyDescriptor::enumeration. The resource text holds the labels, separated by commas.
struct PropertyEnumeration {
  QString enumeration;
  QString resourceKey{};
};

struct PropertyTip {
  QString toolTip;
  QString help{};
  QString resourceKey{};
  QString helpResourceKey{};
};

struct PropertyIcon {
  std::function<Value()> icon;  // no picture is made before it is asked for
};

struct PropertyFlags {
  std::vector<std::pair<QString, Value>> flags;  // simple values only
};

struct PropertyVariable {
  QString variable{};  // a dotted path, when the line edits something other than the member itself
  QString readVariable{};
  bool readOnly = false;  // shown, but not saved
  bool watchOnProperty = false;
};

// With false, saving keeps a binding on it but not its value: `.bindingOnly()` for styles and inherited
// properties.
struct Serializable {
  bool value = false;
};

// The member is neither saved nor copied while this holds of its object.
struct StoredUnless {
  std::function<bool(const Object&)> holds;
};

template <class Class, class Test>
StoredUnless storedUnless(Test test) {
  return {
      [test](const Object& object) { return bool(std::invoke(test, static_cast<const Class&>(object))); }};
}

// A class feature about a member that `.with(...)` cannot reach: a style, an inherited property, or a command
// that only the property processor knows. The nearest class that gives a feature decides it.
struct MemberFeatures {
  Name name;
  Features features;
};

template <class... Feature>
MemberFeatures describeMember(Name member, Feature... feature) {
  MemberFeatures described{member, {}};
  (described.features.add(std::move(feature)), ...);
  return described;
}

// A class feature: a named page of lines that others ask for ("FontPage", "group::Legend"). A line of the
// type "ExpandableGroupEditor" or "ConditionalGroupEditor" opens the page that its enumeration names.
struct PropertyPage {
  QString name;
  std::vector<MemberFeatures> properties;
};

}  // namespace sarvik
