/*
 * Runs one DataLoader against a fake HTTP layer and checks the request it forms and the events it
 * sends. No reply arrives by itself: the test feeds headers, progress and answers to a chosen
 * call, and the listeners gather event names in one list whose order is checked at the end.
 */
#include "runtime/data_loader.h"

#include <gtest/gtest.h>

#include "core/record.h"
#include "platform/fake_http.h"

namespace sarvik {
namespace {

TEST(DataLoader, PostsFormsAndTellsHowItWent) {
  ManualClock clock;
  FakeHttp http;
  auto loader = make<DataLoader>(DataLoader::Result::Variables);
  QStringList heard;
  for (const char* type : {"open", "httpStatus", "progress", "complete", "error", "ioError", "securityError"})
    loader->addEventListener(type, Listener(nullptr, [&](Event& event) { heard += event.type().text(); }));

  loader->load("http://host/login", Record::of({{"token", "a b"}, {"n", 5}}));
  const HttpRequest& request = http.last().request;
  EXPECT_EQ(request.method, HttpRequest::Method::Post);
  EXPECT_EQ(request.headers.at(0).name + request.headers.at(0).value, "pragmano-cache");
  EXPECT_EQ(request.form.at(1), std::pair(QString("n"), QString("5")));

  // Kept because last() will mean the newer call after the next load.
  const auto first = http.calls()[0];
  loader->load("http://host/login");
  http.last().watcher.headers(FakeHttp::text(""));
  http.last().watcher.progress(1, 2);
  // A plus becomes a space before the percent codes are decoded, so %2B still gives a real plus.
  http.last().answer("user=J%C3%BCrgen+M&rights=a%2Bb");
  EXPECT_EQ(loader->data().object()->get("user").toText(), "Jürgen M");
  EXPECT_EQ(loader->data().object()->get("rights").toText(), "a+b");
  first->answer("", 500);
  loader->load("https://host");
  http.last().answer(HttpResponse{.end = HttpResponse::End::Refused});
  EXPECT_EQ(heard, QStringList({"open", "httpStatus", "progress", "complete", "error", "ioError", "error",
                                "securityError"}));
}

}  // namespace
}  // namespace sarvik
