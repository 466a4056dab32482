/*
 * Holds the four numbers that say how a chart in space is looked at, and adds them to whatever
 * base class the template is given. Code that knows only the interface can read and set them
 * without knowing that class. Each setter passes through one private step, which bounds the
 * number, stores it and has the display redrawn.
 */
#pragma once

#include "core/class_info.h"

namespace sarvik {

// How a chart in space is looked at. Angles are degrees; what is assigned is kept within bounds.
class IChart3D {
 public:
  virtual ~IChart3D() = default;

  virtual double elevationAngle() const = 0;  // -90 to 90
  virtual void setElevationAngle(double angle) = 0;
  virtual double rotationAngle() const = 0;  // -90 to 90; a pie turns freely
  virtual void setRotationAngle(double angle) = 0;
  virtual double depth() const = 0;  // percent of the width, 1 to 100
  virtual void setDepth(double depth) = 0;
  virtual double zoom() const = 0;  // 0 to 20; at 1 the chart fills its room
  virtual void setZoom(double zoom) = 0;
};

template <class Base>
class WithView3D : public Base, public IChart3D {
 public:
  double elevationAngle() const override { return elevationAngle_; }
  void setElevationAngle(double angle) override {
    change(elevationAngle_, angle, -90, 90, "elevationAngle"_n);
  }
  double rotationAngle() const override { return rotationAngle_; }
  void setRotationAngle(double angle) override {
    change(rotationAngle_, angle, -widestRotation(), widestRotation(), "rotationAngle"_n);
  }
  double depth() const override { return depth_; }
  void setDepth(double depth) override { change(depth_, depth, 1, 100, "depth"_n); }
  double zoom() const override { return zoom_; }
  void setZoom(double zoom) override { change(zoom_, zoom, 0, 20, "zoom"_n); }

  template <class Builder>
  static void registerView(Builder& builder) {
    // Bound to the setters, so a number that comes in by property name is clamped too.
    builder.property("elevationAngle", &WithView3D::elevationAngle, &WithView3D::setElevationAngle)
        .property("rotationAngle", &WithView3D::rotationAngle, &WithView3D::setRotationAngle)
        .property("depth", &WithView3D::depth, &WithView3D::setDepth)
        .property("zoom", &WithView3D::zoom, &WithView3D::setZoom);
  }

 protected:
  // Used with both signs at each assignment, so an override must not return a negative number:
  // std::clamp needs its bounds in order.
  virtual double widestRotation() const { return 90; }

 private:
  // An elevation of 120 is stored as 90, and a depth of 0 as 1.
  void change(double& member, double value, double least, double most, Name property) {
    // std::clamp would let NaN through, so the old number stays.
    if (std::isnan(value)) return;
    this->assign(member, std::clamp(value, least, most), property, [this] { this->invalidateDisplay(); });
  }

  double elevationAngle_ = 25, rotationAngle_ = 20, depth_ = 10, zoom_ = 1;
};

}  // namespace sarvik
