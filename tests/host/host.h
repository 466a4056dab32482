#pragma once

#include <deque>

#include "host/analytics.h"
#include "host/data_service.h"
#include "host/file_service.h"
#include "host/http_server.h"
#include "host/login_pages.h"
#include "host/scram_login.h"
#include "host/station.h"
#include "host/trouble.h"

namespace sarvik::host {

// The whole host: takes each request, notes it, gives it to the protocol whose address it has, and spoils the
// answer while there is trouble.
class Host : public QObject {
 public:
  explicit Host(const QString& folder);

  void setTrouble(const Trouble& trouble);
  void addTrouble(const Trouble& trouble);
  void resetCounts();

  HttpServer server;
  HttpServer secureServer;
  bool insistsOnTls = false;  // the plain server only sends its clients to the other one
  Site site;
  ScramLogin scramLogin{site};
  QMap<QString, int> requests;  // how many came for each address
  std::deque<Request> log;      // the latest of them

 private:
  Response answer(const Request& request);
  Response answerPlain(const Request& request);
  Trouble takeTrouble(const Request& request);
  Response refused(const Request& request, const Trouble& trouble);
  Response served(Request request);
  Response control(const Request& request);

  LoginPages loginPages_;
  FileService fileService_;
  DataService dataService_;
  Station station_;
  Analytics analytics_{site};
  std::vector<Trouble> troubles_;  // the latest first
};

}  // namespace sarvik::host
