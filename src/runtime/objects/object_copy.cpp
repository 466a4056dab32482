/*
 * Copies objects by reading the names from storedMembers() on the source and setting them on the
 * target. A shallow copy passes the values on as they are, while DeepCopy follows them and
 * remembers each object it has met.
 */
#include "runtime/objects/object_copy.h"

#include "core/class_info.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

Ref<Object> createNewInstance(const Object* object) {
  return object ? object->classInfo().create() : nullptr;
}

void copyProperties(const Object& source, Object& target) {
  // A class without a description gives null here, and nothing is copied.
  if (const auto* names = storedMembers(source))
    for (Name name : *names) target.set(name, source.get(name));
}

void copyPropertiesInSafeMode(const Object& source, Object& target) {
  if (const auto* names = storedMembers(source))
    for (Name name : *names)
      if (target.hasMember(name)) target.set(name, source.get(name));
}

Ref<Object> shallowCopy(const Object* object) {
  const Ref<Object> copy = createNewInstance(object);
  if (copy) copyProperties(*object, *copy);
  return copy;
}

namespace {

class DeepCopy {
 public:
  Value of(const Value& value) {
    Object* source = value.object();
    if (!source) return value;
    if (const auto known = copies_.constFind(source); known != copies_.constEnd()) return *known;
    const auto* names = storedMembers(*source);
    // A list is copied for its items even without stored members; other objects without a
    // description are shared.
    const Ref<Object> copy = names || isList(source) ? createNewInstance(source) : nullptr;
    // Entered before the members are followed: if A holds B and B holds A, the second meeting with
    // A finds its copy here instead of recursing forever. A shared object is entered as itself.
    copies_.insert(source, copy ? copy : Ref<Object>(source));
    sources_.emplace_back(source);
    if (!copy) return value;
    if (names)
      for (Name name : *names) copy->set(name, of(source->get(name)));
    copyItems(*source, *copy);
    return copy;
  }

 private:
  void copyItems(const Object& source, Object& copy) {
    auto* plain = dynamic_cast<List*>(&copy);
    auto* observable = dynamic_cast<ObservableList*>(&copy);
    // The copy has the source's class and only lists have a count above 0, so inside the loop one
    // of the two casts has succeeded.
    for (int i = 0; i < itemCount(&source); ++i) {
      const Value item = of(itemAt(&source, i));
      if (plain)
        plain->add(item);
      else
        observable->addItem(item);
    }
  }

  QHash<const Object*, Ref<Object>> copies_;
  std::vector<Ref<Object>> sources_;  // a getter's own list must not give its address to the next one
};

}  // namespace

Value deepCopy(const Value& value) {
  return DeepCopy().of(value);
}

Value findObject(const List* items, Name field, const Value& value) {
  if (items)
    for (const Value& item : *items)
      if (item.isObject() && looselyEqual(item.object()->get(field), value)) return item;
  return nullptr;
}

}  // namespace sarvik
