#pragma once

#include "connectors/script/mango_api.h"

namespace sarvik {

// The appliance: the same module behind a login page of its own.
class CobbrelSarvikApi : public MangoSarvikApi {
 public:
  explicit CobbrelSarvikApi(const QString& loginHost, bool secure = false)
      : MangoSarvikApi(loginHost, secure, QStringLiteral("/cobbrel/login.htm")) {}

 protected:
  bool testLoginResponce(const QString& page) const override {
    return page.contains(QLatin1String("Mango Automation from Infinite Automation Systems")) ||
           MangoSarvikApi::testLoginResponce(page);
  }
};

}  // namespace sarvik
