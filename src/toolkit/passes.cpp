/*
 * Does the pending work of marked components in the layout step of a frame. A marked component is
 * filed by depth in the queue of its mark, a frame is requested, and run() then takes the queues
 * in the order properties, size, display. Each queue is swapped out before it is worked through,
 * so new marks gather for a later round. A component's place is its index in its level plus one,
 * and zero while it does not wait, so its depth must not change before leave() has been called.
 * Events and callbacks follow after the passes.
 */
#include "toolkit/passes.h"

#include <cassert>

#include "core/error.h"
#include "toolkit/effects/effect.h"

namespace sarvik {

// Never destroyed, so the `this` that the layout step has captured stays valid until the program
// ends.
Passes& Passes::instance() {
  static auto& passes = *new Passes;
  return passes;
}

Passes::Passes() {
  Frames::instance().setStep(Frames::Step::Layout, [this] { run(); });
}

bool Passes::isIdle() const {
  return queues_[0].count + queues_[1].count + queues_[2].count == 0;
}

void Passes::afterNextLayout(std::function<void()> call) {
  afterwards_.push_back(std::move(call));
  // Without this a call that is added while nothing is marked would have no frame to run in.
  Frames::instance().request();
}

// --- who waits for what ---

void Passes::enter(Component* component, Mark mark) {
  if (component->places_[mark]) return;
  put(queues_[mark], component, mark);
  Frames::instance().request();
}

void Passes::travel(Component* component, Mark mark) {
  const size_t depth = size_t(component->depth());
  // Display goes down the tree and size goes up, so only levels not yet reached can still be
  // joined. A size pass at depth 4 takes a parent at depth 3 along; a component at depth 4 or 5
  // waits for a later round.
  const bool ahead = mark == Mark::Display ? depth > runningDepth_ : depth < runningDepth_;
  if (runningMark_ != mark || !ahead) return enter(component, mark);
  if (!component->places_[mark]) put(running_, component, mark);
}

void Passes::put(Queue& queue, Component* component, Mark mark) {
  const size_t depth = size_t(component->depth());
  if (queue.levels.size() <= depth) queue.levels.resize(depth + 1);
  queue.levels[depth].push_back(component);
  component->places_[mark] = uint32_t(queue.levels[depth].size());
  ++queue.count;
}

void Passes::leave(Component* component) {
  for (int mark = 0; mark < 3; ++mark) {
    const uint32_t place = std::exchange(component->places_[mark], 0);
    if (!place) continue;
    const size_t depth = size_t(component->depth());
    for (Queue* queue : {&queues_[mark], &running_}) {
      if (queue == &running_ && runningMark_ != mark) continue;
      if (queue->levels.size() <= depth || queue->levels[depth].size() < place) continue;
      if (queue->levels[depth][place - 1] != component) continue;
      // Emptied, not erased, because the components behind it in the level rely on their own
      // places. runPass() skips the gap.
      queue->levels[depth][place - 1] = nullptr;
      --queue->count;
    }
  }
}

// --- large trees ---

void Passes::hold(Component& root) {
  // Ends an earlier hold of the same root, so that no more than one of its entries is held.
  release(root);
  spread_.push_back({&root});
}

void Passes::release(Component& root) {
  for (Spread& spread : spread_)
    if (spread.root == &root) spread.isHeld = false;
  Frames::instance().request();
}

bool Passes::isHeld(const Node& node) const {
  return std::ranges::any_of(spread_, [&](const Spread& spread) {
    return spread.isHeld && spread.root && spread.root->contains(&node);
  });
}

Passes::Spread* Passes::spreadOf(const Component& component) {
  // The latest entry is found first. A root does not belong to its own spread, so only what lies
  // below it is put off.
  for (auto spread = spread_.rbegin(); spread != spread_.rend(); ++spread)
    if (spread->root && spread->root != &component && spread->root->contains(&component)) return &*spread;
  return nullptr;
}

bool Passes::putOff(Component& component, Mark mark) {
  Spread* spread = spreadOf(component);
  if (!spread) return false;
  // Once the slice is used up it stays empty for the rest of the frame, and everything in a spread
  // tree is put off from then on. Held trees are put off even while time is left.
  if (slice_ && slice_->isOver()) slice_.reset();
  if (slice_ && !spread->isHeld) return false;
  spread->hasWorkLeft = true;
  enter(&component, mark);
  return true;
}

// --- the passes ---

void Passes::run() {
  constexpr int rounds = 3;
  constexpr double shareOfLargeTrees = 8;  // milliseconds
  if (isSpreading()) slice_.emplace(shareOfLargeTrees);
  for (Spread& spread : spread_) spread.hasWorkLeft = false;
  for (int round = 0; round < rounds && !isIdle(); ++round) {
    for (Mark mark : {Mark::Properties, Mark::Size, Mark::Display}) runPass(mark);
    // What was put off is back in the queues, and another round would only take it up and put it
    // off again.
    if (std::ranges::any_of(spread_, &Spread::hasWorkLeft)) break;
  }
  // Has to come before tell(), which keeps back "creationComplete" for as long as a component
  // still belongs to a spread.
  std::erase_if(spread_,
                [](const Spread& spread) { return !spread.root || !(spread.isHeld || spread.hasWorkLeft); });
  tell();
  if (!isIdle()) return Frames::instance().request();
  // The list is taken out first, so a callback may add another one, which then waits for the next
  // run.
  for (auto calls = std::exchange(afterwards_, {}); const auto& call : calls) guard(nullptr, call);
}

void Passes::runPass(Mark mark) {
  if (runningMark_ >= 0 || queues_[mark].count == 0) return;
  std::swap(running_, queues_[mark]);
  runningMark_ = mark;
  const bool upwards = mark == Mark::Size;
  for (size_t step = 0; step < running_.levels.size(); ++step) {
    runningDepth_ = upwards ? running_.levels.size() - 1 - step : step;
    // The size is read anew each time, since travel() may lengthen the levels that are still
    // ahead. The reference taken inside keeps the component alive while it works.
    for (size_t i = 0; i < running_.levels[runningDepth_].size(); ++i) {
      const Ref<Component> component = running_.levels[runningDepth_][i];
      if (!component) continue;
      assert(size_t(component->depth()) == runningDepth_ && component->places_[mark] == i + 1 &&
             "leave() finds a component by its depth and place");
      // Cleared before the work, or enter() would take the component for one that still waits and
      // drop its new mark.
      component->places_[mark] = 0;
      if (!putOff(*component, mark)) work(*component, mark);
    }
    running_.levels[runningDepth_].clear();
  }
  running_.count = 0;
  runningMark_ = -1;
}

void Passes::work(Component& component, Mark mark) {
  if (mark == Mark::Properties) {
    component.commitMarked();
  } else if (mark == Mark::Size) {
    Component* parent = component.parent();
    if (!component.measureMarked() || !parent || !component.includeInLayout()) return;
    // travel() only files the parent, so its mark is set here. The display is invalidated as well,
    // because the parent has to lay out its children again even if its own size stays the same.
    parent->marks_ |= 1 << Mark::Size;
    travel(parent, Mark::Size);
    parent->invalidateDisplay();
  } else {
    const bool first = !component.initialized();
    component.displayMarked();
    if (first) created_.emplace_back(&component);
  }
  if (component.hasEventListener("updateComplete"_n) && (updated_.empty() || updated_.back() != &component))
    updated_.emplace_back(&component);
}

void Passes::validate(Component& root) {
  constexpr int rounds = 10;
  std::vector<Ref<Component>> tree;
  auto gather = [&](auto& self, Node* node) -> void {
    if (auto* component = dynamic_cast<Component*>(node)) tree.emplace_back(component);
    const Node::Children& children = node->children();
    for (const auto* list : {&children.behind, &children.content, &children.above})
      for (const Ref<Node>& child : *list) self(self, child);
  };
  const Ref<Component> kept = &root;
  for (int round = 0; round < rounds; ++round) {
    bool worked = false;
    for (Mark mark : {Mark::Properties, Mark::Size, Mark::Display}) {
      tree.clear();
      // Gathered anew for each pass, as the one before may have added or removed nodes. Parents
      // come before their children, and the size pass turns this round so that children are
      // measured first.
      gather(gather, &root);
      if (mark == Mark::Size) std::reverse(tree.begin(), tree.end());
      if (mark == Mark::Display && !root.sized_)
        root.setActualSize(root.preferredWidth(), root.preferredHeight());
      for (const Ref<Component>& component : tree) {
        if (!component->stage() || !(component->marks_ & (1 << mark))) continue;
        worked = true;
        work(*component, mark);
      }
    }
    if (!worked) break;
  }
  // Inside a running pass the events are left to the tell() at the end of run().
  if (runningMark_ < 0) tell();
}

void Passes::tell() {
  std::vector<Ref<Component>> created;
  for (Ref<Component>& component : std::exchange(created_, {}))
    (spreadOf(*component) ? created_ : created).push_back(std::move(component));
  // Deepest first, so children report before their parents; equals keep the order in which they
  // were displayed.
  std::stable_sort(created.begin(), created.end(),
                   [](const auto& a, const auto& b) { return a->depth() > b->depth(); });
  for (const Ref<Component>& component : created) {
    component->dispatch("creationComplete"_n);
    Effect::componentCreated(*component);
  }
  for (const Ref<Component>& component : std::exchange(updated_, {})) component->dispatch("updateComplete"_n);
}

}  // namespace sarvik
