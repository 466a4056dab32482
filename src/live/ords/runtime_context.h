#pragma once

#include "kvml/kvml_runtime_context.h"

namespace sarvik {

// Where a shown dashboard belongs: its servers, its node and its file. Relative ords of its objects are
// resolved against it; SarvikRuntimeContextManager finds it from any of them.
class SarvikRuntimeContext : public Object, public virtual IKVMLRuntimeContext {
  KV_OBJECT(SarvikRuntimeContext)

  KV_MEMBER(QString, host, setHost)  // that the document came from
  KV_MEMBER(QString, currentFilePath, setCurrentFilePath)

 public:
  const QString& dataHost() const;  // whose points are shown; the document's host unless there is another
  void setDataHost(const QString& host);

  // The full ord of the node, and its station and slot part, which relative ords start from. Each assignment
  // sends "currentOrdNavChange".
  const QString& currentFullNavOrd() const { return currentFullNavOrd_; }
  void setCurrentFullNavOrd(const QString& ord);
  const QString& currentNavOrd() const { return currentNavOrd_; }

 private:
  QString dataHost_;
  QString currentFullNavOrd_;
  QString currentNavOrd_;
};

}  // namespace sarvik
