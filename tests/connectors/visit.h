/*
 * Sets up a test host together with a logged-in connector and one value that follows a setpoint,
 * for tests that need the whole chain. The base holds host, clock and value; a derived visit logs
 * in first and then calls show(), since the value needs a connector for its host. Waiting is what
 * moves time: each check of a condition advances the manual clock by one pace.
 */
#pragma once

#include "connectors/messages.h"
#include "connectors/script/cobbrel_api.h"
#include "connectors/station/authentication.h"
#include "connectors/station/razorud_api.h"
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
  // Runs while the host member still exists, since its address is the key of the registration.
  ~Visit() { SarvikAPI::unregisterAPIInstance(host.address()); }

  void show() {  // once somebody is logged in
    definition->setHost(host.address());
    definition->setNavOrd("slot:/AHU1");
    definition->setData("slot:" + setpoint);
    value->setDataDefinition(definition);
  }
  bool waitUntil(const std::function<bool()>& condition) {
    // Qualified because the member of the same name hides the free function. The clock moves
    // before each check, so even a condition that already holds costs one step.
    return sarvik::waitUntil([&] {
      clock.advance(pace);
      return condition();
    });
  }
  // Time moves in whole steps and can overshoot by less than one: with a pace of 200, passing 500
  // milliseconds ends at 600.
  void pass(double milliseconds) {
    const double end = monotonicTime() + milliseconds;
    waitUntil([&] { return monotonicTime() >= end; });
  }
  Ref<ISarvikAPI> connector() const { return SarvikAPI::getInstance(host.address()); }
  bool follows(const QString& text) {
    host.setValue(setpoint, text);
    return waitUntil([&] { return value->rawValue().toText() == text; });
  }

  // Milliseconds per check. A smaller pace gives the real exchange with the host more checks
  // before a timeout on the manual clock is reached.
  double pace = 200;
  host::TestHost host;
  Messages messages;
  ManualClock clock;
  Ref<SarvikDataDefinition> definition = make<SarvikDataDefinition>();
  Ref<SarvikValue> value = make<SarvikValue>();
};

struct ApplianceVisit : Visit {
  ApplianceVisit() {
    // Registered under the address of the host, where the definition looks for its connector, so
    // this has to come before show().
    SarvikAPI::registerAPIInstance(host.address(), api);
    api->setCredentials("operator", "harbour");
    api->openSession();
    waitUntil([&] { return api->loginReady(); });
    show();
  }

  Ref<CobbrelSarvikApi> api = make<CobbrelSarvikApi>(host.address());
};

// Nobody registers a connector for the station.
struct StationVisit : Visit {
  StationVisit() {
    // Has to be in place before the first lookup for this host, which then makes the connector by
    // itself.
    makeDefaultConnector.install([](const QString& host) { return make<RazorudSarvikAPI>(host); });
    logIn();
    show();
  }
  ~StationVisit() { Authentication::authList().clear(); }

  void logIn() {
    bool isIn = false;
    // Drops what is remembered for this address, so that a second call, after a session has
    // expired, really logs in again.
    Authentication::forget(address());
    login->authenticate(address(), "operator", "harbour", true, [&] { isIn = true; });
    waitUntil([&] { return isIn; });
  }
  QString address() const { return "http://" + host.address() + "/kvlogin"; }
  Ref<ISarvikAPI> api(bool secondary = false) const {
    return SarvikAPI::getInstance(host.address(), secondary);
  }

  Ref<Authentication> login = make<Authentication>();
};

}  // namespace sarvik
