#pragma once

#include "core/watch.h"
#include "toolkit/component.h"
#include "toolkit/filters/color_matrix_filter.h"
#include "toolkit/space/matrix.h"

namespace sarvik {

// Places one component, its target, in space and adjusts its colours; both at most once a frame. What is
// written before there is a target is held back, and reads as before until the target is there.
//
// An owner that is given a proxy takes the target off its old one and makes itself the target of the new.
class TransformProxy : public EventDispatcher {
  KV_OBJECT(TransformProxy)

 public:
  Component* target() const { return target_; }
  void setTarget(Component* target);

  // --- place; "rotate3D" follows once it is applied ---
  double rotationX() const { return place_.rotationX; }
  void setRotationX(double degrees) { place(place_.rotationX, degrees, "rotationX"_n); }
  double rotationY() const { return place_.rotationY; }
  void setRotationY(double degrees) { place(place_.rotationY, degrees, "rotationY"_n); }
  double rotationZ() const { return place_.rotationZ; }
  void setRotationZ(double degrees) { place(place_.rotationZ, degrees, "rotationZ"_n); }
  double scaleX() const { return place_.scaleX; }
  void setScaleX(double scale) { place(place_.scaleX, scale, "scaleX"_n); }
  double scaleY() const { return place_.scaleY; }
  void setScaleY(double scale) { place(place_.scaleY, scale, "scaleY"_n); }
  double scaleZ() const { return place_.scaleZ; }
  void setScaleZ(double scale) { place(place_.scaleZ, scale, "scaleZ"_n); }
  bool flipH() const { return place_.flipH; }
  void setFlipH(bool flip) { place(place_.flipH, flip, "flipH"_n); }
  bool flipV() const { return place_.flipV; }
  void setFlipV(bool flip) { place(place_.flipV, flip, "flipV"_n); }
  // The 16 values of a Matrix; while there are any they count in place of all the above.
  const Ref<List>& raw3D() const { return place_.raw3D; }
  void setRaw3D(const Ref<List>& values) { place(place_.raw3D, values, "raw3D"_n); }
  // Pulls the corners of a target of that size onto these points of its parent.
  void updateRaw3DfromPoints(QPointF topLeft, QPointF topRight, QPointF bottomLeft, QPointF bottomRight,
                             QSizeF size);

  QString centerPoint() const;  // "x,y" in the target's parent; null without one
  void setCenterPoint(const QString& text);
  Ref<Object> topLeft() const;  // a Point
  double last3Dx() const { return last_.x(); }
  void setLast3Dx(double x);
  double last3Dy() const { return last_.y(); }
  void setLast3Dy(double y);

  void updata3D();  // applies now what waits for the next frame
  void reset3D();   // back to the plain placement

  // --- colours ---
  uint32_t tint() const { return tint_; }
  void setTint(uint32_t color) { adjust(tint_, color, "tint"_n); }
  double hue() const { return hue_; }
  void setHue(double amount) { adjust(hue_, amount, "hue"_n); }
  double contrast() const { return contrast_; }
  void setContrast(double amount) { adjust(contrast_, amount, "contrast"_n); }
  double brightness() const { return brightness_; }
  void setBrightness(double amount) { adjust(brightness_, amount, "brightness"_n); }
  double saturation() const { return saturation_; }
  void setSaturation(double amount) { adjust(saturation_, amount, "saturation"_n); }
  // The last one built. A container puts it before its other filters, and is told of a new one.
  ColorMatrixFilter* colorMatrixFilter() const { return filter_; }
  void setColorMatrixFilter(const Ref<ColorMatrixFilter>& filter);

 private:
  struct Place {
    double rotationX = 0, rotationY = 0, rotationZ = 0;
    double scaleX = 1, scaleY = 1, scaleZ = 1;
    bool flipH = false, flipV = false;
    Ref<List> raw3D;
  };

  template <class T>
  void change(T& member, const T& value, Name property, void (TransformProxy::*schedule)());
  template <class T>
  void place(T& member, const T& value, Name property) {
    change(member, value, property, &TransformProxy::updata3DLater);
  }
  template <class T>
  void adjust(T& member, const T& value, Name property) {
    change(member, value, property, &TransformProxy::setColorMatrixLater);
  }

  void updata3DLater();
  void setColorMatrixLater();
  Matrix rotationMatrix() const;
  std::optional<Matrix> rawMatrix() const;
  QPointF storedCenter() const;
  void update3DRotation();
  void update3DRaw();
  void project(const Matrix& matrix);
  void showPlacement();
  void flatten();
  void leaveTarget();
  void onTargetMove();
  void onTargetResize();
  QPointF position() const { return {target_->x(), target_->y()}; }

  WeakRef<Component> target_;
  std::unique_ptr<MemberMap> delayed_;
  Place place_;
  std::optional<QPointF> center_;
  std::unique_ptr<Matrix> matrix_;    // what the target is placed by
  QPointF last_{unset, unset};        // where the target stood then
  QPointF offset_{unset, unset};      // from its corner to the centre
  std::vector<Subscription> scales_;  // of the target, while it is placed
  Ref<ColorMatrixFilter> filter_;
  double hue_ = 0, contrast_ = 0, brightness_ = 0, saturation_ = 0;
  uint32_t tint_ = 0xFFFFFF;
  bool placeIsPending_ = false;
  bool colorsArePending_ = false;
  bool lastPositionIsPending_ = false;
};

template <class T>
void TransformProxy::change(T& member, const T& value, Name property, void (TransformProxy::*schedule)()) {
  if (target_) return assign(member, value, property, [&] { (this->*schedule)(); });
  if (!delayed_ && same(member, value)) return;
  if (!delayed_) delayed_ = std::make_unique<MemberMap>();
  (*delayed_)[property] = toValue(value);
  if (!same(member, value)) announce(property, member, value);
}

}  // namespace sarvik
