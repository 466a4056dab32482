#pragma once

#include "core/hook.h"
#include "live/contracts/iapi.h"

namespace sarvik {

// Finds the connector of a host. Hosts are told apart by their exact texts.
class SarvikAPI {
 public:
  // Never none: a host without a connector gets one of the default kind, which is then registered. The
  // secondary one is what documents, nodes, users and actions ask, the primary one serves all others.
  static Ref<ISarvikAPI> getInstance(const QString& host, bool secondary = false);
  // The same, but a new one is left out of the registry.
  static Ref<ISarvikAPI> getUnregisteredInstance(const QString& host, bool secondary = false);

  // True when the host had none before. A connector that serves a host under a longer name is found under
  // that name too. One that is replaced or taken out still returns what it was asked.
  static bool registerAPIInstance(const QString& host, ISarvikAPI* connector);
  static void unregisterAPIInstance(const QString& host);

  // Where the program itself was loaded from, when a page started it; null otherwise.
  static QString& applicationAddress();
};

// What a host without a connector gets.
inline Hook<Ref<ISarvikAPI>(const QString& host)> makeDefaultConnector("makeDefaultConnector");

}  // namespace sarvik
