#pragma once

#include "live/nodes/tree_node.h"

namespace sarvik {

// A leaf of a server's tree: a dashboard, a view, a file or a module.
class SarvikDocumentTreeNode : public SarvikTreeNode {
  KV_OBJECT(SarvikDocumentTreeNode)

  KV_MEMBER(QString, docType, setDocType)
  KV_MEMBER(QString, docName, setDocName)
  KV_MEMBER(QString, fileOrd, setFileOrd)

 public:
  SarvikDocumentTreeNode() = default;
  explicit SarvikDocumentTreeNode(const Xml& element);

  QString simpleOrd() const override;
  QString getResourceURI() const;  // the ord that opens the leaf
};

}  // namespace sarvik
