/*
 * Gathers what a class and its bases say about one member as layers, nearest class first, so that
 * find() can return the first match. The walk ends at the class that declares the property; a
 * style without one is followed to the root.
 */
#include "runtime/objects/member_features.h"

namespace sarvik {

static bool excludes(const ClassInfo& type, Name member) {
  return std::ranges::any_of(type.ownFeatures().findAll<MxExcludeProperty>(), [&](const auto* excluded) {
    return std::ranges::find(excluded->properties, member) != excluded->properties.end();
  });
}

FeaturesOfMember::FeaturesOfMember(const ClassInfo& type, Name member) {
  const Property* property = type.property(member);
  for (const ClassInfo* level = &type; level; level = level->base()) {
    isExcluded_ = isExcluded_ || excludes(*level, member);
    // Added before the property's own features, so at the same level MemberFeatures wins.
    for (const MemberFeatures* described : level->ownFeatures().findAll<MemberFeatures>())
      if (described->name == member) layers_.push_back(&described->features);
    if (!property || property->owner != level) continue;
    layers_.push_back(&property->features);
    return;  // a property that is declared anew owes nothing to the one that it hides
  }
}

}  // namespace sarvik
