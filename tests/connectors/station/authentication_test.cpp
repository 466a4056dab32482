#include "connectors/station/authentication.h"

#include <gtest/gtest.h>

#include "connectors/station/javascript_cookie.h"
#include "core/clock.h"
#include "platform/fake_http.h"
#include "platform/page_bridge.h"

namespace sarvik {
namespace {

struct Page : PageBridge {
  bool available() const override { return true; }
  Value evaluate(const QString& script) override {
    scripts += script;
    return cookies;
  }
  void leaveTo(const QString& address, const std::vector<std::pair<QString, QString>>&) override {
    left = address;
  }

  QString cookies;
  QStringList scripts;
  QString left;
};

struct StationLogin : testing::Test {
  ~StationLogin() override {
    PageBridge::replace(bridge);
    Authentication::authList().clear();
  }
  void logIn(const QString& password, const QString& answer = "true") {
    login->authenticate("https://h:81/kvlogin", "jo", password, false, [this] { ++accepted; });
    if (!http.calls().empty() && http.last().isRunning()) http.last().answer(answer);
  }

  ManualClock clock;
  FakeHttp http;
  Ref<Page> page = make<Page>();
  Ref<PageBridge> bridge = PageBridge::replace(page);
  Ref<Authentication> login = make<Authentication>();
  int accepted = 0;
};

TEST_F(StationLogin, OnlyTheSameTokenIsTakenForGranted) {
  for (const char* refusal : {"false", "True", " true", ""}) logIn("right", refusal);
  EXPECT_EQ(accepted, 0);
  logIn("right");
  logIn("right");
  EXPECT_EQ(accepted, 2);
  EXPECT_EQ(http.calls().size(), 5u);
  EXPECT_EQ(http.last().request.form[0].second, "am86cmlnaHQ=");
  logIn("wrong", "false");
  EXPECT_EQ(accepted, 2);
  EXPECT_EQ(http.calls().size(), 6u);

  Authentication::logout("https://h:81/some/page");
  EXPECT_EQ(http.last().request.address, "https://h:81/logout");
  http.last().answer("");
  logIn("right");
  EXPECT_EQ(http.calls().size(), 8u) << "who logged out logs in anew";
  Authentication::logoutAll("http://other/page");
  EXPECT_EQ(http.last().request.address, "https://h:81/logout");
  EXPECT_EQ(page->left, "http://other/logout");
}

TEST_F(StationLogin, TokensComeInLines) {
  EXPECT_EQ(Authentication::getLoginToken(QString(22, 'u'), "p").size(), 77);
  EXPECT_TRUE(Authentication::getLoginToken(QString(22, 'u'), "p").endsWith("==\n"));
  EXPECT_EQ(Authentication::getLoginToken(QString(21, 'u'), "p").size(), 72);
}

TEST_F(StationLogin, CookiesOfThePageGoByTheirWholeNames) {
  const std::pair<const char*, const char*> cases[] = {
      {"my_niagara_auth=no; niagara_auth=a%20%u20ACb=c; x=1", "a \u20acb=c"},
      {"my_niagara_auth=no", ""},
      {"niagara_auth=", ""},
      {"", ""}};
  for (const auto& [cookies, value] : cases) {
    page->cookies = cookies;
    EXPECT_EQ(JavascriptCookie::GetCookie("niagara_auth"), value) << cookies;
  }
  JavascriptCookie::SetCookie("a\"b", "\\'; alert(%1)");
  EXPECT_EQ(page->scripts.last(),
            "document.cookie = escape(\"a\\\"b\") + '=' + escape(\"\\\\'; alert(%1)\") + '; path=/'");
}

}  // namespace
}  // namespace sarvik
