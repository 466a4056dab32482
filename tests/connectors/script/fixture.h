/*
 * Logs an API in and waits until it is ready or has failed; false covers a refusal and a timeout
 * alike.
 */
#pragma once

#include "connectors/messages.h"
#include "connectors/script/cobbrel_api.h"
#include "host/test_host.h"

namespace sarvik {

inline bool logIn(PhpSarvikApi& api, const QString& user = "operator", const QString& password = "harbour") {
  api.setCredentials(user, password);
  api.openSession();
  return waitUntil([&] { return api.loginReady() || api.loginFail(); }) && api.loginReady();
}

}  // namespace sarvik
