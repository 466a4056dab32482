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

  bool canStart() const;
  void start();
  void fail(HttpResponse::End end, const QString& text);
  bool isStream() const { return request_.stream; }
  const QString& host() const { return host_; }  // where it first went, with the port

  void cancel() override { stop(); }
  bool isRunning() const override { return !ended_; }

 private:
  template <class Source, class... Arguments>
  void on(void (Source::*signal)(Arguments...), void (NetworkCall::*handler)(Arguments...));
  QNetworkRequest networkRequest() const;

  void takeHeaders();
  void takeData();
  void takeUpload(qint64, qint64) { noteByte(); }
  void takeEnd();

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
  int redirects_ = 0;
  bool started_ = false;
  bool ended_ = false;
  double lastByte_ = 0;
  PendingCall silence_;
};

}  // namespace sarvik
