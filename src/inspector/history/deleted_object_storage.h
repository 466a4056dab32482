#pragma once

#include "core/object.h"

namespace sarvik {

// The components that were taken out of one container and that undo may put back. The sweep leaves them their
// ids and bindings, and the writer leaves out what only they lead to.
class DeletedObjectStorage {
 public:
  static DeletedObjectStorage& instanceFor(Object& container);  // it goes with the container
  static std::vector<Ref<Object>> allObjects();

  void storeObject(Object& component);
  void removeObject(Object& component) { std::erase(objects_, Ref<Object>(&component)); }
  bool contains(const Object& component) const;

 private:
  std::vector<Ref<Object>> objects_;
};

}  // namespace sarvik
