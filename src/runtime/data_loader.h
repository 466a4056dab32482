#pragma once

#include "core/event.h"
#include "platform/http.h"

namespace sarvik {

// Posts forms and hands back the replies, never from a cache. Replies of several requests arrive as they
// come, each in `data`. A failure sends "error" and then "ioError" or "securityError", also when the request
// could not begin.
class DataLoader : public Object {
  KV_OBJECT(DataLoader)

 public:
  enum class Result : uint8_t {
    Binary,
    Text,
    Variables
  };  // the reply as bytes, as text, as the fields of a form

  explicit DataLoader(Result result = Result::Text) : result_(result) {}

  void load(const QString& address, Record* form = nullptr);

  const Value& data() const { return data_; }  // none for bytes
  const QByteArray& bytes() const { return bytes_; }

 private:
  void finish(const HttpResponse& response);

  Result result_;
  Value data_;
  QByteArray bytes_;
};

// "progress" and "httpStatus" on the way to "complete".
class LoadProgressEvent : public Event {
  KV_OBJECT(LoadProgressEvent)
  KV_MEMBER(int, status, setStatus, 0)  // of HTTP
  KV_MEMBER(double, bytesLoaded, setBytesLoaded, 0)
  KV_MEMBER(double, bytesTotal, setBytesTotal, 0)  // -1 when the host doesn't say

 public:
  using Event::Event;
};

}  // namespace sarvik
