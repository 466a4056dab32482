#pragma once

#include <QSet>

#include "kvml/ikvml_runtime.h"

namespace sarvik {

// What a document still leads to, from the children of its stage and its property holder: by children, items,
// stored members, styles and bindings. An id that a binding waits for counts, for a page that has not been
// opened yet will need it, and so does one that only the markup of renderers names. Included documents are
// not entered.
class DocumentReach {
 public:
  explicit DocumentReach(IKVMLRuntime& runtime);

  bool isUsed(const Object* object) const { return used_.contains(object); }
  // Markup that will be built later binds to this id.
  bool isBoundLater(const QString& id) const { return boundLater_.contains(id); }
  // Only components that were deleted lead to it, and undo may bring them back.
  bool isParked(const Object* object) const { return parked_.contains(object); }

 private:
  void reach(std::vector<Value> roots, QSet<const Object*>& into);

  const InternalDocument& document_;
  QSet<const Object*> used_;
  QSet<const Object*> parked_;
  QSet<QString> boundLater_;
  std::vector<Ref<Object>> kept_;  // no other object may get the address of one that was met
};

}  // namespace sarvik
