/*
 * Reports a node's drag through two callbacks. A single follower remembers where the pointer was
 * at the start and listens to the stage, so moves count even when the pointer has left the node.
 */
#include "toolkit/input/follow_pointer.h"

#include "toolkit/stage.h"

namespace sarvik {

namespace {

class Follower : public Object {
 public:
  Follower(Node& node, std::function<void(QPointF)> moved, std::function<void()> released)
      : node_(&node), moved_(std::move(moved)), released_(std::move(released)), start_(pointer()) {
    Stage::instance().addEventListener("mouseMove"_n, Listener(this, &Follower::follow), true);
    Stage::instance().addEventListener("mouseUp"_n, Listener(this, &Follower::end), true);
  }
  static Ref<Follower>& current() {
    static auto& follower = *new Ref<Follower>;
    return follower;
  }

 private:
  QPointF pointer() const {
    const QPointF position = Stage::instance().pointer();
    return node_->parent() ? node_->parent()->globalToLocal(position) : position;
  }
  void follow() {
    // The callback may start another follower, and the branch below clears the current one; either
    // could drop the last reference to this object.
    const Ref<Follower> kept = this;
    if (node_ && node_->stage())
      moved_(pointer() - start_);
    else
      current() = nullptr;
  }
  void end() {
    // Cleared first, so that `released_` can start a new follower without having it wiped out
    // afterwards.
    const Ref<Follower> kept = std::exchange(current(), nullptr);
    if (node_ && released_) released_();
  }

  WeakRef<Node> node_;
  std::function<void(QPointF)> moved_;
  std::function<void()> released_;
  QPointF start_;
};

}  // namespace

void followPointer(Node& node, std::function<void(QPointF way)> moved, std::function<void()> released) {
  Follower::current() = make<Follower>(node, std::move(moved), std::move(released));
}

}  // namespace sarvik
