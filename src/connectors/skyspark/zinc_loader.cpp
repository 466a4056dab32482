#include "connectors/skyspark/zinc_loader.h"

#include <QRegularExpression>

#include "core/error.h"
#include "core/frames.h"
#include "live/contracts/base_address.h"

namespace sarvik {

namespace {

constexpr double gatheringTime = 100;
constexpr double evaluationTimeLimit = 30'000;

// "2012/1/5-2012/2/3" is "2012-01-05..2012-02-03" to the server.
QString serverRange(QString range) {
  static const QRegularExpression separator(QStringLiteral(R"(-\d{4})")),
      loneDigit(QStringLiteral(R"(\b(\d)\b)"));
  if (const qsizetype place = range.indexOf(separator); place >= 0)
    range.replace(place, 1, QStringLiteral(".."));
  return range.replace(loneDigit, QStringLiteral("0\\1")).replace(u'/', u'-');
}

QString withServerRanges(const QString& expression) {
  static const QRegularExpression history(QStringLiteral(R"(hisRead\(([\d/-]+)\))"));
  QString rewritten;
  qsizetype copied = 0;
  for (const QRegularExpressionMatch& match : history.globalMatch(expression)) {
    rewritten += expression.sliced(copied, match.capturedStart(1) - copied) + serverRange(match.captured(1));
    copied = match.capturedEnd(1);
  }
  return rewritten + expression.sliced(copied);
}

SGrid failedGrid(const QString& host, const QString& reason) {
  SGrid grid(host);
  grid.error = reason.isEmpty() ? QStringLiteral("The request has failed") : reason;
  return grid;
}

}  // namespace

ZincLoader& ZincLoader::getInstance(const QString& host) {
  static auto& loaders = *new QHash<QString, ZincLoader*>;
  ZincLoader*& loader = loaders[host];
  if (!loader) loader = new ZincLoader(host);
  return *loader;
}

bool ZincLoader::isExprHis(const QString& expression) {
  return expression.indexOf(u".hisRead(") > 0 || expression.indexOf(u".energyHisRead(") > 0;
}

void ZincLoader::loadGrid(const QString& expression, GridReply reply) {
  if (expression.isEmpty()) return;
  if (host_.isEmpty()) {
    if (reply) callLater(nullptr, [reply] { reply(failedGrid({}, QStringLiteral("No host is known"))); });
    return;
  }
  if (pending_.empty() && inFlight_.empty()) after(gatheringTime, nullptr, [this] { loadAll(); });
  Question& question = questionAbout(withServerRanges(expression));
  if (reply) question.replies.push_back(std::move(reply));
}

ZincLoader::Question& ZincLoader::questionAbout(const QString& expression) {
  for (std::vector<Question>* batch : {&inFlight_, &pending_})
    if (const auto found = std::ranges::find(*batch, expression, &Question::expression);
        found != batch->end())
      return *found;
  return pending_.emplace_back(Question{expression});
}

void ZincLoader::loadAll() {
  if (!inFlight_.empty() || pending_.empty()) return;
  inFlight_ = std::exchange(pending_, {});
  QString body = QStringLiteral("ver:\"1.0\"\nexpr\n");
  for (const Question& question : inFlight_) body += SStr::escape(question.expression) + u'\n';
  HttpClient::instance().send({.address = hostBaseAddress(host_) + "/evalAll",
                               .method = HttpRequest::Method::Post,
                               .body = body.toUtf8(),
                               .contentType = QStringLiteral("text/plain; charset=UTF-8"),
                               .timeLimit = evaluationTimeLimit},
                              nullptr, [this](const HttpResponse& response) { take(response); });
}

// Grid by grid, since they share records: a later one would overwrite cells of an earlier one. What a caller
// asks again from its reply belongs to the next request.
void ZincLoader::take(const HttpResponse& response) {
  const std::vector<Question> answered = std::exchange(inFlight_, {});
  const QStringList pieces =
      response.isSuccess() ? response.text().split(QStringLiteral("\n\n")) : QStringList();
  SGrid grid = failedGrid(host_, response.errorText);
  for (size_t place = 0; place < answered.size(); ++place) {
    if (response.isSuccess()) grid = SGrid(host_, pieces.value(qsizetype(place)));
    for (const GridReply& reply : answered[place].replies) guard(nullptr, [&] { reply(grid); });
  }
  loadAll();
}

}  // namespace sarvik
