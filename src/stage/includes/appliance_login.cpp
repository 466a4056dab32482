#include "stage/includes/appliance_login.h"

#include <QRegularExpression>

#include "connectors/notices.h"
#include "connectors/script/php_data_api.h"
#include "core/clock.h"
#include "core/rest.h"
#include "live/contracts/api.h"
#include "runtime/settings/settings.h"

namespace sarvik {

namespace {

// A refusal by this host concerns one include: it must neither stop the screen with an alert nor end the
// user's own session.
class IncludedAppliance : public PhpDataApi {
 public:
  using PhpDataApi::PhpDataApi;

 private:
  void showRefusal() const override {}
};

}  // namespace

std::optional<ApplianceLogin::Address> ApplianceLogin::Address::parse(const QString& ord) {
  static const QRegularExpression form(QStringLiteral(R"(http(s?)://([^/]+)/.*?\?kvml=(.*\.kvml))"));
  const QRegularExpressionMatch match = form.match(ord);
  if (!match.hasMatch()) return {};
  return Address{!match.captured(1).isEmpty(), match.captured(2), match.captured(3)};
}

bool ApplianceLogin::isLoggedIn() const {
  const Ref<ISarvikAPI> known = SarvikAPI::getUnregisteredInstance(address_.dataHost());
  const auto* login = dynamic_cast<ILoginConnector*>(known.get());
  return login && login->loginReady();
}

void ApplianceLogin::start(const QString& user, const QString& password) {
  if (isLoggedIn()) return done_();
  post({.address = QStringLiteral("%1://%2/orvalt/login.htm")
                       .arg(address_.isSecure ? "https" : "http", address_.server),
        .method = HttpRequest::Method::Post,
        .form = {{"username", user}, {"password", password}},
        .useCache = false,
        .redirects = HttpRequest::Redirects::SameOrigin});
}

void ApplianceLogin::post(const HttpRequest& request) {
  HttpClient::instance().send(request, this, [this, request](const HttpResponse& response) {
    if (response.status > 0 && response.status < 500) return openSession();
    constexpr double pause = 10'000;
    tell(QStringLiteral("The host does not answer."));
    Rest::after(pause, this, [this, request] { post(request); });
  });
}

// The login page has left its cookie, or not: the session tells which.
void ApplianceLogin::openSession() {
  if (isLoggedIn()) return done_();
  connector_ = make<IncludedAppliance>(address_.dataHost(), address_.isSecure);
  SarvikAPI::registerAPIInstance(address_.dataHost(), connector_);
  connector_->openSession();
  awaitSession();
}

void ApplianceLogin::awaitSession() {
  const auto& login = dynamic_cast<ILoginConnector&>(*connector_);
  if (login.loginFail()) tell(login.loginFailReason());
  if (login.loginReady() || login.loginFail()) return done_();
  constexpr double pause = 50;
  after(pause, this, [this] { awaitSession(); });
}

void ApplianceLogin::tell(const QString& reason) {
  const QString text = QStringLiteral("The login to %1 failed. %2").arg(address_.server, reason).trimmed();
  if (std::exchange(told_, text) != text)
    Notices::instance().notify(text, SarvikSettings::sarvikName, Notices::Kind::Warning);
}

}  // namespace sarvik
