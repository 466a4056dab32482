#pragma once

#include "connectors/station/station_calls.h"
#include "core/record.h"

namespace sarvik {

// The older channel of a station. Its methods take texts and answer with one.
class KvApi : public Object {
 public:
  using TextReply = std::function<void(const QString& text)>;  // null: failed
  // `header` is a list of names, `rows` a list of such lists. None: failed.
  using ResultReply = std::function<void(const Ref<Record>& headerAndRows)>;

  explicit KvApi(const QString& hostUrl);

  void call(TextReply reply, const QString& method, const QStringList& arguments);
  void getBQLResultset(const QString& query, ResultReply reply);

 private:
  StationCalls calls_;
};

}  // namespace sarvik
