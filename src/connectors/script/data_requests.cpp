/*
 * Gathers questions and commands, sends them in as few requests as the host allows, and hands the
 * answers to whoever asked. ask() and change() fill three queues, sendPending() empties them,
 * send() posts a batch, take() judges the response and settle() gives out the replies. A batch
 * that is slow or fails can be divided into parts. These share their Question objects with the
 * first request, so the callers of a question are served by whichever answers first.
 */
#include "connectors/script/data_requests.h"

#include "connectors/notices.h"
#include "connectors/respond.h"
#include "connectors/session_signs.h"
#include "core/error.h"
#include "core/frames.h"

namespace sarvik {

namespace {

constexpr double patience = 60'000;

// One for each question, or none at all.
std::vector<XmlView> answersIn(const HttpResponse& response, size_t count) {
  if (!response.isSuccess() || isPageForPeople(response) || hasErrorRoot(response)) return {};
  std::vector<XmlView> answers = XmlView::parse(response.body).children();
  // Answers belong to questions by their position, so a wrong count makes them useless. A single
  // error element would pass that test when one question was asked, and is therefore ruled out
  // here.
  const bool isRefusal = answers.size() == 1 && answers[0].name() == QLatin1String("error");
  if (answers.size() != count || isRefusal) answers.clear();
  return answers;
}

// An error beside a result is no more than a remark.
bool isConfirmed(const XmlView& answer) {
  return answer && (!answer.child("error") || answer.child("result"));
}

}  // namespace

struct DataRequests::Question {
  QByteArray words;
  QString change;  // as people read it; null when they are not to hear of it
  QString subject;
  double askedAt = 0;
  bool isApart = false;  // a part of its request asks for it
  std::vector<std::pair<const Object*, Reply>> callers;

  // An asker has one reply in a question, and asking again replaces it. Callers without an asker
  // cannot be told apart and are all kept.
  void join(const Object* asker, Reply reply) {
    if (asker)
      for (auto& [caller, old] : callers)
        if (caller == asker) return old.swap(reply);
    callers.emplace_back(asker, std::move(reply));
  }
};

void DataRequests::ask(const DataMethod& method, Reply reply, const Object* asker) {
  // Without a description the change stays null, so settle() shows no notice if it fails.
  if (method.isCommand()) return change(method, {}, std::move(reply));
  const QByteArray words = method.markup();
  if (method.isAlone() || troublemakers_.contains(words)) return askAlone(words, std::move(reply), asker);
  std::shared_ptr<Question>& question = open_[words];
  // The same words share one question while it is under way. Asked at second 10, it is joined at
  // second 30 without a new request; at second 75 it has outlived its patience and is sent again
  // with its old callers. One that parts ask for is only joined, however old it is.
  const bool isUnderWay = question && (question->isApart || monotonicTime() - question->askedAt < patience);
  if (!question) question = std::make_shared<Question>(Question{.words = words});
  question->join(asker, std::move(reply));
  if (isUnderWay) return;
  question->askedAt = monotonicTime();
  enqueue(pending_, question);
}

// These wait long, and meanwhile only the latest question of an asker counts.
void DataRequests::askAlone(const QByteArray& words, Reply reply, const Object* asker) {
  // Only waiting questions lose the asker here, since the one already sent has left alone_.
  for (const auto& older : alone_)
    std::erase_if(older->callers, [&](const auto& caller) { return asker && caller.first == asker; });
  std::erase_if(alone_, [](const auto& older) { return older->callers.empty(); });
  for (const auto& waiting : alone_)
    if (waiting->words == words) return waiting->join(asker, std::move(reply));
  enqueue(alone_,
          std::make_shared<Question>(Question{.words = words, .callers = {{asker, std::move(reply)}}}));
}

void DataRequests::change(const DataMethod& method, const QString& description, Reply reply) {
  const Question command{.words = method.markup(),
                         .change = description,
                         .subject = method.subject().isNull() ? description : method.subject(),
                         .callers = {{nullptr, std::move(reply)}}};
  enqueue(commands_, std::make_shared<Question>(command));
}

void DataRequests::enqueue(Questions& queue, std::shared_ptr<Question> question) {
  queue.push_back(std::move(question));
  // The first entry plans the sending, and whatever is queued until then goes along with it.
  if (!std::exchange(isSendPlanned_, true)) callLater(&owner_, [this] { sendPending(); });
}

void DataRequests::sendPending() {
  isSendPlanned_ = false;
  // Commands leave first, so that questions of the same round are sent after them. The queues are
  // emptied before sending, and what is added meanwhile waits for a new call.
  sendAll(std::exchange(commands_, {}), Way::Command);
  sendAll(std::exchange(pending_, {}), Way::Together);
  sendNextAlone();
}

void DataRequests::sendAll(Questions questions, Way way) {
  if (questions.empty()) return;
  if (together) return send(std::make_shared<Batch>(Batch{std::move(questions), way}));
  for (const auto& question : questions) send(std::make_shared<Batch>(Batch{{question}, way}));
}

void DataRequests::sendNextAlone() {
  // One at a time. The flag is raised only if something is waiting, because the right side is not
  // evaluated for an empty queue.
  if (alone_.empty() || std::exchange(isAloneUnderWay_, true)) return;
  sendAll({alone_.front()}, Way::Alone);
  alone_.erase(alone_.begin());
}

void DataRequests::send(const std::shared_ptr<Batch>& batch) {
  using Purpose = HttpRequest::Purpose;
  QByteArray body = session.isEmpty()
                        ? "<OrvaltRequest>"
                        : "<OrvaltRequest session=\"" + session.toHtmlEscaped().toUtf8() + "\">";
  QStringList subjects;
  for (const auto& question : batch->questions) {
    body += question->words;
    if (batch->way == Way::Command) subjects += question->subject;
  }
  body += "</OrvaltRequest>";
  HttpRequest request{.address = address,
                      .method = HttpRequest::Method::Post,
                      .body = body,
                      .purpose = batch->way == Way::Command ? Purpose::Command : Purpose::Read,
                      .subjects = subjects};
  // Parts have a hard limit. A whole request gets none here: when its patience runs out it goes
  // on, and only its quick questions are asked again beside it. A lone quick question has a limit
  // of its own.
  if (batch->isPart)
    request.timeLimit = Troublemakers::patience;
  else if (batch->way == Way::Together && together)
    batch->silence = after(Troublemakers::patience, &owner_, [this, batch] { askQuickOnesApart(batch); });
  else if (DataMethod::isQuick(batch->questions[0]->words))
    request.timeLimit = Troublemakers::patienceAlone;
  batch->call =
      HttpClient::instance()
          .send(request, &owner_, [this, batch](const HttpResponse& response) { take(batch, response); })
          .get();
}

void DataRequests::take(const std::shared_ptr<Batch>& batch, const HttpResponse& response) {
  batch->silence.cancel();
  std::erase(late_, batch);
  const std::vector<XmlView> answers = answersIn(response, batch->questions.size());
  // A success without usable answers looks like a login page in place of data, so it is treated
  // like a refusal.
  const bool seemsEnded = answers.empty() && (response.isSuccess() || hasRefusingStatus(response));
  // A batch is repeated once at most. Parts are created as repeated already, so they never renew
  // the session themselves.
  if (!seemsEnded || batch->isRepeated || !renewSession) return settle(*batch, response, answers);
  // The host may have carried the command out, so it is not sent a second time; the session is
  // renewed only for what comes later.
  if (batch->way == Way::Command) {
    renewSession([](bool) {});
    return settle(*batch, response, {});
  }
  renewSession([this, batch, response](bool isRenewed) {
    if (!isRenewed) return settle(*batch, response, {});
    batch->isRepeated = true;
    send(batch);
  });
}

// What nobody has answered yet, and no part of the request asks for.
DataRequests::Questions DataRequests::openOf(const Batch& batch) {
  // settle() empties the callers when it replies, which shows other batches with the same question
  // that it is done.
  Questions open = batch.questions;
  std::erase_if(open, [&](const auto& question) {
    return question->callers.empty() || (question->isApart && !batch.isPart);
  });
  return open;
}

void DataRequests::askQuickOnesApart(const std::shared_ptr<Batch>& batch) {
  Questions questions = openOf(*batch);
  std::erase_if(questions, [](const auto& question) { return !DataMethod::isQuick(question->words); });
  // Kept in late_ so that dropLate() can cancel it once nothing in it is open.
  if (divide(*batch, questions)) late_.push_back(batch);
}

// A request that would still be of use only on a slow host takes a connection from dashboards and pictures.
void DataRequests::dropLate() {
  std::erase_if(late_, [](const auto& batch) {
    const bool isOver = openOf(*batch).empty();
    if (const Ref<HttpCall> call = batch->call.get(); call && isOver) call->cancel();
    return isOver;
  });
}

// True when the questions are asked once more, in several requests.
bool DataRequests::divide(const Batch& batch, const Questions& questions) {
  if (batch.way != Way::Together || questions.empty()) return false;
  if (!troublemakers_.mayDivide(batch.questions.size(), batch.isPart)) return false;
  // Marked before the parts are sent: openOf() then leaves these questions out of the first
  // request, and ask() joins them without sending.
  for (const auto& question : questions) question->isApart = true;
  troublemakers_.divide<Questions>(questions, [this](const Questions& part) {
    const Batch batch{.questions = part, .way = Way::Together, .isRepeated = true, .isPart = true};
    // The first request may have answered in the meantime, so a part is checked again just before
    // it is sent.
    const bool isNeeded = !openOf(batch).empty();
    if (isNeeded) send(std::make_shared<Batch>(batch));
    return isNeeded;
  });
  return true;
}

void DataRequests::noteTrouble(const Batch& batch, bool isAnswered) {
  const Question& question = *batch.questions[0];
  if (batch.way == Way::Alone && isAnswered) troublemakers_.noteAnsweredAlone(question.words);
  // Blame falls only on a question that was alone in its part, as no other can have made that
  // request fail.
  if (batch.isPart && batch.questions.size() == 1 && !isAnswered && !question.callers.empty())
    troublemakers_.noteFailedAlone(question.words);
}

void DataRequests::settle(const Batch& batch, const HttpResponse& response,
                          const std::vector<XmlView>& answers) {
  const bool isAnswered = !answers.empty();
  // With answers the full list is needed, since the positions have to match. Without them only the
  // questions that are still open here are settled, and the parts see to the others.
  const Questions open = isAnswered ? Questions() : openOf(batch);
  const Questions& questions = isAnswered ? batch.questions : open;
  const bool isWhole = batch.way == Way::Together && !batch.isPart;
  // Its questions are all answered or left to parts, so a late failure of the first request is not
  // reported either.
  if (isWhole && questions.empty()) return;
  // A part or a lone question that fails may itself be the cause, so it says nothing about the
  // host unless that was unreachable.
  if (isAnswered || isWhole || response.isUnreachable()) respond(onOutcome, isAnswered);
  const bool isDivided = !isAnswered && Troublemakers::isAboutQuestions(response) && divide(batch, questions);
  if (batch.isPart && isAnswered) dropLate();
  if (batch.isPart) troublemakers_.noteEnd(isAnswered);
  // The callers stay in their questions, and the parts will settle them.
  if (isDivided) return;
  noteTrouble(batch, isAnswered);

  // From now on the same words are a new question.
  for (const auto& question : questions)
    if (const auto place = open_.constFind(question->words); place != open_.cend() && *place == question)
      open_.erase(place);
  // The batches under way still hold the cleared questions and answer their callers; only later
  // ones start afresh.
  if (batch.way == Way::Command) open_.clear();  // what was asked before it may be answered as of before
  // Lowered before sendNextAlone(), which would otherwise send nothing.
  if (batch.way == Way::Alone) isAloneUnderWay_ = false;
  sendNextAlone();

  // The queues and flags are settled by now, so a reply can ask again at once.
  for (size_t i = 0; i < questions.size(); ++i) {
    Question& question = *questions[i];
    XmlView answer = isAnswered ? answers[i] : XmlView();
    if (!question.change.isNull() && !isConfirmed(answer)) {
      // The caller gets an empty answer too, even if the host sent an error with details.
      answer = {};
      if (response.end == HttpResponse::End::NotSent)
        noticeNotSent(question.change);
      else
        noticeLost(question.change);
    }
    // The callers are taken out before the first reply runs, so another request with the same
    // question finds nobody left to answer.
    for (const auto& [asker, reply] : std::exchange(question.callers, {}))
      if (reply) guard(&owner_, [&] { reply(answer); });
  }
}

}  // namespace sarvik
