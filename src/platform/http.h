#pragma once

#include <QByteArray>
#include <QStringList>
#include <functional>
#include <utility>
#include <vector>

#include "core/object.h"

namespace sarvik {

struct HttpHeader {
  QString name;
  QString value;
};

// What is asked for. The address goes out as its bytes stand: repeated parameters, empty segments and "%2F"
// stay. Blanks, "#" and stray "%" are escaped, other characters and "%uXXXX" go as UTF-8.
struct HttpRequest {
  enum class Method : uint8_t { Get, Post };
  enum class Redirects : uint8_t { Follow, SameOrigin, None };
  enum class Purpose : uint8_t {
    ByMethod,  // a GET is a read; a POST waits for its turn and is sent once
    Read,      // sent once more when the connection closes before any answer, as an idle one may
    Command    // leaves soon on a connection of its own, or ends as NotSent; never sent twice
  };

  static constexpr qint64 usualSizeLimit = 64 << 20;

  QString address;
  Method method = Method::Get;
  QByteArray body;
  std::vector<std::pair<QString, QString>> form;  // ordered fields; sent form-encoded in place of the body
  QString contentType;
  std::vector<HttpHeader> headers;
  bool sendCookies = true;
  bool storeCookies = true;
  bool useCache = true;
  Redirects redirects = Redirects::Follow;  // at most 5; no body goes to another origin
  double timeLimit = 60'000;                // milliseconds without a byte; 0: none
  bool stream = false;  // a long-lived answer, beside the six requests at a time of a host
  Purpose purpose = Purpose::ByMethod;
  // What a command changes; by default what its address names. Changes of the same thing leave one after the
  // other, since on two connections the later one could arrive first.
  QStringList subjects;
  qint64 sizeLimit = usualSizeLimit;  // bytes of the unpacked body that is kept; a longer answer fails
  qint64 readAhead = 0;  // bytes that may wait for the watcher, before the host has to wait; 0: any number
};

struct HttpResponse {
  // Refused: for its certificate or the address that a redirect names. NotSent: a command that never left.
  enum class End : uint8_t { Complete, Failed, Refused, TimedOut, Cancelled, NotSent };

  static constexpr int ioError = 2032;  // the host did not answer, not in time, or with an error status

  End end = End::Failed;
  int errorNumber = 0;
  QString errorText;
  int status = 0;
  QString address;  // after redirects
  int redirects = 0;
  std::vector<HttpHeader> headers;
  QByteArray body;  // also of an error answer

  bool isSuccess() const { return end == End::Complete && status < 400; }
  bool isUnreachable() const { return end == End::NotSent || (end == End::Failed && status == 0); }
  QString header(const QString& name) const;  // the first of that name, in any letter case; null without one
  QString text() const;                       // in the declared encoding, UTF-8 by default
};

// One request under way. Dropping it changes nothing; cancel() ends it and calls nobody.
class HttpCall : public Object {
 public:
  virtual void cancel() = 0;
  virtual bool isRunning() const = 0;
};

// The one way to hosts. All requests of the process share one cookie jar, keyed by host and port.
class HttpClient {
 public:
  using Done = std::function<void(const HttpResponse&)>;
  struct Watcher {  // told before the end, each as often as it happens
    std::function<void(const HttpResponse&)> headers;
    std::function<void(qint64 received, qint64 total)> progress;  // total -1: unknown
    // A stream's bytes, which are not kept in the body then.
    std::function<void(const QByteArray& piece)> data;
  };

  static HttpClient& instance();
  static HttpClient* replace(HttpClient* client);  // for tests; returns the one before

  virtual ~HttpClient() = default;

  // `done` is called once, on a later turn, also for a request that cannot start, unless the receiver is gone
  // or the call was cancelled. Nothing but a read is sent twice.
  virtual Ref<HttpCall> send(const HttpRequest& request, Object* receiver, Done done,
                             Watcher watcher = {}) = 0;
  virtual void clearCookies(const QString& address) = 0;  // of the host and port of the address
  virtual std::vector<HttpHeader> cookies(const QString& address) const = 0;
};

}  // namespace sarvik
