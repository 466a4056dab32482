#pragma once

#include <QString>

namespace sarvik {

// A connector that logs in by itself; found by dynamic_cast. The login driver hands over the credentials,
// calls openSession() and looks at the two flags until one of them is set.
class ILoginConnector {
 public:
  virtual ~ILoginConnector() = default;
  virtual void setCredentials(const QString& user, const QString& password) = 0;
  virtual bool loginReady() const = 0;
  virtual bool loginFail() const = 0;
  virtual QString loginFailReason() const = 0;  // null when none is known
};

}  // namespace sarvik
