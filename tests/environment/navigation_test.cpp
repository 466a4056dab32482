/*
 * Follows a dashboard address from the navigation file to the place where it opens. The manager
 * chooses the navigation file, the adapter sends a resource to the stage or the browser, and the
 * navigator and the synchronisation keep selection and panels in step with it. Tables of cases
 * hold an input and the place where it should turn up; the recording host, stage and system from
 * the fixture show where it did.
 */
#include "core/watch.h"
#include "environment/fixture.h"
#include "environment/navigation/synch_manager.h"
#include "runtime/settings/settings.h"

namespace sarvik {
namespace {

// A file is usable here when it has more than one node, nested or side by side. A single node,
// broken XML, no answer and an empty or "null" address lead to the default file, whose first node
// is "Home".
TEST_F(EnvironmentTest, AUserWithoutAUsableNavigationFileGetsTheDefaultOne) {
  const QString own = "<nav><node name='Mine'><node/></node></nav>";
  struct Case {
    QString ord, answer, firstName;
  };
  for (const Case& one : {Case{"file:!a", own, "Mine"},
                          {"file:!a", "<nav><node name='Mine'/><node/></nav>", "Mine"},
                          {"file:!a", "<nav><node name='Mine'/></nav>", "Home"},
                          {"file:!a", "<nav>", "Home"},
                          {"file:!a", {}, "Home"},
                          {"null", {}, "Home"},
                          {"", {}, "Home"}}) {
    // Shows afterwards whether the host was asked at all, since an empty reply must not be called.
    host->navFile = nullptr;
    // Keeps the result of the previous case from passing for this one.
    manager->setNavigationXml({});
    manager->getNavFile(one.ord);
    if (host->navFile) host->navFile(one.answer);
    EXPECT_EQ(manager->navigationXml()->first()->attribute("name"), one.firstName) << qPrintable(one.answer);
    EXPECT_EQ(manager->lastNavOrd(), one.firstName == "Home" ? QString() : one.ord);
  }
  manager->navigationXml()->first()->setAttribute("name", "changed");
  EXPECT_EQ(SarvikSettings::defaultNavFile()->first()->attribute("name"), "Home") << "each user has a copy";

  manager->getNavFile("file:!a");
  // The first reply is taken out before the second request overwrites it. Answered last, it
  // belongs to a file that is no longer wanted and must not replace "Mine".
  const auto late = std::exchange(host->navFile, nullptr);
  manager->getNavFile("file:!b");
  host->navFile(own);
  late("<nav><node name='of the user before'/><node/></nav>");
  EXPECT_EQ(manager->navigationXml()->first()->attribute("name"), "Mine");
}

TEST_F(EnvironmentTest, ResourcesOpenWhereTheyCanBeSeen) {
  // The one node with an address. Loading that file takes the label "Plant" from here instead of
  // the "Name" passed in.
  manager->setNavigationXml(Xml::parse(QString(
      "<nav><node><node name='Plant' ord='file:!kvml/plant.kvml' icon='file:!i.png'/></node></nav>")));
  const auto newTab = make<Xml>("node");
  newTab->setAttribute("inNewTab", "true");
  const QString view = "slot:/A|kvml:Main", file = "file:!kvml/plant.kvml";
  struct Case {
    QString target;
    // Members left at their defaults mean that nothing is expected in that place, so a case names
    // only its own destination.
    const Xml* options = nullptr;
    bool startedWithDashboard = false;
    QString ord = {};      // that the stage loads
    QString file = {};     // likewise
    QString browser = {};  // what opens there
    QString label = "Name";
  };
  // Without the new tab option, views and files go to the stage, full web addresses to the
  // browser, and an address without a view opens nothing. With it, a view becomes the host's
  // viewer address and a file its resource address, while full addresses stay as they are.
  for (const Case& one : {
           Case{view, {}, false, view},
           {"slot:/A|view:Main floor.kvml", {}, false, "slot:/A|kvml:Main floor"},
           {file, {}, false, {}, file, {}, "Plant"},
           {view, {}, true, view},
           {"http://site/", {}, true, {}, {}, "http://site/"},
           {"http://site/", {}, false, {}, {}, "http://site/"},
           {"slot:/A", {}, false},
           {"", {}, false},
           {"https://site/", newTab, false, {}, {}, "https://site/"},
           {"http://site/ord?" + view, newTab, false, {}, {}, "http://site/ord?" + view},
           {"http://site/ord?" + file, newTab, false, {}, {}, "http://site/ord?" + file},
           {view, newTab, false, {}, {}, "http://host/view?" + view},
           {file, newTab, false, {}, {}, "http://host/" + file},  // the host has no viewer page for it
           {"file:!manual.pdf", newTab, false, {}, {}, "http://host/file:!manual.pdf"},
       }) {
    SCOPED_TRACE(qPrintable(one.target));
    ApplicationMode::startedWithDashboard = one.startedWithDashboard;
    // Clears what the previous case left in the stage and the browser list, so that each
    // expectation sees this case alone.
    stage->setOrd({});
    stage->loads.clear();
    system.opened.clear();
    const Ref<Container> shown = adapter.loadResource(one.target, "Name", one.options);
    EXPECT_EQ(stage->ord(), one.ord);
    EXPECT_EQ(stage->loads.join(""), one.file);
    // Addresses are compared after decoding, so the table can hold them in readable form.
    EXPECT_EQ(QUrl::fromPercentEncoding(system.opened.join("").toUtf8()), one.browser);
    EXPECT_EQ(Application::instance().getChildAt(0), stage) << "the screen keeps its stage";
    const bool opens = !one.ord.isNull() || !one.file.isNull();
    // After a start with a dashboard the stage still loads the view, but the caller gets null
    // instead of the stage.
    EXPECT_EQ(shown, opens && !one.startedWithDashboard ? stage.get() : nullptr);
    if (!opens) continue;
    EXPECT_EQ(stage->label(), one.label);
    EXPECT_EQ(navigator->selectedChild(), stage);
  }
}

TEST_F(EnvironmentTest, TheFacadeFollowsItsManagerAndLeavesEditingToEditors) {
  QStringList modes, heard;
  const auto watching =
      watch(&adapter, "applicationMode", [&](const Value& mode) { modes += mode.toText(); });
  const Ref<Object> listener = make<Object>();
  for (const char* type : {"navigationXml_changed", "host_changed", "editMode_changed"})
    adapter.addEventListener(type, Listener(listener, [&](Event& event) { heard += event.type().text(); }));
  manager->newNavFile();
  adapter.setHost("another");
  // Setting the same host again must stay silent: host_changed is heard once.
  adapter.setHost("another");
  // Done on the manager but heard through the adapter, which passes the event on.
  manager->setEditMode(true);
  EXPECT_EQ(heard, QStringList({"navigationXml_changed", "host_changed", "editMode_changed"}));
  EXPECT_FALSE(adapter.editMode()) << "of an editor, which this manager is not";

  adapter.setApplicationMode(NavigationManagerAdapter::SARVIK_DESIGN);
  manager->setApplicationMode(NavigationManagerAdapter::SARVIK_DESIGN);
  // A single entry: neither request for design mode, on the adapter or on the manager, changed the
  // mode.
  EXPECT_EQ(modes, QStringList("view"));
  EXPECT_FALSE(manager->editMode());
  EXPECT_TRUE(manager->isContextMenuAllowed(nullptr));
  EXPECT_FALSE(adapter.isContextMenuAllowed(nullptr));
  EXPECT_EQ(adapter.editor().findStageContainer(), nullptr);

  // An empty icon path falls back to the folder picture, resolved through the host. Without a
  // host, even a given path yields an empty text.
  adapter.setHost("host");
  EXPECT_EQ(adapter.getNodeIconPath(""), "http://host/module://icons/x16/folder.png");
  adapter.setHost("");
  EXPECT_EQ(adapter.getNodeIconPath("file:!a.png"), "");
  int registrations = 0;
  // Replaces the fixture's empty hook with a counter. The second registration must not run it
  // again.
  registerContexts.install([&] { ++registrations; });
  adapter.registerKVMLContexts();
  adapter.registerKVMLContexts();
  EXPECT_EQ(registrations, 1);
}

TEST(Ords, NameTheirViews) {
  // The name is what follows the view's colon, a file's name without folder and extension, or the
  // last part of a slot path. An address with none of these gives an empty name.
  for (const auto& [ord, name] : std::initializer_list<std::pair<const char*, const char*>>{
           {"station:|slot:/A|kvml:Main floor", "Main floor"},
           {"station:|slot:/A|view:Main", "Main"},
           {"station:|slot:/A|sarvikView:Main", "Main"},
           {"file:!kvml/plant/pumps.kvml", "pumps"},
           {"station:|slot:/A/B", "B"},
           {"plain", ""}})
    EXPECT_EQ(NavigationManagerAdapter::getViewName(ord), name);
  // Turns "view:NAME.kvml" into "kvml:NAME", and only the first of two. A name with a dot of its
  // own, as in "a.b.kvml", is left alone.
  for (const auto& [ord, today] : std::initializer_list<std::pair<const char*, const char*>>{
           {"slot:/A|view:Main floor.kvml", "slot:/A|kvml:Main floor"},
           {"slot:/A|view:Küche_1-2.kvml|view:B.kvml", "slot:/A|kvml:Küche_1-2|view:B.kvml"},
           {"slot:/A|view:a.b.kvml", "slot:/A|view:a.b.kvml"}})
    EXPECT_EQ(NavigationManagerAdapter::fixOldFormat(ord), today);
}

TEST_F(EnvironmentTest, TheNavigatorSelectsStagesOnly) {
  // A container that is no stage must leave the current stage in place.
  navigator->setSelectedChild(make<Container>());
  EXPECT_EQ(navigator->sarvikStageContainer(), stage);
  const auto other = make<SarvikStageContainer>();
  navigator->add(other);
  EXPECT_EQ(navigator->selectedChild(), other);
  EXPECT_FALSE(navigator->exists(other));
  navigator->removeChild(other);
  // Removing a stage also clears it, once, and hides it.
  EXPECT_EQ(other->clearings, 1);
  EXPECT_FALSE(other->visible());
}

// Notes what the panels are asked to select.
class Panels : public Object, public ISarvikDataTrees, public ISarvikNodeDocumentsList {
 public:
  void searchNode(const QString& ord) override { notes += "node " + ord; }
  bool enableAutoSynchonize() const override { return follows; }
  QString getDocumentOrd(const QString& label) const override { return label; }
  void setSearchViewName(const QString& name) override { notes += "view " + name; }
  void clearDashboardName() override { notes += "no view"; }
  void refresh() override {}

  bool follows = false;
  // One object plays both panels, so the list shows the order of calls across the two.
  QStringList notes;
};

TEST_F(EnvironmentTest, PanelsFollowTheShownDashboardWhenTheUserWantsIt) {
  SynchManager& synch = SynchManager::instance();
  const auto panels = make<Panels>();
  stage->setOrd("station:|slot:/A|kvml:Main");
  // No panel is known yet, so the search is not remembered as a target either.
  synch.searchNode("slot:/B");
  EXPECT_FALSE(synch.checkTargetNodeOrd("slot:/B")) << "nobody searched";
  synch.setDatatrees(panels);
  synch.setDocumenetlist(panels);
  synch.synchronizeCurrentStageView();
  EXPECT_EQ(panels->notes, QStringList());
  // Until now the panels have declined to follow, and the same call left no note.
  panels->follows = true;
  synch.synchronizeCurrentStageView();
  synch.searchView("");
  // The stage's address is split: "slot:/A" goes to the tree and "Main" to the list of documents.
  // The empty name passed to searchView clears the list's name instead of searching for it.
  EXPECT_EQ(panels->notes, QStringList({"node slot:/A", "view Main", "no view"}));
  EXPECT_TRUE(synch.checkTargetNodeOrd("slot:/A"));
}

}  // namespace
}  // namespace sarvik
