/*
 * Keeps a single bridge that can be replaced while the program runs, and gives it a default way of
 * leaving that needs only the HTTP client.
 */
#include "platform/page_bridge.h"

#include "platform/http.h"

namespace sarvik {

namespace {

constexpr double pagePatience = 5000;

Ref<PageBridge>& currentBridge() {
  // Allocated and never deleted, so it can still be used while other statics are destroyed.
  static auto& bridge = *new Ref<PageBridge>(make<PageBridge>());
  return bridge;
}

}  // namespace

PageBridge& PageBridge::instance() {
  return *currentBridge();
}

Ref<PageBridge> PageBridge::replace(Ref<PageBridge> bridge) {
  return std::exchange(currentBridge(), std::move(bridge));
}

void PageBridge::leaveTo(const QString& address, const std::vector<std::pair<QString, QString>>& fields) {
  HttpRequest request{.address = address, .form = fields, .useCache = false, .timeLimit = pagePatience};
  if (!fields.empty()) request.method = HttpRequest::Method::Post;
  // The response isn't looked at: a failure also drops the cookies and sends "left".
  HttpClient::instance().send(request, this, [this, address](const HttpResponse&) {
    HttpClient::instance().clearCookies(address);
    dispatch("left"_n);
  });
}

}  // namespace sarvik
