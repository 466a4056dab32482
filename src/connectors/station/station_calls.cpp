/*
 * Gathers calls into requests, matches answers to them by identifier, and settles each call by its
 * answer or as failed. add() puts a call into a lane, plan() sets the timers, send() packs what
 * waits, and take() handles the end of a request and plans again. Lanes hold identifiers only, and
 * a call leaves calls_ when it is settled, so code that comes back to an identifier has to look
 * whether its call is still there. A slow or failed request for several questions may be divided
 * into parts, which run beside the lanes.
 */
#include "connectors/station/station_calls.h"

#include <QLoggingCategory>
#include <QTime>

#include "connectors/data_method.h"
#include "connectors/notices.h"
#include "connectors/respond.h"
#include "connectors/session_signs.h"
#include "core/error.h"
#include "platform/compression.h"

namespace sarvik {

namespace {

Q_LOGGING_CATEGORY(trace, "sarvik.station", QtWarningMsg)

constexpr double collecting = 100;
constexpr double pollBack = 1000;
constexpr double sweep = 15'000;
constexpr double longestWork = 600'000;

// An empty view stands for every kind of failure, so that callers need one test.
XmlView readAnswers(const HttpResponse& response) {
  if (!response.isSuccess()) return {};
  const QByteArray unpacked = decompress(response.body, HttpRequest::usualSizeLimit);
  const XmlView root = XmlView::parse(unpacked.isNull() ? response.body : unpacked);
  const QString name = root.name().toLower();
  return name == QLatin1String("html") || name == QLatin1String("error") ? XmlView()
                                                                         : root;  // a login form, say
}

}  // namespace

void StationCalls::add(const QString& uid, const QByteArray& markup, Reply reply, const QString& change,
                       const QString& subject) {
  Call call{markup, std::move(reply), change, subject, monotonicTime()};
  // The words are worked out only when there are troublemakers, since that copies the markup. A
  // change goes to its own lane whatever its words are.
  const bool isTrouble = !troublemakers_.isEmpty() && troublemakers_.contains(call.words(uid));
  enqueue(!change.isNull() ? changes_ : isTrouble ? alone_ : questions_, uid, std::move(call));
}

void StationCalls::addAlone(const QString& uid, const QByteArray& markup, Reply reply) {
  enqueue(alone_, uid, {markup, std::move(reply), {}, {}, monotonicTime()});
}

void StationCalls::enqueue(Lane& lane, const QString& uid, Call call) {
  calls_.insert(uid, std::move(call));
  lane.waiting += uid;
  if (lane.waiting.size() == 1) plan();
}

// New calls go out soon. Else the station is asked for what it still owes.
void StationCalls::plan() {
  if (calls_.isEmpty()) expiry_.cancel();
  // Changes never mark their lane as under way, so only the collecting time holds them back.
  for (Lane* lane : {&changes_, &questions_, &alone_})
    if (!lane->waiting.isEmpty() && !lane->underWay && !lane->next.isPending())
      lane->next = after(collecting, &owner_, [this, lane] { send(*lane); });

  // A request for questions may also bring what is owed, so an extra one, without calls, is sent
  // only while that lane rests.
  const bool isIdle = !questions_.underWay && questions_.waiting.isEmpty();
  if (!answersLater || !isIdle || !isOwing())
    pollBack_.cancel();
  else if (!pollBack_.isPending())
    pollBack_ = after(pollBack, &owner_, [this] { send(questions_); });
}

bool StationCalls::isOwing() const {
  return std::ranges::any_of(calls_, [](const Call& call) { return call.state == Call::State::Owed; });
}

void StationCalls::send(Lane& lane) {
  lane.waiting.removeIf([this](const QString& uid) { return !calls_.contains(uid); });  // they have expired
  if (&lane != &alone_) return send(lane, std::exchange(lane.waiting, {}), false);
  const QStringList askers = byWords(lane.waiting).value(0);
  lane.waiting.removeIf([&](const QString& uid) { return askers.contains(uid); });
  send(lane, askers, false);
}

void StationCalls::send(Lane& lane, const QStringList& uids, bool isPart) {
  QByteArray markup;
  QStringList subjects;
  for (const QString& uid : uids) {
    const auto call = calls_.find(uid);
    if (call == calls_.end()) continue;
    subjects += call->subject;
    call->state = isPart ? Call::State::Apart : Call::State::UnderWay;
    markup += call->markup;
  }
  const bool isCommand = &lane == &changes_;
  // The callbacks have to know their request before it exists, so they share this holder, which is
  // filled once the request is sent. Requests are told apart by it.
  const auto sent = std::make_shared<WeakRef<HttpCall>>();
  if (!isPart && !isCommand) lane.underWay = sent;
  HttpRequest request = pack_(markup);
  request.subjects = subjects;
  request.purpose = isCommand ? HttpRequest::Purpose::Command : HttpRequest::Purpose::Read;
  // A whole request for questions is not cut off when patience ends: it goes on while its quick
  // questions are asked again in parts. Those parts do get a time limit.
  PendingCall silence;
  if (isPart)
    request.timeLimit = Troublemakers::patience;
  else if (&lane == &questions_)
    silence = after(Troublemakers::patience, &owner_, [=, this] { askQuickOnesApart(uids, sent); });
  else if (&lane == &alone_ && DataMethod::isQuick(markup))
    request.timeLimit = Troublemakers::patienceAlone;
  // This copies silence, which therefore has to be set before. The lane is freed only if this
  // request still holds it, since askQuickOnesApart() may have let the next one go.
  const HttpClient::Done done = [=, this, &lane](const HttpResponse& response) mutable {
    silence.cancel();
    if (lane.underWay == sent) lane.underWay = nullptr;
    take(lane, uids, isPart, response);
  };
  // While a session is renewed, the lane stays taken and silence keeps running, as done() has not
  // run yet.
  const auto repeatOrEnd = [this, request, done](const HttpResponse& response) {
    if (renewSession && seemsEnded(request, response)) return renewAndRepeat(request, response, done);
    done(response);
  };
  *sent = HttpClient::instance().send(request, &owner_, repeatOrEnd).get();
  if (!expiry_.isPending()) expiry_ = after(sweep, &owner_, [this] { dropExpired(); });
}

// Where answers come later, an empty reply only says that there is none yet, until they are overdue.
bool StationCalls::seemsEnded(const HttpRequest& request, const HttpResponse& response) const {
  const bool lacksContent = (!answersLater || isOverdue()) && response.isSuccess() && response.body.isEmpty();
  return lacksContent || isTurnedAway(request, response) || hasErrorRoot(response);
}

void StationCalls::renewAndRepeat(const HttpRequest& request, const HttpResponse& response,
                                  const HttpClient::Done& done) {
  renewSession([this, request, response, done](bool isRenewed) {
    // A command is not repeated and ends with its first response. A question goes out again with
    // done() itself, so a second sign of a lost session starts no further renewal.
    if (!isRenewed || request.purpose == HttpRequest::Purpose::Command) return done(response);
    HttpClient::instance().send(request, &owner_, done);
  });
}

// What nobody has answered yet, and no part of the request asks for.
QStringList StationCalls::openOf(const QStringList& uids, bool isPart) const {
  QStringList open = uids;
  open.removeIf([&](const QString& uid) {
    const auto call = calls_.constFind(uid);
    return call == calls_.cend() || (call->state == Call::State::Apart && !isPart);
  });
  return open;
}

void StationCalls::askQuickOnesApart(const QStringList& uids, const Request& sent) {
  QStringList questions = openOf(uids, false);
  questions.removeIf([this](const QString& uid) { return !DataMethod::isQuick(calls_[uid].markup); });
  if (divide(uids, questions, false)) late_.push_back({uids, sent});
  if (questions_.underWay == sent) questions_.underWay = nullptr;  // the next has waited long enough
  plan();
}

// A request that would still be of use only on a slow station takes a connection from dashboards and
// pictures. Its reply may also bring what the station owes.
void StationCalls::dropLate() {
  if (isOwing()) return;
  std::erase_if(late_, [this](const Late& late) {
    const Ref<HttpCall> request = late.request->get();
    const bool isOver = !request || !request->isRunning() || openOf(late.uids, false).isEmpty();
    if (request && isOver) request->cancel();
    return isOver;
  });
}

// Several may ask the same.
StationCalls::Questions StationCalls::byWords(const QStringList& uids) const {
  Questions questions;
  QHash<QByteArray, qsizetype> places;
  for (const QString& uid : uids) {
    const QByteArray words = calls_[uid].words(uid);
    if (!places.contains(words)) {
      places.insert(words, questions.size());
      questions.emplaceBack();
    }
    questions[places[words]] += uid;
  }
  return questions;
}

// True when the open questions of a request are asked once more, in several.
bool StationCalls::divide(const QStringList& uids, const QStringList& open, bool isPart) {
  const Questions questions = byWords(open);
  // Identifiers outside open count one each: of ten, with four open that ask three different
  // things, mayDivide() gets 3 + 6 = 9.
  const qsizetype answered = uids.size() - open.size();
  if (open.isEmpty() || !troublemakers_.mayDivide(questions.size() + answered, isPart)) return false;
  // Marked before the parts are sent, so that the end of the whole request leaves these calls to
  // the parts.
  for (const QString& uid : open) calls_[uid].state = Call::State::Apart;
  troublemakers_.divide<Questions>(questions, [this](const Questions& part) {
    QStringList uids;
    for (const QStringList& askers : part) uids += askers;
    const QStringList needed = openOf(uids, true);
    if (!needed.isEmpty()) send(questions_, needed, true);
    return !needed.isEmpty();
  });
  return true;
}

void StationCalls::noteTrouble(const Lane& lane, const QStringList& uids, bool isPart, bool isTaken) {
  // Blame needs a single question. This also turns away an empty list, so uids[0] exists.
  if (byWords(uids).size() != 1) return;
  const QByteArray words = calls_[uids[0]].words(uids[0]);
  if (isPart && !isTaken) troublemakers_.noteFailedAlone(words);
  if (&lane == &alone_ && isTaken) troublemakers_.noteAnsweredAlone(words);
}

void StationCalls::take(Lane& lane, const QStringList& uids, bool isPart, const HttpResponse& response) {
  const XmlView answers = readAnswers(response);
  const bool hasNothingYet = answersLater && response.isSuccess() && response.body.isEmpty();
  const bool isTaken = answers || hasNothingYet;
  const QStringList open = openOf(uids, isPart);
  const bool isWhole = &lane == &questions_ && !isPart;
  // All its questions are settled or asked apart, so this failure changes nothing. A poll has no
  // identifiers and must go on, or what the station owes would not be doubted.
  if (!isTaken && isWhole && open.isEmpty() && !uids.isEmpty()) return plan();
  // An empty reply where answers come later is no outcome. Parts, lone questions and changes count
  // only with answers or when the station cannot be reached.
  if (answers || (isWhole && !hasNothingYet) || response.isUnreachable()) respond(onOutcome, bool(answers));
  const bool isDivided = !isTaken && &lane == &questions_ && Troublemakers::isAboutQuestions(response) &&
                         divide(uids, open, isPart);
  if (isPart && isTaken) dropLate();
  if (isPart) troublemakers_.noteEnd(isTaken);
  if (isDivided) return plan();
  if (isPart || &lane == &alone_) noteTrouble(lane, open, isPart, isTaken);
  // Such a failure concerns its own calls only. doubt() would also fail questions that other
  // requests have left owed.
  const bool saysNothingOfOthers = isPart || &lane == &alone_ || response.end == HttpResponse::End::NotSent;
  if (!isTaken && saysNothingOfOthers) {
    fail(open);
    return plan();
  }

  // Owed until the answers below take them out. What is left then is what the request did not
  // answer.
  for (const QString& uid : open)
    if (const auto call = calls_.find(uid); call != calls_.end()) call->state = Call::State::Owed;
  for (const XmlView& one : answers.children()) answer(one);
  if (!answersLater || !isTaken) doubt();
  plan();
}

void StationCalls::answer(const XmlView& answer) {
  const QString uid = answer.attribute("uid");
  const auto found = calls_.constFind(uid);
  if (found == calls_.cend() || found->state == Call::State::Waiting) return;
  // Taken out before the reply runs, so that a second answer with this identifier finds nothing.
  const Call call = calls_.take(uid);
  qCDebug(trace).noquote() << "Request uid =" << uid << "was processed in"
                           << QTime::fromMSecsSinceStartOfDay(int(monotonicTime() - call.madeAt)).toString();
  guard(&owner_, [&] { call.reply(answer); });
}

// Questions, or changes that were not sent.
void StationCalls::fail(const QStringList& uids) {
  for (const QString& uid : uids) {
    if (!calls_.contains(uid)) continue;
    const Call call = calls_.take(uid);
    if (!call.change.isNull()) noticeNotSent(call.change);
    guard(&owner_, [&] { call.reply({}); });
  }
}

// The request has failed, or has left out what only it could have answered.
void StationCalls::doubt() {
  // Where answers come later, a doubtful change stays and may yet be answered, while a question
  // fails. Elsewhere both fail, and the mark that notice() sets keeps people from hearing of it
  // twice.
  for (Call& call : calls_)
    if (call.state == Call::State::Owed) call.notice();
  fail([this](const Call& call) {
    return call.state == Call::State::Owed && (!answersLater || call.change.isNull());
  });
}

void StationCalls::dropExpired() {
  // With a sweep every 15 seconds, a call fails some 600 to 615 seconds after it was made. Waiting
  // calls are no exception, and send() then leaves them out.
  fail([](const Call& call) { return monotonicTime() - call.madeAt > longestWork; });
  if (!calls_.isEmpty()) expiry_ = after(sweep, &owner_, [this] { dropExpired(); });
}

void StationCalls::fail(const std::function<bool(const Call&)>& isOver) {
  std::vector<Call> over;
  for (auto call = calls_.begin(); call != calls_.end();) {
    if (isOver(*call)) {
      // Replies run after the loop, since one that adds a call would change calls_ under the
      // iterator.
      over.push_back(*call);
      call = calls_.erase(call);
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
