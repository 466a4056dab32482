#pragma once

#include <QSet>

#include "host/site.h"

namespace sarvik::host {

// The building as grids of Zinc: a station's Haystack service, and an analytics server with the project
// "harbour" and its digest login. The id of a node is its path with "." for "/" and "~" for "$".
class Analytics : public Protocol {
 public:
  using Protocol::Protocol;

  std::optional<Response> answer(const Request& request) override;

 private:
  Response challenge(const Request& request);
  Response login(const Request& request);
  Response evaluateAll(const Request& request);
  QString evaluate(const QString& expression) const;
  QString records(const std::vector<const Node*>& nodes) const;
  QString tagged(const QString& tag) const;
  QString todaysHistory(const Node& point) const;

  QSet<QString> nonces_;  // each is good once
};

}  // namespace sarvik::host
