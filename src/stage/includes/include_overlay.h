#pragma once

#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

class KVMLInclude;

// The veil over an include while its dashboard is edited, with the buttons that act on the included document.
class KVMLIncludeOverlay : public Canvas {
  KV_OBJECT(KVMLIncludeOverlay)

 public:
  KVMLIncludeOverlay();

  Button* editButton() const { return editButton_; }
  Button* refreshButton() const { return refreshButton_; }
  Button* browseButton() const { return browseButton_; }

 private:
  Button* addButton(Container& row, const QString& label, void (*act)(KVMLInclude& include));

  Ref<Button> editButton_;
  Ref<Button> refreshButton_;
  Ref<Button> browseButton_;
};

}  // namespace sarvik
