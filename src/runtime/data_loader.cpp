/*
 * Posts a form over HTTP and turns the stages of the request into events. While the reply comes
 * in, the watcher sends "open", "httpStatus" and "progress"; finish() then stores the body, reads
 * it in the way chosen at construction and sends "complete", or sends the two error events.
 */
#include "runtime/data_loader.h"

#include <QUrlQuery>

#include "core/class_info.h"
#include "core/record.h"

namespace sarvik {

KV_REGISTER(DataLoader, Object, "")
    .property("data", &DataLoader::data)
    .event("open")
    .event("progress")
    .event("httpStatus")
    .event("complete")
    .event("error")
    .event("ioError")
    .event("securityError");
KV_REGISTER(LoadProgressEvent, Event, "")
    .member("status")
    .readOnly()
    .member("bytesLoaded")
    .readOnly()
    .member("bytesTotal")
    .readOnly();

static Value readForm(const QString& text) {
  auto fields = make<Record>();
  // In form encoding a plus is a space, which QUrlQuery doesn't decode. It is replaced before the
  // percent signs are decoded, so that an escaped plus survives: "a=1+2%2B3" gives "1 2+3".
  const QUrlQuery query(QString(text).replace(u'+', u' '));
  for (const auto& [name, value] : query.queryItems(QUrl::FullyDecoded)) fields->set(name, value);
  return fields;
}

void DataLoader::load(const QString& address, Record* form) {
  HttpRequest request{.address = address, .method = HttpRequest::Method::Post, .useCache = false};
  request.headers.push_back({"pragma", "no-cache"});
  if (form)
    for (const auto& [name, value] : form->members()) request.form.emplace_back(name.text(), value.toText());

  HttpClient::Watcher watcher;
  // The watcher's callbacks don't keep the loader alive. Each one takes a strong reference for its
  // own duration, since a listener may let go of the loader during the event.
  const WeakRef<DataLoader> self = this;
  watcher.headers = [self](const HttpResponse& response) {
    const Ref<DataLoader> loader = self.get();
    if (!loader) return;
    loader->dispatch("open"_n);
    auto event = make<LoadProgressEvent>("httpStatus"_n);
    event->setStatus(response.status);
    loader->dispatchEvent(*event);
  };
  watcher.progress = [self](qint64 received, qint64 total) {
    const Ref<DataLoader> loader = self.get();
    if (!loader) return;
    auto event = make<LoadProgressEvent>("progress"_n);
    event->setBytesLoaded(double(received));
    event->setBytesTotal(double(total));
    loader->dispatchEvent(*event);
  };
  HttpClient::instance().send(
      request, this, [this](const HttpResponse& response) { finish(response); }, watcher);
}

void DataLoader::finish(const HttpResponse& response) {
  // Listeners may drop the last reference while the events go out, and members are still used
  // between them.
  const Ref<DataLoader> self = this;
  // A failure leaves the data and bytes of an earlier reply in place.
  if (!response.isSuccess()) {
    dispatch("error"_n);
    dispatch(response.end == HttpResponse::End::Refused ? "securityError"_n : "ioError"_n);
    return;
  }
  // Stored before "complete" is sent, because listeners read the result from the loader.
  bytes_ = response.body;
  data_ = result_ == Result::Text        ? Value(response.text())
          : result_ == Result::Variables ? readForm(response.text())
                                         : Value();
  dispatch("complete"_n);
}

}  // namespace sarvik
