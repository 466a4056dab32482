#include "connectors/station/station_calls.h"

#include <QLoggingCategory>
#include <QTime>

#include "connectors/notices.h"
#include "core/error.h"
#include "platform/compression.h"

namespace sarvik {

namespace {

Q_LOGGING_CATEGORY(trace, "sarvik.station", QtWarningMsg)

constexpr double collecting = 100;
constexpr double pollBack = 1000;
constexpr double sweep = 15'000;
constexpr double longestWork = 600'000;

XmlView readAnswers(const HttpResponse& response) {
  if (!response.isSuccess()) return {};
  const QByteArray unpacked = decompress(response.body);
  const XmlView root = XmlView::parse(unpacked.isNull() ? response.body : unpacked);
  return root.name() == QLatin1String("html") ? XmlView() : root;  // a page for people, such as a login form
}

}  // namespace

void StationCalls::add(const QString& uid, const QByteArray& markup, Reply reply, const QString& change) {
  const bool isFirst = made_.isEmpty();
  waiting_ += markup;
  made_.insert(uid, {std::move(reply), change, monotonicTime()});
  if (isFirst) plan();
}

// New calls go out soon. Else the station is asked for what it still owes.
void StationCalls::plan() {
  if (isUnderWay_) return;
  next_.cancel();
  if (!made_.isEmpty())
    next_ = after(collecting, &owner_, [this] { send(); });
  else if (answersLater && !sent_.isEmpty())
    next_ = after(pollBack, &owner_, [this] { send(); });
}

void StationCalls::send() {
  isUnderWay_ = true;
  sent_.insert(std::exchange(made_, {}));
  HttpClient::instance().send(pack_(std::exchange(waiting_, {})), &owner_,
                              [this](const HttpResponse& response) { take(response); });
  if (!expiry_.isPending()) expiry_ = after(sweep, &owner_, [this] { dropExpired(); });
}

void StationCalls::take(const HttpResponse& response) {
  isUnderWay_ = false;
  const XmlView answers = readAnswers(response);
  for (const XmlView& one : answers.children()) answer(one);
  const bool hasNothingYet = response.isSuccess() && response.body.isEmpty();
  if (!answersLater || (!answers && !hasNothingYet)) doubt();
  plan();
}

void StationCalls::answer(const XmlView& answer) {
  const QString uid = answer.attribute("uid");
  const auto found = sent_.constFind(uid);
  if (found == sent_.cend()) return;
  const Call call = sent_.take(uid);
  qCDebug(trace).noquote() << "Request uid =" << uid << "was processed in"
                           << QTime::fromMSecsSinceStartOfDay(int(monotonicTime() - call.madeAt)).toString();
  guard(&owner_, [&] { call.reply(answer); });
}

// The request has failed, or has left out what only it could have answered.
void StationCalls::doubt() {
  for (Call& call : sent_) call.notice();
  fail([this](const Call& call) { return !answersLater || call.change.isNull(); });
}

void StationCalls::dropExpired() {
  fail([](const Call& call) { return monotonicTime() - call.madeAt > longestWork; });
  if (!sent_.isEmpty()) expiry_ = after(sweep, &owner_, [this] { dropExpired(); });
}

void StationCalls::fail(const std::function<bool(const Call&)>& isOver) {
  std::vector<Call> over;
  for (auto call = sent_.begin(); call != sent_.end();) {
    if (isOver(*call)) {
      over.push_back(*call);
      call = sent_.erase(call);
    } else
      ++call;
  }
  for (Call& call : over) {
    call.notice();
    guard(&owner_, [&] { call.reply({}); });
  }
}

void StationCalls::Call::notice() {
  if (!change.isNull() && !std::exchange(isDoubtful, true)) noticeLost(change);
}

}  // namespace sarvik
