/*
 * Works out which members of an object are stored and keeps the answer for its class. ClassStorage
 * goes through the properties that can be read and written, then the styles, drops what their
 * features rule out and notes which members have a condition. For an object, the conditions that
 * hold form a bit mask, and each mask that occurs gets its lists once. Classes without a
 * description have no storage, and the lookups return null for them.
 */
#include "runtime/objects/stored_members.h"

#include <map>
#include <unordered_map>

#include "core/list.h"
#include "core/record.h"
#include "core/stored_as.h"
#include "core/xml.h"
#include "runtime/objects/member_features.h"
#include "runtime/objects/written_as.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

struct StoredLists {
  std::vector<StoredMember> members;
  // Names of properties stored with their value; styles and binding-only members are in members
  // alone.
  std::vector<Name> values;
};

// The stored members of one class. Some are left out of some objects, so there is a list for each choice of
// them that has occurred.
class ClassStorage {
 public:
  explicit ClassStorage(const ClassInfo& type) {
    std::vector<const Property*> properties = type.properties();
    // Puts a node's name first and keeps the order of the others, so a copy sets the name before
    // the rest.
    if (type.isA(Node::staticClass()))
      std::ranges::stable_partition(properties, [](const Property* each) { return each->name == "name"_n; });
    for (const Property* property : properties)
      if (property->read && property->write)
        consider(type, {.name = property->name, .property = property}, property->storage);
    if (!type.isA(IStyleClient::staticClass())) return;
    for (const StyleInfo* style : declaredStyles(type))
      consider(type, {.name = style->name, .style = style}, Storage::Value);
  }

  const std::vector<StoredMember>& members() const { return members_; }

  const StoredLists& listsFor(const Object& object) {
    // Bit i stands for conditions_[i]: when the first and third hold, leftOut is 5.
    uint64_t leftOut = 0;
    for (size_t i = 0; i < conditions_.size(); ++i)
      if (conditions_[i].second->holds(object)) leftOut |= uint64_t(1) << i;
    // A std::map does not move its entries, so lists handed out earlier stay valid when a new mask
    // is added.
    const auto [place, isNew] = lists_.try_emplace(leftOut);
    if (isNew) place->second = listsWithout(leftOut);
    return place->second;
  }

 private:
  void consider(const ClassInfo& type, StoredMember member, Storage storage) {
    const FeaturesOfMember features(type, member.name);
    // Decided before the test below, so a true Serializable brings back even a member registered
    // with Storage::Nothing.
    if (const auto* serializable = features.find<Serializable>())
      storage = serializable->value ? Storage::Value : Storage::BindingOnly;
    const auto* variable = features.find<PropertyVariable>();
    if (storage == Storage::Nothing || features.isExcluded() || (variable && variable->readOnly)) return;
    member.bindingOnly = storage == Storage::BindingOnly;
    members_.push_back(member);
    if (const auto* condition = features.find<StoredUnless>())
      conditions_.emplace_back(member.name, condition);
    // The mask has 64 bits; shifting by 64 for one more condition would be undefined.
    if (conditions_.size() > 64)
      type.refuse(QStringLiteral("more than 64 members are stored on a condition"));
  }

  StoredLists listsWithout(uint64_t leftOut) const {
    StoredLists lists{members_, {}};
    for (size_t i = 0; i < conditions_.size(); ++i)
      if (leftOut >> i & 1)
        std::erase_if(lists.members,
                      [&](const StoredMember& each) { return each.name == conditions_[i].first; });
    // Taken from the shortened list, so a member left out of this object is missing from both.
    for (const StoredMember& member : lists.members)
      if (member.property && !member.bindingOnly) lists.values.push_back(member.name);
    return lists;
  }

  std::vector<StoredMember> members_;
  std::vector<std::pair<Name, const StoredUnless*>> conditions_;
  std::map<uint64_t, StoredLists> lists_;
};

ClassStorage* storageOf(const ClassInfo& type) {
  // Growing an unordered_map leaves its elements in place, so the pointers returned here stay
  // valid.
  static auto& known = *new std::unordered_map<const ClassInfo*, ClassStorage>;
  return isDescribed(type) ? &known.try_emplace(&type, type).first->second : nullptr;
}

const StoredLists* storedLists(const Object& object) {
  ClassStorage* storage = storageOf(object.classInfo());
  return storage ? &storage->listsFor(object) : nullptr;
}

}  // namespace

bool isDescribed(const ClassInfo& type) {
  if (type.ownFeatures().find<WrittenAs>()) return true;
  // Without WrittenAs a class needs elements. The comparisons are with these exact classes, so one
  // derived from List is not barred.
  return !type.elements().empty() && &type != &Record::staticClass() && &type != &List::staticClass() &&
         &type != &Xml::staticClass();
}

const std::vector<StoredMember>* serializableMembers(const Object& object) {
  const StoredLists* lists = storedLists(object);
  return lists ? &lists->members : nullptr;
}

const std::vector<Name>* storedMembers(const Object& object) {
  const StoredLists* lists = storedLists(object);
  return lists ? &lists->values : nullptr;
}

// StoredAs replaces the getter; without it the property must be readable, as those in the member
// lists are.
Value storedValue(const Object& object, const Property& property) {
  const auto* storedAs = property.features.find<StoredAs>();
  return storedAs ? storedAs->value(object) : property.read(object);
}

// Goes by the class alone, so it includes members that some objects leave out.
const std::vector<StoredMember>* serializableMembers(const ClassInfo& type) {
  const ClassStorage* storage = storageOf(type);
  return storage ? &storage->members() : nullptr;
}

// Takes a style only from the level whose declaration counts for the type, so one declared again
// further down appears once. A property of the same name displaces it.
std::vector<const StyleInfo*> declaredStyles(const ClassInfo& type) {
  std::vector<const StyleInfo*> styles;
  for (const ClassInfo* level = &type; level; level = level->base())
    for (const StyleInfo& style : level->ownStyles())
      if (type.style(style.name) == &style && !type.property(style.name)) styles.push_back(&style);
  return styles;
}

}  // namespace sarvik
