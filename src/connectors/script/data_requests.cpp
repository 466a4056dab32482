#include "connectors/script/data_requests.h"

#include "core/error.h"
#include "core/frames.h"

namespace sarvik {

constexpr double patience = 60'000;

struct DataRequests::Question {
  QByteArray words;
  double askedAt = 0;
  std::vector<std::pair<const Object*, Reply>> callers;

  void join(const Object* asker, Reply reply) {
    if (asker)
      for (auto& [caller, old] : callers)
        if (caller == asker) return old.swap(reply);
    callers.emplace_back(asker, std::move(reply));
  }
};

void DataRequests::ask(const DataMethod& method, Reply reply, const Object* asker) {
  const QByteArray words = method.markup();
  std::shared_ptr<Question> question = method.isCommand() ? nullptr : open_.value(words);
  const bool isUnderWay = question && monotonicTime() - question->askedAt < patience;
  if (!question) {
    question = std::make_shared<Question>(Question{.words = words});
    if (!method.isCommand()) open_.insert(words, question);
  }
  question->join(asker, std::move(reply));
  if (isUnderWay) return;
  question->askedAt = monotonicTime();
  if (pending_.empty()) callLater(&owner_, [this] { sendPending(); });
  pending_.push_back(std::move(question));
}

void DataRequests::sendPending() {
  Batch batch = std::exchange(pending_, {});
  if (together) return send(std::move(batch));
  for (auto& question : batch) send({std::move(question)});
}

void DataRequests::send(Batch batch) {
  QByteArray body = session.isEmpty()
                        ? "<OrvaltRequest>"
                        : "<OrvaltRequest session=\"" + session.toHtmlEscaped().toUtf8() + "\">";
  for (const auto& question : batch) body += question->words;
  body += "</OrvaltRequest>";
  HttpClient::instance().send(
      {.address = address, .method = HttpRequest::Method::Post, .body = body}, &owner_,
      [this, batch = std::make_shared<Batch>(std::move(batch))](const HttpResponse& response) {
        take(*batch, response);
      });
}

void DataRequests::take(const Batch& batch, const HttpResponse& response) {
  if (response.status == 401 || response.status == 403) onExpiry();
  const XmlView root = response.isSuccess() ? XmlView::parse(response.body) : XmlView();
  std::vector<XmlView> answers = root.children();
  // A page for people, such as a login form, is no answer either.
  if (answers.size() != batch.size() || root.name() == QLatin1String("html"))
    answers.assign(batch.size(), XmlView());

  // From now on the same words are a new question.
  for (const auto& question : batch)
    if (open_.value(question->words) == question) open_.remove(question->words);
  for (size_t i = 0; i < batch.size(); ++i)
    for (const auto& [asker, reply] : std::exchange(batch[i]->callers, {}))
      if (reply) guard(&owner_, [&] { reply(answers[i]); });
}

}  // namespace sarvik
