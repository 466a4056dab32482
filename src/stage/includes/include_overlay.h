#pragma once

#include "core/watch.h"
#include "dashboard/walks/parent_search.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

// The veil over an include while its dashboard is edited, with the buttons that act on the included document.
class IncludeOverlay : public Canvas {
  KV_OBJECT(IncludeOverlay)

 public:
  IncludeOverlay();

  [[nodiscard]] Subscription showWhileEditing(Container& include);  // which holds the subscription
  void comeToTopOf(Container& include);

 protected:
  template <class Include>
  Button* addButton(const QString& label, void (*act)(Include& include)) {
    Button* button = row_->add(make<Button>());
    button->setLabel(label);
    button->addEventListener("click"_n, Listener(this, [this, act](Event&) {
                               if (const Ref<Include> include = findParentOrOwnerOfType<Include>(this))
                                 act(*include);
                             }));
    return button;
  }

 private:
  Ref<HBox> row_ = make<HBox>();
};

class KVMLIncludeOverlay : public IncludeOverlay {
  KV_OBJECT(KVMLIncludeOverlay)

 public:
  KVMLIncludeOverlay();

  Button* editButton() const { return editButton_; }
  Button* refreshButton() const { return refreshButton_; }
  Button* browseButton() const { return browseButton_; }

 private:
  Ref<Button> editButton_;
  Ref<Button> refreshButton_;
  Ref<Button> browseButton_;
};

// How an include holds its stage and its overlay.
template <class Child>
Ref<Child> addFilling(Container& include, Ref<Child> child) {
  child->setPercentWidth(100);
  child->setPercentHeight(100);
  include.addChild(child);
  return child;
}

}  // namespace sarvik
