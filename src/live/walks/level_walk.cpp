#include "live/walks/level_walk.h"

namespace sarvik {

namespace {

// Lives as long as somebody holds the reply to its latest question.
class LevelWalk : public std::enable_shared_from_this<LevelWalk> {
 public:
  LevelWalk(const Value& start, int levels, AskForChildren ask, WalkDone done)
      : gathered_{start}, levelsLeft_(levels), ask_(std::move(ask)), done_(std::move(done)) {}

  // A loop, since connectors may answer inside the call, and a level can have thousands of items.
  void proceed() {
    while (hasNext()) {
      isAsking_ = true;
      isAnswered_ = false;
      ask_(parents_[next_++],
           [walk = shared_from_this()](const Ref<ObservableList>& items) { walk->take(items); });
      isAsking_ = false;
      if (!isAnswered_) return;
    }
    done_(gathered_);
  }

 private:
  bool hasNext() {
    if (next_ < parents_.size()) return true;
    if (levelsLeft_ <= 0 || gathered_.empty()) return false;
    --levelsLeft_;
    parents_ = std::exchange(gathered_, {});
    next_ = 0;
    return true;
  }

  void take(const ObservableList* items) {
    if (items) std::ranges::copy_if(items->toArray(), std::back_inserter(gathered_), &Value::isObject);
    isAnswered_ = true;
    if (!isAsking_) proceed();
  }

  std::vector<Value> parents_;
  std::vector<Value> gathered_;
  size_t next_ = 0;
  int levelsLeft_;
  bool isAsking_ = false;
  bool isAnswered_ = false;
  AskForChildren ask_;
  WalkDone done_;
};

}  // namespace

void walkLevels(const Value& start, int levels, AskForChildren ask, WalkDone done) {
  std::make_shared<LevelWalk>(start, levels, std::move(ask), std::move(done))->proceed();
}

}  // namespace sarvik
