#include <gtest/gtest.h>

#include <QDateTime>

#include "host/archive.h"
#include "host/client.h"
#include "host/markup.h"

namespace sarvik::host {
namespace {

class Station : public testing::Test {
 protected:
  Station() : client(host) {
    host.setTime(1'750'000'000'000);
    client.post("/login", "token=" + QByteArray("operator:harbour").toBase64().toPercentEncoding());
  }

  Element ask(const QByteArray& methods) {
    const QByteArray request = "<SarvikRequest async=\"true\">" + methods + "</SarvikRequest>";
    const auto answer = client.post("/sarvik", packed(request), "application/octet-stream");
    return Element::parse(unpacked(answer.body)).value_or(Element());
  }

  TestHost host;
  Client client;
};

TEST_F(Station, HasAnAlarmWhileAPointIsOutOfOrder) {
  qint64 time = QDateTime::currentMSecsSinceEpoch();
  host.setTime(time);
  const auto alarmsLater = [&](int seconds) {
    host.setTime(time += seconds * 1000);
    const Element answer = ask("<Method name=\"getAlarms\"><textSearch>Fans stopped</textSearch></Method>");
    return answer.children.at(0).children.size();
  };
  host.setValue("/AHU1/SupplyFan", "Off");
  EXPECT_EQ(alarmsLater(30), 0u);
  EXPECT_EQ(alarmsLater(40), 1u);
  EXPECT_EQ(alarmsLater(600), 1u);
  host.setValue("/AHU1/SupplyFan", "On");
  EXPECT_EQ(alarmsLater(1), 0u);
}

TEST_F(Station, CountsTheEnergyOfThePowerInItsHistory) {
  const auto energyAt = [&](const QDateTime& time) {
    host.setTime(time.toMSecsSinceEpoch());
    return host.value("/Meters/Main$20Supply/Energy").toDouble();
  };
  const double before = energyAt(QDate(2025, 6, 11).startOfDay());
  const double counted = energyAt(QDate(2025, 6, 12).startOfDay()) - before;
  ask("<Method name=\"getTrend\"><nodeId>slot:/Meters/Main$20Supply</nodeId>"
      "<data>slot:/Meters/Main$20Supply/Power</data><timeRange>yesterday</timeRange>"
      "<interval>oneDay</interval></Method>");
  const Element history = ask("");
  EXPECT_NEAR(24 * history.children.at(0).child("t")->children.at(0).children.at(1).text.toDouble(), counted,
              counted / 100);
}

TEST_F(Station, AnswersABatchAndGivesHistoriesWithTheNextRequest) {
  const QByteArray point =
      "<nodeId>station:|slot:/AHU1</nodeId><data>slot:/SarvikTree/data/SupplySetpoint</data>";
  const auto first =
      ask("<Method name=\"getTrend\" uid=\"A\"><nodeId>slot:/AHU1</nodeId>"
          "<data>slot:/AHU1/FanSpeed</data><timeRange>yesterday</timeRange>"
          "<interval>oneHour</interval></Method>"
          "<Method name=\"invoke\" uid=\"B\">" +
          point +
          "<action>Override</action><parameter><value>14.5</value><duration>60000</duration>"
          "</parameter></Method>"
          "<Method name=\"getValue\" uid=\"C\">" +
          point + "<expressions><exp>unit</exp><exp>nonsense</exp></expressions></Method>");
  ASSERT_EQ(first.children.size(), 2u);
  EXPECT_EQ(first.children[0].attribute("uid"), "B");
  EXPECT_EQ(first.children[1].value("value"), "14.5");
  EXPECT_EQ(first.children[1].child("value")->attribute("status"), "overridden");
  EXPECT_EQ(first.children[1].child("expressions")->children.size(), 2u);

  const auto second = ask("");
  ASSERT_EQ(second.children.size(), 1u);
  EXPECT_EQ(second.children[0].attribute("uid"), "A");
  EXPECT_EQ(second.children[0].child("t")->children.size(), 24u);
  EXPECT_TRUE(ask("").children.empty());
}

TEST_F(Station, ServesTheDashboardOfANodeAsItWasSaved) {
  const QByteArray node = "<nodeId>slot:/Meters/Water</nodeId>";
  ask("<Method name=\"setNodeDocument\" uid=\"A\">" + node +
      "<document ord=\"file:!kvml/water.kvml\">Daily use</document><fileContent>"
      "<mx:Canvas xmlns:mx=\"some\"><mx:Label text=\"1 &lt; 2\"/></mx:Canvas></fileContent></Method>");
  const auto reply =
      ask("<Method name=\"getNodeDocument\" uid=\"B\">" + node + "<document>Daily use</document></Method>");
  ASSERT_EQ(reply.children.size(), 1u);
  EXPECT_EQ(reply.children[0].child("document")->attribute("ord"), "file:!kvml/water.kvml");
  const auto& canvas = reply.children[0].child("fileContent")->children.at(0);
  EXPECT_EQ(canvas.attribute("xmlns:mx"), "some");
  EXPECT_EQ(canvas.children.at(0).attribute("text"), "1 < 2");
}

TEST_F(Station, StoresUploadsUnderFreeNamesAndUnpacksArchives) {
  auto upload = [this](const QString& query, const QByteArray& content) {
    return client.post("/pfs?" + query, content, "application/octet-stream").status;
  };
  EXPECT_EQ(upload("ord=file:!usr/%E9t%E9+.txt", "one"), 200);
  EXPECT_EQ(host.file("usr/été+.txt"), "one");
  EXPECT_EQ(upload("ord=file:!usr/a.b/plan.txt", "one"), 200);
  EXPECT_EQ(upload("ord=file:!usr/a.b/plan.txt&exists=makeUnique", "two"), 200);
  EXPECT_EQ(host.file("usr/a.b/plan.txt"), "one");
  EXPECT_EQ(host.file("usr/a.b/plan1.txt"), "two");
  EXPECT_EQ(upload("ord=file:!&unzip=true", host.file("sarvik/builds/viewer-2.6.zip")), 200);
  EXPECT_EQ(host.file("core/release.xml"), "<release version=\"2.6\"/>\n");
  EXPECT_EQ(upload("ord=file:!&unzip=true", "no archive"), 400);
}

}  // namespace
}  // namespace sarvik::host
