#pragma once

#include "core/xml.h"

namespace sarvik {

// Visits a node and everything below it in document order, however deep: `enter` before a node's children,
// `leave` after them. The tree must not change meanwhile.
template <class Enter, class Leave>
void walk(const Xml& root, Enter&& enter, Leave&& leave) {
  struct Place {
    const Xml* node;
    size_t next;
  };
  std::vector<Place> path;
  enter(root);
  path.push_back({&root, 0});
  while (!path.empty()) {
    Place& place = path.back();
    if (place.next == place.node->nodes().size()) {
      leave(*place.node);
      path.pop_back();
      continue;
    }
    const Xml& child = *place.node->nodes()[place.next++];
    enter(child);
    path.push_back({&child, 0});
  }
}

template <class Enter>
void walk(const Xml& root, Enter&& enter) {
  walk(root, enter, [](const Xml&) {});
}

}  // namespace sarvik
