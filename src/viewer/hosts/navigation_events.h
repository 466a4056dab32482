#pragma once

#include "core/event.h"
#include "platform/http.h"

namespace sarvik {

// About logging in and out.
class LoginEvent : public Event {
 public:
  static inline const Name LOGIN_START = "loginStart", LOGIN_SUCCESS = "loginSuccess",
                           LOGIN_FAIL = "loginFail", LOGIN_CANCEL = "loginCancel",
                           LOGIN_HOST_SET = "loginHostSet", LOGOUT_START = "logoutStart";

  explicit LoginEvent(Name type, const QString& host = {}, const QString& username = {},
                      const QString& params = {}, const HttpResponse* request = nullptr)
      : Event(type), host(host), username(username), params(params) {
    if (request) failedRequest = *request;
  }

  Ref<Event> clone() const override {
    return make<LoginEvent>(type(), host, username, params, failedRequest ? &*failedRequest : nullptr);
  }

  const QString host;
  const QString username;
  const QString params;                       // of a start the extra parameter, of a failure its text
  std::optional<HttpResponse> failedRequest;  // of a driver's failure, when the host gave no proper answer
};

// About the choice of a dashboard. An empty ord is a folder.
class ViewerNavigationEvent : public Event {
 public:
  static inline const Name ORD_CHANGED = "ordChanged", ORD_CHANGE_CANCEL = "ordChangeCancel";

  explicit ViewerNavigationEvent(Name type, const QString& ord = "", const QString& host = "")
      : Event(type), ord(ord), host(host) {}

  Ref<Event> clone() const override { return make<ViewerNavigationEvent>(type(), ord, host); }

  const QString ord;
  const QString host;
};

}  // namespace sarvik
