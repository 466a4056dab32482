#pragma once

#include <gtest/gtest.h>

#include <QRegularExpression>

#include "connectors/messages.h"
#include "connectors/station/razorud_api.h"
#include "platform/compression.h"
#include "platform/fake_http.h"

namespace sarvik {

// A station that a test answers by hand.
struct StationTest : testing::Test {
  // What the latest request says, without identifiers and time.
  QString words() {
    static const QRegularExpression changing(" (uid|time)=\"[^\"]*\"");
    return envelope().remove(changing).remove(
        "<SarvikRequest version=\"1\" compress=\"true\" async=\"true\">");
  }
  QString envelope() { return decompress(http.last().request.body); }
  // Answers the calls of the latest request in their order, after the tenth of a second that it waits for.
  void reply(const QStringList& answers) {
    clock.advance(100);
    QString text;
    static const QRegularExpression identifier("uid=\"[^\"]+\"");
    auto uid = identifier.globalMatch(envelope());
    for (const QString& answer : answers)
      text += "<MethodResponse " + uid.next().captured() + ">" + answer + "</MethodResponse>";
    FakeHttp::Call& call = http.last();
    call.answer("<SarvikResponse>" + text + "</SarvikResponse>");
  }

  ManualClock clock;
  FakeHttp http;
  Messages messages;
  Ref<RazorudSarvikAPI> api = make<RazorudSarvikAPI>("h:81");
};

}  // namespace sarvik
