#pragma once

#include "core/clock.h"
#include "platform/http.h"

namespace sarvik {

// Takes the place of the network while it lives. It records the requests and answers each on a later turn by
// the function that it was given; without one a test answers by hand.
//
//   FakeHttp http([](const HttpRequest& request) { return FakeHttp::text("<users/>"); });
class FakeHttp : public HttpClient {
 public:
  using Answer = std::function<HttpResponse(const HttpRequest&)>;

  class Call : public HttpCall {
   public:
    Call(const HttpRequest& request, Object* receiver, Done done, Watcher watcher)
        : request(request), watcher(std::move(watcher)), receiver_(receiver), done_(std::move(done)) {}

    void answer(const HttpResponse& response) {
      const Done done = std::exchange(done_, nullptr);
      if (done && !receiver_.expired()) done(response);
    }
    void answer(const QString& body, int status = 200) { answer(text(body, status)); }
    void cancel() override { done_ = nullptr; }
    bool isRunning() const override { return bool(done_); }

    const HttpRequest request;
    const Watcher watcher;

   private:
    WeakRef<Object> receiver_;
    Done done_;
  };

  explicit FakeHttp(Answer answer = nullptr)
      : answer_(std::move(answer)), before_(HttpClient::replace(this)) {}
  ~FakeHttp() override { HttpClient::replace(before_); }

  static HttpResponse text(const QString& body, int status = 200) {
    HttpResponse response;
    response.end = HttpResponse::End::Complete;
    response.status = status;
    response.body = body.toUtf8();
    return response;
  }

  const std::vector<Ref<Call>>& calls() const { return calls_; }
  Call& last() { return *calls_.back(); }

  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override {
    const auto call = make<Call>(request, receiver, std::move(done), std::move(watcher));
    calls_.push_back(call);
    if (answer_)
      after(0, nullptr, [call, answer = answer_] {
        if (call->isRunning()) call->answer(answer(call->request));
      });
    return call;
  }
  void clearCookies(const QString& address) override { clearedCookies.push_back(address); }
  std::vector<HttpHeader> cookies(const QString&) const override { return jar; }

  std::vector<HttpHeader> jar;  // what cookies() returns
  QStringList clearedCookies;

 private:
  Answer answer_;
  HttpClient* before_;
  std::vector<Ref<Call>> calls_;
};

}  // namespace sarvik
