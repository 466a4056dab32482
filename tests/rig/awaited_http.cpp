/*
 * Passes requests on to the network that was in place before, counts them, and lets a caller run
 * the event loop until the calls are done.
 */
#include "rig/awaited_http.h"

#include <QCoreApplication>
#include <QTimer>

#include "platform/background.h"

namespace sarvik {

Ref<HttpCall> AwaitedHttp::send(const HttpRequest& request, Object* receiver, Done done, Watcher watcher) {
  ++counts.sent;
  Done counted = [this, done = std::move(done)](const HttpResponse& response) {
    if (&HttpClient::instance() == this)
      counts.failed += !response.isSuccess();  // an answer may outlast this
    if (done) done(response);
  };
  Ref<HttpCall> call = network_.send(request, receiver, std::move(counted), std::move(watcher));
  // A stream may stay open indefinitely, so waiting for it would use up the whole patience.
  if (!request.stream) calls_.emplace_back(call);
  return call;
}

void AwaitedHttp::await() {
  const auto isBusy = [this] {
    std::erase_if(calls_, [](const WeakRef<HttpCall>& call) { return !call || !call->isRunning(); });
    return !calls_.empty();
  };
  QCoreApplication::processEvents();
  QTimer limit;
  limit.setSingleShot(true);
  // The timer also wakes the loop below, which would otherwise sleep on when no other event comes.
  limit.start(patience);
  while (isBusy() && limit.isActive()) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
  calls_.clear();
  if (awaitBackground()) QCoreApplication::processEvents();
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

}  // namespace sarvik
