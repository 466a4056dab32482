#pragma once

#include "host/site.h"

namespace sarvik::host {

// A station's login page that asks for SCRAM-SHA-256, while it is switched on.
class ScramLogin : public Protocol {
 public:
  using Protocol::Protocol;

  std::optional<Response> answer(const Request& request) override;

  bool isOn = false;

 private:
  Response answerFirst(const QByteArray& bareMessage);
  Response answerFinal(const QByteArray& message);

  struct Exchange {
    QString user;
    QByteArray firstMessages;
  };
  QHash<QByteArray, Exchange> exchanges_;  // by nonce
};

}  // namespace sarvik::host
