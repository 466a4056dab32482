#pragma once

#include <QSet>
#include <map>
#include <set>

#include "core/clock.h"
#include "core/weak_table.h"
#include "kvml/bindings/binding_descriptor.h"
#include "kvml/internal_document.h"

namespace sarvik {

// Makes the bindings that a document declares. One whose ends don't exist yet waits for their ids: containers
// create children late, and pasted content arrives later. A burst of new ids wakes the waiting ones once.
class DocumentBindings : public Object {
  KV_OBJECT(DocumentBindings)

 public:
  static constexpr double settleTime = 100;  // milliseconds after the last id of a burst

  DocumentBindings() = default;
  explicit DocumentBindings(InternalDocument& document);
  ~DocumentBindings() override;

  // In their order. Ids that were made up for the bindings' sake leave the document once they have served.
  void make(const std::vector<Ref<BindingDescriptor>>& bindings);
  // The same one by one: each in its order, then settle() with all of them.
  void make(BindingDescriptor& binding);
  void settle(const std::vector<Ref<BindingDescriptor>>& bindings);
  void update();  // makes now what waits for ids that have come
  // Ends all of them. Returns those that have left an object in their target: see takeBackObject().
  std::vector<Ref<BindingHandle>> clear();
  // Ends those into an object that leaves the document. What they left in it is taken back with the rest.
  void endBindingsOf(const Object* target);
  // Those of another document whose objects are in this one now. What waited there finds its source here.
  void adopt(DocumentBindings& other);

  bool isAwaited(const QString& id) const { return awaited_.contains(id); }  // the sweep must keep it
  // All objects that declared bindings of this document write into.
  WeakTable<std::monostate>& targets() { return targets_; }

 private:
  using Place = uint64_t;  // in the order in which they began to wait

  bool tryMake(BindingDescriptor& binding);
  void wait(BindingDescriptor& binding);
  void stopWaiting(Place place);
  void dropMadeUpId(const BindingDescriptor& binding);
  void idWritten(const QString& id);

  Ref<InternalDocument> document_;
  WeakTable<std::monostate> targets_;
  std::map<Place, Ref<BindingDescriptor>> waiting_;
  QHash<QString, std::set<Place>> awaited_;  // by the ids of both ends
  Place lastPlace_ = 0;
  std::vector<Ref<BindingHandle>> leftObjects_;
  QSet<QString> written_;  // since the last update
  PendingCall pending_;
};

}  // namespace sarvik
