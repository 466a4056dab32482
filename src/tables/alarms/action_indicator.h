#pragma once

#include "core/watch.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

// A small dark badge that shows its `label`.
class ActionIndicator : public VBox {
  KV_OBJECT(ActionIndicator)

 protected:
  void createChildren() override;

 private:
  Subscription text_;
};

// A canvas of full size with one badge in its middle, to try documents with.
class DeserializeTestComponent : public Canvas {
  KV_OBJECT(DeserializeTestComponent)

 public:
  DeserializeTestComponent();

 protected:
  void createChildren() override;
};

}  // namespace sarvik
