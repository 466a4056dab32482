#include "stage/loading/removal_sweep.h"

#include "docking/panels/title_hbox.h"

namespace sarvik {

namespace {

constexpr double quietTime = 2'000;     // milliseconds
constexpr double longestWait = 30'000;  // a repeater that is refilled every second is never quiet

}  // namespace

RemovalSweep::RemovalSweep(StageContainer& stage) : stage_(stage) {
  stage.addEventListener("removed"_n, {this, &RemovalSweep::removed});
}

void RemovalSweep::removed(Event& event) {
  auto* container = dynamic_cast<Container*>(event.target());
  if (!container || dynamic_cast<TitleHBox*>(container)) return;
  if (container != &stage_) targets_.emplace_back(container);  // the stage must not keep itself alive
  quiet_.cancel();
  quiet_ = after(quietTime, this, [this] { sweep(); });
  if (!overdue_.isPending()) overdue_ = after(longestWait, this, [this] { sweep(); });
}

void RemovalSweep::sweep() {
  const Ref<StageContainer> alive = &stage_;
  const std::vector<Ref<Object>> targets = std::move(targets_);
  forget();
  stage_.runtime()->gc(targets);
}

void RemovalSweep::forget() {
  quiet_.cancel();
  overdue_.cancel();
  targets_.clear();
}

}  // namespace sarvik
