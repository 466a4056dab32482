#include "connectors/script/mango_api.h"

#include "connectors/session_signs.h"
#include "live/definitions/element_texts.h"
#include "platform/addresses.h"

namespace sarvik {

static const QString modulePath = QStringLiteral("/modules/orvalt/web");

MangoSarvikApi::MangoSarvikApi(const QString& loginHost, bool secure, const QString& loginPage)
    : PhpDataApi(loginHost + modulePath, secure),
      loginUrl_(hostUrl().chopped(modulePath.size()) + loginPage) {}

bool MangoSarvikApi::testLoginResponce(const QString& page) const {
  return page.contains(QLatin1String("orvalt.wmod"));
}

// The module's folder is complete: it has a database script, and nothing is to be found elsewhere.
void MangoSarvikApi::prepareConfig(Xml& config) const {
  config.set("redirect"_n, "");
  config.set("dynamicFile"_n, "");
  if (childText(config, "dbUrl").isEmpty()) config.set("dbUrl"_n, "db.php");
}

void MangoSarvikApi::signIn(SignInReply reply) {
  HttpRequest login{.address = loginUrl_, .form = credentials()};
  if (!login.form.empty()) login.method = HttpRequest::Method::Post;
  sendForLogin(login, [this, reply](const HttpResponse& response) {
    const QString page = response.isSuccess() ? response.text() : QString();
    if (!testLoginResponce(page)) {
      SignIn refusal{.isRefused = refusesLogin(response), .isShown = false, .reason = response.errorText};
      if (response.isSuccess() && page.isEmpty()) refusal.reason = QStringLiteral("Server error.");
      return reply(refusal);
    }
    QString address = sessionUrl_;
    for (const auto& [name, value] : credentials())
      address += (address.contains(u'?') ? u'&' : u'?') + name + u'=' + escapeComponent(value);
    sendForLogin({.address = address, .useCache = false}, [this, reply](const HttpResponse& session) {
      SignIn outcome = readSignIn(session);
      outcome.isRefused = hasRefusingStatus(session);  // the login page has just taken the password
      reply(outcome);
    });
  });
}

}  // namespace sarvik
