#pragma once

#include <QVarLengthArray>
#include <unordered_map>

#include "core/object.h"

namespace sarvik {

class PropertyChangeEvent;
class PropertyHub;

// What watch() keeps of one object: a hub for each watched member. It hears "propertyChange" once for them
// all and tells only the hub that is meant.
class WatchedMembers : public Object {
 public:
  static Ref<WatchedMembers> of(Object& object);
  explicit WatchedMembers(Object& object) : object_(&object) {}
  ~WatchedMembers() override;

  Object* object() const { return object_; }
  void listen();
  bool isListening() const { return isListening_; }
  void tell(Name member);

  PropertyHub* hub(Name member) const;
  void add(Name member, PropertyHub* hub);
  void drop(Name member);

 private:
  void changed(PropertyChangeEvent& event);

  WeakRef<Object> object_;
  bool isListening_ = false;
  QVarLengthArray<std::pair<Name, PropertyHub*>, 3> first_;  // most objects have no more
  std::unique_ptr<std::unordered_map<Name, PropertyHub*>> others_;
};

}  // namespace sarvik
