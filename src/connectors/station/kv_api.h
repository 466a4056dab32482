#pragma once

#include "connectors/station/object_manager.h"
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

  // A method whose name does not begin with "get" counts as a change.
  void call(TextReply reply, const QString& method, const QStringList& arguments);
  void getBQLResultset(const QString& query, ResultReply reply);
  void getParentsAndPointsFromBQLResultset(const QString& query, const QStringList& points,
                                           ResultReply reply);

  // The component of the ord as the manager keeps it. None: failed.
  void getObject(const QString& ord, std::function<void(const Ref<RazorudObject>& object)> reply);
  void addBogToNode(const QString& ord, const QString& name, const QString& markup, TextReply reply);
  ObjectManager& objectManager() const { return *objectManager_; }

 private:
  StationCalls calls_;
  const Ref<ObjectManager> objectManager_;
};

}  // namespace sarvik
