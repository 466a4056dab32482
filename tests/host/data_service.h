#pragma once

#include "host/site.h"

namespace sarvik::host {

// The data scripts: login sessions, batches of questions about points and users, and database tables.
class DataService : public Protocol {
 public:
  using Protocol::Protocol;
  std::optional<Response> answer(const Request& request) override;

 private:
  Response openSession(const Request& request);
  Response answerMethods(const Request& request);
  Response answerDatabase(const Request& request) const;
  QByteArray answerMethod(const Element& method);  // what stands in its answer element

  QByteArray nodeMarkup(const Node& node) const;
  QByteArray valueMarkup(const Node& point) const;
};

}  // namespace sarvik::host
