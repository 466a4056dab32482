#pragma once

#include <deque>
#include <functional>

#include "kvml/threads/abstract_process.h"

namespace sarvik {

// Calls that are made one after another; each may add further ones. One that fails is not repeated.
class QueueProcess : public AbstractProcess {
 public:
  using AbstractProcess::AbstractProcess;

  void addToQueue(std::function<void()> call) { calls_.push_back(std::move(call)); }
  bool isRunning() const { return !calls_.empty(); }

  double percentage() const override { return 1.0 / double(calls_.size() + 1); }
  void run() override;
  void runAndManage(int milliseconds) override;

 private:
  std::deque<std::function<void()>> calls_;
};

}  // namespace sarvik
