#pragma once

#include "toolkit/component.h"
#include "toolkit/vector/geometry_item.h"

namespace sarvik {

// Figures that are placed and scaled together.
class GeometryGroup : public Node {
  KV_OBJECT(GeometryGroup)

 public:
  void addItem(const Ref<GeometryItem>& item);
  void erase();  // the items and their drawing

 private:
  friend class Surface;
  void itemChanged();
  void redraw();

  std::vector<Ref<GeometryItem>> items_;
  bool isStale_ = false;
};

// Shows groups of figures, and draws one anew in the frame after any of its items has changed.
class Surface : public Component {
  KV_OBJECT(Surface)

 public:
  GeometryGroup* addGroup() { return addChrome(make<GeometryGroup>()); }

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
