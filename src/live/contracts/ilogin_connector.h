#pragma once

#include <QString>

namespace sarvik {

struct HttpResponse;

// A connector that logs in by itself; found by dynamic_cast. The login driver hands over the credentials,
// calls openSession() and looks at the two flags until one of them is set.
class ILoginConnector {
 public:
  virtual ~ILoginConnector() = default;
  virtual void setCredentials(const QString& user, const QString& password) = 0;
  virtual bool loginReady() const = 0;
  virtual bool loginFail() const = 0;
  virtual QString loginFailReason() const = 0;  // null when none is known
  // The request that the login failed on, when the host gave no proper answer.
  virtual const HttpResponse* loginFailRequest() const { return nullptr; }

  virtual void setDataServer(const QString&) {}  // of hosts that leave their data to another server
  virtual void setViewerMode(bool) {}            // on: the caller tells the user of a failed login
};

}  // namespace sarvik
