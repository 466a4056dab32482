/*
 * Checks which addresses leave the program, how a second start of the program reaches the first,
 * and how a session is ended. Fakes stand in for the device and the HTTP connection, while the
 * launchers really talk to each other and need the event loop.
 */
#include "platform/system.h"

#include <gtest/gtest.h>

#include "core/event.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"
#include "platform/launcher.h"
#include "platform/loopback_host.h"
#include "platform/page_bridge.h"

namespace sarvik {
namespace {

TEST(System, OpensOnlyWhatABrowserAndAPhoneAreFor) {
  FakeSystem device;
  for (const char* address : {"http://a/b?c#d", "HTTPS://a", "mailto:a@b.c", "tel:123"})
    EXPECT_TRUE(device.openInBrowser(address)) << address;
  for (const char* address :
       {"file:///etc/passwd", "javascript:alert(1)", "orvalt://x", "a.html", "", "--help"})
    EXPECT_FALSE(device.openInBrowser(address)) << address;
  // Only the four accepted addresses reached the device; upper case in a scheme does no harm.
  EXPECT_EQ(device.opened.size(), 4);
}

TEST(System, DensityClasses) {
  // 96 is raised to 160, and 400 comes down to 320.
  EXPECT_EQ(FakeSystem(96).densityClass(), 160);
  EXPECT_EQ(FakeSystem(240).densityClass(), 240);
  EXPECT_EQ(FakeSystem(400).densityClass(), 320);
}

TEST(Launcher, ALaterProgramHandsItsAddressToTheFirst) {
  // A fresh name keeps this test apart from other programs and test runs on the machine.
  const QString name = uniqueId();
  const auto first = make<Launcher>(name);
  int launches = 0;
  first->addEventListener("launch"_n, Listener(first, [&](Event&) { ++launches; }));
  EXPECT_TRUE(first->start({"program", "--option"}));
  EXPECT_TRUE(first->address().isNull());

  EXPECT_TRUE(make<Launcher>(name)->start({"program"})) << "without an address it runs beside the first";
  // False means that the address was handed over and this program need not go on.
  EXPECT_FALSE(make<Launcher>(name)->start({"program", "orvalt://host/ü"}));
  // The address arrives through the event loop, not during start().
  EXPECT_TRUE(waitUntil([&] { return launches == 1; }));
  EXPECT_EQ(first->address(), "orvalt://host/ü");
}

TEST(PageBridge, LeavingWithoutAPageEndsTheSessionFirst) {
  ManualClock clock;
  FakeHttp http;
  bool left = false;
  PageBridge& bridge = PageBridge::instance();
  const auto listener = make<Object>();
  bridge.addEventListener("left"_n, Listener(listener, [&](Event&) { left = true; }));
  EXPECT_FALSE(bridge.available());
  bridge.leaveTo("http://host/logout", {{"a", "b"}});
  EXPECT_EQ(http.last().request.method, HttpRequest::Method::Post);
  EXPECT_FALSE(left);
  // Even a failed logout lets the user leave, but not before the answer is there.
  http.last().answer("bye", 500);
  EXPECT_TRUE(left);
  EXPECT_EQ(http.clearedCookies, QStringList("http://host/logout"));
}

}  // namespace
}  // namespace sarvik
