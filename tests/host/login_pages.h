#pragma once

#include "host/site.h"

namespace sarvik::host {

Response loginForm();

// The login pages of the appliance and of the module. After a good login they lead on to a page that only the
// new cookie opens.
class LoginPages : public Protocol {
 public:
  using Protocol::Protocol;
  std::optional<Response> answer(const Request& request) override;

 private:
  Response login(const Request& request, const QByteArray& next);
};

}  // namespace sarvik::host
