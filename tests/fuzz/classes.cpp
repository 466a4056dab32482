/*
 * Looks up classes and styles in the class table for the fuzz targets, and keeps the class lists
 * for later calls.
 */
#include "fuzz/classes.h"

namespace sarvik::fuzz {

const Classes& concreteClasses(const ClassInfo& kind) {
  static std::unordered_map<const ClassInfo*, Classes> known;
  // The entry is made before the search, so a kind without classes is remembered as well.
  // References into an unordered_map survive later insertions, so callers may keep the returned
  // list.
  auto [place, isNew] = known.try_emplace(&kind);
  if (!isNew) return place->second;
  for (const ClassInfo* type : ClassInfo::all())
    if (!type->isAbstract() && type->isA(kind)) place->second.push_back(type);
  std::ranges::sort(place->second, {}, &ClassInfo::fullName);
  return place->second;
}

const Classes& elementsOfKind(const ClassInfo& kind) {
  static std::unordered_map<const ClassInfo*, Classes> known;
  auto [place, isNew] = known.try_emplace(&kind);
  if (!isNew) return place->second;
  for (const ClassInfo* type : concreteClasses(kind))
    if (!type->elements().empty()) place->second.push_back(type);
  return place->second;
}

std::vector<const StyleInfo*> stylesOf(const ClassInfo& type) {
  std::vector<const StyleInfo*> styles;
  // A class's own styles come before those of its bases.
  for (const ClassInfo* info = &type; info; info = info->base())
    for (const StyleInfo& style : info->ownStyles()) styles.push_back(&style);
  return styles;
}

}  // namespace sarvik::fuzz
