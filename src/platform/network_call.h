#pragma once

#include <QPointer>
#include <QUrl>

#include "core/clock.h"
#include "platform/http.h"

class QNetworkReply;
class QNetworkRequest;

namespace sarvik {

class NetworkHttp;

// One request with the redirects that it takes. The signals of its reply keep it alive.
class NetworkCall final : public HttpCall {
 public:
  NetworkCall(NetworkHttp& client, const HttpRequest& request, Object* receiver, HttpClient::Done done,
              HttpClient::Watcher watcher);

  static constexpr int longestLeaving = 4000;  // milliseconds; a command that is later is worse than none
  // Of a command, after which nobody waits for it any more.
  static constexpr double longestSilence = 30'000;

  bool canStart() const;
  void start();
  void fail(HttpResponse::End end, const QString& text);
  bool isCommand() const { return request_.purpose == HttpRequest::Purpose::Command; }
  bool isQuestion() const {  // rather than a file
    return request_.purpose == HttpRequest::Purpose::Read && request_.method == HttpRequest::Method::Post;
  }
  bool isRepeated() const { return isRepeated_; }
  bool isStream() const { return request_.stream; }
  bool hasStarted() const { return started_; }
  bool mustFollow(const NetworkCall& earlier) const;  // it changes the same thing
  // Of the requests that take turns with it: those to the host where it first went, commands apart.
  QString lane() const { return isCommand() ? host_ + QStringLiteral(" commands") : host_; }

  void cancel() override { stop(); }
  bool isRunning() const override { return !ended_; }

 private:
  template <class Source, class... Arguments>
  void on(void (Source::*signal)(Arguments...), void (NetworkCall::*handler)(Arguments...));
  QNetworkRequest networkRequest() const;

  void takeHeaders();
  void takeData();
  void takeUpload(qint64 sent, qint64);
  void takeEnd();

  void noteLeft() { hasLeft_ = true; }
  void watchLeaving();
  void limitReadAhead();
  bool mayRepeat() const;
  void startAgain();

  bool isRedirected() const;
  void redirect();
  void removeHeader(const char* name);

  void noteByte() { lastByte_ = monotonicTime(); }
  void watchTime();

  template <class... Arguments>
  void tell(std::function<void(Arguments...)> callback, const std::type_identity_t<Arguments>&... arguments);
  void finish();
  void stop();
  void drop();

  NetworkHttp& client_;
  HttpRequest request_;
  QUrl url_;
  const QString host_;
  WeakRef<Object> receiver_;
  HttpClient::Done done_;
  HttpClient::Watcher watcher_;
  QPointer<QNetworkReply> reply_;
  HttpResponse response_;
  qint64 received_ = 0;
  bool started_ = false;
  bool hasLeft_ = false;
  bool isRepeated_ = false;
  bool ended_ = false;
  double lastByte_ = 0;
  PendingCall silence_;
};

}  // namespace sarvik
