#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "core/object.h"

namespace sarvik {

class Component;
class Container;
class Node;

// What a component looks like in one of its states, told as differences from its base state. Entering the
// state makes them in order, leaving it takes them back in reverse.
class ViewState {
 public:
  using Undo = std::function<void()>;

  ViewState& set(Object* target, Name member, const Value& value);
  ViewState& setStyle(Component* target, Name style, const Value& value);
  // At the end without an index. The child is made when the state is first entered, and kept.
  ViewState& add(Container* parent, std::function<Ref<Node>()> make, int index = -1);
  ViewState& remove(Node* child);
  ViewState& change(std::function<Undo()> change);

  void enter();
  void leave();

 private:
  std::vector<std::function<Undo()>> changes_;
  std::vector<Undo> undo_;
};

struct ViewStates {
  std::unordered_map<QString, ViewState> states;
  QString current = QStringLiteral("");
};

}  // namespace sarvik
