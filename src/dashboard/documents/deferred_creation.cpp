/*
 * Finds the containers below a given one that still have child descriptors and has them create
 * their children. Run holds the list of work, and the ways to create differ in who drives its
 * step(): a loop, one call a frame, or the loop after the user has agreed. Detection fills a Run
 * and looks whether anything is pending, without creating it.
 */
#include "dashboard/documents/deferred_creation.h"

#include <QSet>

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/walks/tree_walk.h"
#include "kvml/bindings/document_bindings.h"
#include "kvml/creation_policy.h"
#include "kvml/kvml_runtime_manager.h"
#include "platform/texts.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

namespace {

// The containers still to be asked, and those found so far. step() takes one from the list and
// needs one there, so callers look at isDone() first.
class Run {
 public:
  explicit Run(Container& container) { add(&container); }

  bool isDone() const { return pending_.empty(); }

  // The last one found comes first, with what its content brings.
  void step() {
    // Moved out before the entry goes, which keeps the container alive while it creates its
    // content and is searched again.
    const Ref<Node> next = std::move(pending_.back());
    pending_.pop_back();
    dynamic_cast<IKVMLCreationPolicy&>(*next).createAllChildren();
    add(next);
  }

 private:
  void add(Node* top) {
    for (auto* policy : traverseAllChildren<IKVMLCreationPolicy>(top)) {
      auto* node = dynamic_cast<Node*>(policy);
      // Without descriptors there is nothing to create. The known ones are passed over because
      // step() searches below a container again after its creation, and would otherwise queue it
      // or its neighbours a second time.
      if (policy->childDescriptorsMap().size() == 0 || known_.contains(node)) continue;
      known_.insert(node);
      pending_.emplace_back(node);
    }
  }

  std::vector<Ref<Node>> pending_;
  QSet<const Node*> known_;
};

// Puts itself off anew after each step until the run is done. The shared pointer carries the run
// from one call to the next, since createAllChildrenAsync() has long returned by then.
void stepEachFrame(const std::shared_ptr<Run>& run, Container& container) {
  container.callLater([run, &container] {
    run->step();
    if (run->isDone())
      container.dispatch("createAllChildrenCompleteEvent"_n);
    else
      stepEachFrame(run, container);
  });
}

}  // namespace

bool detectDeferedCreation(Container& container) {
  return !Run(container).isDone();
}

void createAllChildrenSync(Container& container) {
  for (Run run(container); !run.isDone();) run.step();
  // One update after the loop serves the content of all steps together.
  if (IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(&container, false))
    runtime->bindings().update();
}

void createAllChildrenAsync(Container& container) {
  const auto run = std::make_shared<Run>(container);
  if (!run->isDone()) stepEachFrame(run, container);
}

// A dashboard shows that it is at work, which takes a frame to be seen.
static void createBehindIndicator(Container& container, const std::function<void()>& goOn,
                                  const std::function<void(bool)>& showBusy) {
  if (showBusy) showBusy(true);
  container.callLater([&container, goOn, showBusy] {
    // A failed creation still ends the busy display, but goOn() is then not called.
    const bool isCreated = guard(&container, [&] { createAllChildrenSync(container); });
    if (showBusy) showBusy(false);
    if (isCreated) goOn();
  });
}

void detectDeferedCreationAndPromptUser(Container& container, const QString& productName,
                                        std::function<void()> goOn, std::function<void(bool)> showBusy) {
  if (!detectDeferedCreation(container)) return goOn();
  // The user may answer when the container is already gone, hence the weak reference. In that
  // case, as after a No, neither goOn() nor showBusy() is called.
  const auto answered = [place = WeakRef<Container>(&container), goOn, showBusy](Alert::Answer answer) {
    if (const Ref<Container> asked = place.get(); asked && answer == Alert::Answer::Yes)
      createBehindIndicator(*asked, goOn, showBusy);
  };
  Alert::show({.text = text(QStringLiteral("CommonContext1"), QStringLiteral("creationPolicyPrompt")),
               .title = productName,
               .choices = {{Alert::Answer::Yes}, {Alert::Answer::No}},
               .standard = Alert::Answer::Yes},
              answered);
}

}  // namespace sarvik
