#include "live/nodes/tree_node.h"

#include <gtest/gtest.h>

#include "live/nodes/document_tree_node.h"
#include "live/values/parented_collection.h"
#include "live/values/value.h"

namespace sarvik {
namespace {

TEST(SarvikTreeNode, BringsOrdsIntoTheUsualForm) {
  const SarvikTreeNode site(*Xml::parse(QString(
      "<site><nodeId>slot:/Site</nodeId><name>Site</name><pathFromParent>a/Site</pathFromParent></site>")));
  EXPECT_EQ(site.navOrd(), "station:|slot:/Site");
  EXPECT_EQ(site.simpleOrd(), "slot:/Site");
  EXPECT_EQ(site.displayName(), "a/Site");
  const SarvikTreeNode icon(*Xml::parse(QString("<node><nodeId>file:!sarvik/icons/x.png</nodeId></node>")));
  EXPECT_EQ(icon.navOrd(), "station:|sarvikHome:icons/x.png");
}

TEST(SarvikTreeNode, LeavesKnowTheOrdThatOpensThem) {
  const auto site = make<SarvikTreeNode>();
  site->setNavOrd("station:|slot:/Site");
  const struct {
    const char *markup, *simpleOrd, *resource, *icon;
  } cases[] = {
      {"<document icon='i' ord='a.kvml' type='wendaxsarvik:SarvikView'>Main</document>",
       "slot:/Site|kvml:Main", "station:|slot:/Site|kvml:Main", "i"},
      {"<document ord='a.px' type='other'>Main</document>", "slot:/Site|view:Main",
       "station:|slot:/Site|view:Main", ""},
      {"<view>webHMI</view>", "webHMI", "station:|slot:/Site", ""},
      {"<file name='x' icon='i' size='20000'>file:!x.png</file>", "file:!x.png", "station:|file:!x.png",
       "station:|file:!x.png"},
      {"<file name='x' icon='i' size='30000'>file:!x.png</file>", "file:!x.png", "station:|file:!x.png", "i"},
  };
  for (const auto& c : cases) {
    const auto leaf = make<SarvikDocumentTreeNode>(*Xml::parse(QString(c.markup)));
    leaf->setParentNode(site.get());
    EXPECT_EQ(leaf->simpleOrd(), c.simpleOrd);
    EXPECT_EQ(leaf->getResourceURI(), c.resource);
    EXPECT_EQ(leaf->nodeIcon(), c.icon);
  }
}

TEST(SarvikParentedCollection, IsTheParentOfItsItems) {
  const auto a = make<SarvikValue>(), b = make<SarvikValue>();
  const auto list = make<SarvikParentedCollection>(std::vector<Value>{a, "text"});
  EXPECT_EQ(a->parent(), list);
  list->setItemAt(b, 0);
  EXPECT_EQ(a->parent(), nullptr);
  list->setItemAt(b, 0);
  EXPECT_EQ(b->parent(), list);
  EXPECT_FALSE(list->moveItem(0, 2));
  EXPECT_TRUE(list->moveItem(0, 1));
  EXPECT_EQ(list->getItemIndex(b), 1);
  EXPECT_EQ(b->parent(), list);
  list->removeAll();
  EXPECT_EQ(b->parent(), nullptr);
}

}  // namespace
}  // namespace sarvik
