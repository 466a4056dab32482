/*
 * Answers the two login addresses and the home page behind one of them, and leaves other paths
 * alone. Both logins share one method and differ only in where they lead.
 */
#include "host/login_pages.h"

namespace sarvik::host {

Response loginForm() {
  // The form names no address, so a browser posts it back to the page it came from; thus one form
  // serves both.
  return Response::page(
      "<form method='post'><input name='username'/>"
      "<input name='password' type='password'/><button>Log in</button></form>");
}

std::optional<Response> LoginPages::answer(const Request& request) {
  if (request.path == "/cobbrel/login.htm") return login(request, "/cobbrel/home.htm");
  if (request.path == "/orvalt/login.htm") return login(request, "/modules/orvalt/web/index.php");
  if (request.path != "/cobbrel/home.htm") return std::nullopt;
  if (site_.loginOf(request).isNull()) return Response::redirect("/cobbrel/login.htm");
  return Response::page("Mango Automation from Infinite Automation Systems");
}

Response LoginPages::login(const Request& request, const QByteArray& next) {
  const QString login = request.field("username");
  // Only a request without a user name passes on its old session; a submitted name has its
  // password checked anew.
  if (login.isNull() && !site_.loginOf(request).isNull()) return Response::redirect(next);
  if (!site_.users.isPassword(login, request.field("password"))) return loginForm();
  return withSession(Response::redirect(next), site_.users.openSession(login));
}

}  // namespace sarvik::host
