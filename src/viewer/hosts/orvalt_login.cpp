/*
 * Runs one login at a time: it checks the host, posts the credentials to a login page if the type
 * is PHP_DATA, opens the session on the registered connector and then polls that connector. The
 * connector must have been registered beforehand under the host without its scheme. Requests and
 * delays are tied to attempt_, so a new login or a cancel silences those of the one before.
 * Polling has no time limit of its own; it goes on until the connector decides or disappears.
 */
#include "viewer/hosts/orvalt_login.h"

#include "core/clock.h"
#include "live/contracts/base_address.h"
#include "live/contracts/ilogin_connector.h"
#include "viewer/hosts/api_initializer_manager.h"
#include "viewer/hosts/navigation_events.h"

namespace sarvik {

static constexpr double timeBetweenLooks = 200;

// Null when nothing is registered for the host or when its connector cannot log in.
ILoginConnector* OrvaltLogin::connector() const {
  return dynamic_cast<ILoginConnector*>(SarvikAPI::getInstance(withoutScheme(credentials_.host)).get());
}

void OrvaltLogin::login(const Credentials& credentials, const QString& apiType) {
  using Types = ApiInitializerManager;
  credentials_ = credentials;
  attempt_ = make<Object>();
  // The session of whoever was there before must not stand in for a password.
  HttpClient::instance().clearCookies(hostBaseAddress(credentials.host));
  // The refusal is delayed so that the event comes after login() has returned, as a listener would
  // expect from a real answer.
  auto refuse = [this](const QString& reason) {
    after(timeBetweenLooks, attempt_, [this, reason] { end(LoginEvent::LOGIN_FAIL, reason); });
  };
  if (apiType == Types::AIR)
    return refuse("A server cannot be called \"localhost\" here. Use 127.0.0.1 instead.");
  if (apiType == Types::SKYSPARK && !credentials.host.contains(u"/api/"))
    return refuse("Invalid Skyspark host");
  if (!connector()) return refuse("The viewer cannot log in to servers of the type \"" + apiType + "\".");
  if (apiType != Types::PHP_DATA) return openSession();
  // postToLoginPage dereferences these parameters without asking again.
  if (!Types::getApiParamsByHost(credentials.host)) return refuse("The server does not name its login page.");
  postToLoginPage();
}

// What the page answers is not examined: the session tells whether it took the user.
void OrvaltLogin::postToLoginPage() {
  const auto page = *ApiInitializerManager::getApiParamsByHost(credentials_.host);
  const HttpRequest request{
      .address = hostBaseAddress(credentials_.host) + u'/' + page["Path"],
      .method = HttpRequest::Method::Post,
      .form = {{page["UserField"], credentials_.user}, {page["PasswordField"], credentials_.password}}};
  HttpClient::instance().send(request, attempt_, [this](const HttpResponse& response) {
    // An unsuccessful response goes along with the event; an empty body fails without a reason or
    // a response.
    if (!response.isSuccess()) return end(LoginEvent::LOGIN_FAIL, {}, &response);
    if (response.body.isEmpty()) return end(LoginEvent::LOGIN_FAIL);
    openSession();
  });
}

void OrvaltLogin::openSession() {
  // The connector gets its credentials and data server before the session opens. If it has
  // vanished meanwhile, the look scheduled below reports the failure.
  if (ILoginConnector* login = connector()) {
    login->setViewerMode(true);
    login->setCredentials(credentials_.user, credentials_.password);
    login->setDataServer(credentials_.extraParam);
    SarvikAPI::getInstance(withoutScheme(credentials_.host))->openSession();
  }
  after(timeBetweenLooks, attempt_, [this] { look(); });
}

// Fetches the connector anew each time, and readiness counts before failure.
void OrvaltLogin::look() {
  const ILoginConnector* login = connector();
  if (!login) return end(LoginEvent::LOGIN_FAIL);
  if (login->loginReady()) return end(LoginEvent::LOGIN_SUCCESS);
  if (login->loginFail())
    return end(LoginEvent::LOGIN_FAIL, login->loginFailReason(), login->loginFailRequest());
  after(timeBetweenLooks, attempt_, [this] { look(); });
}

void OrvaltLogin::end(Name outcome, const QString& reason, const HttpResponse* request) {
  // Both members are emptied before the event goes out, so a listener can start the next login
  // without having it wiped here, and the password does not linger. `ending` keeps the receiver of
  // the running callback alive until the event is delivered.
  const Ref<Object> ending = std::exchange(attempt_, nullptr);
  const Credentials used = std::exchange(credentials_, {});
  dispatchEvent(*make<LoginEvent>(outcome, used.host, used.user, reason, request));
}

}  // namespace sarvik
