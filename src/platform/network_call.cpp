/*
 * Carries one request through Qt's network layer to a single final answer. start() sends it and
 * ties the reply's signals to the take functions, which fill response_ and tell the watcher.
 * takeEnd() then decides: a redirect or a repeat puts a new reply in place through startAgain(),
 * while everything else ends in finish(), which stops the call before it tells the caller. All
 * signal handlers rely on reply_ being the current reply, and stop() ends the call once, whoever
 * asks first.
 */
#include "platform/network_call.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QRegularExpression>
#include <QTimer>

#include "core/error.h"
#include "platform/addresses.h"
#include "platform/network_http.h"

namespace sarvik {

using End = HttpResponse::End;
using Purpose = HttpRequest::Purpose;
using Redirects = HttpRequest::Redirects;

namespace {

constexpr int mostRedirects = 5;
constexpr qint64 largestRead = 256 << 10;

// A body that can be read once. When a connection breaks, the network layer rewinds the body and sends the
// request again, also one that the host has already acted on; a body that refuses ends it there.
class OneWayBody : public QIODevice {
 public:
  // Unbuffered, so that QIODevice reads nothing ahead and pos() stays the place of the next byte
  // in bytes_.
  explicit OneWayBody(const QByteArray& bytes) : bytes_(bytes) { open(ReadOnly | Unbuffered); }
  qint64 size() const override { return bytes_.size(); }
  bool reset() override { return false; }

 protected:
  qint64 readData(char* data, qint64 length) override {
    const qint64 count = std::min<qint64>(length, bytes_.size() - pos());
    if (count <= 0) return -1;
    std::copy_n(bytes_.constData() + pos(), count, data);
    return count;
  }
  qint64 writeData(const char*, qint64) override { return -1; }

 private:
  const QByteArray bytes_;
};

QByteArray encodeForm(const std::vector<std::pair<QString, QString>>& fields) {
  QStringList parts;
  for (const auto& [name, value] : fields) parts += escapeComponent(name) + '=' + escapeComponent(value);
  return parts.join('&').toLatin1();
}

// A line break within a name or value would begin another header on the wire, so canStart() turns
// such a request down.
bool isOneLine(const HttpHeader& header) {
  static const QRegularExpression lineEnds(QStringLiteral("[\\r\\n\\0]"));
  return !(header.name + header.value).contains(lineEnds);
}

std::vector<HttpHeader> headersOf(const QNetworkReply& reply) {
  std::vector<HttpHeader> headers;
  // Several cookies come as lines of one header.
  for (const auto& [name, values] : reply.rawHeaderPairs())
    for (const QByteArray& value : values.split('\n'))
      headers.push_back({QString::fromLatin1(name), QString::fromUtf8(value)});
  return headers;
}

// Whether the error only repeats what the status of a whole answer says.
bool isStatusError(QNetworkReply::NetworkError error, int status) {
  // Qt numbers connection and proxy errors up to UnknownProxyError, and those made from a status
  // above it, apart from the two named here. So a 404 with ContentNotFoundError is a whole answer,
  // but a 404 whose connection broke is not.
  return status >= 400 && error > QNetworkReply::UnknownProxyError &&
         error != QNetworkReply::ContentReSendError && error != QNetworkReply::ProtocolFailure;
}

bool isUnreachable(QNetworkReply::NetworkError error) {
  return error == QNetworkReply::ConnectionRefusedError || error == QNetworkReply::HostNotFoundError;
}

bool haveSameOrigin(const QUrl& a, const QUrl& b) {
  return a.scheme() == b.scheme() && a.host() == b.host() && a.port() == b.port();
}

}  // namespace

NetworkCall::NetworkCall(NetworkHttp& client, const HttpRequest& request, Object* receiver,
                         HttpClient::Done done, HttpClient::Watcher watcher)
    : client_(client),
      request_(request),
      url_(requestUrl(request.address)),
      host_(url_.authority()),
      receiver_(receiver),
      done_(std::move(done)),
      watcher_(std::move(watcher)) {
  // A POST keeps ByMethod, and mayRepeat() accepts nothing but Read, so it is not sent again.
  if (request.purpose == Purpose::ByMethod && request.method == HttpRequest::Method::Get)
    request_.purpose = Purpose::Read;
  if (request.subjects.isEmpty()) request_.subjects = QStringList(request.address);
  if (!request.form.empty()) request_.body = encodeForm(request.form);
  if (request.method == HttpRequest::Method::Post && request.contentType.isEmpty())
    request_.contentType = QStringLiteral("application/x-www-form-urlencoded");
  // The type travels as an ordinary header, which lets redirect() remove it together with the
  // body.
  if (!request_.contentType.isEmpty()) request_.headers.push_back({"Content-Type", request_.contentType});
}

bool NetworkCall::canStart() const {
  return url_.isValid() && std::ranges::all_of(request_.headers, isOneLine);
}

// A command waits for an earlier call that shares at least one subject: {a, b} waits for {b, c}.
// An earlier call that has started but been silent for longer than longestSilence no longer holds
// it back; one that has not started still does.
bool NetworkCall::mustFollow(const NetworkCall& earlier) const {
  if (earlier.started_ && monotonicTime() - earlier.lastByte_ > longestSilence) return false;
  const QStringList& taken = earlier.request_.subjects;
  return isCommand() && std::ranges::any_of(request_.subjects,
                                            [&](const QString& subject) { return taken.contains(subject); });
}

void NetworkCall::start() {
  started_ = true;
  auto* body = new OneWayBody(request_.body);
  reply_ = client_.managerFor(*this).sendCustomRequest(
      networkRequest(), request_.method == HttpRequest::Method::Post ? "POST" : "GET", body);
  // The network layer reads the body while it sends, so the body lives as long as the reply and is
  // deleted with it.
  body->setParent(reply_);
  if (request_.readAhead > 0) limitReadAhead();
  on(&QNetworkReply::metaDataChanged, &NetworkCall::takeHeaders);
  on(&QNetworkReply::readyRead, &NetworkCall::takeData);
  on(&QNetworkReply::uploadProgress, &NetworkCall::takeUpload);
  on(&QNetworkReply::finished, &NetworkCall::takeEnd);
  noteByte();
  watchTime();
  if (isCommand() && !request_.body.isEmpty()) watchLeaving();
}

// A reply starts on the next turn, and until then forgets the limit. At its headers it is too late: the
// network thread looks at nothing else while bytes keep coming.
void NetworkCall::limitReadAhead() {
  QMetaObject::invokeMethod(
      reply_, [reply = reply_.data(), bytes = request_.readAhead] { reply->setReadBufferSize(bytes); },
      Qt::QueuedConnection);
}

void NetworkCall::startAgain() {
  // The redirect count survives, as the limit holds for the whole chain; status, headers and body
  // of the last reply go. A status of 0 again means that no answer has come.
  response_ = {.redirects = response_.redirects};
  drop();
  start();
}

// Only of a body is it known when it leaves. Connections are made in real time, whatever the clock says.
// The timer keeps its function for the whole time, also when the reply is long gone.
void NetworkCall::watchLeaving() {
  QTimer::singleShot(longestLeaving, reply_, [call = WeakRef<NetworkCall>(this)] {
    const Ref<NetworkCall> self = call.get();
    if (self && self->isRunning() && !self->hasLeft_)
      self->fail(End::NotSent, QStringLiteral("No connection to the host"));
  });
}

// The connection holds a Ref, so the call lives on while its reply does, even if the caller drops
// it. The reply is compared because a replaced or aborted one may still send signals, and these
// must not touch the state of its successor.
template <class Source, class... Arguments>
void NetworkCall::on(void (Source::*signal)(Arguments...), void (NetworkCall::*handler)(Arguments...)) {
  QObject::connect(reply_, signal, reply_,
                   [self = Ref<NetworkCall>(this), reply = reply_.data(), handler](Arguments... arguments) {
                     if (self->reply_ == reply) (self.get()->*handler)(arguments...);
                   });
}

QNetworkRequest NetworkCall::networkRequest() const {
  QNetworkRequest request(url_);
  const auto cookies = [](bool use) { return use ? QNetworkRequest::Automatic : QNetworkRequest::Manual; };
  request.setAttribute(QNetworkRequest::CookieLoadControlAttribute, cookies(request_.sendCookies));
  request.setAttribute(QNetworkRequest::CookieSaveControlAttribute, cookies(request_.storeCookies));
  // Qt must not follow redirects by itself, since redirect() checks the target and adjusts method,
  // body and headers.
  request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
  request.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
  // Qt checks how strongly an answer was packed only beyond this many unpacked bytes, so a well
  // packed one within the limit gets through. takeData() enforces the limit itself.
  request.setDecompressedSafetyCheckThreshold(request_.sizeLimit);
  // Their connections are not kept: the host may close one that is idle just when it is used again.
  if (isCommand() || isRepeated_) request.setRawHeader("Connection", "close");
  // The network layer never goes on with a packed answer that it has held up.
  if (request_.readAhead > 0 && request_.readAhead < request_.sizeLimit)
    request.setRawHeader("Accept-Encoding", "identity");
  if (!request_.useCache) {
    request.setRawHeader("Cache-Control", "no-cache");
    request.setRawHeader("Pragma", "no-cache");
  }
  // These come last and so replace a header of the same name set above. Of two with one name the
  // later wins, which for Content-Type is the one that the constructor appended.
  for (const auto& [name, value] : request_.headers)
    request.setRawHeader(name.toLatin1(), value.isEmpty() ? QByteArray("") : value.toUtf8());
  return request;
}

void NetworkCall::takeUpload(qint64 sent, qint64) {
  noteByte();
  if (sent > 0) noteLeft();
}

void NetworkCall::takeHeaders() {
  noteByte();
  noteLeft();
  response_.status = reply_->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
  response_.address = url_.toString(QUrl::FullyEncoded);
  response_.headers = headersOf(*reply_);
  // The headers of a redirect that will be followed are kept from the watcher.
  if (!isRedirected()) tell(watcher_.headers, response_);
}

void NetworkCall::takeData() {
  noteByte();
  QByteArray piece;
  for (QByteArray part; !(part = reply_->read(largestRead)).isEmpty();) {
    piece += part;
    // Checked after every part of at most 256 KiB, so no more than that is read past the limit. A
    // stream's body stays empty, so there the limit applies to one piece and not to the sum.
    if (response_.body.size() + piece.size() > request_.sizeLimit)
      return fail(End::Failed, QStringLiteral("The answer is too long"));
  }
  // The body of a redirect is read but dropped before it is counted, so progress begins with the
  // answer that follows.
  if (piece.isEmpty() || isRedirected()) return;
  if (watcher_.data && receiver_.expired()) return stop();  // or a stream would run on for nobody
  if (!watcher_.data) response_.body += piece;
  received_ += piece.size();
  const QString total = response_.header("Content-Length");  // absent from a packed answer
  // If this callback leads to stop(), watcher_ is emptied and the next line calls nobody.
  tell(watcher_.data, piece);
  tell(watcher_.progress, received_, total.isNull() ? -1 : total.toLongLong());
}

void NetworkCall::takeEnd() {
  takeData();
  // Taking the last bytes may already have ended the call, because the answer was too long or the
  // receiver is gone. There is no reply to ask then.
  if (!reply_) return;
  if (isRedirected()) return redirect();  // also with an error: 307 and 308 try to rewind the body
  const QNetworkReply::NetworkError error = reply_->error();
  if (error == QNetworkReply::SslHandshakeFailedError) return fail(End::Refused, reply_->errorString());
  // For a read these mean that a kept connection was closed just as it was used, which one more
  // try usually cures. Anything else may have been acted on by the host and fails.
  if (error == QNetworkReply::ContentReSendError || error == QNetworkReply::RemoteHostClosedError) {
    if (!mayRepeat()) return fail(End::Failed, QStringLiteral("Connection closed"));
    isRepeated_ = true;
    return startAgain();
  }
  if (isCommand() && !hasLeft_ && isUnreachable(error)) return fail(End::NotSent, reply_->errorString());
  if (error != QNetworkReply::NoError && !isStatusError(error, response_.status))
    return fail(End::Failed, reply_->errorString());

  // An error status is a complete answer too and keeps its body: a 404 ends as Complete with
  // ioError and a text like "404 Not Found", and isSuccess() is false.
  response_.end = End::Complete;
  if (response_.status >= 400) {
    const QByteArray reason = reply_->attribute(QNetworkRequest::HttpReasonPhraseAttribute).toByteArray();
    response_.errorNumber = HttpResponse::ioError;
    response_.errorText = QString::number(response_.status) + ' ' + QString::fromUtf8(reason);
  }
  finish();
}

// A status of 0 means that no headers have come. isRepeated_ is never reset here, so a read gets
// one repeat for its whole chain of redirects.
bool NetworkCall::mayRepeat() const {
  return request_.purpose == Purpose::Read && !request_.stream && !isRepeated_ && response_.status == 0;
}

bool NetworkCall::isRedirected() const {
  constexpr int redirects[] = {301, 302, 303, 307, 308};
  // Without a Location there is nowhere to go, and the answer is handed over as it is.
  return request_.redirects != Redirects::None && std::ranges::count(redirects, response_.status) &&
         !response_.header("Location").isEmpty();
}

void NetworkCall::redirect() {
  const QUrl named = url_.resolved(QUrl(response_.header("Location")));
  const QUrl target = requestUrl(named.toString(QUrl::FullyEncoded | QUrl::RemoveFragment));
  const bool isSameOrigin = haveSameOrigin(url_, target);
  const bool isLessSafe = url_.scheme() == "https" && target.scheme() != "https";
  // 307 and 308 ask for the same method and body again, so a body ties the request to its origin.
  // The lower codes turn a POST into a GET without a body, which may go elsewhere.
  const bool keepsBody = response_.status >= 307 && !request_.body.isEmpty();
  const bool mustStay = keepsBody || request_.redirects == Redirects::SameOrigin;
  if (!target.isValid() || isLessSafe || (!isSameOrigin && mustStay))
    return fail(End::Refused, QStringLiteral("The host sends the request where it must not go"));
  // Counted before comparing: the fifth redirect is followed, the sixth makes 6 > 5 and fails.
  if (++response_.redirects > mostRedirects) return fail(End::Failed, QStringLiteral("Too many redirects"));

  if (response_.status < 307 && request_.method == HttpRequest::Method::Post) {
    request_.method = HttpRequest::Method::Get;
    request_.body.clear();
    removeHeader("Content-Type");
  }
  // Credentials meant for one origin are not passed on to another.
  if (!isSameOrigin) removeHeader("Authorization");
  url_ = target;
  startAgain();
}

void NetworkCall::removeHeader(const char* name) {
  std::erase_if(request_.headers, [&](const HttpHeader& header) {
    return header.name.compare(QLatin1String(name), Qt::CaseInsensitive) == 0;
  });
}

void NetworkCall::watchTime() {
  if (request_.timeLimit <= 0) return;
  silence_.cancel();
  silence_ = after(lastByte_ + request_.timeLimit - monotonicTime(), this, [this] {
    // The timer is not restarted for every byte but looks again when it fires. With a limit of
    // 60000 and the last byte at 50000, it fires at 60000, finds 10000 of silence and waits 50000
    // more.
    if (monotonicTime() - lastByte_ < request_.timeLimit) return watchTime();
    fail(End::TimedOut, QStringLiteral("The host does not answer"));
  });
}

void NetworkCall::fail(End end, const QString& text) {
  // The status stays as the headers left it, so isUnreachable() tells a failure before any answer
  // from one in the middle of it.
  response_.end = end;
  response_.errorText = text;
  response_.errorNumber = end == End::Refused ? 0 : HttpResponse::ioError;
  finish();
}

void NetworkCall::finish() {
  // Copied first, since stop() clears done_. The callback runs last, when the call has already
  // left the client.
  const HttpClient::Done done = done_;
  stop();
  tell(done, response_);
}

// The types come from the callback alone; type_identity_t keeps the arguments out of the
// deduction, where QByteArray and const QByteArray& would clash. The callback is a copy, so it
// survives stop() emptying watcher_ while it runs.
template <class... Arguments>
void NetworkCall::tell(std::function<void(Arguments...)> callback,
                       const std::type_identity_t<Arguments>&... arguments) {
  if (!callback || receiver_.expired()) return;
  // Held for the length of the callback, which might otherwise drop the last reference to its own
  // receiver.
  const Ref<Object> receiver = receiver_.get();
  guard(receiver, [&] { callback(arguments...); });
}

void NetworkCall::stop() {
  // Marked as ended before anything else, so that a second stop() does nothing and the client is
  // told once.
  if (std::exchange(ended_, true)) return;
  drop();
  done_ = nullptr;
  watcher_ = {};
  if (started_) client_.leave(*this);
}

void NetworkCall::drop() {
  silence_.cancel();
  // reply_ is cleared before abort(), which sends finished() at once; on() then sees another reply
  // and ignores it. Deletion waits for the event loop, as this may run within a signal of that
  // very reply.
  QNetworkReply* reply = std::exchange(reply_, nullptr);
  if (!reply) return;
  reply->abort();
  reply->deleteLater();
}

}  // namespace sarvik
