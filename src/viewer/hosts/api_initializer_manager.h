#pragma once

#include "connectors/server_types.h"

namespace sarvik {

class ISarvikStageContainer;
class RazorudApiInitializer;

// Decides which type of server a host is, by asking it for its marker file, and names the connector and the
// settings of each type. Hosts are told apart by their exact texts; nothing is ever forgotten.
class ApiInitializerManager {
 public:
  static inline const QString RAZORUD = "razorud", SKYSPARK = "skyspark", EEM = "eem", PHP = "php",
                              PHP_DATA = "phpData", JSP = "jsp", SALESFORCE = "salesforce", AIR = "air",
                              MANGO = "mango", COBBREL = "cobbrel", WEBCTRL = "webctrl", PENDING = "pending",
                              FENNIK = "fennik";
  using Probed = std::function<void(const QString& host)>;
  using Parameters = QHash<QString, QString>;

  static inline QString defaultApiType = RAZORUD;  // of hosts without a marker
  static inline bool lastApiNotTested = false;     // the last connector was chosen while a probe ran

  // A known type, or PENDING: a probe has started, and `probed` is called within 4 seconds.
  static QString testApiTypeByHost(const QString& host, Object* receiver = nullptr, Probed probed = {});
  static void registerApiType(const QString& host);  // settles a host whose probe runs on the default type
  static QString getApiTypeByHost(const QString& host);
  static std::optional<Parameters> getApiParamsByHost(const QString& host);  // what a data service announced

  // Calls at once when the host has answered a probe, else after one more. Only then is it known whether a
  // password may go to it over plain HTTP.
  static void whenProbed(const QString& host, Object* receiver, Probed probed);
  // The host with "https://" when it has sent its probe there, else as it is.
  static QString securedHost(const QString& host);

  static ConnectorMaker getApiClass(const QString& type);
  static std::unique_ptr<RazorudApiInitializer> getItitializer(const QString& type);
  // Registers fresh connectors for a host that has been probed, and sets up settings and stage for its type.
  static void prepareLogin(const QString& host, ISarvikStageContainer& stage);

  static QString validateHost(const QString& text);  // of what a user typed or pasted
};

}  // namespace sarvik
