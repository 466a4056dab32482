#pragma once

#include "host/site.h"

namespace sarvik::host {

// What a station answers to each named method. Its points are addressed by a node and the point's place below
// it, so that one dashboard fits many nodes.
class StationMethods {
 public:
  explicit StationMethods(Site& site);
  QByteArray answer(const Element& method, const QString& login);

  static QString pathOf(const QString& ord);  // of a file's ord, below the file root

 private:
  QByteArray getUser(const Element& method);
  QByteArray listUsers(const Element& method);
  QByteArray putUser(const Element& method);
  QByteArray removeUser(const Element& method);

  QByteArray getUserRoot(const Element& method);
  QByteArray getNode(const Element& method);
  QByteArray getChildNodes(const Element& method);
  QByteArray getTags(const Element& method);

  QByteArray getData(const Element& method);
  QByteArray getDataDefinition(const Element& method);
  QByteArray getValue(const Element& method);
  QByteArray getTrend(const Element& method);
  QByteArray getTable(const Element& method);
  QByteArray invoke(const Element& method);

  QByteArray getDocumentTree(const Element& method);
  QByteArray listNodeDocuments(const Element& method);
  QByteArray getNodeDocument(const Element& method);
  QByteArray setNodeDocument(const Element& method);
  QByteArray getSarvikViews(const Element& method);

  QByteArray getAlarms(const Element& method);
  QByteArray updateAlarms(const Element& method);
  QByteArray pollAlarmClasses(const Element& method);

  const Node* nodeOf(const Element& method) const { return site_.building.find(method.value("nodeId")); }
  const Node* pointOf(const Element& method) const;

  Site& site_;
  QString login_;                                // whose request is answered
  QMap<QString, QMap<QString, QString>> views_;  // dashboards of the nodes: path, name, file
};

}  // namespace sarvik::host
