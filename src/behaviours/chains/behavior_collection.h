#pragma once

#include <map>

#include "behaviours/chains/behavior.h"
#include "behaviours/chains/zoom_and_rotation.h"
#include "live/values/parented_collection.h"
#include "toolkit/node.h"

namespace sarvik {

// The behaviours of a container. It listens on its target, the container's widget, for the events that they
// name, and starts their chains. Changes of list and target take effect together, on the next frame.
class SarvikBehaviorCollection : public SarvikParentedCollection {
  KV_OBJECT(SarvikBehaviorCollection)

 public:
  using SarvikParentedCollection::SarvikParentedCollection;

  Node* target() const { return target_; }
  // Also the target of each behaviour and the list's own `parent`. None clears the actions.
  void setTarget(Node* target);

  void addBehaviorAt(const QString& event, SarvikBehavior* behavior, int index);
  void removeBehavior(SarvikBehavior* behavior);
  void addItemAt(const Value& item, int index) override;
  Value removeItemAt(int index) override;
  void clear();          // all behaviours lose their target and leave
  void sortBehaviors();  // by event; those of one event keep their order
  void updateListeners();

 private:
  using Chain = std::vector<Ref<SarvikBehavior>>;
  struct Heard {
    Name type;
    Listener listener;
  };

  std::vector<Ref<SarvikBehavior>> behaviors() const;
  void queueRebuild();
  void rebuildLater();
  void rebuild();
  void linkChains();
  void attach(const QString& name);
  void detachUnless(const std::function<bool(const QString& name)>& stays);
  void tellEditor();

  std::vector<Heard> listenersFor(const QString& name);
  void forEachHead(const QString& name, void (SarvikBehavior::*start)(Event*), Event* event);
  void run(const QString& name, Event* event);
  void applyPair(const QString& name, Event& event);
  void revertPair(const QString& name, Event& event);
  void toggle(const QString& name, bool wanted, Event& event);
  void swiped(const QString& name, Event& event);
  bool hasMoved(const Event& click) const;
  bool takeSwipe(Event* click);
  void endSwipe() { takeSwipe(nullptr); }
  void pressEnded(Event& event);
  void pairEnded(Event& event);
  void listenOnStage(Name type, const Listener& listener);

  WeakRef<Node> target_;
  WeakRef<Node> listenedTo_;  // the target as of the last rebuild
  std::map<QString, Chain> table_;
  std::map<QString, std::vector<Heard>> attached_;
  bool isRebuildPending_ = false;
  bool hasTargetChanged_ = false;
  bool isFirstBuild_ = true;

  std::optional<QPointF> pressedAt_;
  bool wasSwiped_ = false;  // the click that ends a swipe is none
  WeakRef<Event> swipeClick_;
  std::unique_ptr<ZoomAndRotation> zoomAndRotation_;
};

}  // namespace sarvik
