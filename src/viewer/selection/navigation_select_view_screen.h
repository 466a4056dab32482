#pragma once

#include "core/observable_list.h"
#include "core/xml.h"
#include "toolkit/controls/buttons/button.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/controls/text/text.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/design/design.h"
#include "viewer/controls/navigation_top_panel.h"
#include "viewer/selection/navigation_breadcrumbs.h"

namespace sarvik {

class KeyboardEvent;

// Where the user picks a dashboard: one level of the navigation file, with a search and the way back up.
//
// "ordChanged" (ViewerNavigationEvent) tells of a chosen node, "back" of "Logout", "loginCancel" of "Viewer".
class NavigationSelectViewScreen : public VBox {
  KV_OBJECT(NavigationSelectViewScreen)
  KV_MEMBER_THEN(bool, hasOpenedDashboard, setHasOpenedDashboard, invalidateProperties, false)
  KV_MEMBER_THEN(bool, hasBackButton, setHasBackButton, invalidateProperties, true)
  // Of the input rows, which never get too small for a finger.
  KV_MEMBER_THEN(double, minContentSize, setMinContentSize, invalidateProperties, 30)
  KV_MEMBER_THEN(double, contentFontSize, setContentFontSize, invalidateProperties, Design::bodyFont)
  KV_MEMBER_THEN(Value, kvLogoSourceSmall, setKvLogoSourceSmall, invalidateProperties)

 public:
  NavigationSelectViewScreen();

  void setNodeList(ObservableList* nodes);  // the search becomes its filter
  void setCurrentNode(Xml& node);           // whose entries those are
  void clear();
  Xml* selectedView() const { return selectedView_; }  // the node chosen last
  void setSelectedView(Xml* node);
  void setFocus() override;

  TextInput& searchInput() const { return *searchInput_; }
  NavigationBreadcrumbs& breadcrumbs() const { return *breadcrumbs_; }
  TouchList& viewList() const { return *viewList_; }

 protected:
  void commitProperties() override;

 private:
  void addSearchRow(Container& column);
  void addList(Container& column);
  void applySizes();
  void search();
  void commitSelectedView();
  void searchKeyPressed(KeyboardEvent& event);
  void listKeyPressed(KeyboardEvent& event);

  Ref<NavigationTopPanel> topPanel_;
  Ref<TextInput> searchInput_;
  Ref<Button> clearButton_;
  Ref<NavigationBreadcrumbs> breadcrumbs_;
  Ref<TouchList> viewList_;
  Ref<Label> emptyNote_;
  Ref<ObservableList> nodeList_;
  Ref<Xml> currentNode_;
  Ref<Xml> selectedView_;
  bool selectedViewChanged_ = false;
};

}  // namespace sarvik
