#pragma once

#include "core/declarations.h"
#include "core/object.h"

namespace sarvik {

// The dashboard that the program was asked from outside to show.
class SarvikArguments : public Object {
  KV_OBJECT(SarvikArguments)
  KV_MEMBER(QString, host, setHost)  // with its port, perhaps with a path
  KV_MEMBER(QString, ord, setOrd)
  KV_MEMBER(QString, sarvikView, setSarvikView)
  KV_MEMBER(bool, argumentsSet, setArgumentsSet, false)  // they were given and are to be used

 public:
  void load();               // from the address of the page around the program; set when all three are there
  QString stageOrd() const;  // ord and view as the stage takes them
};

// Those of a launch address: "orvalt://plant:8080/?kvml=kvml/overview.kvml", or
// "orvalt://plant/?station:|slot:/AHU1|sarvikView:Main".
class SarvikInvokerArguments : public SarvikArguments {
  KV_OBJECT(SarvikInvokerArguments)

 public:
  static bool isLaunchAddress(const QString& text);  // of this scheme, and with a host
  static QString getServerNameWithPort(const QString& address);

  void decodeInvokerParam(const QString& address);  // what it does not name becomes null
};

}  // namespace sarvik
