#pragma once

#include "host/station_methods.h"

namespace sarvik::host {

// A building-automation station: named methods in compressed batches, its file and ord servlets, the older
// request channel and the login by token.
class Station : public Protocol {
 public:
  explicit Station(Site& site) : Protocol(site), methods_(site) {}
  std::optional<Response> answer(const Request& request) override;

 private:
  Response login(const Request& request);
  Response answerMethods(const Request& request, const QString& login);
  Response answerCalls(const Request& request) const;
  Response operate(const Request& request);
  Response upload(const Request& request, QString path);
  Response resource(const QString& ord) const;

  StationMethods methods_;
  QHash<QString, QByteArray> late_;  // by session: answers that wait for the next asynchronous request
};

}  // namespace sarvik::host
