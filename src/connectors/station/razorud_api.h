#pragma once

#include "connectors/station/station_calls.h"
#include "connectors/station/station_method.h"
#include "connectors/web_connector.h"
#include "live/contracts/isecurable_connector.h"

namespace sarvik {

class KvApi;

// A station that runs the product's module. Whoever uses it has logged in to it before: the session's cookie
// goes along with every request.
//
// Each station has two of these. The synchronous one is answered in full by the reply to each request; the
// other one leaves the station time for long work.
class RazorudSarvikAPI : public WebConnector, public ISecurableConnector {
 public:
  explicit RazorudSarvikAPI(const QString& host);
  ~RazorudSarvikAPI() override;

  // --- connection ---
  QString destination() const override { return destination_; }
  void setDestination(const QString& host) override { destination_ = host; }
  bool https() const { return https_; }
  void setHttps(bool https) override { https_ = https; }
  QString hostUrl() const;  // "https://plant:8443"
  bool synchronous() const override { return !calls_.answersLater; }
  void setSynchronous(bool synchronous) override { calls_.answersLater = !synchronous; }
  ISarvikAPI* secondaryApi() override;
  void setSecondaryApi(ISarvikAPI* connector) override { secondaryApi_ = connector; }
  double timeout() const override { return 15'000; }
  double requestTimeout() const override { return 600'000; }
  void logout(const QString& ord = {}, Record* parameters = nullptr) override;

  // --- users ---
  void listUsers(ListReply reply, const QString& group = "", SarvikUser* currentUser = nullptr) override;
  void getUser(UserReply reply, const QString& login = "") override;
  void putUser(SarvikUser& user) override;
  void removeUser(SarvikUser& user) override;
  void getUserRoot(NodeReply reply) override;
  QString getUserDir(const QString& login) const override;
  QString getKvmlDir(const QString& login) const override;

  // --- navigation tree ---
  void getTags(ListReply reply) override;
  void getNode(NodeReply reply, const QString& nodeOrd) override;
  void getChildNodes(ListReply reply, SarvikTreeNode& parent, const QString& tags) override;
  void getFirstChildByData(NodeReply reply, SarvikDataDefinition& parent) override;
  void getData(ListReply reply, SarvikTreeNode* parent, const QString& nodeOrd = {},
               const QString& tags = {}) override;
  void getDrillDownData(ListReply reply, SarvikValue& parent) override;
  void getDocumentTree(ListReply reply, const Value& parent, const QString& tags,
                       const QString& documentFilter = "kvml", const QString& viewFilter = "",
                       const QString& fileFilter = "", bool showDocuments = true,
                       bool recurse = true) override;
  void listNodeDocuments(ListReply reply, SarvikTreeNode& node) override;
  void getSarvikViews(ListReply reply, const QString& fileOrd) override;

  // --- documents and files ---
  void getNavFile(TextReply reply, const QString& ord) override;  // only the latest is waited for
  void getNodeDocumentFromOrd(DocumentReply reply, const QString& ord, bool forceRefresh = false) override;
  void getNodeDocument(TextReply reply, const Value& parent, const QString& documentName) override;
  // Takes the dashboard from the node when there is neither a file nor markup.
  void setNodeDocument(Done reply, const Value& parent, const QString& documentName, const QString& fileOrd,
                       const QString& markup) override;
  void uploadFile(TextReply reply, const QString& ord, const QByteArray& data, Done failed = {},
                  bool overwrite = true, bool unzip = false) override;
  void copyFile(Success reply, const QString& ord, const QString& target) override;
  void moveFile(Success reply, const QString& ord, const QString& target) override;
  void renameFile(Success reply, const QString& ord, const QString& name) override;
  void deleteFile(Success reply, const QString& ord) override;
  void makeDir(Success reply, const QString& ord) override;

  // --- addresses ---
  QString getResourceUrl(const QString& ord, Record* parameters = nullptr) const override;
  QString getResourceOrd(const QString& url, const QString& baseOrd) const override;
  QString getViewerUrl(const QString& fileOrd, const QString& navOrd) const override;

  // --- points and histories ---
  void getDataDefinitionXML(ElementReply reply, SarvikDataDefinition& definition) override;
  void getSelfDataDefinitionXML(DefinitionReply reply, const QString& dataOrd) override;
  void getValue(ValueReply reply, SarvikDataDefinition& definition, SarvikValue* value = nullptr) override;
  void getTrend(ListReply reply, SarvikDataDefinition& definition,
                SarvikValueSeries* series = nullptr) override;
  void getTrendData(TrendReply reply, SarvikDataDefinition& definition, const IRazorudTrendOption& options,
                    Done failed = {}) override;
  void invoke(TextReply reply, SarvikDataDefinition& definition, const QString& actionName,
              const Value& parameter = {}, const QString& duration = {}) override;

  // What a query of the station finds below a node: a record for each row, with its texts by column. No rows
  // at all, not even an empty list, when it failed. Names of columns may be made fit for scripts.
  using TableReply = std::function<void(const Ref<ObservableList>& rows, const QStringList& columns)>;
  void getTable(TableReply reply, const QString& nodeOrd, const QString& expression,
                bool fixColumnName = false);
  void getBQLResultset(std::function<void(const Ref<Record>& headerAndRows)> reply,
                       const QString& query) override;
  void getHaystack(TextReply reply, const QString& query);  // an operation and its query; Zinc comes back
  KvApi& olderChannel();

  // --- alarms ---
  void getAlarms(ListReply reply, const QString& filter = "") override;
  void ackAlarms(Done reply, const std::vector<Ref<Xml>>& alarms, bool acknowledge,
                 const QString& notes) override;
  void pollAlarmClasses(AlarmClassReply reply) override;

  Ref<Xml> getQueryTypes() const override;

 private:
  double timeLimit() const { return synchronous() ? 600'000 : 60'000; }
  void renewSession(Renewed then) override;
  HttpRequest pack(const QByteArray& methods) const;

  using Answer = StationCalls::Reply;
  void ask(const DataMethod& method, Answer reply);
  // The reply is given nothing when the station did not take the change; people know then.
  void change(const DataMethod& method, const QString& description, Answer reply);

  QString fileAddress(const QString& query, const QString& ord) const;
  void readFile(DocumentReply reply, const QString& ord, bool isForced);
  Ref<SarvikTreeNode> makeNode(const Xml* element, const QString& tags = "",
                               SarvikTreeNode* parent = nullptr) const;

  QString destination_;
  bool https_ = false;
  Ref<ISarvikAPI> secondaryApi_;
  StationCalls calls_;
  Ref<KvApi> olderChannel_;                     // once it is needed
  Ref<Object> navFileRequest_;                  // the latest
  QHash<QStringList, QByteArray> definitions_;  // markup by node, point and tags, as long as this lives
};

}  // namespace sarvik
