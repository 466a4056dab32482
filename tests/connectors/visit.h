#pragma once

#include "connectors/messages.h"
#include "host/test_host.h"
#include "live/contracts/api.h"
#include "live/values/poll_scheduler.h"
#include "live/values/value.h"

namespace sarvik {

// A dashboard's worth of one value of the sample host. Its time runs two hundred times as fast while it
// waits.
struct Visit {
  static inline const QString setpoint = "/AHU1/SupplySetpoint";

  Visit() { SarvikPollScheduler::instance().setDefaultInterval(5000); }
  ~Visit() { SarvikAPI::unregisterAPIInstance(host.address()); }

  void show() {  // once somebody is logged in
    definition->setHost(host.address());
    definition->setNavOrd("slot:/AHU1");
    definition->setData("slot:" + setpoint);
    value->setDataDefinition(definition);
  }
  bool waitUntil(const std::function<bool()>& condition) {
    return sarvik::waitUntil([&] {
      clock.advance(200);
      return condition();
    });
  }
  void pass(double milliseconds) {
    const double end = monotonicTime() + milliseconds;
    waitUntil([&] { return monotonicTime() >= end; });
  }
  bool follows(const QString& text) {
    host.setValue(setpoint, text);
    return waitUntil([&] { return value->rawValue().toText() == text; });
  }

  host::TestHost host;
  Messages messages;
  ManualClock clock;
  Ref<SarvikDataDefinition> definition = make<SarvikDataDefinition>();
  Ref<SarvikValue> value = make<SarvikValue>();
};

}  // namespace sarvik
