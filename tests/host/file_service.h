#pragma once

#include "host/site.h"

namespace sarvik::host {

// The file scripts, the pages beside them, and every file at its plain address.
class FileService : public Protocol {
 public:
  using Protocol::Protocol;
  std::optional<Response> answer(const Request& request) override;

 private:
  Response login(const Request& request);
  Response startPage(const Request& request) const;
  Response file(const QString& path) const;
  Response operate(const Request& request, bool mayChange);
  QByteArray listing(const Request& request, const QString& folder) const;
};

}  // namespace sarvik::host
