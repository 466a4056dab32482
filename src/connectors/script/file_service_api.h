#pragma once

#include "connectors/web_connector.h"

namespace sarvik {

class SarvikTreeNode;

// The files of a host that runs the file scripts: dashboards, navigation files and all others below the file
// root, whose ords are "file:!" and the path. It has no live data. None of this waits for a login.
class FileServiceApi : public WebConnector {
 public:
  QString fixPath(const QString& ord) const override;  // ords of the product's own folders, below the root
  QString getUserDir(const QString& login) const override;
  QString getKvmlDir(const QString& login) const override;

  void getNode(NodeReply reply, const QString& nodeOrd) override;
  void getDocumentTree(ListReply reply, const Value& parent, const QString& tags,
                       const QString& documentFilter = "kvml", const QString& viewFilter = "",
                       const QString& fileFilter = "", bool showDocuments = true,
                       bool recurse = true) override;

  void getNavFile(TextReply reply, const QString& ord) override;
  void getNodeDocumentFromOrd(DocumentReply reply, const QString& ord, bool forceRefresh = false) override;
  // The reply is given once the host holds every byte. Without overwriting, the file gets a name of its own.
  void uploadFile(TextReply reply, const QString& ord, const QByteArray& data, Done failed = {},
                  bool overwrite = true, bool unzip = false) override;
  void copyFile(Success reply, const QString& ord, const QString& target) override;
  void moveFile(Success reply, const QString& ord, const QString& target) override;
  void renameFile(Success reply, const QString& ord, const QString& name) override;
  void deleteFile(Success reply, const QString& ord) override;
  void makeDir(Success reply, const QString& ord) override;

  QString getResourceUrl(const QString& ord, Record* parameters = nullptr) const override;
  QString getResourceOrd(const QString& url, const QString& baseOrd) const override;
  void getDataDefinitionXML(ElementReply reply, SarvikDataDefinition& definition) override;
  Ref<Xml> getQueryTypes() const override;

  const QString& hostUrl() const { return hostUrl_; }  // "https://plant"

 protected:
  FileServiceApi(const QString& host, bool secure);

  virtual QString fileScript() const = 0;                  // its address
  virtual QString fileAddress(const QString& path) const;  // where a file is read; as text, not escaped
  static QString pathOf(const QString& ord);               // below the file root
  static QString escapePath(const QString& path);          // for the query of an address

  // A folder for an ord that ends with "/", else a file.
  Ref<SarvikTreeNode> createNode(const QString& ord) const;
  Ref<SarvikTreeNode> createNode2(const QString& ord, bool isFolder) const;

 private:
  QString operation(const QString& name, const QString& ord) const;
  void listFolder(ListReply reply, QString ord, SarvikTreeNode* parent, const QString& filter = {});
  Ref<ObservableList> readListing(const QString& markup, const QString& folder, SarvikTreeNode* parent) const;
  void uploadUnderFreeName(TextReply reply, const QString& ord, const QByteArray& data, Done failed);

  const QString hostUrl_;
};

}  // namespace sarvik
