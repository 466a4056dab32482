#pragma once

#include "px/brushes/px_background_skin.h"
#include "px/panes/px_content_holder.h"
#include "px/panes/px_pane.h"
#include "toolkit/geometry.h"

namespace sarvik {

// Shows a drawing of a fixed size, its view size, in whatever size it is given. Station-graphics children
// move into its content holder in the next commit; that holder is what it places and scales.
class PxCanvasPane : public PxPane {
  KV_OBJECT(PxCanvasPane)
  KV_MEMBER_THEN(QString, scaleMode, setScaleMode, invalidateLayout, PxScaleMode::NONE)
  KV_MEMBER_THEN(QString, halign, setHalign, invalidateLayout, PxHAlign::HALIGN_CENTER)
  KV_MEMBER_THEN(QString, valign, setValign, invalidateLayout, PxVAlign::VALIGN_CENTER)
  KV_MEMBER_THEN(bool, forceFitRatio, setForceFitRatio, invalidateLayout, false)
  KV_MEMBER_THEN(double, viewSizeWidth, setViewSizeWidth, invalidateLayout, 0)
  KV_MEMBER_THEN(double, viewSizeHeight, setViewSizeHeight, invalidateLayout, 0)

 public:
  static constexpr QLatin1String CONTENT_NAME = PxContentHolder::CONTENT_NAME;

  PxCanvasPane();
  void registerSetters() override;

  Ref<Rectangle> viewSize() const;  // a copy
  void setViewSize(const Ref<Rectangle>& size);
  QSizeF fixedView() const;  // the same, but 0 on an axis on which the view follows the room
  PxBackgroundSkin* fill() const { return dynamic_cast<PxBackgroundSkin*>(background()); }
  void setFill(const Ref<PxBackgroundSkin>& skin) { setBackground(skin); }
  Container* content() const;  // the first child named "content"

  Node* addChildAt(Node* child, int index) override;

 protected:
  virtual bool isContentType(const Node& child) const;
  virtual void createContentPane();         // when there is no content holder and one is needed
  virtual void applyContentProperties() {}  // a content holder has been added
  // Whether this holder leaves when another is added; else both stay.
  virtual bool isReplaceable(const Container&) const { return true; }

  void setViewSizeQuietly(QSizeF size);  // inside the display pass, which is about to use it

  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

  bool needToReparent_ = false;

 private:
  void moveChildrenIntoContent();
};

}  // namespace sarvik
