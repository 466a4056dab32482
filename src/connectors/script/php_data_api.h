#pragma once

#include "connectors/script/data_requests.h"
#include "connectors/script/php_api.h"
#include "live/contracts/isql_api.h"

namespace sarvik {

// A host with a data service beside its files: points, their histories and commands, users and databases.
// Data ords are "slot:/" and the path of a node; "/@" and a name behind it is a member of the node.
class PhpDataApi : public PhpSarvikApi, public ISqlApi {
  KV_OBJECT(PhpDataApi)

 public:
  explicit PhpDataApi(const QString& host, bool secure = false);

  void openSession() override;
  const QString& scheduleUrl() const { return scheduleUrl_; }  // null when the host keeps no schedules
  // One method to that address; the session's cookie goes along. The reply is the root, none after a failure.
  void scheduleRequest(std::function<void(const Ref<Xml>&)> reply, const Ref<Xml>& method,
                       HttpRequest::Purpose purpose);

  // Questions of others travel with those of the connector. User questions are not asked where the host's
  // configuration names its only user.
  using DataReply = DataRequests::Reply;
  void dataRequest(DataReply reply, const DataMethod& method);
  void userRequest(DataReply reply, const DataMethod& method);
  static QString formatDate(Date date);  // as time ranges have it, in local time

  QStringList dbs() const override { return dbs_; }  // bindings see it change
  void loadSql(ISqlApi::Reply reply, const QString& database, const QString& query) override;

  // --- points ---
  void getValue(ValueReply reply, SarvikDataDefinition& definition, SarvikValue* value = nullptr) override;
  void getTrend(ListReply reply, SarvikDataDefinition& definition,
                SarvikValueSeries* series = nullptr) override;
  void getDataDefinitionXML(ElementReply reply, SarvikDataDefinition& definition) override;
  void getSelfDataDefinitionXML(DefinitionReply reply, const QString& dataOrd) override;
  void invoke(TextReply reply, SarvikDataDefinition& definition, const QString& actionName,
              const Value& parameter = {}, const QString& duration = {}) override;

  // --- tree ---
  void getNode(NodeReply reply, const QString& nodeOrd) override;
  void getChildNodes(ListReply reply, SarvikTreeNode& parent, const QString& tags) override;
  void getData(ListReply reply, SarvikTreeNode* parent, const QString& nodeOrd = {},
               const QString& tags = {}) override;
  void getDataDefinitionNodes(ListReply reply, SarvikTreeNode& parent);  // a node for each point

  // --- users ---
  void getUser(UserReply reply, const QString& login = "") override;
  void listUsers(ListReply reply, const QString& group = "", SarvikUser* currentUser = nullptr) override;
  void putUser(SarvikUser& user) override;
  void removeUser(SarvikUser& user) override;
  QStringList getUserOrds(const QString& login) const override;

  Ref<Xml> getQueryTypes() const override;

 protected:
  virtual void prepareConfig(Xml&) const {}  // before it is applied
  void signIn(SignInReply reply) override;
  void useSession(const QString& id) override { data_.session = users_.session = id; }
  void showRefusal() const override;
  SignIn readSignIn(const HttpResponse& response) const;

 private:
  void readConfig(const QString& ord, int redirects);
  void applyConfig(const Xml& config);
  void finishLogin(const SignIn& reply);
  DataRequests& userRequests() { return userUrl_ == dataUrl_ ? data_ : users_; }
  void loadDbs();
  void setDbs(const QStringList& names);

  struct Reading {
    QString value;
    QString status;
    QString formatted;
    QString unit;
  };
  struct CachedReading {
    Reading reading;
    double until;
  };
  static void deliver(const Reading& reading, const QString& ord, const ValueReply& reply,
                      SarvikValue* value);
  void getMember(ValueReply reply, const QString& nodeOrd, const QString& name, const Object* asker);
  Ref<SarvikTreeNode> createNodeFromXML(const XmlView& node);
  Ref<SarvikUser> createUser(const Xml* record) const;

  DataRequests data_{*this};
  DataRequests users_{*this};
  Ref<Xml> defaultUser_;   // the only one
  QStringList dataPaths_;  // ords of the root nodes
  QHash<QString, CachedReading> valueCaches_;
  int changes_ = 0;  // commands answered; what was read before one is not kept
  QHash<QString, XmlView> cachedNode_;
  QStringList dbs_;
};

}  // namespace sarvik
