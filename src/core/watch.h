#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// Ends what it stands for when it is released or told to; an empty one stands for nothing.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : end_(std::move(end)) {}
  Subscription(Subscription&& other) noexcept : end_(std::exchange(other.end_, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept;
  ~Subscription() { end(); }

  void end();
  explicit operator bool() const { return static_cast<bool>(end_); }

 private:
  std::function<void()> end_;
};

// Follows a member along a path such as "a.b.c". The callback runs at once with the present value, then
// inside each change, in order of registration; the value is read once a change. A property without change
// event delivers once, and no object delivers nothing. Keeps no object alive.
[[nodiscard]] Subscription watch(Object* object, const QString& path,
                                 std::function<void(const Value&)> callback);

// Keeps `member` of the target equal to the path of the source.
[[nodiscard]] Subscription tie(Object* target, Name member, Object* source, const QString& path);

}  // namespace sarvik
