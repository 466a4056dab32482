#pragma once

#include "core/list.h"

// The metadata of classes as objects: what the registry keeps and hands out, and what documents can write.
// Registrations, which run before any object exists, declare it in the plain structs of dashboard/metadata.
namespace sarvik::metadata {

// An object that is declared with children, and takes them over when it is initialised.
class NonVisualComponent : public Object {
  KV_OBJECT(NonVisualComponent)

 public:
  virtual void initialized(Object* document, const QString& id);
  bool isInitialized() const { return isInitialized_; }
  Object* document() const { return document_.get(); }
  const QString& id() const { return id_; }

 protected:
  virtual void takeOver(const List& /*children*/) {}

  Ref<List> children_;

 private:
  WeakRef<Object> document_;
  QString id_;
  bool isInitialized_ = false;
};

// The items of that class, in their order. The list may be none.
template <class T>
std::vector<T*> allOf(const List* list) {
  std::vector<T*> found;
  for (size_t i = 0; list && i < list->size(); ++i)
    if (T* item = (*list)[i].as<T>()) found.push_back(item);
  return found;
}

template <class T>
T* firstOf(const List* list) {
  for (size_t i = 0; list && i < list->size(); ++i)
    if (T* item = (*list)[i].as<T>()) return item;
  return nullptr;
}

}  // namespace sarvik::metadata
