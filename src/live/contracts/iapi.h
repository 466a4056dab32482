#pragma once

#include <functional>

#include "core/observable_list.h"
#include "core/record.h"
#include "core/xml.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

class IRazorudTrendOption;
class SarvikDataDefinition;
class SarvikTreeNode;
class SarvikUser;
class SarvikValue;
class SarvikValueSeries;

// What stands in a file: text, or the bytes of a kind of file that is none. Both are empty after a failure.
struct FileContent {
  QString text;
  QByteArray bytes;
  QString failure;       // why, where that is known
  bool isFinal = false;  // the host has said what it has to say: asking again is of no use
};

// One server, of whatever kind. Everything that the viewer knows of it comes through here; SarvikAPI finds
// the connector of a host.
//
// A callback runs at most once: inside the call, when the answer is at hand, or later. Nothing is thrown to
// the caller; a failure arrives as the callback's empty form. An operation that a kind of server does not
// offer does nothing, which is what this class does: a connector overrides what it serves. It calls nobody,
// except that those which queries wait for (nodes, drill-down, getTrendData) fail at once.
// Callbacks may be missing. Whoever waits for one holds what it needs weakly, since an answer may take
// minutes.
class ISarvikAPI : public Object {
  KV_OBJECT(ISarvikAPI)

 public:
  using Done = std::function<void()>;
  using Success = std::function<void(bool succeeded)>;
  using TextReply = std::function<void(const QString& text)>;                  // null: failed
  using ListReply = std::function<void(const Ref<ObservableList>& items)>;     // none: failed
  using NodeReply = std::function<void(const Ref<SarvikTreeNode>& node)>;      // none: failed
  using UserReply = std::function<void(const Ref<SarvikUser>& user)>;          // none: failed
  using ElementReply = std::function<void(const Ref<Xml>& element)>;           // none: the server has none
  using DefinitionReply = std::function<void(const Ref<Object>& definition)>;  // an Xml, a definition or none
  using DocumentReply =
      std::function<void(const FileContent& content, const QString& fileOrd, const QString& label)>;
  using ValueReply = std::function<void(const QString& value, const QString& status, const QString& error)>;
  using TrendReply = std::function<void(const QStringList& times, const QStringList& values)>;
  using AlarmClassReply = std::function<void(const Ref<ObservableList>& classes, double unacknowledged)>;

  explicit ISarvikAPI(const QString& host = {}) : host_(host) {}

  // --- connection ---
  virtual QString destination() const { return host_; }  // the host served; most connectors keep their own
  virtual void setDestination(const QString&) {}
  virtual bool synchronous() const { return false; }
  virtual void setSynchronous(bool) {}
  virtual ISarvikAPI* secondaryApi() { return this; }  // the second instance of the host
  virtual void setSecondaryApi(ISarvikAPI*) {}
  virtual double timeout() const { return 30'000; }
  virtual double requestTimeout() const { return 0; }  // a live value asks again after so many milliseconds
  virtual void enableSecurity() {}
  virtual QString fixPath(const QString& ord) const { return ord; }

  // --- login: see ILoginConnector for the outcome ---
  virtual void openSession() {}
  virtual void logout(const QString& /*ord*/ = {}, Record* /*parameters*/ = nullptr) {}

  // --- users ---
  virtual void listUsers(ListReply, const QString& /*group*/ = "", SarvikUser* /*currentUser*/ = nullptr) {}
  virtual void getUser(UserReply, const QString& /*login*/ = "") {}  // "": who is logged in
  virtual void putUser(SarvikUser&) {}                               // the user sends "userSaved" when it is
  virtual void removeUser(SarvikUser&) {}
  virtual void getUserRoot(NodeReply) {}
  virtual QString getUserDir(const QString& /*login*/) const { return ""; }  // ends with "/"
  virtual QString getKvmlDir(const QString& /*login*/) const { return ""; }  // where dashboards are saved
  virtual QStringList getUserOrds(const QString& /*login*/) const { return {}; }

  // --- navigation tree ---
  virtual void getTags(ListReply) {}
  virtual void getNode(NodeReply, const QString& nodeOrd);
  virtual void getChildNodes(ListReply, SarvikTreeNode& parent, const QString& tags);
  virtual void getFirstChildByData(NodeReply, SarvikDataDefinition& parent);
  virtual void getData(ListReply, SarvikTreeNode* /*parent*/, const QString& /*nodeOrd*/ = {},
                       const QString& /*tags*/ = {}) {}
  virtual void getDrillDownData(ListReply, SarvikValue& parent);  // a value or a series
  // The parent is a node or an ord.
  virtual void getDocumentTree(ListReply, const Value& /*parent*/, const QString& /*tags*/,
                               const QString& /*documentFilter*/ = "kvml", const QString& /*viewFilter*/ = "",
                               const QString& /*fileFilter*/ = "", bool /*showDocuments*/ = true,
                               bool /*recurse*/ = true) {}
  virtual void listNodeDocuments(ListReply, SarvikTreeNode&) {}          // records with `label` and `ord`
  virtual void getSarvikViews(ListReply, const QString& /*fileOrd*/) {}  // with `nodeId`, `file` and `name`

  // --- documents and files ---
  virtual QString getCachedDocumentFromOrd(const QString& /*ord*/) const { return {}; }
  virtual void getNavFile(TextReply, const QString& /*ord*/) {}
  virtual void getNodeDocumentFromOrd(DocumentReply, const QString& /*ord*/, bool /*forceRefresh*/ = false) {}
  virtual void getNodeDocument(TextReply, const Value& /*parent*/, const QString& /*documentName*/) {}
  virtual void setNodeDocument(Done, const Value& /*parent*/, const QString& /*documentName*/,
                               const QString& /*fileOrd*/, const QString& /*markup*/) {}
  // The reply is what the server says. A failure calls `failed`, or the reply with null when there is none.
  virtual void uploadFile(TextReply, const QString& /*ord*/, const QByteArray& /*data*/, Done /*failed*/ = {},
                          bool /*overwrite*/ = true, bool /*unzip*/ = false) {}
  virtual void copyFile(Success, const QString& /*ord*/, const QString& /*target*/) {}
  virtual void moveFile(Success, const QString& /*ord*/, const QString& /*target*/) {}
  virtual void renameFile(Success, const QString& /*ord*/, const QString& /*name*/) {}
  virtual void deleteFile(Success, const QString& /*ord*/) {}
  virtual void makeDir(Success, const QString& /*ord*/) {}

  // --- addresses ---
  virtual QString getResourceUrl(const QString& /*ord*/, Record* /*parameters*/ = nullptr) const {
    return "";
  }
  virtual QString getResourceOrd(const QString& url, const QString& /*baseOrd*/) const { return url; }
  virtual QString getViewerUrl(const QString& /*fileOrd*/, const QString& /*navOrd*/) const { return ""; }

  // --- points and histories ---
  // A connector may fill in the definition itself and update it again; after a failure it calls
  // updateFailed().
  virtual void getDataDefinitionXML(ElementReply, SarvikDataDefinition&) {}
  virtual void getSelfDataDefinitionXML(DefinitionReply, const QString& /*dataOrd*/) {}
  // A null status says that there is no usable answer: the value keeps its reading and asks again on the next
  // tick.
  virtual void getValue(ValueReply, SarvikDataDefinition&, SarvikValue* /*value*/ = nullptr) {}
  virtual void getTrend(ListReply, SarvikDataDefinition&, SarvikValueSeries* /*series*/ = nullptr) {}
  // A failure calls `failed`, or the reply without samples when there is none.
  virtual void getTrendData(TrendReply, SarvikDataDefinition&, const IRazorudTrendOption&, Done failed = {});
  // The parameter is none, one value, or a List of them.
  virtual void invoke(TextReply, SarvikDataDefinition&, const QString& /*actionName*/,
                      const Value& /*parameter*/ = {}, const QString& /*duration*/ = {}) {}
  virtual void getBQLResultset(std::function<void(const Ref<Record>& headerAndRows)>,
                               const QString& /*query*/) {}

  // --- alarms ---
  virtual void getAlarms(ListReply, const QString& /*filter*/ = "") {}  // elements
  virtual void ackAlarms(Done, const std::vector<Ref<Xml>>& /*alarms*/, bool /*acknowledge*/,
                         const QString& /*notes*/) {}
  virtual void pollAlarmClasses(AlarmClassReply) {}  // records with `label` and `data`

  // --- menus of the editor ---
  virtual Ref<Xml> getQueryTypes() const { return {}; }
  virtual Ref<Object> processMenuXML(Xml* /*menu*/) { return {}; }

 protected:
  const QString& host() const { return host_; }

 private:
  QString host_;
};

}  // namespace sarvik
