#pragma once

#include "live/contracts/iapi.h"
#include "live/nodes/tree_node.h"
#include "trees/base/kv_skined_tree.h"

namespace sarvik {

// Entries of a host below some roots. A folder is listed when it is first opened, which a tap on it does.
// "preselect" tells that the entry of `defaultOrd` has come and is selected, "clearItem" that all have gone.
class OrdTree : public KvSkinedTree {
 public:
  OrdTree();

  QString host;
  QStringList roots;
  QString defaultOrd;  // the way to it opens by itself

  void updateRoot();                                       // lists all anew
  std::vector<Ref<SarvikTreeNode>> selectedNodes() const;  // in the order in which they were chosen

 protected:
  virtual void list(ISarvikAPI::ListReply reply, SarvikTreeNode& folder) const = 0;
  virtual bool isWanted(const SarvikTreeNode&) const { return true; }
  bool isItemSelectable(const Value& item) const override;
  void rowClicked(ListRow& row, PointerEvent& event) override;

 private:
  void opened(TreeEvent& event);
  void load(SarvikTreeNode& folder);
  void take(SarvikTreeNode& folder, const ObservableList& entries);
  void seekDefault(const ObservableList& entries);

  std::vector<WeakRef<SarvikTreeNode>> asked_;
};

// Files and folders.
class FileBox : public OrdTree {
 public:
  QString fileFilter = QStringLiteral("*");  // or extensions: "png,gif"

 protected:
  void list(ISarvikAPI::ListReply reply, SarvikTreeNode& folder) const override;
  bool isWanted(const SarvikTreeNode& entry) const override;
};

// Nodes with the documents and views that hang on them.
class SarvikDocumentTree : public OrdTree {
 public:
  QString documentFilter = QStringLiteral("*");
  QString viewFilter = QStringLiteral("");

 protected:
  void list(ISarvikAPI::ListReply reply, SarvikTreeNode& folder) const override;
};

}  // namespace sarvik
