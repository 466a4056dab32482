/*
 * Works out which stored members of an object a walk should follow, and remembers the answer per
 * class and list of names. An object without such a list gets an empty result.
 */
#include "dashboard/walks/followed_members.h"

#include "runtime/objects/stored_members.h"

namespace sarvik {

static std::vector<FollowedMember> findMembers(const ClassInfo& info, const std::vector<Name>& names) {
  static const QStringList simple{"String", "Number", "Boolean", "int", "uint", "Date", "Class"};
  std::vector<FollowedMember> members;
  // Names the class does not know, members that cannot be read and the id are left out.
  for (Name name : names)
    if (const Property* property = info.property(name); property && property->read && name != "id"_n)
      members.push_back({name, property, !simple.contains(property->type())});
  return members;
}

const std::vector<FollowedMember>& followedMembers(const Object& object) {
  // Objects of one class may be described by different lists, each of which stays where it is.
  using Known = QHash<std::pair<const ClassInfo*, const std::vector<Name>*>, std::vector<FollowedMember>*>;
  static Known& known = *new Known;
  static const std::vector<FollowedMember> none;
  const auto* names = storedMembers(object);
  if (!names) return none;
  auto*& members = known[{&object.classInfo(), names}];
  // The lists are held by pointer and kept for good, so a returned reference stays valid when the
  // hash grows.
  if (!members) members = new std::vector(findMembers(object.classInfo(), *names));
  return *members;
}

}  // namespace sarvik
