#pragma once

#include "live/definitions/data_definition.h"
#include "live/nodes/data_definitions.h"
#include "live/nodes/documents.h"

namespace sarvik {

// An entry of a server's navigation tree. What hangs on it is asked for when it is first needed.
class SarvikTreeNode : public Object {
  KV_OBJECT(SarvikTreeNode)

  KV_MEMBER(QString, type, setType, "node")  // the name of the element that it was read from
  KV_MEMBER(QString, navOrd, setNavOrd)
  KV_MEMBER(QString, displayName, setDisplayName)
  KV_MEMBER(QString, nodeIcon, setNodeIcon, "file:^icons/sarvik_x16.png")
  KV_MEMBER(QString, pathFromParent, setPathFromParent)
  KV_MEMBER(bool, hasNavChildren, setHasNavChildren, false)
  KV_MEMBER(QString, tags, setTags, "")
  KV_MEMBER(QString, host, setHost)
  KV_MEMBER(WeakRef<SarvikTreeNode>, parentNode, setParentNode)
  KV_MEMBER(QString, parentNavOrd, setParentNavOrd)
  KV_MEMBER(bool, isDataDefinition, setIsDataDefinition, false)  // stands for a point
  KV_MEMBER(Ref<SarvikDataDefinition>, selfDataDefinition, setSelfDataDefinition)
  KV_MEMBER(Ref<SarvikDataDefinions>, dataDefinitions, setDataDefinitions)
  KV_MEMBER(Ref<SarvikDocuments>, sarvikDocuments, setSarvikDocuments)
  KV_MEMBER(Ref<ObservableList>, children, setChildren)

 public:
  SarvikTreeNode() = default;
  explicit SarvikTreeNode(const Xml& element);

  virtual QString simpleOrd() const;  // the ord without its leading "station:|"; null without one

  // The points and dashboards under the node. The list comes at once and fills later; it is asked for once,
  // or anew when forced.
  Ref<SarvikDataDefinions> getDataDefinitions(bool force = false);
  Ref<SarvikDocuments> getDocuments(bool force = false);
  // Of the points that are there already; none without one of that name.
  SarvikDataDefinition* getDataDefinitionByName(const QString& name = "", bool force = false);
  void loadSelfDataDefinition();

 protected:
  void readOrd(const QString& ord);  // brings a server's ord into the usual form
};

}  // namespace sarvik
