#pragma once

#include <QString>
#include <vector>

#include "core/ref.h"

namespace sarvik {

class ClassInfo;
class RelativizableDataItem;
class SarvikRuntimeContext;

// Which references of an object a replacement touches; the values can be added up. The strict ones replace a
// path only in ords that lie under it.
enum FindReplaceOperation : int {
  FIND_REPLACE_OPERATION_NONE = 0,
  FIND_REPLACE_OPERATION_HOST = 1,
  FIND_REPLACE_OPERATION_NODE_ORD = 2,
  FIND_REPLACE_OPERATION_DATA = 4,
  FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH = 8,
  FIND_REPLACE_OPERATION_DATA_STRINCT_PATH = 16
};

// An object that names things on a server: hosts, nodes, points, resources. Relative references mean things
// under the node, and on the host, that the document is opened on, so that one document serves many places.
class IRelativizable {
 public:
  static const ClassInfo& staticClass();
  virtual ~IRelativizable() = default;

  virtual SarvikRuntimeContext* ctx() = 0;  // of the document that holds the object
  virtual void relativize(bool hostItemsOnly = false) = 0;
  virtual void unrelativize() = 0;
  // Whether anything changed.
  virtual bool findAndReplace(const QString& find, const QString& replacement, int operations) = 0;
  virtual std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() = 0;  // one a reference
};

}  // namespace sarvik
