#pragma once

#include "core/observable_list.h"
#include "core/xml.h"

namespace sarvik {

// One level of the user's navigation file at a time, as the selection screen lists it: dashboards, and
// folders, whose ord is empty. It works on a copy of the file.
class DashboardList {
 public:
  static bool isListableOrd(const QString& ord);   // of a dashboard, or empty
  static bool isValidNode(const Xml& node);        // a dashboard, or a folder with something in it
  static int validChildrenCount(const Xml& node);  // 0 for a dashboard

  void setNavigationXml(const Xml& file);  // lists its top level; a file without nodes empties the list
  void list(Xml& level);

  ObservableList& nodeList() const { return *nodeList_; }  // always the same one
  Xml* currentNode() const { return currentNode_; }        // the level; none without a file

 private:
  static Ref<Xml> makeDefaultEntry();

  Ref<Xml> file_;
  Ref<Xml> currentNode_;
  const Ref<ObservableList> nodeList_ = make<ObservableList>();
};

}  // namespace sarvik
