#pragma once

#include "core/object.h"
#include "environment/navigation/browsing_panels.h"

namespace sarvik {

// Keeps the panels that browse a server in step with the shown dashboard. They enter themselves here.
class SynchManager : public Object {
  KV_OBJECT(SynchManager)

 public:
  static SynchManager& instance();

  // Each none when there is no such panel.
  ISarvikDataTrees* datatrees() const { return dynamic_cast<ISarvikDataTrees*>(datatrees_.get()); }
  void setDatatrees(Object* panel) { datatrees_ = panel; }
  ISarvikNodeDocumentsList* documenetlist() const {
    return dynamic_cast<ISarvikNodeDocumentsList*>(documenetlist_.get());
  }
  void setDocumenetlist(Object* panel) { documenetlist_ = panel; }
  ISarvikNodeDataList* datalist() const { return dynamic_cast<ISarvikNodeDataList*>(datalist_.get()); }
  void setDatalist(Object* panel) { datalist_ = panel; }
  bool isValid() const { return datatrees() && documenetlist(); }

  void searchNode(const QString& ord);
  void searchView(const QString& viewOrd);  // its node, and the view in the list of documents
  void searchData(const QString& nodeOrd, const QString& dataOrd);
  bool checkTargetNodeOrd(const QString& ord) const { return ord == targetNodeOrd_; }  // searched last
  QString getDocumentOrd(const QString& label) const;                                  // null without a list

  // Only while the user wants the panels to follow.
  void synchronizeView(const QString& viewOrd);
  void synchronizeCurrentStageView();

 private:
  WeakRef<Object> datatrees_;
  WeakRef<Object> documenetlist_;
  WeakRef<Object> datalist_;
  QString targetNodeOrd_;
};

}  // namespace sarvik
