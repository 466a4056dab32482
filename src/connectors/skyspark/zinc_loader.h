#pragma once

#include "connectors/skyspark/zinc_record.h"
#include "platform/http.h"

namespace sarvik {

// Has the expressions of one host evaluated. Those of 100 ms travel in one request, and those that come while
// it is under way in the next.
class ZincLoader {
 public:
  using GridReply = std::function<void(const SGrid& grid)>;  // a failure is the grid's error

  static ZincLoader& getInstance(const QString& host);  // "server:8080/api/project"
  static bool isExprHis(const QString& expression);     // it reads a history

  // Without a reply the rows still reach the host's records. An empty expression is ignored.
  void loadGrid(const QString& expression, GridReply reply = {});

 private:
  struct Question {
    QString expression;
    std::vector<GridReply> replies;
  };

  explicit ZincLoader(const QString& host) : host_(host) {}
  Question& questionAbout(const QString& expression);
  void loadAll();
  void take(const HttpResponse& response);

  const QString host_;
  std::vector<Question> pending_;
  std::vector<Question> inFlight_;
};

}  // namespace sarvik
