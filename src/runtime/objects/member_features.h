#pragma once

#include "core/class_info.h"
#include "core/stored_unless.h"

// What registrations say about the storing of members, beyond `.transient()` and `.bindingOnly()`. What they
// say about editing them is in dashboard/metadata.

namespace sarvik {

// A class feature about a member that `.with(...)` cannot reach: a style, an inherited property, or a command
// that only the property processor knows.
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

// A class feature: inherited properties and styles that this class and those below it neither save nor
// describe.
struct MxExcludeProperty {
  std::vector<Name> properties;
};

// With false, saving keeps a binding on the member but not its value; with true, both, whatever a base says.
struct Serializable {
  bool value = false;
};

struct PropertyVariable {
  QString variable{};  // a dotted path, when the line edits something other than the member itself
  QString readVariable{};
  bool readOnly = false;  // shown, but not saved
  bool watchOnProperty = false;
};

// All that a class and its bases say about one member. The nearest class that gives a feature decides it.
class FeaturesOfMember {
 public:
  FeaturesOfMember(const ClassInfo& type, Name member);
  explicit FeaturesOfMember(const MemberFeatures& only) : layers_{&only.features} {}

  bool isExcluded() const { return isExcluded_; }

  template <class Feature>
  const Feature* find() const {
    for (const Features* layer : layers_)
      if (const auto* found = layer->find<Feature>()) return found;
    return nullptr;
  }

 private:
  std::vector<const Features*> layers_;
  bool isExcluded_ = false;
};

}  // namespace sarvik
