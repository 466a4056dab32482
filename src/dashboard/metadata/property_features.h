#pragma once

#include "runtime/objects/member_features.h"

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
  const ClassInfo* iconClass = nullptr;
};

struct PropertyFlags {
  std::vector<std::pair<QString, Value>> flags;  // simple values only
};

// A class feature: a named page of lines that others ask for ("FontPage", "group::Legend"). A line of the
// type "ExpandableGroupEditor" or "ConditionalGroupEditor" opens the page that its enumeration names.
struct PropertyPage {
  QString name;
  std::vector<MemberFeatures> properties;
};

}  // namespace sarvik
