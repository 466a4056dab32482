#pragma once

#include <coroutine>
#include <memory>

namespace sarvik {

// A coroutine that is done over as many frames as it needs; `co_yield` marks where it can be interrupted.
// Dropping it ends the work, and with it the lives of its local objects.
class SlicedWork {
 public:
  enum class Pause : uint8_t { WhenTimeIsUp, UntilNextFrame };

  // The names are those that the language asks for.
  // NOLINTBEGIN(readability-identifier-naming, readability-convert-member-functions-to-static)
  struct promise_type {
    SlicedWork get_return_object() { return SlicedWork(this); }
    std::suspend_always initial_suspend() { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(Pause wanted) {
      pause = wanted;
      return {};
    }
    void return_void() {}
    void unhandled_exception() { throw; }
    Pause pause = Pause::WhenTimeIsUp;
  };
  // NOLINTEND(readability-identifier-naming, readability-convert-member-functions-to-static)

  SlicedWork() = default;
  bool isUnderWay() const { return promise_ && !handle().done(); }
  void runSlice();  // at least one step; all work of a frame shares one slice of time
  void runWhole();

 private:
  using Handle = std::coroutine_handle<promise_type>;
  struct Destroy {
    void operator()(promise_type* promise) const { Handle::from_promise(*promise).destroy(); }
  };

  explicit SlicedWork(promise_type* promise) : promise_(promise) {}
  Handle handle() const { return Handle::from_promise(*promise_); }

  std::unique_ptr<promise_type, Destroy> promise_;
};

}  // namespace sarvik
