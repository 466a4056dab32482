/*
 * Decides whether a node is on view or can be seen, and holds calls back until their node is on
 * view. whenOnView() files a call and noteShown() schedules one look through those that wait.
 * setResting() changes the answer for a whole subtree, so it asks for such a look too.
 */
#include "toolkit/visibility.h"

#include "core/frames.h"
#include "core/rest.h"
#include "core/weak_table.h"
#include "toolkit/component.h"
#include "toolkit/painting/painting.h"

namespace sarvik {

namespace {

struct Sight {
  static Sight& instance() {
    // Never deleted, so it can still be used while other statics are being destroyed.
    static auto& sight = *new Sight;
    return sight;
  }

  void callThoseOnView() {
    for (const Ref<Object>& node : waiting.keys()) {
      if (!waiting.contains(node) || !isOnView(static_cast<Node&>(*node))) continue;
      // Taken out of the table before it is scheduled, so the call itself may have its node wait
      // again.
      const std::function<void()> call = std::move(waiting[node]);
      waiting.remove(node);
      callLater(node, call);
    }
  }

  WeakRef<Node> resting;
  WeakTable<std::function<void()>> waiting;
  PendingCall look;
};

}  // namespace

void setShown(Component& component, bool shown) {
  component.setVisible(shown);
  component.setIncludeInLayout(shown);
}

bool isOnView(const Node& node) {
  const Node* resting = Sight::instance().resting;
  for (const Node* step = &node; step; step = step->parent())
    if (!step->visible() || step == resting) return false;
  // A node without a stage is not on view, even if all around it is visible.
  return node.stage();
}

void whenOnView(Node& node, std::function<void()> call) {
  Sight::instance().waiting[&node] = std::move(call);
}

void noteShown() {
  Sight& sight = Sight::instance();
  // Many nodes shown in one go share a single look, and with nobody waiting none is scheduled.
  if (sight.waiting.size() > 0 && !sight.look.isPending())
    sight.look = after(0, nullptr, [&sight] { sight.callThoseOnView(); });
}

void setResting(Node* node) {
  Rest::set(node);
  Node* before = std::exchange(Sight::instance().resting, node);
  // The same node again changes nothing in the painting.
  if (before == node) return;
  if (before) Painting::setCovered(*before, false);
  if (node) Painting::setCovered(*node, true);
  noteShown();
}

bool canBeSeen(const Node& node) {
  if (!isOnView(node)) return false;
  QRectF area(QPointF(), node.ownSize());
  for (const Node* place = &node; const Component* parent = place->parent(); place = parent) {
    // Put this way round, a NaN alpha counts as transparent as well.
    if (!(place->alpha() > 0)) return false;
    // The area climbs with the loop: from the node's own coordinates into its parent's, where the
    // clip is tested, and so on outwards.
    area = place->matrix().mapRect(area);
    // Chrome is not among the children that scroll and are clipped, so the parent's offset and
    // clip are skipped.
    if (place->isChrome()) continue;
    area = parent->childrenToOwn().mapRect(area);
    if (const std::optional<QRectF> clip = parent->childrenClip(); clip && !clip->intersects(area))
      return false;
  }
  return true;
}

}  // namespace sarvik
