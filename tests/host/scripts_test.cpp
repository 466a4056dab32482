#include <gtest/gtest.h>

#include "host/client.h"
#include "host/markup.h"

namespace sarvik::host {
namespace {

const QString scripts = "/modules/orvalt/web/";
const QByteArray good = "username=operator&password=harbour";

Element parsed(const QByteArray& markup) {
  return Element::parse(markup).value_or(Element());
}

TEST(Scripts, ALoginPageLeadsOnOnlyWithTheRightPassword) {
  TestHost host;
  const struct {
    QString page;
    QByteArray form;
    const char* mark;
    bool isIn;
  } cases[] = {
      {"/cobbrel/login.htm", good, "Mango Automation from Infinite Automation Systems", true},
      {"/cobbrel/login.htm", "username=operator&password=harbor", "Mango Automation", false},
      {"/cobbrel/login.htm", "username=nobody&password=", "Mango Automation", false},
      {"/orvalt/login.htm", good, "orvalt.wmod", true},
      {"/orvalt/login.htm", "", "orvalt.wmod", false},
      {"/login.php", good, "login operator", true},
      {"/login.php", "username=front+desk&password=harbour", "login front desk", true},
      {"/login.php", "username=operator", "login", false},
  };
  for (const auto& [page, form, mark, isIn] : cases) {
    Client client(host);
    EXPECT_EQ(client.post(page, form).body.contains(mark), isIn) << qPrintable(page) << form.data();
    EXPECT_EQ(client.ask("").status, isIn ? 200 : 403) << form.data();
  }
}

TEST(Scripts, ASessionOpensTheDataScriptWithoutCookies) {
  TestHost host;
  const auto reply = parsed(Client(host).get(scripts + "session.php?" + good).body);
  EXPECT_EQ(reply.child("user")->value("login"), "operator");
  Client other(host);
  const QByteArray envelope = "<OrvaltRequest session=\"" + reply.value("session").toUtf8() + "\"/>";
  EXPECT_EQ(other.post(scripts + "data.php", envelope).status, 200);
  EXPECT_FALSE(parsed(other.get(scripts + "session.php").body).child("user"));
}

TEST(Scripts, ABatchIsAnsweredByPosition) {
  TestHost host;
  host.setTime(1'767'000'000'000);
  Client client(host);
  client.logIn();
  const auto reply =
      parsed(client
                 .ask("<Method name=\"GetValue\"><path>/AHU1/SupplyTemp</path></Method>"
                      "<Method name=\"GetNode\"><path>/Nowhere</path></Method>"
                      "<Method name=\"Invoke\"><path>/AHU1/Mode</path><action>Set</action>"
                      "<parameter>Night purge</parameter></Method>"
                      "<Method name=\"Invoke\"><path>/AHU1/SupplyTemp</path><action>Set</action>"
                      "<parameter>20</parameter></Method>"
                      "<Method name=\"GetValue\"><path>/AHU1/Mode</path></Method>"
                      "<Method name=\"GetNodeList\"><path>/Floors/Floor07</path></Method>")
                 .body);
  ASSERT_EQ(reply.children.size(), 6u);
  EXPECT_EQ(reply.children[0].value("value"), host.value("/AHU1/SupplyTemp"));
  EXPECT_TRUE(reply.children[1].children.empty());
  EXPECT_EQ(reply.children[2].value("result"), "ok");
  EXPECT_TRUE(reply.children[3].children.empty()) << "a sensor can't be set";
  EXPECT_EQ(reply.children[4].value("formatted"), "Night purge");
  EXPECT_EQ(reply.children[4].value("value"), "2");
  EXPECT_EQ(reply.children[5].children.size(), 52u) << "its rooms, and two points of its own";
  EXPECT_EQ(host.methods("Invoke"), 2);
  EXPECT_EQ(host.requests("/modules/orvalt/web/data.php"), 1);
}

TEST(Scripts, AHistoryIsRolledUpOverItsSpansAndEndsNow) {
  TestHost host;
  host.setTime(1'767'000'000'000);  // 2025-12-29 09:20 UTC
  Client client(host);
  client.logIn();
  auto rows = [&](const QByteArray& range, const QByteArray& interval, const QByteArray& rollup) {
    const QByteArray method = "<Method name=\"GetValueHistory\"><path>/AHU1/SupplyTemp</path><timeRange>" +
                              range + "</timeRange><interval>" + interval + "</interval><rollup>" + rollup +
                              "</rollup></Method>";
    return parsed(client.ask(method).body).children.at(0).children.at(0).children;
  };
  const QByteArray half = "2025-12-29T08:30:00.000-00:00..2025-12-29T08:59:59.999-00:00";
  const auto samples = rows(half, "", "avg");
  ASSERT_EQ(samples.size(), 6u);
  double sum = 0;
  for (const auto& row : samples) sum += row.children[1].text.toDouble();
  const auto average = rows(half, "hour", "avg");
  ASSERT_EQ(average.size(), 1u);
  EXPECT_NEAR(average[0].children[1].text.toDouble(), sum / 6, 0.002);
  EXPECT_NEAR(rows(half, "3600", "sum")[0].children[1].text.toDouble(), sum, 0.02);

  const QByteArray years = "2023-01-01T00:00:00.000-00:00..2027-01-01T00:00:00.000-00:00";
  EXPECT_EQ(rows(years, "", "").size(), 105'121u);
  EXPECT_EQ(rows(years, "month", "max").size(), 13u);
}

TEST(Scripts, FilesKeepTheirNamesAndSurviveBeingMoved) {
  TestHost host;
  Client client(host);
  const QString script = scripts + "file.php?op=";
  EXPECT_EQ(client.post(script + "upload&path=usr/x.txt", "x", "application/octet-stream").status, 403);
  client.logIn();
  const struct {
    QString request;
    int status;
    QString path;  // where the text stands afterwards
  } steps[] = {
      {"upload&path=usr/operator/a%26b%2B%231.txt", 200, "usr/operator/a&b+#1.txt"},
      {"rename&path=usr/operator/a%26b%2B%231.txt&name=b.txt", 200, "usr/operator/b.txt"},
      {"copy&path=usr/operator/b.txt&dest=kvml/", 200, "kvml/b.txt"},
      {"move&path=usr/operator&dest=usr/operator/old", 200, "usr/operator/old/b.txt"},
      {"move&path=usr/operator/old&dest=usr/operator/old", 200, "usr/operator/old/b.txt"},
      {"delete&path=nothing", 404, "usr/operator/old/b.txt"},
      {"copy&path=kvml/b.txt&dest=../../b.txt", 200, "b.txt"},
  };
  for (const auto& [request, status, path] : steps) {
    EXPECT_EQ(client.post(script + request, "hello", "application/octet-stream").status, status)
        << qPrintable(request);
    EXPECT_EQ(host.file(path), "hello") << qPrintable(request);
  }
}

}  // namespace
}  // namespace sarvik::host
