#pragma once

#include <list>

#include "core/weak_table.h"
#include "kvml/bindings/binding_handle.h"

namespace sarvik {

// All living bindings of one kind, by target and by source. Documents are saved from it: a binding that isn't
// listed here is lost.
class BindingRegistry {
 public:
  using Handles = std::vector<Ref<BindingHandle>>;

  static BindingRegistry& declared();
  static BindingRegistry& codeMade();

  Handles getBindingsForTarget(const Object* target) const;  // one a property
  Handles getBindingsForSource(const Object* source) const;
  BindingHandle* find(const Object* target, Name property) const;
  std::vector<Ref<Object>> targets() const { return byTarget_.keys(); }
  bool isBindingSource(const Object* object) const { return bySource_.contains(object); }
  // Those that have left an object in the target are added to `leftObjects`.
  void endBindingsOf(const Object* target, Handles& leftObjects);
  QString toText() const;

 private:
  friend class BindingHandle;

  // An end that dies takes its bindings along.
  struct Incoming {
    Incoming() = default;
    Incoming(Incoming&&) = default;
    ~Incoming();
    std::list<Ref<BindingHandle>> handles;
    QHash<Name, BindingHandle*> byProperty;  // empty while they are few
  };
  struct Outgoing {
    Outgoing() = default;
    Outgoing(Outgoing&&) = default;
    ~Outgoing();
    std::list<Ref<BindingHandle>> handles;  // strong: one whose ends go together can no longer leave
  };

  void enter(BindingHandle& handle);
  void leave(BindingHandle& handle);

  WeakTable<Incoming> byTarget_;
  WeakTable<Outgoing> bySource_;
};

}  // namespace sarvik
