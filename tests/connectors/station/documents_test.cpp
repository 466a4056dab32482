#include "connectors/station/fixture.h"
#include "live/nodes/document_tree_node.h"
#include "live/nodes/user.h"

namespace sarvik {
namespace {

using StationDocuments = StationTest;

TEST_F(StationDocuments, EachOrdHasItsWay) {
  const QString view =
      "<Method name=\"getNodeDocument\"><nodeId>station:|slot:/Plant</nodeId><document>A &amp; B</document>"
      "<includeFile>true</includeFile></Method></SarvikRequest>";
  const struct {
    const char* ord;
    QString request;  // its address, or what it asks; empty: none
    const char* answer;
    QString text;
    QByteArray bytes;
    QString fileOrd;
    QString label;
  } cases[] = {
      {"station:|slot:/Plant|kvml:A & B",
       view,
       "<fileContent><document><x:a xmlns:x=\"u\"/></document></fileContent><document "
       "ord=\"file:!a.kvml\">A</document>",
       "<x:a xmlns:x=\"u\"/>",
       {},
       "file:!a.kvml",
       "A"},
      {"station:|slot:/Plant|view:A & B", view, "<fileContent><a/></fileContent>", "<a/>", {}, "", ""},
      {"station:|slot:/Plant|view:A & B", view, "", {}, {}, "", ""},
      {"file:!kvml/a b.kvml",
       "http://h:81/pfs?ord=file%3A%21kvml/a%20b.kvml&rand=0.",
       "<document xmlns:x=\"u\"><x:a/></document>",
       "<x:a xmlns:x=\"u\"/>",
       {},
       {},
       {}},
      {"file:!a.txt", "http://h:81/pfs?ord=file%3A%21a.txt", "1 < 2", "1 < 2", {}, {}, {}},
      {"file:!logo.png",
       "http://h:81/pfs?ord=file%3A%21logo.png",
       "<document><a/></document>",
       {},
       "<document><a/></document>",
       {},
       {}},
      {"file:!sarvik/x.kvml", "http://h:81/ord?sarvikHome:x.kvml", "<a/>", "<a/>", {}, {}, {}},
      {"slot:/Plant", {}, {}, {}, {}, {}, {}},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.ord);
    const size_t before = http.calls().size();
    int answers = 0;
    api->getNodeDocumentFromOrd(
        [&](const FileContent& content, const QString& fileOrd, const QString& label) {
          ++answers;
          EXPECT_EQ(content.text, one.text);
          EXPECT_EQ(content.bytes, one.bytes);
          EXPECT_EQ(fileOrd + '|' + label, one.fileOrd + '|' + one.label);
        },
        one.ord);
    if (one.request.startsWith("http")) {
      EXPECT_TRUE(http.last().request.address.startsWith(one.request))
          << qPrintable(http.last().request.address);
      http.last().answer(one.answer);
    } else if (!one.request.isEmpty()) {
      reply({one.answer});
      EXPECT_EQ(words(), one.request);
    }
    EXPECT_EQ(http.calls().size() - before, one.request.isEmpty() ? 0u : 1u);
    EXPECT_EQ(answers, 1);
  }
}

TEST_F(StationDocuments, OrdsBecomeAddressesAndBack) {
  const std::pair<const char*, const char*> addresses[] = {
      {"station:|file:!sarvik/icons/a.png", "http://h:81/ord?sarvikHome:icons/a.png"},
      {"station:|slot:/A", "http://h:81/ord?station:|slot:/A"},
      {"", ""}};
  for (const auto& [ord, address] : addresses) EXPECT_EQ(api->getResourceUrl(ord), address);

  const std::tuple<const char*, const char*, const char*> ords[] = {
      {"http://h:81/ord?station:|slot:/A/B/C", "station:|slot:/A", "slot:/B/C"},
      {"http://h:81/ord?station:|slot:/A/B/C", "slot:/", "slot:/A/B/C"},
      {"http://h:81/ord?station:|slot:/AB/C", "slot:/A", "slot:/AB/C"},
      {"http://h:81/other", "", "http://h:81/other"},
      {"http://other/ord?slot:/A", "", "http://other/ord?slot:/A"}};
  for (const auto& [address, base, ord] : ords) EXPECT_EQ(api->getResourceOrd(address, base), ord) << address;

  const std::pair<const char*, const char*> viewers[] = {
      {"station:|slot:/A|kvml:Main", "http://h:81/ord?station:|slot:/A|sarvikView:Main"},
      {"slot:/A|view:Main", "http://h:81/ord?station:|slot:/A|sarvikView:Main"},
      {"slot:/A", ""},
      {"", "Please save dashboard first..."}};
  for (const auto& [ord, address] : viewers) EXPECT_EQ(api->getViewerUrl("", ord), address) << ord;
}

TEST_F(StationDocuments, ANodeLosesItsDashboardOnlyOnDemand) {
  int done = 0;
  auto store = [&](const QString& file, const QString& markup) {
    api->setNodeDocument([&] { ++done; }, "slot:/A", "M<1>", file, markup);
  };
  store("", "<a/>");
  store("file:!a.kvml", "<a>");
  EXPECT_EQ(messages.toasts.size(), 2);
  store("file:!a.kvml", "<?xml version=\"1.0\"?><a/>");
  store("file:!a.kvml", "");
  store("", "");
  reply({"", "", "<error>No right</error>"});
  EXPECT_EQ(
      words(),
      "<Method name=\"setNodeDocument\"><nodeId>slot:/A</nodeId><document type=\"wendaxsarvik:SarvikView\" "
      "ord=\"file:!a.kvml\">M&lt;1&gt;</document><fileContent><a/></fileContent></Method>"
      "<Method name=\"setNodeDocument\"><nodeId>slot:/A</nodeId><document type=\"wendaxsarvik:SarvikView\" "
      "ord=\"file:!a.kvml\">M&lt;1&gt;</document></Method>"
      "<Method "
      "name=\"setNodeDocument\"><nodeId>slot:/A</nodeId><document>M&lt;1&gt;</document><delete></delete>"
      "</Method></SarvikRequest>");
  EXPECT_EQ(done, 2);
  EXPECT_EQ(messages.toasts.size(), 3);
}

TEST_F(StationDocuments, FileOperationsNameTheirFilesWhole) {
  QStringList results;
  auto hear = [&](bool isDone) { results += isDone ? "done" : "failed"; };
  const QString root = "http://h:81/pfs?";
  api->copyFile(hear, "file:!a&b.zip|zip:", "file:!c+d");
  EXPECT_EQ(http.last().request.address, root + "op=copy&ord=file%3A%21a%26b.zip&dest=file%3A%21c+d");
  http.last().answer("whatever it says");
  api->renameFile(hear, "file:!a", "\u00e9\u20ac#");
  EXPECT_EQ(http.last().request.address, root + "op=rename&ord=file%3A%21a&name=%E9%u20AC%23");
  http.last().answer("", 500);
  api->deleteFile(hear, "");
  EXPECT_EQ(results, QStringList({"done", "failed", "done"}));
  EXPECT_EQ(http.calls().size(), 2u);

  api->uploadFile([&](const QString& text) { results += text.isNull() ? "null" : text; },
                  "file:!a.zip|zip:", "data", {}, false, true);
  EXPECT_EQ(http.last().request.address, root + "ord=file%3A%21a.zip&exists=makeUnique&unzip=true");
  http.last().answer("", 403);
  EXPECT_EQ(results.last(), "null");

  for (const char* name : {"old", "new"})
    api->getNavFile([&, name](const QString& text) { results += name + text; }, "file:!nav");
  for (const auto& call : {http.calls()[3], http.calls()[4]}) call->answer("<nav/>");
  EXPECT_EQ(results.mid(4), QStringList("new<nav/>"));
}

TEST_F(StationDocuments, UsersAreFetchedOneByOneButForTheCurrentOne) {
  auto me = make<SarvikUser>();
  me->setLogin("jo");
  Ref<ObservableList> users;
  auto list = [&] { api->listUsers([&](const Ref<ObservableList>& found) { users = found; }, "", me); };
  list();
  reply({"<u>jo</u>"});
  ASSERT_TRUE(users);
  EXPECT_EQ(users->getItemAt(0).object(), me.get());
  list();
  reply({"<u>kvAdmin</u><u>jo</u><u>gone</u>"});
  reply({"<user><login>kvAdmin</login></user><webProfiles><p display=\"X\">x</p></webProfiles>", "<error/>"});
  ASSERT_EQ(users->length(), 3);
  const auto* administrator = users->getItemAt(1).as<SarvikUser>();
  EXPECT_TRUE(administrator->superUser());
  EXPECT_EQ(administrator->host(), "h:81");
  EXPECT_FALSE(administrator->webProfileList());

  Ref<SarvikUser> self = me;
  api->getUser([&](const Ref<SarvikUser>& user) { self = user; });
  reply({"<webProfiles><p display=\"X\">x</p></webProfiles>"});
  EXPECT_EQ(self->webProfileList()->getItemAt(0).object()->get("label"_n).toText(), "X");
  api->getUser([&](const Ref<SarvikUser>& user) { self = user; });
  clock.advance(100);
  http.last().answer("", 500);
  EXPECT_FALSE(self) << "a login must not wait for ever";

  int saved = 0;
  me->addEventListener("userSaved"_n, Listener(nullptr, [&](Event&) { ++saved; }));
  api->putUser(*me);
  api->putUser(*me);
  reply({"", "<error>No right</error>"});
  EXPECT_EQ(saved, 1);
  EXPECT_EQ(messages.toasts.size(), 1);
}

TEST_F(StationDocuments, TreesShowFoldersAndLeaves) {
  const auto parent = make<SarvikTreeNode>();
  parent->setNavOrd("slot:/A/");
  for (const bool showDocuments : {true, false}) {
    QStringList nodes;
    api->getDocumentTree(
        [&](const Ref<ObservableList>& found) {
          for (const Value& item : found->toArray()) {
            auto* node = item.as<SarvikTreeNode>();
            EXPECT_EQ(node->host() + node->tags(), "h:81hvac");
            EXPECT_EQ(node->parentNode(), parent.get());
            nodes += node->type() + (node->hasNavChildren() ? "+" : "");
          }
        },
        parent, "hvac", "kvml", "", "", showDocuments, false);
    reply(
        {"<error>x</error><node><nodeId>slot:/A/B</nodeId></node><document>D</document><file "
         "name=\"f\">file:!f</file>"});
    EXPECT_EQ(nodes, showDocuments ? QStringList({"node+", "document", "file"}) : QStringList("node+"));
  }
  EXPECT_EQ(
      words(),
      "<Method "
      "name=\"getDocumentTree\"><nodeId>slot:/A</nodeId><tags>hvac</tags><documentFilter>kvml</"
      "documentFilter>"
      "<viewFilter></viewFilter><fileFilter></fileFilter><recurse>false</recurse></Method></SarvikRequest>");
}

}  // namespace
}  // namespace sarvik
