#pragma once

#include "canvas/machinery/group_machinery.h"
#include "docking/boxes/drag_hint_mediator.h"
#include "docking/boxes/kv_skined_divided_box.h"

namespace sarvik {

// Components of a dashboard in a column or row, with dividers between them that the user may drag.
class KvDividedBox : public WithGroupMachinery<KvSkinedDividedBox> {
  KV_OBJECT(KvDividedBox)
  KV_MEMBER_THEN(bool, dividerDragEnabled, setDividerDragEnabled, showKnobs, true)

 public:
  ~KvDividedBox() override;

  bool isDraggable() const override { return dividerDragEnabled_; }

 protected:
  void commitProperties() override;

 private:
  void showKnobs();

  DockabeDividedBoxDragHintMediator dragHint_{*this};
};

}  // namespace sarvik
