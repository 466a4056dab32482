#include "connectors/script/php_data_api.h"

#include "connectors/notices.h"
#include "connectors/respond.h"
#include "connectors/script/data_nodes.h"
#include "connectors/session_signs.h"
#include "connectors/skyspark/zinc_times.h"
#include "core/class_info.h"
#include "core/error.h"
#include "core/list.h"
#include "live/definitions/element_texts.h"
#include "platform/addresses.h"
#include "platform/page_bridge.h"
#include "runtime/application_mode.h"
#include "runtime/settings/settings.h"

namespace sarvik {

KV_REGISTER(PhpDataApi, ISarvikAPI, "").property("dbs", [](const PhpDataApi& api) {
  auto names = make<List>();
  for (const QString& name : api.dbs()) names->add(name);
  return names;
});

namespace {

constexpr int mostRedirects = 5;

// Texts of all elements of a name.
QStringList textsOf(const XmlView& root, const char* name) {
  QStringList texts;
  for (const XmlView& element : root.findAll(name)) texts += element.text();
  return texts;
}

// What is wrong with markup that can't be read.
QString faultOf(const QByteArray& markup) {
  try {
    Xml::parse(markup);
  } catch (const Error& error) {
    return error.text();
  }
  return {};
}

// An alert whose end leads a web page back to the host's start page. A program of its own stays.
void alertAndLeave(const QString& text, const QString& address) {
  Notices::instance().alert(text, QStringLiteral("Error"), [address] {
    if (PageBridge::instance().available()) PageBridge::instance().leaveTo(address);
  });
}

}  // namespace

PhpDataApi::PhpDataApi(const QString& host, bool secure) : PhpSarvikApi(host, secure) {
  data_.address = dataUrl_;
  users_.address = userUrl_;
  users_.together = false;
  data_.renewSession = users_.renewSession = [this](Renewed then) { renewSession(std::move(then)); };
  data_.onOutcome = [this](bool isAnswered) { noteOutcome(isAnswered); };
}

// --- questions ---

void PhpDataApi::dataRequest(DataReply reply, const DataMethod& method) {
  data_.ask(method, std::move(reply));
}

void PhpDataApi::userRequest(DataReply reply, const DataMethod& method) {
  if (!defaultUser_) userRequests().ask(method, std::move(reply));
}

QString PhpDataApi::formatDate(Date date) {
  return SDateTime::encodeDateWithTimeZone(date);
}

// --- login ---

void PhpDataApi::openSession() {
  beginLogin();
  useSession({});
  readConfig(QStringLiteral("file:!core/kvconfig.xml"), 0);
}

void PhpDataApi::readConfig(const QString& ord, int redirects) {
  auto take = [this, redirects](const FileContent& content, const QString&, const QString&) {
    const Ref<Xml> config = Xml::tryParse(content.text);
    if (config) {
      prepareConfig(*config);
      const QString next = childText(*config, "redirect");
      if (!next.isEmpty() && redirects < mostRedirects)
        return readConfig(QStringLiteral("file:!") + next, redirects + 1);
      applyConfig(*config);
    }
    const bool isInvalid = !config && !content.text.isEmpty();
    const QString complaint = QStringLiteral("Invalid config in kvconfig.xml");
    if (isInvalid && !viewerMode_) alertAndLeave(complaint, indexUrl_);
    signIn([=, this](SignIn reply) {
      // The viewer words a failed login itself, in one message.
      if (isInvalid && viewerMode_ && reply.isGranted) alertAndLeave(complaint, indexUrl_);
      if (isInvalid && reply.reason.isEmpty())
        reply.reason = "The server refused the login, and its answers cannot be read.\n" + complaint;
      finishLogin(reply);
    });
  };
  getNodeDocumentFromOrd(whileAlive(currentLogin(), std::move(take)), ord);
}

void PhpDataApi::applyConfig(const Xml& config) {
  auto address = [&](const char* name, const char* usual) {
    const QString named = childText(config, name);
    return scriptAddress(named.isEmpty() ? QString(usual) : named);
  };
  auto optionalAddress = [&](const char* name) {
    const QString named = childText(config, name);
    return named.isEmpty() ? QString() : scriptAddress(named);
  };
  const QString mode = childText(config, "methodMode");
  data_.together = mode.isEmpty() || mode == QLatin1String("multiple");
  dynamicFile_ = childText(config, "dynamicFile") == QLatin1String("true");
  const Xml* user = config.first("user");
  defaultUser_ = user ? user->copy() : nullptr;
  if (user) SarvikSettings::showUserManager = false;
  data_.address = dataUrl_ = address("dataUrl", "data.php");
  users_.address = userUrl_ = address("userUrl", "data.php");
  sessionUrl_ = address("sessionUrl", "session.php");
  dbUrl_ = optionalAddress("dbUrl");
  logoutUrl_ = address("logoutUrl", "logout.php");
  assetUrl_ = address("assetUrl", "file.php");
  indexUrl_ = address("indexUrl", "index.php");
  viewerUrl_ = address("viewerUrl", "view.php");
  scheduleUrl_ = optionalAddress("scheduleUrl");
}

void PhpDataApi::signIn(SignInReply reply) {
  HttpRequest request{.address = sessionUrl_, .form = credentials()};
  if (!request.form.empty()) request.method = HttpRequest::Method::Post;
  sendForLogin(request, [this, reply](const HttpResponse& response) { reply(readSignIn(response)); });
}

PhpDataApi::SignIn PhpDataApi::readSignIn(const HttpResponse& response) const {
  const bool isReadable = response.isSuccess() && !isPageForPeople(response);
  const XmlView root = isReadable ? XmlView::parse(response.body) : XmlView();
  SignIn reply{.user = root.child("user").child("login").text(), .session = root.child("session").text()};
  // A guest may see the dashboard that the program was started with. Whoever gave a name is no guest.
  reply.isGranted = root && (!reply.user.isEmpty() || (isViewerMode() && credentials().empty()));
  reply.isRefused = !reply.isGranted && ((root && !hasErrorRoot(response)) || refusesLogin(response));
  return reply;
}

void PhpDataApi::finishLogin(const SignIn& reply) {
  if (!reply.isGranted) {
    failLogin(reply.reason);
    if (reply.isShown && !viewerMode_) showRefusal();
    return;
  }
  loginUsername_ = reply.user;
  useSession(reply.session);
  loadDbs();
  auto take = [this](const XmlView& answer) {
    dataPaths_.clear();
    for (const XmlView& node : answer.findAll("node"))
      dataPaths_ += DataNodes::dataOrd(node.child("path").text());
    completeLogin();
  };
  dataRequest(whileAlive(currentLogin(), std::move(take)), DataMethod("GetNodeList").add("path", "/"));
}

void PhpDataApi::showRefusal() const {
  alertAndLeave(QStringLiteral("Authentication Failed"), indexUrl_);
}

// --- schedules ---

void PhpDataApi::scheduleRequest(std::function<void(const Ref<Xml>&)> reply, const Ref<Xml>& method,
                                 HttpRequest::Purpose purpose) {
  const auto envelope = make<Xml>("OrvaltRequest");
  envelope->setAttribute("session", randomFraction()).add(method);
  send({.address = scheduleUrl_,
        .method = HttpRequest::Method::Post,
        .body = envelope->toMarkup().toUtf8(),
        .redirects = HttpRequest::Redirects::SameOrigin,
        .purpose = purpose},
       [reply = std::move(reply)](const HttpResponse& response) {
         const XmlView root = response.isSuccess() ? XmlView::parse(response.body) : XmlView();
         respond(reply, root ? root.toXml() : nullptr);
       });
}

// --- databases ---

void PhpDataApi::loadDbs() {
  if (dbUrl_.isEmpty()) return setDbs({});
  sendForLogin({.address = dbUrl_ + QStringLiteral("?op=list")}, [this](const HttpResponse& response) {
    setDbs(response.isSuccess() ? textsOf(XmlView::parse(response.body), "db") : QStringList());
  });
}

void PhpDataApi::setDbs(const QStringList& names) {
  const Value old = get("dbs"_n);
  dbs_ = names;
  announce("dbs"_n, old, get("dbs"_n));
}

void PhpDataApi::loadSql(ISqlApi::Reply reply, const QString& database, const QString& query) {
  if (dbUrl_.isEmpty()) return;
  const QString address =
      QStringLiteral("%1?db=%2&query=%3&rand=%4")
          .arg(dbUrl_, escapeComponent(database), escapeComponent(query), randomFraction());
  const bool onlyReads = query.trimmed().startsWith(QLatin1String("select"), Qt::CaseInsensitive);
  const auto purpose = onlyReads ? HttpRequest::Purpose::Read : HttpRequest::Purpose::Command;
  send({.address = address, .purpose = purpose}, [reply = std::move(reply)](const HttpResponse& response) {
    const auto fail = [&](const QString& error) {
      respond(reply, QStringList(), std::vector<QStringList>(), error);
    };
    if (!response.isSuccess()) return fail(response.errorText);
    const XmlView root = XmlView::parse(response.body);
    if (!root) return fail(faultOf(response.body));
    if (const XmlView error = root.find("err")) return fail(error.text());
    std::vector<QStringList> rows;
    for (const XmlView& row : root.findAll("r")) {
      QStringList& cells = rows.emplace_back();
      for (const XmlView& cell : row.children()) cells += cell.text();
    }
    respond(reply, textsOf(root, "col"), rows, QString());
  });
}

}  // namespace sarvik
