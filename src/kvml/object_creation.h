#pragma once

#include <list>

#include "core/watch.h"
#include "core/weak_table.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

// Makes the objects of one document from their descriptors. Each object belongs to the document's runtime
// before anything is set on it, joins its parent before it gets children, and is announced after all that it
// holds.
class ObjectCreation {
 public:
  using Announce = std::function<void(const QString& id, const Value& object)>;

  ObjectCreation(IKVMLRuntime& runtime, Announce announce)
      : runtime_(runtime), announce_(std::move(announce)) {}

  // Simple elements give simple values. The component gets the parent when it has none yet.
  Value create(const KVMLComponentDescriptor& descriptor, Container* parent = nullptr,
               bool withChildren = true);
  // The children of a component that was created without them.
  void createChildrenOf(Component& existing, const KVMLComponentDescriptor& descriptor);
  // What objects of another document still wait for, when they are in this one now.
  void adopt(ObjectCreation& other);

  // What create() does for a component, one component a step. The descriptor must outlive it.
  class Steps {
   public:
    Steps(ObjectCreation& creation, const KVMLComponentDescriptor& root, Container* parent);
    ~Steps();
    bool step();  // false when all is made

   private:
    struct Open;
    void open(const KVMLComponentDescriptor& descriptor, Container* parent);

    ObjectCreation& creation_;
    std::list<Open> open_;  // the components that still get children, the innermost last
  };

 private:
  Ref<Object> createObject(const KVMLComponentDescriptor& descriptor);
  Value createComponent(const KVMLComponentDescriptor& descriptor, Container* parent, bool withChildren);
  Value createPlain(const KVMLComponentDescriptor& descriptor);
  static void addItem(Object& collection, const Value& item);
  void createChildren(Component& component, const KVMLComponentDescriptor& descriptor, bool contentLater);

  Value valueOf(const Value& described);  // undefined for a binding, which comes later
  void setProperties(Object& object, const KVMLComponentDescriptor& descriptor);
  void setStyles(Object& object, const KVMLComponentDescriptor& descriptor);
  // A child element may describe an object that its parent makes itself, now or later.
  void mergeInto(Object& parent, Name member, const Ref<KVMLComponentDescriptor>& child);
  void merge(Object& object, const KVMLComponentDescriptor& child);

  struct Merge {
    Name member;
    Ref<KVMLComponentDescriptor> child;
    Subscription waiting;
  };

  IKVMLRuntime& runtime_;
  Announce announce_;
  WeakTable<std::list<Merge>> merges_;  // that wait, by parent
};

}  // namespace sarvik
