/*
 * Makes live objects from descriptors, either in one go through create or one child at a time
 * through Steps. Components are configured, added to their parent and then given children, while
 * other objects get styles, properties and items. A child whose id names a part of its parent
 * makes no object; its properties and styles are merged into the part, at once or as soon as the
 * part appears. Ids are announced once the object is made, children before their parent, except
 * for content that is left for later.
 */
#include "kvml/object_creation.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/observable_list.h"
#include "kvml/creation_policy.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/markup/simple_classes.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

bool createsLate(const Object& object) {
  // Late creation needs the "auto" policy, and an active CreateAtOnce overrides it.
  const auto* policy = dynamic_cast<const IKVMLCreationPolicy*>(&object);
  return policy && policy->kvCreationPolicy() == u"auto" && !CreateAtOnce::isActive();
}

// A part is a component that its parent makes and keeps. A member that only points to one of the children,
// as a wrapper's `chart` does, holds none, and neither does one for things of another kind.
bool holdsPart(const Property& property, const ClassInfo& described) {
  if (isSimpleProperty(property)) return false;
  // An unknown type, or one that Container itself satisfies, says too little about what the member
  // holds, so it must also be writable and plainly stored. With a narrower type it is enough that
  // one of the two classes is derived from the other.
  const ClassInfo* declared = ClassInfo::find(property.type());
  if (!declared || Container::staticClass().isA(*declared))
    return property.write && property.storage == Storage::Value;
  return described.isA(*declared) || declared->isA(described);
}

// Whether the child describes a part of its parent, or merely has an unlucky id.
bool isPart(const ClassInfo& type, const KVMLComponentDescriptor& child) {
  const Name name = Name::known(child.id);
  const Property* property = name ? type.property(name) : nullptr;
  // Members that Container has itself are left out, so a child whose id equals one of their names
  // is still an ordinary child.
  return property && !Container::staticClass().property(name) && holdsPart(*property, *child.type);
}

void carryBindings(Object& object, const MemberMap& members) {
  for (const auto& [name, described] : members)
    if (auto* binding = described.as<BindingDescriptor>()) binding->setCarrier(&object);
}

// The layout rests while children are added.
class LayoutPause {
 public:
  explicit LayoutPause(Container* container)
      : container_(container), wasOn_(container && container->autoLayout()) {
    // Pauses can nest: an inner one finds the layout off and leaves it off, and only the one that
    // switched it off switches it on again.
    if (wasOn_) container->setAutoLayout(false);
  }
  ~LayoutPause() {
    if (wasOn_) container_->setAutoLayout(true);
  }
  LayoutPause(const LayoutPause&) = delete;

 private:
  Ref<Container> container_;
  bool wasOn_;
};

}  // namespace

Value ObjectCreation::create(const KVMLComponentDescriptor& descriptor, Container* parent,
                             bool withChildren) {
  // A simple class has no object to make; its value is the result and is announced under the id
  // like an object.
  const Value object = isSimpleClass(*descriptor.type) ? descriptor.value
                       : descriptor.isVisual()         ? createComponent(descriptor, parent, withChildren)
                                                       : createPlain(descriptor);
  if (!descriptor.id.isEmpty()) announce_(descriptor.id, object);
  return object;
}

void ObjectCreation::createChildrenOf(Component& existing, const KVMLComponentDescriptor& descriptor) {
  createChildren(existing, descriptor, false);
  if (!descriptor.id.isEmpty()) announce_(descriptor.id, &existing);
}

Ref<Object> ObjectCreation::createObject(const KVMLComponentDescriptor& descriptor) {
  Ref<Object> object = descriptor.type->create();
  if (!object) throw Error(QStringLiteral("%1 cannot be created").arg(Value(*descriptor.type).toText()));
  // Runtime and carriers are set before any property or style, so they are in place when a setter
  // runs.
  KVMLRuntimeManager::instance().registerObjectWithRuntime(object, &runtime_);
  carryBindings(*object, descriptor.propertyDescriptors);
  carryBindings(*object, descriptor.styleDescriptors);
  return object;
}

Value ObjectCreation::valueOf(const Value& described) {
  if (!described.isObject()) return described;
  // A binding has no value yet. Undefined makes setProperties leave the property as it is.
  if (described.as<BindingDescriptor>()) return {};
  const auto* nested = described.as<KVMLComponentDescriptor>();
  return nested ? create(*nested) : described;
}

// A value that the object refuses is reported, and the others are set.
void ObjectCreation::setProperties(Object& object, const KVMLComponentDescriptor& descriptor) {
  for (const auto& [name, described] : descriptor.propertyDescriptors)
    if (const Value value = valueOf(described); !value.isUndefined())
      guard(&object, [&, name = name] { object.set(name, value); });
}

void ObjectCreation::setStyles(Object& object, const KVMLComponentDescriptor& descriptor) {
  auto* client = dynamic_cast<IStyleClient*>(&object);
  if (!client || descriptor.styleDescriptors.isEmpty()) return;
  auto styles = make<StyleDeclaration>();
  for (const auto& [name, described] : descriptor.styleDescriptors)
    styles->setStyle(name, valueOf(described));
  client->setDocumentStyles(styles);
}

// --- components ---

Value ObjectCreation::createComponent(const KVMLComponentDescriptor& descriptor, Container* parent,
                                      bool withChildren) {
  const Ref<Object> object = createObject(descriptor);
  auto& component = static_cast<Component&>(*object);
  // Properties, id and styles come before addChild, so the parent receives a component that is
  // already configured.
  setProperties(component, descriptor);
  if (!descriptor.id.isEmpty()) component.setId(descriptor.id);
  setStyles(component, descriptor);
  if (parent && !component.parent()) parent->addChild(&component);
  // Asked after the properties are set, since they may affect the policy. A late component handles
  // its children here even without withChildren, because their descriptors must be stored.
  const bool isLate = createsLate(component);
  if (withChildren || isLate) createChildren(component, descriptor, isLate);
  return object;
}

void ObjectCreation::createChildren(Component& component, const KVMLComponentDescriptor& descriptor,
                                    bool contentLater) {
  if (descriptor.childDescriptors.empty()) return;
  auto* container = dynamic_cast<Container*>(&component);
  const LayoutPause pause(container);
  for (const auto& child : descriptor.childDescriptors) {
    if (isPart(*descriptor.type, *child)) {
      mergeInto(component, child->id, child);
      continue;
    }
    // With contentLater the child is made without its own children, and its descriptor is stored
    // under it for whoever makes them. A child that is late itself has already dealt with its own
    // and is not stored.
    const Value created = create(*child, container, !contentLater);
    if (contentLater && !createsLate(*created.object()))
      dynamic_cast<IKVMLCreationPolicy&>(component).childDescriptorsMap()[created.object()] = child;
  }
}

void ObjectCreation::mergeInto(Object& parent, Name member, const Ref<KVMLComponentDescriptor>& child) {
  // A part that exists is merged at once; otherwise the descriptor waits until the member holds an
  // object.
  if (const Value there = parent.get(member); there.isObject()) return merge(*there.object(), *child);
  // The watcher below keeps a reference to this list and a position in it, so both must stay valid
  // while other entries come and go.
  auto& waiting = merges_[&parent];
  const auto place = waiting.insert(waiting.end(), {member, child, {}});
  place->waiting = watch(&parent, member.text(), [this, &waiting, place, child](const Value& value) {
    // Values that are no objects are ignored, and the wait goes on.
    if (!value.isObject()) return;
    merge(*value.object(), *child);
    // Comes last, since it removes the entry that holds this very watch. The descriptor is merged
    // only once.
    waiting.erase(place);
  });
}

// Takes over the merges that still wait in another creation and empties its lists. Each goes
// through mergeInto again, so a part that has appeared by now is merged at once, and the rest are
// watched from here.
void ObjectCreation::adopt(ObjectCreation& other) {
  for (const auto& parent : other.merges_.keys())
    for (const Merge& merge : std::exchange(*other.merges_.find(parent), {}))
      mergeInto(*parent, merge.member, merge.child);
}

void ObjectCreation::merge(Object& object, const KVMLComponentDescriptor& child) {
  setProperties(object, child);
  // Its styles take the place of those that the part was given.
  if (auto* part = dynamic_cast<Component*>(&object); part && !child.styleDescriptors.isEmpty())
    part->styles().setOwn(nullptr);
  setStyles(object, child);
}

// A component whose children are being made in steps. Its layout rests until it is taken off the
// stack. The pause cannot be copied, so open_ needs a container that leaves its elements in place.
struct ObjectCreation::Steps::Open {
  Open(const KVMLComponentDescriptor& descriptor, Object* component)
      : descriptor(descriptor), component(component), pause(dynamic_cast<Container*>(component)) {}

  // Only a reference: the tree of descriptors must outlive the steps.
  const KVMLComponentDescriptor& descriptor;
  Ref<Object> component;
  LayoutPause pause;
  size_t next = 0;
};

ObjectCreation::Steps::Steps(ObjectCreation& creation, const KVMLComponentDescriptor& root, Container* parent)
    : creation_(creation) {
  // The root is made right here, before the first step. If it has no children or is not visual, it
  // is finished and step returns false at once.
  open(root, parent);
}

// Defined here because Open is incomplete outside this file.
ObjectCreation::Steps::~Steps() = default;

void ObjectCreation::Steps::open(const KVMLComponentDescriptor& descriptor, Container* parent) {
  // Leaves and plain objects are made whole, with all that they hold, and never enter the stack.
  if (!descriptor.isVisual() || descriptor.childDescriptors.empty()) {
    creation_.create(descriptor, parent);
    return;
  }
  const Value component = creation_.createComponent(descriptor, parent, false);
  Open& opened = open_.emplace_back(descriptor, component.object());
  // Its children have been left for later.
  if (createsLate(*opened.component)) opened.next = descriptor.childDescriptors.size();
}

// Handles one child or closes the innermost component. For a root with two leaves, two steps make
// the leaves, the third closes and announces the root, and the fourth returns false.
bool ObjectCreation::Steps::step() {
  if (open_.empty()) return false;
  Open& innermost = open_.back();
  const KVMLComponentDescriptor& descriptor = innermost.descriptor;
  // A reference of its own, as pop_back destroys the entry before the announcement. The layout is
  // thus on again when the id is announced.
  const Ref<Object> component = innermost.component;
  if (innermost.next == descriptor.childDescriptors.size()) {
    open_.pop_back();
    if (!descriptor.id.isEmpty()) creation_.announce_(descriptor.id, component);
    return true;
  }
  // Moves on before the child is made, because open may put a new innermost entry on the stack. A
  // child that throws is not tried again.
  const Ref<KVMLComponentDescriptor>& child = descriptor.childDescriptors[innermost.next++];
  if (isPart(*descriptor.type, *child))
    creation_.mergeInto(*component, child->id, child);
  else
    open(*child, dynamic_cast<Container*>(component.get()));
  return true;
}

// --- other objects ---

Value ObjectCreation::createPlain(const KVMLComponentDescriptor& descriptor) {
  const Ref<Object> object = createObject(descriptor);
  // Styles go before properties here, the other way round than for components. Items are added
  // last, each complete with its own content.
  setStyles(*object, descriptor);
  setProperties(*object, descriptor);
  for (const auto& item : descriptor.childDescriptors) addItem(*object, create(*item));
  return object;
}

void ObjectCreation::addItem(Object& collection, const Value& item) {
  // Only these two kinds take items; any other object with child descriptors ends in the Error.
  if (auto* array = dynamic_cast<List*>(&collection))
    array->add(item);
  else if (auto* list = dynamic_cast<ObservableList*>(&collection))
    list->addItem(item);
  else
    throw Error(
        QStringLiteral("Invalid KVML. Cannot add children to '%1'. the component must be either Arry or %2")
            .arg(collection.toText(), ObservableList::staticClass().shortName()));
}

}  // namespace sarvik
