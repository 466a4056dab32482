#pragma once

#include "connectors/script/php_data_api.h"

namespace sarvik {

// The data service as a module of an automation server. Its scripts and files lie in the module's folder, and
// the server's own login comes before that of the service.
class MangoSarvikApi : public PhpDataApi {
 public:
  explicit MangoSarvikApi(const QString& loginHost, bool secure = false,
                          const QString& loginPage = QStringLiteral("/orvalt/login.htm"));

 protected:
  virtual bool testLoginResponce(const QString& page) const;  // whether the page is one behind the login

  void prepareConfig(Xml& config) const override;
  void signIn(SignInReply reply) override;

 private:
  const QString loginUrl_;
};

}  // namespace sarvik
