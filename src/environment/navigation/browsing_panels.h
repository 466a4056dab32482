#pragma once

#include <QString>

namespace sarvik {

class SarvikTreeNode;

// What SynchManager knows of the panels that browse a server.

class ISarvikDataTrees {
 public:
  virtual ~ISarvikDataTrees() = default;
  virtual void searchNode(const QString& ord) = 0;  // selects it in the tree that it belongs to
  virtual bool enableAutoSynchonize() const = 0;    // the panel follows the shown dashboard
  virtual bool showsDashboardTree() const { return false; }
  virtual SarvikTreeNode* selectedNode() const { return nullptr; }  // the first one in that tree
};

// The dashboards of a node.
class ISarvikNodeDocumentsList {
 public:
  virtual ~ISarvikNodeDocumentsList() = default;
  virtual QString getDocumentOrd(const QString& label) const = 0;
  virtual void setSearchViewName(const QString& name) = 0;  // selects it; null: nothing
  virtual void clearDashboardName() = 0;
  virtual void refresh() = 0;
};

// The points of a node.
class ISarvikNodeDataList {
 public:
  virtual ~ISarvikNodeDataList() = default;
  virtual void setSearchDataOrd(const QString& ord) = 0;  // selects it; null: nothing
  virtual void resetSelection() = 0;
};

}  // namespace sarvik
