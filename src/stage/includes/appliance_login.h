#pragma once

#include <optional>

#include "live/contracts/iapi.h"
#include "platform/http.h"

namespace sarvik {

// Logs in to another appliance, step by step: its login page, then the session of its data service. Dropping
// the object ends the attempt.
class ApplianceLogin : public Object {
 public:
  // Of "https://server/...?kvml=path.kvml".
  struct Address {
    static std::optional<Address> parse(const QString& ord);
    QString dataHost() const { return server + QStringLiteral("/modules/orvalt/web"); }

    bool isSecure;
    QString server;
    QString path;
  };

  // `done` is called also after a refusal, which the user is told of. A host that is away is waited for.
  ApplianceLogin(Address address, std::function<void()> done)
      : address_(std::move(address)), done_(std::move(done)) {}
  void start(const QString& user, const QString& password);

 private:
  bool isLoggedIn() const;
  void post(const HttpRequest& request);
  void openSession();
  void awaitSession();
  void tell(const QString& reason);

  Address address_;
  std::function<void()> done_;
  Ref<ISarvikAPI> connector_;
  QString told_;
};

}  // namespace sarvik
