#pragma once

#include "kvml/kvml_runtime_context.h"

namespace sarvik {

// What pictures and files of a document are resolved against: its host. Every stage enters its own.
class IPxContext : public virtual IKVMLRuntimeContext {
 public:
  static const ClassInfo& staticClass();
  virtual const QString& host() const = 0;
  // The graphic that is shown, which relative ords start from, and those shown before, the latest last.
  virtual QString currentOrd() const { return {}; }
  virtual QStringList history() const { return {}; }
};

class PxContextManager : public KVMLRuntimeContextManager {
 public:
  static PxContextManager& instance();
  IPxContext* getContextForRuntime(const IKVMLRuntime* runtime) const;
};

// The address of a picture or file that a document names by ord, or by an address with "[HOST]" or "[ORD]" in
// it. An Error when the component stands in no document.
QString convertAssetOrdToUrl(const QString& asset, Object& component);

}  // namespace sarvik
