#pragma once

// A page lies outside the application's drawing and follows none of its hiding or stacking. Each mediator of
// a web frame settles one such fact; it is an Object, and sends an event when its answer may have changed.
namespace sarvik {

class IClearable {
 public:
  virtual ~IClearable() = default;
  virtual void clear() = 0;  // it announces nothing afterwards
};

class IIFrameZIndexPropertyMediator : public IClearable {
 public:
  virtual bool shouldMoveToBackground() const = 0;  // "shouldMoveToBackgroundChanged"
};

class IIFrameVisiblePropertyMediator : public IClearable {
 public:
  virtual bool shouldBeVisible() const = 0;  // "shouldBeVisibleChanged"
};

// Marks a container that holds no web frame.
class INoFrameInside {};

}  // namespace sarvik
