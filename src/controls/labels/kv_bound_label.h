#pragma once

#include "dashboard/contracts/iresizable_duct.h"
#include "px/labels/px_bound_label.h"

namespace sarvik {

// The bound label of dashboards. In duct mode it repeats its picture along a straight line, so that a short
// piece of pipe draws a pipe of any length.
class KvBoundLabel : public PxBoundLabel, public IResizableDuct {
  KV_OBJECT(KvBoundLabel)
  KV_MEMBER_THEN(bool, ductMode, setDuctMode, modeChanged, false)
  KV_MEMBER_THEN(QString, ductDirection, setDuctDirection, invalidateDisplay,
                 "auto")                                                 // "horizontal", "vertical"
  KV_MEMBER_THEN(double, ductAngle, setDuctAngle, invalidateDisplay, 0)  // 0: to the right; 90: down
  // Where a duct begins on an axis along which it runs forwards; by default where the picture stood.
  KV_MEMBER_THEN(double, defaultImageX, setDefaultImageX, invalidateDisplay, unset)
  KV_MEMBER_THEN(double, defaultImageY, setDefaultImageY, invalidateDisplay, unset)

 public:
  bool getDuctMode() const override { return ductMode_; }
  void adjustSnappingPoints(const Ref<ObservableList>& points, const ResizeEvent& firstResize) override;

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  void modeChanged();
  QPointF direction() const;  // cosine and sine
  bool isHorizontal() const;
  void drawDuct(QSizeF size, const QImage& tile);

  bool modeChanged_ = false;
};

}  // namespace sarvik
