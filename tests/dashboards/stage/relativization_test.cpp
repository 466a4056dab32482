/*
 * Makes the addresses inside a dashboard relative to its place or its host, turns them back, and
 * replaces parts of them. Tables list the kinds of objects that hold an ord or a picture address;
 * showAtChillers() puts one of them on a page of a view stack and sets the ord that relative paths
 * start from. RelativizationHelper then works on the whole stage, and the saved text shows the
 * result. Each holder in the tables is tried on a built page, and in the tests about relativizing
 * also on one not built yet, where its addresses exist only as markup.
 */
#include "dashboard/relativization/relativization_helper.h"
#include "dashboards/dashboard_test.h"
#include "dashboards/hosts_are_stations.h"
#include "live/contracts/irelativizable.h"
#include "live/ords/runtime_context_manager.h"

namespace sarvik {
namespace {

// One of each kind of object that names something on a server, where documents keep it.
struct Holder {
  const char* name;
  const char* markup;  // ORD stands for a slot ord, URL for its address, HOST for the host
};

// The definition names its ord twice, in navOrd and as the start of data, so both must follow. The
// include is hidden and loads on show, so its ord is never fetched here.
const Holder holdersOfOrds[] = {
    {"definition", R"(<components:SarvikComponentContainer><components:sarvikDataProviders>
       <datatypes:SarvikParentedCollection><datatypes:SarvikValue><datatypes:dataDefinition>
       <datatypes:SarvikNumericDataDefinition navOrd="ORD" data="ORD/Power"/></datatypes:dataDefinition>
       </datatypes:SarvikValue></datatypes:SarvikParentedCollection></components:sarvikDataProviders>
       <components:KvValueList/></components:SarvikComponentContainer>)"},
    {"table query",
     R"(<mx:Canvas><mx:data><datatypes:RazorudTableQuery ordString="ORD"/></mx:data></mx:Canvas>)"},
    {"repeater query", R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel><absoluteLayout:query>
       <datatypes:RazorudRepeaterQuery><datatypes:node><datatypes:SarvikTreeNode navOrd="ORD"/></datatypes:node>
       </datatypes:RazorudRepeaterQuery></absoluteLayout:query></absoluteLayout:KvScalableAbsoluteLayoutPanel>)"},
    {"column", R"(<components:KvValueList><components:rawColumns><mx:Array>
       <uiHelpers:KvDataGridColumn dataField="0" dataOrd="ORD"/></mx:Array></components:rawColumns></components:KvValueList>)"},
    {"category",
     R"(<mx:Canvas><mx:data><chartHelpersutil:ChartCategoryVO nodeOrd="ORD"/></mx:data></mx:Canvas>)"},
    {"property", R"(<components:SarvikComponentContainer><components:dynamicProperties>
       <datatypes:SarvikParentedCollection><dynamicProperty:DynamicProperty name="p" type="ComponentOrdEditor" value="ORD"/>
       </datatypes:SarvikParentedCollection></components:dynamicProperties></components:SarvikComponentContainer>)"},
    {"action",
     R"(<components:SarvikComponentContainer><components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>
       <datatypes:SarvikBehavior><datatypes:action><datatypes:OpenDashboardAction ord="ORD"/></datatypes:action>
       </datatypes:SarvikBehavior></datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>
       <mx:Label/></components:SarvikComponentContainer>)"},
    {"include", R"(<components:KVMLInclude ord="ORD" loadOnShow="true" visible="false"/>)"},
    {"button", R"(<components:KvButton url="ORD"/>)"},
    {"frame", R"(<components:DockableIFrame source="URL"/>)"},
    {"wrapper", R"(<components:SarvikComponentContainer componentOrd="ORD"/>)"},
    {"group", R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel componentOrd="ORD"/>)"}};

// These hold an address with a host in it, which is what relativize() with true as its second
// argument removes. The video is inactive, so it need not play.
const Holder holdersOfPictures[] = {
    {"video", R"(<components:KvVideo source="URL" active="false"/>)"},
    {"media", R"(<components:KvMedia url="URL"/>)"},
    {"label", R"(<px:PxLabel image="URL"/>)"},
    {"brush", R"(<gx:PxBackgroundSkin source="URL"/>)"},
    {"fill",
     R"(<componentsShapes:KvRectangle><componentsShapes:graphicsFill><pelmetPaint:RazorudBitmapFill url="URL"/>
       </componentsShapes:graphicsFill></componentsShapes:KvRectangle>)"},
    {"line",
     R"(<componentsShapes:KvRectangle><componentsShapes:lineStroke><pelmetPaint:RazorudBitmapStroke url="URL"/>
       </componentsShapes:lineStroke></componentsShapes:KvRectangle>)"}};

struct DocumentRelativization : HostsAreStations, DashboardTest {
  // On the first page of a stack, or on its second, which is not built yet.
  void showAtChillers(const Holder& holder, const QString& ord, bool isLate) {
    // The order matters: the text put in for URL contains HOST and ORD itself, so these two have
    // to be filled in after it. The search respects case, so attribute names such as navOrd and
    // host stay untouched.
    const QString markup = QString(holder.markup)
                               .replace("URL", "http://HOST/ord?ORD")
                               .replace("HOST", host.address())
                               .replace("ORD", ord);
    // For a late holder an empty canvas comes first and is the selected page, so the holder on the
    // second page waits as markup until that page is chosen.
    show(document(R"(<mx:Canvas><components:KvViewStack id="pages" width="300" height="200">)" +
                  QString(isLate ? "<mx:Canvas/>" : "") + "<mx:Canvas>" + markup +
                  "</mx:Canvas></components:KvViewStack></mx:Canvas>"));
    // Has to follow show(), because the context belongs to the document shown. From /Chillers, the
    // ord "slot:/Chillers/Chiller1" shortens to "slot:Chiller1".
    SarvikRuntimeContextManager::getContextForObject(&find("pages"))
        ->setCurrentFullNavOrd("station:|slot:/Chillers|kvml:Plan");
  }
  QString savedWithLastPageBuilt() {
    Component& pages = find("pages");
    // Selects index 1 when the holder is late and 0 otherwise. Choosing the page makes the stack
    // build it, so the saved text afterwards comes from real objects and not from kept markup.
    pages.set("selectedIndex", static_cast<Container&>(pages).numChildren() - 1);
    wait(200);
    return save();
  }
};

TEST_F(DocumentRelativization, MakesEveryOrdRelativeAndAbsoluteAgainAlsoOnPagesBuiltLater) {
  for (const Holder& holder : holdersOfOrds)
    for (const bool isLate : {false, true}) {
      SCOPED_TRACE(std::string(holder.name) + (isLate ? ", late" : ""));
      showAtChillers(holder, "slot:/Chillers/Chiller1", isLate);
      // On a late page this happens before the holder exists. The page must still come out
      // relative when it is built in the next line.
      RelativizationHelper::relativize(&stage());
      QString saved = savedWithLastPageBuilt();
      EXPECT_TRUE(saved.contains("slot:Chiller1")) << qPrintable(saved);
      RelativizationHelper::unrelativize(&stage());
      saved = save();
      // The second condition finds leftovers only: in the absolute ord a slash follows "slot:", so
      // it cannot contain "slot:Chiller1".
      EXPECT_TRUE(saved.contains("slot:/Chillers/Chiller1") && !saved.contains("slot:Chiller1"))
          << qPrintable(saved);
    }
}

TEST_F(DocumentRelativization, ReplacesOnlyOrdsUnderThePathAndWritesItemsBack) {
  constexpr int strict =
      FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH + FIND_REPLACE_OPERATION_DATA_STRINCT_PATH;
  for (const Holder& holder : holdersOfOrds) {
    SCOPED_TRACE(holder.name);
    showAtChillers(holder, "slot:/Chillers/Chiller1", false);
    // Without an operation nothing may change, although the path does occur.
    RelativizationHelper::findAndReplace(&stage(), "slot:/Chillers", "slot:/Lost",
                                         FIND_REPLACE_OPERATION_NONE);
    // "/Chill" begins the text of "/Chillers" but is not a whole step of the path, so the strict
    // operations must pass it over. The complete path in the next call matches, and with it the
    // data ord that continues with "/Power".
    RelativizationHelper::findAndReplace(&stage(), "slot:/Chill", "slot:/Lost", strict);
    EXPECT_FALSE(save().contains("slot:/Lost"));
    RelativizationHelper::findAndReplace(&stage(), "slot:/Chillers/Chiller1", "slot:/Chillers/Chiller2",
                                         strict);
    EXPECT_FALSE(save().contains("slot:/Chillers/Chiller1")) << qPrintable(save());

    for (const auto& item : RelativizationHelper::getAllRelativizableDataItems(&stage())) {
      // Setting an ord on an item has to reach the object that the item came from; the saved text
      // is the proof. Node and data ords are set separately, because an item may hold the path in
      // either.
      if (item->navOrd().contains("Chiller2")) item->setNavOrd("slot:/Chillers/Chiller3");
      if (item->dataOrd().contains("Chiller2")) item->setDataOrd("slot:/Chillers/Chiller3/Power");
    }
    if (QByteArray(holder.name) != "button")  // only its web addresses are written back
      EXPECT_FALSE(save().contains("slot:/Chillers/Chiller2")) << qPrintable(save());
  }
}

TEST_F(DocumentRelativization, TakesTheHostOutOfEveryPictureAlsoOnPagesNeverOpened) {
  for (const Holder& holder : holdersOfPictures)
    for (const bool isLate : {false, true}) {
      SCOPED_TRACE(std::string(holder.name) + (isLate ? ", late" : ""));
      showAtChillers(holder, "file:!red.png", isLate);
      RelativizationHelper::relativize(&stage(), true);
      // A braced list is evaluated from left to right, so the first text is saved while a late
      // page is still markup and the second after it has been built. Both must keep the picture's
      // name and lose the host.
      for (const QString& saved : {save(), savedWithLastPageBuilt()})
        EXPECT_TRUE(saved.contains("red.png") && !saved.contains("//" + host.address())) << qPrintable(saved);
    }
}

TEST_F(DocumentRelativization, TakesItsOwnHostOutOfPointsAndQueriesAlsoOnPagesNeverOpened) {
  // Three objects in one array: a point and a query on the dashboard's own host, and a query on
  // another one. The first two lose their host, but the third must keep it, as it would otherwise
  // ask the wrong server.
  const Holder both{"", R"(<mx:Canvas><mx:data><mx:Array>
      <datatypes:SarvikNumericDataDefinition host="HOST" navOrd="ORD" data="ORD/Power"/>
      <datatypes:RazorudRepeaterQuery><datatypes:node><datatypes:SarvikTreeNode host="HOST" navOrd="ORD"/>
      </datatypes:node></datatypes:RazorudRepeaterQuery>
      <datatypes:RazorudRepeaterQuery><datatypes:node><datatypes:SarvikTreeNode host="annex.invalid"/>
      </datatypes:node></datatypes:RazorudRepeaterQuery></mx:Array></mx:data></mx:Canvas>)"};
  for (const bool isLate : {false, true}) {
    showAtChillers(both, "slot:/Chillers/Chiller1", isLate);
    // Saved without opening the page, so in the late round the hosts have to be taken out of the
    // markup itself.
    RelativizationHelper::relativize(&stage(), true);
    const QString saved = save();
    EXPECT_TRUE(saved.contains("annex.invalid") && !saved.contains("host=\"" + host.address()))
        << qPrintable(saved);
  }
}

TEST_F(DocumentRelativization, LeavesOtherTextsOfPagesNeverOpenedAsTheyAre) {
  // Three things that look like addresses to change but are not: a label whose visible text is an
  // address, a picture on another host, and a fill with the address in `source`, whereas the table
  // above keeps it in `url`. A plain search through the markup for the host would alter the first
  // and the last.
  showAtChillers({"", R"(<px:PxLabel text="URL"/><px:PxLabel image="http://other.example/a.png"/>
      <mx:Canvas><mx:data><pelmetPaint:RazorudBitmapFill source="URL"/></mx:data></mx:Canvas>)"},
                 "file:!red.png", true);
  // The whole text is compared, so even a change of spacing or attribute order in the unbuilt page
  // would count.
  const QString before = save();
  RelativizationHelper::relativize(&stage(), true);
  EXPECT_EQ(save(), before);
}

}  // namespace
}  // namespace sarvik
