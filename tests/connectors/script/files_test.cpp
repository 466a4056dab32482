/*
 * Checks the file side of the script connectors: turning ords into addresses and back, the
 * operations on files, the reading of folder listings and the user records. Tests of what is
 * stored run against a test host and wait for its answers, while tests of exact requests or
 * replies use faked HTTP. PHP and JSP variants are called through the same file interface, so a
 * difference between them shows up as a differing address or record.
 */
#include <gtest/gtest.h>

#include "connectors/script/fixture.h"
#include "connectors/script/jsp_api.h"
#include "connectors/script/template_user.h"
#include "live/nodes/tree_node.h"
#include "live/nodes/user.h"
#include "platform/fake_http.h"

namespace sarvik {
namespace {

TEST(ScriptFiles, OrdsBecomeAddressesAndBack) {
  const auto api = make<PhpSarvikApi>("h:81", true);
  const std::pair<const char*, const char*> cases[] = {
      {"file:!a/b c.png", "https://h:81/a/b c.png"},
      {"station:|file:!kvml/a.kvml", "https://h:81/kvml/a.kvml"},
      {"module://x/y.wmod", "https://h:81/modules/x/y.wmod"},
      {"file:!sarvik/Packs/p.zip", "https://h:81/packs/p.zip"},
      {"sarvikHome:icons/f/a.png", "https://h:81/packs/f/a.png"},
      {"sarvikHome:other/a.png", "https://h:81/ext/orvalt/null"},
      {"slot:/a", "https://h:81/ext/orvalt/null"},
      {"http://elsewhere/a.png", "http://elsewhere/a.png"},
      {"", ""},
  };
  for (const auto& [ord, address] : cases) EXPECT_EQ(api->getResourceUrl(ord), address) << ord;
  const Ref<Record> size = Record::of({{"w"_n, "1 2"}, {"h"_n, 3}});
  EXPECT_EQ(api->getResourceUrl("file:!a.png", size), "https://h:81/a.png?w=1%202&h=3");
  EXPECT_EQ(api->getResourceOrd("https://h:81/a/b.png", ""), "file:!a/b.png");
  // The PHP viewer gets its slashes encoded as %2F, the JSP viewer gets them as they are; both
  // encode what would break the query.
  EXPECT_EQ(api->getViewerUrl("file:!kvml/a b.kvml", ""), "https://h:81/view.php?kvml=kvml%2Fa%20b.kvml");
  EXPECT_EQ(make<JspSarvikApi>("h")->getViewerUrl("file:!kvml/a&b.kvml", ""),
            "http://h/view.jsp?kvml=kvml/a%26b.kvml");
}

QStringList ordsOf(const Ref<ObservableList>& nodes) {
  QStringList ords;
  for (const Value& node : nodes->toArray()) ords += node.as<SarvikTreeNode>()->navOrd();
  return ords;
}

// The name holds characters that mean something in a query, and a literal %25 that must not be
// decoded to a percent sign. The file is uploaded to x/, copied to x/copy/, moved back as 1 plus
// the name and renamed to 2 plus the name. Deleting the original must leave that last one, so the
// second API renames onto a name already in use.
TEST(ScriptFiles, AnyNameSurvivesEveryOperation) {
  host::TestHost host;
  const auto login = make<PhpSarvikApi>(host.address());
  ASSERT_TRUE(logIn(*login));
  const Ref<FileServiceApi> apis[] = {login, make<JspSarvikApi>(host.address())};
  for (const Ref<FileServiceApi>& api : apis) {
    const QString name = "a&b=1 #2 + 50%25 gr\u00fc\u00df.txt";
    const QString folder = "file:!kvml/x/";
    const QString ord = folder + name;
    auto upload = [&](auto reply) { api->uploadFile(reply, ord, "hello"); };
    auto read = [&](auto reply) { api->getNavFile(reply, ord); };
    auto list = [&](auto reply) { api->getDocumentTree(reply, "file:!kvml/x", ""); };
    auto copy = [&](auto reply) { api->copyFile(reply, ord, folder + "copy/" + name); };
    auto move = [&](auto reply) { api->moveFile(reply, folder + "copy/" + name, folder + "1" + name); };
    auto rename = [&](auto reply) { api->renameFile(reply, folder + "1" + name, "2" + name); };
    auto remove = [&](auto reply) { api->deleteFile(reply, ord); };
    // The script replies with the number of bytes it stored, 5 for hello.
    EXPECT_EQ(answerOf<QString>(upload), "5");
    EXPECT_EQ(answerOf<QString>(read), "hello");
    EXPECT_TRUE(ordsOf(answerOf<Ref<ObservableList>>(list)).contains(ord));
    EXPECT_TRUE(answerOf<bool>(copy));
    EXPECT_TRUE(answerOf<bool>(move));
    EXPECT_TRUE(answerOf<bool>(rename));
    EXPECT_EQ(host.file("kvml/x/2" + name), "hello");
    EXPECT_TRUE(answerOf<bool>(remove));
    EXPECT_EQ(host.file("kvml/x/" + name), QByteArray());
    EXPECT_FALSE(answerOf<bool>(remove)) << "there is none any more";
  }
}

// Three bytes are sent. The reply 3 or an empty one counts as done, 2 is reported as too short,
// and other text is taken as the error message. A 500 raises no toast here, because a callback
// hears of it.
TEST(ScriptFiles, AnUploadSucceedsOnceEveryByteIsStored) {
  const struct {
    const char* reply;
    int status;
    bool isDone;
    const char* toast;
  } cases[] = {
      {"3", 200, true, nullptr},
      {"", 200, true, nullptr},
      {"2", 200, false,
       "Uploading Error: The size of the last uploading/saving opration is smaller than expected ( 2 / 3 "
       "bytes "
       ").\nfile:!modules/a.txt"},
      {"No space", 200, false,
       "Uploading Error: Failed to upload the file:file:!modules/a.txt\nError:No space"},
      {"", 500, false, nullptr},
  };
  ManualClock clock;
  FakeHttp http;
  const auto api = make<JspSarvikApi>("h");
  for (const auto& [reply, status, isDone, toast] : cases) {
    Messages messages;
    int done = 0;
    int failed = 0;
    // Without a failure callback, a failed upload reaches the reply callback as a null string; an
    // empty reply is not null and still counts as done.
    api->uploadFile([&](const QString& text) { ++(text.isNull() ? failed : done); }, "module://a.txt", "abc");
    http.last().answer(reply, status);
    // With a failure callback, that one alone is told. The reply callback counts without looking
    // at its text, so a call on failure would show in done.
    api->uploadFile([&](const QString&) { ++done; }, "module://a.txt", "abc", [&] { ++failed; });
    http.last().answer(reply, status);
    EXPECT_EQ(done, isDone ? 2 : 0) << reply;
    EXPECT_EQ(failed, isDone ? 0 : 2) << reply;
    EXPECT_EQ(messages.toasts, toast ? QStringList({toast, toast}) : QStringList());
  }
  Messages messages;
  api->uploadFile({}, "file:!a.txt", "abc");
  http.last().answer("", 500);
  EXPECT_EQ(messages.toasts.size(), 1) << "nobody else hears that it failed";
}

// The last argument forbids overwriting. With note.txt and note_1.txt taken, the number goes up to
// note_2.txt. It belongs before the extension, and the dot in the folder a.b must not be mistaken
// for that.
TEST(ScriptFiles, AnUploadThatMustNotOverwriteFindsANameOfItsOwn) {
  host::TestHost host;
  const auto api = make<PhpSarvikApi>(host.address());
  ASSERT_TRUE(logIn(*api));
  auto upload = [&](auto reply) { api->uploadFile(reply, "file:!usr/a.b/note.txt", "new", {}, false); };
  for (const char* name : {"usr/a.b/note.txt", "usr/a.b/note_1.txt"}) host.setFile(name, "old");
  EXPECT_EQ(answerOf<QString>(upload), "3");
  EXPECT_EQ(host.file("usr/a.b/note.txt"), "old");
  EXPECT_EQ(host.file("usr/a.b/note_2.txt"), "new");
  // Spoils just the next answer, the folder listing in which a free name is looked for.
  host.setTrouble({.kind = host::Trouble::Kind::Content, .times = 1});
  EXPECT_EQ(answerOf<QString>(upload), QString()) << "without a list there is no free name";
}

TEST(ScriptFiles, TreeNodesComeFromOrdsAndListings) {
  ManualClock clock;
  // Answers with both listing forms: file and folder elements that give the path from the root,
  // and list items whose links are relative to the folder asked for.
  FakeHttp http([](const HttpRequest&) {
    return FakeHttp::text(
        "<x><file icon='/i.png'>kvml/b.kvml</file><folder icon='f.png'>kvml/sub</folder>"
        "<ul><li><img src='l.png'/><a>c/</a></li></ul></x>");
  });
  const auto api = make<PhpSarvikApi>("h");
  Ref<ObservableList> nodes;
  api->getDocumentTree([&](const Ref<ObservableList>& found) { nodes = found; }, "file:!kvml", "", "", "",
                       "*.k&l");
  clock.advance(20);
  EXPECT_TRUE(
      http.last().request.address.startsWith("http://h/file.php?op=list&path=kvml/&filters=*.k%26l&rand=0."));
  ASSERT_TRUE(nodes);
  QStringList seen;
  for (const Value& item : nodes->toArray()) {
    auto* node = item.as<SarvikTreeNode>();
    seen += node->displayName() + ' ' + node->navOrd() + ' ' + node->nodeIcon() +
            (node->hasNavChildren() ? "+" : "");
  }
  // Folders come first, sorted by name, then files. The link c/ is a folder because of its slash,
  // which stays in the ord but not in the display name; a plus marks nodes that can have children.
  EXPECT_EQ(seen, QStringList({"c file:!kvml/c/ file:!l.png+", "sub file:!kvml/sub file:!f.png+",
                               "b.kvml file:!kvml/b.kvml file:!i.png"}));
  QString name;
  api->getNode([&](const Ref<SarvikTreeNode>& node) { name = node->displayName(); }, "file:!kvml/");
  // The name can be told from the ord, yet the callback must not run inside the call, only once
  // the clock has moved.
  EXPECT_TRUE(name.isNull());
  clock.advance(20);
  EXPECT_EQ(name, "kvml");
}

// The record is there as soon as getUser returns, with no wait. An empty login means whoever is
// logged in, or the super user on the JSP variant. Home folder and default nav file follow from
// the login, but demo has its nav file under kvml/.
TEST(ScriptFiles, EverybodyGetsARecord) {
  host::TestHost host;
  const auto api = make<PhpSarvikApi>(host.address());
  ASSERT_TRUE(logIn(*api));
  TemplateUserSettings::instance().publicFolderLogin = "guest";
  const struct {
    Ref<FileServiceApi> api;
    QString login;
    QString name;
    QString navFile;
    QString roots;
    bool isSuperUser;
  } cases[] = {
      {api, "", "operator", "file:!usr/operator/default.nav", "file:!usr/operator/", false},
      {api, "demo", "demo", "file:!kvml/demo.nav", "file:!usr/demo/", false},
      {api, "guest", "guest", "file:!usr/guest/default.nav", "file:!public/ file:!usr/guest/", false},
      {api, "kvAdmin", "kvAdmin", "file:!usr/kvAdmin/default.nav",
       "file:!public/ file:!kvml/ file:!usr/ file:!modules/ file:!packs/ file:!core/", true},
      {make<JspSarvikApi>("h"), "", "Super User", "file:!usr/su/default.nav",
       "file:!kvml/ file:!usr/ file:!modules/ file:!packs/ file:!core/", true},
  };
  for (const auto& one : cases) {
    Ref<SarvikUser> user;
    one.api->getUser([&](const Ref<SarvikUser>& found) { user = found; }, one.login);
    ASSERT_TRUE(user) << qPrintable(one.login);
    QStringList roots;
    for (const Value& root : user->userRoots()->toArray()) roots += root.object()->get("ord"_n).toText();
    EXPECT_EQ(user->fullName(), one.name);
    EXPECT_EQ(user->navFile(), one.navFile);
    EXPECT_EQ(roots.join(' '), one.roots);
    EXPECT_EQ(user->superUser(), one.isSuperUser);
    EXPECT_EQ(user->host(), one.api->destination());
    EXPECT_TRUE(user->saveDashboard() && user->eulaAccepted());
  }
}

}  // namespace
}  // namespace sarvik
