#pragma once

#include <QByteArray>

namespace sarvik::host {

// Self-signed, for 127.0.0.1, valid for a day; both as PEM.
struct Certificate {
  QByteArray certificate;
  QByteArray key;

  static Certificate make();
};

}  // namespace sarvik::host
