#pragma once

#include "core/weak_table.h"
#include "docking/boxes/drag_hint_mediator.h"
#include "docking/boxes/kv_skined_divided_box.h"
#include "docking/contracts/dock_position.h"
#include "docking/contracts/idockable_divided_box.h"

namespace sarvik {

// A row or column of the docked layout that keeps the tree tidy: the shares of its children add up to 200, a
// box of its own direction is merged into it, and with fewer than two children it dissolves.
class DockableDividedBox : public KvSkinedDividedBox, public IDockableDividedBox {
  KV_OBJECT(DockableDividedBox)

 public:
  static Ref<DockableDividedBox> create(bool vertical);
  // The node when it is such a box of that direction.
  static DockableDividedBox* as(Node* node, bool vertical);

  void setDirection(const QString&) override {}
  void setIncludeInLayout(bool include) override;  // it shows and hides with it
  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

  // The ground shows between the panels, so it outlasts the box that was given it.
  void takeGround(const Component& inner);

  void clearChildren() override;
  void orginize() override;
  void updatedIncludeInLayout(Component* child) override;
  double sharesInLayout() const;
  // By what the shares of those that stay are multiplied when others come back, from the sums of both.
  static double shareFactor(double staying, double returning);

  // --- docking beside a range of children ---
  int dockPosStart = 0, dockPosEnd = 0;  // both included
  QRectF getHintArea(const DockFinder& finder, const Node& space) override;
  Container* getAdvancedSingleArea() const override;
  // Returns the new box that holds the range, or itself, unchanged, when the range covers all its children.
  DockableDividedBox* advancedDock(Component& panel, DockPosition side);

 protected:
  explicit DockableDividedBox(const QString& direction);
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void fillAcross(Component& child) const;
  void refreshPecent(Component& child) const;  // its share becomes what its size is now
  void refreshPecent(Component& child, double gaps) const;
  void merge(DockableDividedBox& box, int index);
  void adopt(Component& child, int index);
  void checkSelfRemovalLater();
  void dissolve();
  void keepShareOf(Component& leaving) const;
  void leaveGround(Component& heir) const;

  DockabeDividedBoxDragHintMediator dragHint_{*this};
  WeakTable<double> pendingLayoutAdd_;  // the shares of children that have come back
  bool pendingOrginize_ = true;
};

class DockableVDividedBox : public DockableDividedBox {
  KV_OBJECT(DockableVDividedBox)

 public:
  DockableVDividedBox() : DockableDividedBox(QStringLiteral("vertical")) {}
};

class DockableHDividedBox : public DockableDividedBox {
  KV_OBJECT(DockableHDividedBox)

 public:
  DockableHDividedBox() : DockableDividedBox(QStringLiteral("horizontal")) {}
};

}  // namespace sarvik
