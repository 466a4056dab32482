/*
 * Speaks to a station in two ways. Questions and changes become method markup with an id of their
 * own, are handed to calls_, and go out through pack() as one compressed post to /sarvik; the
 * answers come back as XML and are turned into nodes, users, records or text. File contents and
 * file operations bypass that and use plain requests to /pfs or /ord, with the ord in the address.
 * Questions pass through ask(), while changes pass through change(), which also tells people about
 * a refusal.
 */
#include "connectors/station/razorud_api.h"

#include "connectors/notices.h"
#include "connectors/session_signs.h"
#include "connectors/station/authentication.h"
#include "connectors/station/kv_api.h"
#include "connectors/station/station_answers.h"
#include "connectors/station/station_sessions.h"
#include "live/contracts/base_address.h"
#include "live/definitions/element_texts.h"
#include "live/definitions/tag.h"
#include "live/nodes/document_tree_node.h"
#include "live/nodes/user.h"
#include "live/ords/ord.h"
#include "platform/addresses.h"
#include "platform/compression.h"
#include "platform/page_bridge.h"
#include "runtime/dates/date_converter.h"
#include "runtime/texts/string_util.h"

// The ways to a station, its files, users and tree.
namespace sarvik {

namespace {

// Cuts the mark only at the very end: "file:^a.zip|zip:" becomes "file:^a.zip", while an ord that
// goes on inside the archive stays as it is.
QString withoutZip(const QString& ord) {
  static const QString zip = QStringLiteral("|zip:");
  return ord.endsWith(zip) ? ord.chopped(zip.size()) : ord;
}

struct View {
  QString node;
  QString name;
};

// "slot:/Plant|kvml:Overview"; no name when the ord is none of a view.
View viewOf(const QString& ord) {
  // The mark must have something before it and occur once. "slot:/A|kvml:B|kvml:C" splits into
  // three parts and so gives an empty View, without a try at "|view:". Callers test the name for
  // null to learn that the ord is none of a view.
  for (const char* mark : {"|kvml:", "|view:"})
    if (ord.indexOf(QLatin1String(mark)) > 0) {
      const QStringList parts = ord.split(QLatin1String(mark));
      return parts.size() == 2 ? View{parts[0], parts[1]} : View();
    }
  return {};
}

// Accepts a tree node or a plain text as the parent. Anything else gives a null string, which
// setNodeDocument() takes as a reason to stop.
QString nodeOrdOf(const Value& parent) {
  const auto* node = parent.as<SarvikTreeNode>();
  if (node) return node->navOrd();
  return parent.isText() ? parent.toText() : QString();
}

// Of the first element below.
QString markupIn(const Xml* parent) {
  const Xml* first = parent ? parent->first() : nullptr;
  return first ? first->toMarkup() : QString();
}

// Some dashboards are wrapped in a `document` of their own.
QString dashboardIn(const Ref<Xml>& content) {
  const Xml* first = content ? content->first() : nullptr;
  // With a `document` wrapper the markup is taken one level deeper, from the first element inside
  // the wrapper; without one it is the first element of the content itself.
  return markupIn(first && first->name() == QLatin1String("document") ? first : content.get());
}

Value labelled(const QString& label, Name name, const QString& value) {
  return Record::of({{"label"_n, label}, {name, value}});
}

}  // namespace

RazorudSarvikAPI::RazorudSarvikAPI(const QString& host)
    : WebConnector(host),
      destination_(host),
      calls_(*this, [this](const QByteArray& methods) { return pack(methods); }) {
  // A new connector starts as the asynchronous one. synchronous() is derived from this flag, which
  // therefore also decides the async attribute and the time limit of each request.
  calls_.answersLater = true;
  calls_.renewSession = [this](Renewed then) { renewSession(std::move(then)); };
  calls_.isOverdue = [this] { return connection().isLost(); };
  calls_.onOutcome = [this](bool isAnswered) { noteOutcome(isAnswered); };
}

// Defined here, where KvApi is a complete type: the header only declares it, yet olderChannel_ is
// released together with this object.
RazorudSarvikAPI::~RazorudSarvikAPI() = default;

// --- connection ---

QString RazorudSarvikAPI::hostUrl() const {
  // Stays empty without a destination, so the addresses built on it begin with their path, as in
  // "/sarvik".
  if (destination_.isEmpty()) return "";
  return hostBaseAddress(https_ ? QStringLiteral("https://") + destination_ : destination_);
}

ISarvikAPI* RazorudSarvikAPI::secondaryApi() {
  if (!secondaryApi_) return this;
  // The setting is passed on each time the second connector is handed out, because setHttps()
  // changes this one alone. Code that keeps the pointer does not see a later change until it asks
  // again.
  if (auto* securable = dynamic_cast<ISecurableConnector*>(secondaryApi_.get())) securable->setHttps(https_);
  return secondaryApi_;
}

// Wraps the markup of any number of methods into one request. The whole envelope is compressed,
// not just the methods, and the time attribute is left out when there are no methods to send.
HttpRequest RazorudSarvikAPI::pack(const QByteArray& methods) const {
  QByteArray head = "<SarvikRequest version=\"1\" compress=\"true\" async=";
  head += synchronous() ? "\"false\"" : "\"true\"";
  if (!methods.isEmpty())
    head += " time=\"" + SarvikDateConverter::toRazorudTime({wallTime()}, u'+').toLatin1() + '"';
  return {.address = hostUrl() + QStringLiteral("/sarvik"),
          .method = HttpRequest::Method::Post,
          .body = compress(head + '>' + methods + "</SarvikRequest>"),
          .contentType = QStringLiteral("application/octet-stream"),
          .useCache = false,
          .timeLimit = timeLimit()};
}

void RazorudSarvikAPI::ask(const DataMethod& method, Answer reply) {
  // The same id goes into the markup and to calls_, which ties the answer to its reply. A method
  // that says it is alone takes addAlone() instead of joining the others.
  const QString uid = uniqueId();
  const QByteArray markup = method.markup(uid.toLatin1());
  if (method.isAlone()) return calls_.addAlone(uid, markup, std::move(reply));
  calls_.add(uid, markup, std::move(reply));
}

void RazorudSarvikAPI::change(const DataMethod& method, const QString& description, Answer reply) {
  const QString uid = uniqueId();
  // Turns a refusal into an empty answer, so the replies below need only one test for success. The
  // notice comes first and names the description; an answer without an `error` child is passed on
  // as it came.
  auto take = [reply = std::move(reply), description](const XmlView& answer) {
    const bool isRefused = bool(answer.child("error"));
    if (isRefused) noticeLost(description);
    reply(isRefused ? XmlView() : answer);
  };
  // Only a null subject falls back to the description; an empty one is kept.
  const QString subject = method.subject().isNull() ? description : method.subject();
  calls_.add(uid, method.markup(uid.toLatin1()), std::move(take), description, subject);
}

void RazorudSarvikAPI::renewSession(Renewed then) {
  // The renewal may outlast this connector, and whileAlive then drops the callback instead of
  // letting it run on a destroyed object.
  StationSessions::renew(hostUrl(), whileAlive(this, std::move(then)));
}

void RazorudSarvikAPI::logout(const QString&, Record*) {
  connection().reset();
  // The login is forgotten before the page is left, so that a later login is not taken for one
  // that is already accepted.
  Authentication::forget(hostUrl());
  PageBridge::instance().leaveTo(hostUrl() + QStringLiteral("/logout"));
}

// --- users ---

void RazorudSarvikAPI::listUsers(ListReply reply, const QString& group, SarvikUser* currentUser) {
  // Takes two steps: the station first lists the login names, then fetchUsers() gets the users
  // behind them. The current user is held by a Ref because it has to last through both. A failed
  // first step answers with no list at all, which differs from an empty list.
  ask(StationMethod("listUsers").add("group", group),
      [this, reply = std::move(reply), current = Ref(currentUser)](const XmlView& answer) {
        if (!answer) return respond(reply, nullptr);
        QStringList logins;
        for (const Ref<Xml>& user : partsOf(answer)) logins += textOf(*user);
        fetchUsers(reply, logins, current);
      });
}

void RazorudSarvikAPI::getUser(UserReply reply, const QString& login) {
  static const QStringList administrators = {"sarvikAdmin", "kvAdmin"};
  auto take = [this, reply = std::move(reply), login](const XmlView& answer) {
    if (!answer) return respond(reply, nullptr);
    auto user = make<SarvikUser>();
    user->setHost(destination_);
    if (const Ref<Xml> record = answer.child("user").toXml()) user->fromXML(*record);
    // The login is read back from the filled record, not from the argument, which may be empty.
    // For these two names the flag is set whatever the record says.
    if (administrators.contains(user->login())) user->setSuperUser(true);
    // Profiles are taken over only for a request without a login; for a named user they are
    // ignored even if the station sends them.
    if (const XmlView profiles = answer.child("webProfiles"); profiles && login.isEmpty()) {
      auto list = make<ObservableList>();
      for (const XmlView& profile : profiles.children())
        list->addItem(labelled(profile.attribute("display"), "data"_n, profile.text()));
      user->setWebProfileList(list);
    }
    respond(reply, user);
  };
  ask(StationMethod("getUser").add("user", login), std::move(take));
}

void RazorudSarvikAPI::putUser(SarvikUser& user) {
  // The Ref keeps the user alive until the answer is there. userSaved is dispatched only for an
  // accepted change, since change() empties the answer of a refused one.
  change(StationMethod("putUser").addMarkup(user.toXML()), user.login(),
         [user = Ref(&user)](const XmlView& answer) {
           if (answer) user->dispatch("userSaved"_n);
         });
}

void RazorudSarvikAPI::removeUser(SarvikUser& user) {
  // Nothing is left to do on success, and change() already reports a refusal.
  change(StationMethod("removeUser").add("user", user.login()), user.login(), [](const XmlView&) {});
}

void RazorudSarvikAPI::getUserRoot(NodeReply reply) {
  ask(StationMethod("getUserRoot"), [this, reply = std::move(reply)](const XmlView& answer) {
    respond(reply, makeNode(firstPartOf(answer).get()));
  });
}

QString RazorudSarvikAPI::getUserDir(const QString& login) const {
  return QStringLiteral("file:^sarvik/users/%1/").arg(login);
}

QString RazorudSarvikAPI::getKvmlDir(const QString&) const {
  return QStringLiteral("file:^sarvik/nodeData/");
}

// --- navigation tree ---

Ref<SarvikTreeNode> RazorudSarvikAPI::makeNode(const Xml* element, const QString& tags,
                                               SarvikTreeNode* parent) const {
  static const QStringList leaves = {"document", "view", "file"};
  // Lets callers pass the first part of a failed or empty answer straight in; they get no node
  // back.
  if (!element) return nullptr;
  const Ref<SarvikTreeNode> node = leaves.contains(element->name()) ? make<SarvikDocumentTreeNode>(*element)
                                                                    : make<SarvikTreeNode>(*element);
  node->setHost(destination_);
  node->setTags(tags);
  node->setParentNode(parent);
  return node;
}

void RazorudSarvikAPI::getNode(NodeReply reply, const QString& nodeOrd) {
  if (nodeOrd.isEmpty()) return;
  ask(StationMethod("getNode").add("nodeId", nodeOrd),
      [this, reply = std::move(reply)](const XmlView& answer) {
        respond(reply, makeNode(firstPartOf(answer).get()));
      });
}

void RazorudSarvikAPI::getChildNodes(ListReply reply, SarvikTreeNode& parent, const QString& tags) {
  // Gives no value for children other than `node` elements. The parent is held weakly, so it may
  // disappear before the answer arrives, and the children then get no parent.
  auto read = [this, parent = WeakRef(&parent), tags](const Xml& child) -> Value {
    if (child.name() != QLatin1String("node")) return {};
    return makeNode(&child, tags, parent);
  };
  auto take = [parent = WeakRef(&parent), tags,
               list = listOf(std::move(reply), std::move(read))](const XmlView& answer) {
    // Done before the list is passed on, so the reply already finds the new tags on the parent. A
    // failed request leaves the old ones in place.
    if (answer && parent) parent->setTags(tags);
    list(answer);
  };
  ask(StationMethod("getChildNodes").add("nodeId", parent.navOrd()).add("tags", tags), std::move(take));
}

void RazorudSarvikAPI::getTags(ListReply reply) {
  ask(StationMethod("getTags"),
      listOf(std::move(reply), [](const Xml& tag) -> Value { return make<SarvikTag>(tag); }));
}

void RazorudSarvikAPI::getDocumentTree(ListReply reply, const Value& parent, const QString& tags,
                                       const QString& documentFilter, const QString& viewFilter,
                                       const QString& fileFilter, bool showDocuments, bool recurse) {
  QString ord = nodeOrdOf(parent);
  // A folder may be given with its slash: "file:^sarvik/" is sent as "file:^sarvik". Only one
  // slash is removed.
  if (ord.endsWith(u'/')) ord.chop(1);
  const StationMethod method = StationMethod("getDocumentTree")
                                   .add("nodeId", ord)
                                   .add("tags", tags)
                                   .add("documentFilter", documentFilter)
                                   .add("viewFilter", viewFilter)
                                   .add("fileFilter", fileFilter)
                                   .add("recurse", recurse ? "true" : "false");
  auto read = [this, tags, showDocuments,
               parent = WeakRef(parent.as<SarvikTreeNode>())](const Xml& child) -> Value {
    const Ref<SarvikTreeNode> node = makeNode(&child, tags, parent);
    const bool isDocument = dynamic_cast<SarvikDocumentTreeNode*>(node.get());
    // The station is not told about showDocuments; leaves are dropped here instead. This covers
    // `view` and `file` elements too, as makeNode() builds the same type for all three.
    if (isDocument && !showDocuments) return {};
    if (!isDocument) node->setHasNavChildren(true);
    return node;
  };
  ask(method, listOf(std::move(reply), std::move(read)));
}

void RazorudSarvikAPI::listNodeDocuments(ListReply reply, SarvikTreeNode& node) {
  ask(StationMethod("listNodeDocuments").add("nodeId", node.navOrd()).add("documentFilter", "SarvikView"),
      listOf(std::move(reply), [](const Xml& document) {
        return labelled(textOf(document), "ord"_n, attributeText(document, "ord"));
      }));
}

void RazorudSarvikAPI::getSarvikViews(ListReply reply, const QString& fileOrd) {
  ask(StationMethod("getSarvikViews").add("ord", fileOrd),
      listOf(std::move(reply), [](const Xml& view) -> Value {
        const Xml* document = view.first("document");
        return Record::of({{"nodeId"_n, childText(view, "nodeId")},
                           {"file"_n, document ? attributeText(*document, "ord") : QString("")},
                           {"name"_n, childText(view, "document")}});
      }));
}

// --- documents ---

QString RazorudSarvikAPI::fileAddress(const QString& query, const QString& ord) const {
  // The query goes before the ord and must bring its own "&": "op=copy&" gives "/pfs?op=copy&ord="
  // and then the escaped ord. Callers append further parameters behind it.
  return hostUrl() + QStringLiteral("/pfs?") + query + QStringLiteral("ord=") + escapeLegacy(ord);
}

void RazorudSarvikAPI::getNavFile(TextReply reply, const QString& ord) {
  // Replacing this object ends the life that the previous callback was tied to, so an older answer
  // that comes late calls nobody.
  navFileRequest_ = make<Object>();
  send({.address = fileAddress("", ord) + QStringLiteral("&rand=") + randomFraction()},
       whileAlive(navFileRequest_.get(), [reply = std::move(reply)](const HttpResponse& response) {
         respond(reply, response.isSuccess() ? response.text() : QString());
       }));
}

void RazorudSarvikAPI::getNodeDocumentFromOrd(DocumentReply reply, const QString& ord, bool forceRefresh) {
  static const QString home = QStringLiteral("sarvikHome:");
  // Both spellings of the home folder become one: "file:!sarvik/a.kvml" turns into
  // "sarvikHome:a.kvml". The branches below and readFile() rely on the short form.
  const QString place = StringUtil::replaceFirst(ord, u"file:!sarvik/", home);
  const View view = viewOf(place);
  // A view has to be tested first, because the node in front of its mark may itself contain
  // "file:" and would then be read as a file.
  if (!view.name.isNull()) {
    auto take = [reply = std::move(reply)](const XmlView& answer) {
      const XmlView document = answer.child("document");
      respond(reply, FileContent{.text = dashboardIn(answer.child("fileContent").toXml())},
              document.attribute("ord"), document.text());
    };
    ask(StationMethod("getNodeDocument")
            .add("nodeId", view.node)
            .add("document", view.name)
            .add("includeFile", "true"),
        std::move(take));
  } else if (place.contains(home) || place.contains(QLatin1String("file:"))) {
    // Dashboards count as forced even when the caller did not ask for it. Other files are forced
    // only on request.
    readFile(std::move(reply), place, forceRefresh || place.indexOf(QLatin1String(".kvml")) > 0);
  } else {
    const FileContent none{.failure = QStringLiteral("It is neither a view nor a file."), .isFinal = true};
    respond(reply, none, QString(), QString());
  }
}

void RazorudSarvikAPI::readFile(DocumentReply reply, const QString& ord, bool isForced) {
  QString address = fileAddress("", ord);
  // The home folder is reached through /ord, all else through /pfs. Only the latter gets the
  // random parameter, which makes each address new to a cache.
  if (ord.contains(QLatin1String("sarvikHome:")))
    address = getResourceUrl(ord);
  else if (isForced)
    address += QStringLiteral("&rand=") + randomFraction();
  send({.address = address},
       [reply = std::move(reply), asBytes = isReadAsBytes(ord)](const HttpResponse& response) {
         FileContent content = outcomeOf(response);
         if (response.isSuccess() && asBytes) {
           content.bytes = response.body;
         } else if (response.isSuccess()) {
           const XmlView root = XmlView::parse(response.body);
           // A file whose root is `document` is reduced to the first element inside it; any other
           // text is handed over unchanged. The ord and name in the reply stay null here, unlike
           // for a view.
           content.text = root.name() == QLatin1String("document") ? markupIn(root.toXml()) : response.text();
         }
         respond(reply, content, QString(), QString());
       });
}

void RazorudSarvikAPI::getNodeDocument(TextReply reply, const Value& parent, const QString& documentName) {
  ask(StationMethod("getNodeDocument").add("nodeId", nodeOrdOf(parent)).add("name", documentName),
      [reply = std::move(reply)](const XmlView& answer) { respond(reply, markupIn(firstPartOf(answer))); });
}

void RazorudSarvikAPI::setNodeDocument(Done reply, const Value& parent, const QString& documentName,
                                       const QString& fileOrd, const QString& markup) {
  const QString nodeOrd = nodeOrdOf(parent);
  if (nodeOrd.isNull()) return;
  // Whatever is no markup would make the calls of everybody else unreadable too.
  const Ref<Xml> content = Xml::tryParse(markup);
  // Markup needs both a file to go into and a form that parses. Empty markup passes, as it stands
  // for a link without content or for a removal.
  if (!markup.isEmpty() && (fileOrd.isEmpty() || !content)) return noticeLost(documentName);

  auto document = make<Xml>("document");
  document->setText(documentName);
  if (!fileOrd.isEmpty())
    document->setAttribute("type", "wendaxsarvik:SarvikView").setAttribute("ord", fileOrd);
  StationMethod method("setNodeDocument");
  method.add("nodeId", nodeOrd).addMarkup(document->toMarkup());
  // Three cases are left. No file means the dashboard is taken from the node; a file with markup
  // sends link and content together; a file without markup sends the link alone. The content is
  // written from the parsed tree, not from the caller's text.
  if (fileOrd.isEmpty())
    method.add("delete", "");
  else if (content)
    method.addMarkup(QStringLiteral("<fileContent>%1</fileContent>").arg(content->toMarkup()));
  change(method, documentName, [reply = std::move(reply)](const XmlView& answer) {
    // The reply means success and nothing else; after a refusal it is not called, and the notice
    // from change() is the only sign.
    if (answer) respond(reply);
  });
}

// --- files ---

void RazorudSarvikAPI::uploadFile(TextReply reply, const QString& ord, const QByteArray& data, Done failed,
                                  bool overwrite, bool unzip) {
  // The data belongs to the archive itself, so the mark for its inside is removed from the
  // address. Notices below still show the ord as it was given.
  QString address = fileAddress("", withoutZip(ord));
  if (!overwrite) address += QStringLiteral("&exists=makeUnique");
  if (unzip) address += QStringLiteral("&unzip=true");
  const HttpRequest request{.address = address,
                            .method = HttpRequest::Method::Post,
                            .body = data,
                            .contentType = QStringLiteral("application/octet-stream"),
                            .timeLimit = timeLimit(),
                            .purpose = HttpRequest::Purpose::Command};
  send(request, [reply = std::move(reply), failed = std::move(failed), ord](const HttpResponse& response) {
    // A page comes from something in front of the station, such as a proxy that says it is away.
    if (response.isSuccess() && !isPageForPeople(response)) return respond(reply, response.text());
    // A notice is given only when the caller passed neither callback. Otherwise `failed` has
    // precedence, and without it the reply receives a null text.
    if (!reply && !failed) noticeLost(ord);
    if (failed)
      failed();
    else
      respond(reply, QString());
  });
}

void RazorudSarvikAPI::copyFile(Success reply, const QString& ord, const QString& target) {
  operate(std::move(reply),
          fileAddress("op=copy&", withoutZip(ord)) + QStringLiteral("&dest=") + escapeLegacy(target));
}

void RazorudSarvikAPI::moveFile(Success reply, const QString& ord, const QString& target) {
  operate(std::move(reply),
          fileAddress("op=move&", withoutZip(ord)) + QStringLiteral("&dest=") + escapeLegacy(target));
}

void RazorudSarvikAPI::renameFile(Success reply, const QString& ord, const QString& name) {
  operate(std::move(reply),
          fileAddress("op=rename&", withoutZip(ord)) + QStringLiteral("&name=") + escapeLegacy(name));
}

void RazorudSarvikAPI::deleteFile(Success reply, const QString& ord) {
  // There is nothing to delete, so this counts as success and no request is sent.
  if (ord.isEmpty()) return respond(reply, true);
  operate(std::move(reply), fileAddress("op=delete&", withoutZip(ord)));
}

void RazorudSarvikAPI::makeDir(Success reply, const QString& ord) {
  operate(std::move(reply), fileAddress("op=mkdir&", ord));
}

// --- addresses ---

QString RazorudSarvikAPI::getResourceUrl(const QString& ord, Record*) const {
  static const QString folder = QStringLiteral("file:!sarvik/");
  if (ord.isEmpty()) return "";
  const QString place = withoutStation(ord);
  // For example, "file:!sarvik/img/a.png" becomes "/ord?sarvikHome:img/a.png" behind the host. The
  // ord without its station part serves only for this test and rewrite; any other ord goes in just
  // as it was given.
  return hostUrl() + QStringLiteral("/ord?") +
         (place.startsWith(folder) ? QStringLiteral("sarvikHome:") + place.mid(folder.size()) : ord);
}

QString RazorudSarvikAPI::getResourceOrd(const QString& url, const QString& baseOrd) const {
  if (url.isEmpty()) return {};
  const QString root = hostUrl() + u'/', resources = root + QStringLiteral("ord?");
  // An address on this host that does not go through "/ord?" has no ord to extract and is returned
  // whole. Text that is not below the host at all is treated as an ord already.
  if (url.startsWith(root) && !url.startsWith(resources)) return url;
  const QString ord = withoutStation(url.startsWith(resources) ? url.mid(resources.size()) : url);
  const QString base = withoutStation(baseOrd);
  // The added slash keeps "slot:/A/BC" from counting as below "slot:/A/B". With that base,
  // "slot:/A/B/x" is shortened to "slot:/x". The two forms of the root are left out, as there is
  // nothing to cut off.
  const bool isBelow = !base.isEmpty() && base != QLatin1String("slot:") && base != QLatin1String("slot:/") &&
                       ord.startsWith(base + u'/');
  return isBelow ? QStringLiteral("slot:") + ord.mid(base.size()) : ord;
}

QString RazorudSarvikAPI::getViewerUrl(const QString&, const QString& navOrd) const {
  // This is a sentence for people in place of an address, so the result must not be opened
  // unchecked. An ord that is none of a view gives an empty text instead.
  if (navOrd.isEmpty()) return QStringLiteral("Please save dashboard first...");
  const View view = viewOf(navOrd);
  if (view.name.isNull()) return "";
  // "slot:/Plant|kvml:Overview" ends up as "/ord?station:|slot:/Plant|sarvikView:Overview" behind
  // the host.
  return hostUrl() + QStringLiteral("/ord?station:|") + withoutStation(view.node) +
         QStringLiteral("|sarvikView:") + view.name;
}

// --- menus ---

Ref<Xml> RazorudSarvikAPI::getQueryTypes() const {
  const Ref<Xml> menu = queryMenu(
      {{"File Query", "file"}, {"Niagara Query", "razorud"}, {"Haystack Query", "razorudHaystack"}});
  // Set on the first element below the menu's root only; the others stay as queryMenu() made them.
  menu->first()->setAttribute("allVersion", "true");
  return menu;
}

}  // namespace sarvik
