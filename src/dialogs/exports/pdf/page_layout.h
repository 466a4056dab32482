#pragma once

#include "dialogs/exports/base/scrolled_to_start.h"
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

  Ref<Component> component_;
  QSizeF sizeBefore_;
  ScrolledToStart scrolled_;
};

}  // namespace sarvik
