#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Lays a component out for a page while this lives, and then as it was, scrolled as it was. No frame comes in
// between and the component stays where it is, so the screen shows nothing of it and no value stops polling.
class LaidOutForPage {
 public:
  // Where placed components would not fit into `size`, it takes a larger one of the same proportions.
  LaidOutForPage(Component& component, QSizeF size);
  ~LaidOutForPage();
  LaidOutForPage(const LaidOutForPage&) = delete;

 private:
  void resize(QSizeF size);
  void noteScrolling(Node& node);

  Ref<Component> component_;
  QSizeF sizeBefore_;
  std::vector<std::function<void()>> scrollBack_;
};

}  // namespace sarvik
