#pragma once

#include "platform/http.h"

namespace sarvik {

// The real network, for time that stands still: it knows what is under way, so that the clock can wait for
// it.
class AwaitedHttp : public HttpClient {
 public:
  AwaitedHttp() : network_(HttpClient::instance()) { HttpClient::replace(this); }
  ~AwaitedHttp() override { HttpClient::replace(&network_); }

  Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) override;
  void clearCookies(const QString& address) override { network_.clearCookies(address); }
  std::vector<HttpHeader> cookies(const QString& address) const override { return network_.cookies(address); }

  // Runs the event loop until all requests are answered. Nobody waits again for one that took longer than
  // `patience`, in real milliseconds.
  void await();
  int patience = 3000;

  struct Counts {
    int sent = 0;
    int failed = 0;
  } counts;

 private:
  HttpClient& network_;
  std::vector<WeakRef<HttpCall>> calls_;
};

}  // namespace sarvik
