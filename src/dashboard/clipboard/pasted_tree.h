#pragma once

#include "kvml/stage_container.h"

namespace sarvik {

// What belongs to a tree that was built off the display: the document that it was built in, until the tree is
// shown in another one and takes ids and bindings along; and the objects beside the tree, for as long as it
// lives.
class PastedTree : public Object {
 public:
  // Takes the document's root off its stage.
  explicit PastedTree(Ref<StageContainer> stage);

  Component* root() const { return root_; }
  Ref<Component> takeRoot() { return std::exchange(newRoot_, nullptr); }
  // Into the document of its parent. An Error when it has none; the tree then goes on waiting.
  void settle();

 private:
  void moveIds(InternalDocument& document);

  // The tree may go without ever being shown, so nothing here keeps it.
  struct Entry {
    QString id;
    Value simple;
    WeakRef<Object> object;
  };

  Ref<StageContainer> stage_;
  WeakRef<Component> root_;
  Ref<Component> newRoot_;  // until somebody takes it
  std::vector<Entry> ids_;
  std::vector<Value> companions_;
};

}  // namespace sarvik
