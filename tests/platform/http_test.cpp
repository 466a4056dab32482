/*
 * Runs the real HttpClient against small hosts on the loopback interface, which record the
 * requests and answer as the test needs. Most tests send through fetch(), which waits for the one
 * response; those about order, limits or cancelling call send() themselves and keep the calls or
 * sockets. Where time matters a ManualClock replaces waiting, while the bytes still travel in real
 * time, so a test first waits until the requests have arrived and then moves the clock.
 */
#include "platform/http.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QCryptographicHash>
#include <QThread>
#include <future>

#include "core/clock.h"
#include "platform/compression.h"
#include "platform/loopback_host.h"

namespace sarvik {
namespace {

// Makes a request synchronous for a test: it waits until the callback has filled the result. The
// callback has to come once, and not before send() has returned. If it does not come in time, the
// test fails and a default response is returned.
HttpResponse fetch(const HttpRequest& request) {
  std::optional<HttpResponse> result;
  HttpClient::instance().send(request, nullptr, [&](const HttpResponse& response) {
    EXPECT_FALSE(result) << "told twice";
    result = response;
  });
  EXPECT_FALSE(result) << "told before send() returned";
  EXPECT_TRUE(waitUntil([&] { return result.has_value(); }));
  return result.value_or(HttpResponse());
}

TEST(Http, SendsWhatItIsGiven) {
  LoopbackHost host(
      [](const auto& request, QTcpSocket& socket) { socket.write(LoopbackHost::answer(request.body)); });

  // Escapes that are already there and the double slash stay as given. The # becomes %23 instead
  // of cutting off the rest, a % that begins no escape becomes %25, and %u20AC is rewritten as its
  // UTF-8 bytes.
  fetch({.address = host.address("/a%2Fb//ord?station:|slot:/x y#1%&p=1&p=2&n=%u20AC%E9")});
  EXPECT_EQ(host.requests().back().line,
            "GET /a%2Fb//ord?station:%7Cslot:/x%20y%231%25&p=1&p=2&n=%E2%82%AC%E9 HTTP/1.1");

  const auto echo = fetch({.address = host.address(),
                           .method = HttpRequest::Method::Post,
                           .form = {{"name", "a b&c"}, {"name", "é+"}},
                           .headers = {{"pragma", "no-cache"}, {"X-Empty", ""}}});
  // A space is sent as %20 and a plus as %2B, so neither can be taken for the other. Fields of the
  // same name are both sent, in their order.
  EXPECT_EQ(echo.text(), "name=a%20b%26c&name=%C3%A9%2B");
  const QByteArray head = host.requests().back().head;
  for (const char* line :
       {"Content-Type: application/x-www-form-urlencoded\r\n", "pragma: no-cache\r\n", "X-Empty: \r\n"})
    EXPECT_TRUE(head.contains(line)) << line << "in\n" << head.constData();

  fetch({.address = host.address(),
         .method = HttpRequest::Method::Post,
         .body = "<r/>",
         .contentType = "text/xml"});
  EXPECT_EQ(host.requests().back().body, "<r/>");
  EXPECT_TRUE(host.requests().back().head.contains("Content-Type: text/xml\r\n"));
}

TEST(Http, ReadsTextsAsTheyWereWritten) {
  const QByteArray declared = "<?xml version='1.0' encoding='windows-1251'?>";
  // Bytes that are valid UTF-8 are read as such, even against a declared windows-1251. Otherwise
  // the declaration in the XML decides, even against the charset of the header. The mark FF FE
  // means little-endian UTF-16, so 1F 04 is U+041F. With nothing to go by, a bad byte becomes
  // U+FFFD.
  const struct {
    QString type;
    QByteArray body;
    QString text;
  } cases[] = {{"text/xml", "caf\xC3\xA9", "café"},
               {"text/xml", declared + "\xCF\xEB\xE0\xED", declared + "План"},
               {"text/xml; charset=UTF-8", declared + "\xCF\xEB\xE0\xED", declared + "План"},
               {"text/xml", declared + "caf\xC3\xA9", declared + "café"},
               {"text/xml", QByteArray("\xFF\xFE\x1F\x04", 4), "П"},
               {"text/plain", "a\xE9-", "a\uFFFD-"}};
  for (const auto& [type, body, text] : cases) {
    HttpResponse response;
    response.headers = {{"Content-Type", type}};
    response.body = body;
    EXPECT_EQ(response.text(), text);
  }
}

TEST(Http, AnErrorStatusIsAWholeAnswerWithItsBody) {
  LoopbackHost host([](const auto&, QTcpSocket& socket) {
    socket.write(LoopbackHost::answer(
        "caf\xE9", "Content-Type: text/plain; charset=iso-8859-1\r\nSet-Cookie: a=1\r\nSet-Cookie: b=2\r\n",
        "500 Broken"));
  });
  const auto response = fetch({.address = host.address("/login?password=secret")});
  // Complete says only that the answer arrived whole; whether the host was content is told by
  // isSuccess() and the error fields.
  EXPECT_EQ(response.end, HttpResponse::End::Complete);
  EXPECT_FALSE(response.isSuccess());
  EXPECT_EQ(response.status, 500);
  EXPECT_EQ(response.errorNumber, HttpResponse::ioError);
  EXPECT_EQ(response.errorText, "500 Broken");
  EXPECT_EQ(response.text(), "café");
  // Headers of the same name are kept as separate entries, not joined into one.
  EXPECT_EQ(std::ranges::count(response.headers, "Set-Cookie", &HttpHeader::name), 2);
}

TEST(Http, PackedAnswersComeUnpacked) {
  const QByteArray text = QByteArray("<value/>").repeated(1'500'000);
  LoopbackHost host([&](const auto& request, QTcpSocket& socket) {
    const QByteArray packed = compress(text);
    socket.write(LoopbackHost::answer(request.line.contains("damaged") ? packed.mid(9) : packed,
                                      "Content-Encoding: deflate\r\n"));
  });
  EXPECT_EQ(fetch({.address = host.address()}).body, text);
  // The limit holds for the unpacked 12 MB, not for the far smaller number of bytes that travel.
  EXPECT_EQ(fetch({.address = host.address(), .sizeLimit = text.size() - 1}).end, HttpResponse::End::Failed);
  EXPECT_EQ(fetch({.address = host.address("/damaged")}).end, HttpResponse::End::Failed);
}

TEST(Http, ABrokenConnectionEndsTheRequestAndOnlyAReadIsSentTwice) {
  int answered = 0;
  LoopbackHost host([&](const auto& request, QTcpSocket& socket) {
    if (request.line.contains("warm")) return void(socket.write(LoopbackHost::answer("ok")));
    // Without its last two bytes the body ends as "who", and then the connection closes.
    if (request.line.contains("half")) socket.write(LoopbackHost::answer("whole").chopped(2));
    ++answered;
    socket.disconnectFromHost();
  });
  using enum HttpRequest::Method;
  using enum HttpRequest::Purpose;
  // The number is how often the host should see the request. By method a GET may be repeated and a
  // POST may not; the purposes Read and Command overrule the method, so that a command is never
  // carried out twice.
  const std::tuple<HttpRequest::Method, HttpRequest::Purpose, int> cases[] = {
      {Get, ByMethod, 2}, {Post, ByMethod, 1}, {Post, Read, 2}, {Get, Command, 1}, {Post, Command, 1}};
  for (const auto& [method, purpose, attempts] : cases) {
    for (const char* path : {"/none", "/half"}) {
      fetch({.address = host.address("/warm")});  // the connection is kept and used again
      answered = 0;
      const auto response =
          fetch({.address = host.address(path), .method = method, .body = "x", .purpose = purpose});
      EXPECT_EQ(response.end, HttpResponse::End::Failed) << path;
      EXPECT_EQ(response.errorNumber, HttpResponse::ioError);
      EXPECT_EQ(response.body, QByteArray(path) == "/half" ? "who" : "");
      // Once a part of the answer has come, the request is not repeated, whatever its purpose.
      EXPECT_EQ(answered, QByteArray(path) == "/half" ? 1 : attempts) << path;
    }
  }
}

TEST(Http, ACommandThatFindsNoConnectionIsNeverSentLate) {
  LoopbackHost host([](const auto&, QTcpSocket&) {});
  ManualClock clock;
  HttpRequest command{.address = host.address(), .purpose = HttpRequest::Purpose::Command};
  std::vector<Ref<HttpCall>> unanswered;
  // The subjects differ so that no command waits for another because of its subject. The seventh
  // turn only sets the subject "g" for the command that is sent below.
  for (const char* subject : {"a", "b", "c", "d", "e", "f", "g"}) {
    command.subjects = {subject};
    if (unanswered.size() < 6) unanswered.push_back(HttpClient::instance().send(command, nullptr, {}));
  }
  ASSERT_TRUE(waitUntil([&] { return host.requests().size() == 6; }));
  HttpResponse late;
  HttpClient::instance().send(command, nullptr, [&](const HttpResponse& response) { late = response; });
  // Six unanswered commands hold the connections to this host, so the seventh is given up after
  // five seconds instead of leaving when its moment has passed.
  clock.advance(5000);
  EXPECT_EQ(late.end, HttpResponse::End::NotSent);
  for (const auto& call : unanswered) {
    EXPECT_TRUE(call->isRunning()) << "it has left, and its answer may take time";
    call->cancel();
  }
  EXPECT_EQ(host.requests().size(), 6u);
}

TEST(Http, CommandsAboutTheSameLeaveOneAfterTheOther) {
  ManualClock clock;
  // Keeps the sockets open without an answer, so that the test decides when a command is finished.
  std::vector<QTcpSocket*> unanswered;
  LoopbackHost host([&](const auto&, QTcpSocket& socket) { unanswered.push_back(&socket); });
  const auto send = [&](const char* path, const QStringList& subjects) {
    HttpClient::instance().send(
        {.address = host.address(path), .purpose = HttpRequest::Purpose::Command, .subjects = subjects},
        nullptr, {});
  };
  const auto hasArrived = [&](const char* path) {
    return std::ranges::any_of(host.requests(),
                               [&](const auto& request) { return request.line.contains(path); });
  };
  // One shared subject is enough to wait: /fan-off stays behind /fan-on because of "fan", though
  // "pump" is not its concern. The valve shares nothing with them and leaves at once.
  send("/fan-on", {"fan", "pump"});
  send("/fan-off", {"fan"});
  send("/fan-on-again", {"fan"});
  send("/valve", {"valve"});
  // The space after /fan-on ends the path in the request line; without it /fan-on-again would
  // match too.
  ASSERT_TRUE(waitUntil([&] { return hasArrived("/fan-on ") && hasArrived("/valve"); }));
  for (const char* next : {"/fan-off", "/fan-on-again"}) {
    // This is longer than the five seconds after which a command without a connection is given up,
    // but waiting for an earlier command on the same subject does not count towards them.
    clock.advance(12'000);  // the host is slow
    EXPECT_FALSE(hasArrived(next));
    // The list is emptied before the answers go out, so the socket of the next command is
    // collected afresh and stays unanswered until the following round.
    for (QTcpSocket* socket : std::exchange(unanswered, {})) socket->write(LoopbackHost::answer("ok"));
    EXPECT_TRUE(waitUntil([&] { return hasArrived(next); }));
  }
  for (QTcpSocket* socket : unanswered) socket->write(LoopbackHost::answer("ok"));
}

TEST(Http, ACommandThatIsAnsweredLeavesNoObject) {
  LoopbackHost host([](const auto&, QTcpSocket& socket) { socket.write(LoopbackHost::answer("ok")); });
  const HttpRequest command{.address = host.address(),
                            .method = HttpRequest::Method::Post,
                            .body = "x",
                            .purpose = HttpRequest::Purpose::Command};
  // Only a weak reference is kept, since a strong one would itself keep the call alive and defeat
  // the check.
  const WeakRef<HttpCall> call = HttpClient::instance().send(command, nullptr, {});
  ASSERT_TRUE(waitUntil([&] { return !call || !call->isRunning(); }));
  // Objects given to deleteLater() go only when this event is delivered, so it is delivered here
  // before looking.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_FALSE(call);
}

TEST(Http, WhatCannotStartIsToldOnALaterTurn) {
  // That the failure comes on a later turn is checked inside fetch(), which fails if the callback
  // runs before send() returns.
  for (const char* address :
       {"", "/relative", "file:///etc/hostname", "http://", "http://127.0.0.1:1/closed"}) {
    const auto response = fetch({.address = address});
    EXPECT_EQ(response.end, HttpResponse::End::Failed) << address;
    EXPECT_FALSE(response.errorText.isEmpty());
  }
  EXPECT_EQ(fetch({.address = "http://127.0.0.1:1/", .headers = {{"X", "1\r\nY: 2"}}}).end,
            HttpResponse::End::Failed);
}

TEST(Http, RedirectsKeepCookiesAndAreCounted) {
  LoopbackHost other([](const auto&, QTcpSocket& socket) { socket.write(LoopbackHost::answer("other")); });
  LoopbackHost host([&](const auto& request, QTcpSocket& socket) {
    const QByteArray path = request.line.split(' ')[1];
    const auto to = [&](const QByteArray& target) {
      socket.write(LoopbackHost::answer(
          "moved", "Location: " + target + "\r\nSet-Cookie: session=7; Path=/\r\n", "302 Found"));
    };
    if (path == "/login")
      to("home?a b");
    else if (path == "/loop")
      to("/loop");
    else if (path == "/file")
      to("file:///etc/hostname");
    else if (path == "/other")
      to(other.address().toLatin1());
    else
      socket.write(LoopbackHost::answer("home"));
  });

  const auto response =
      fetch({.address = host.address("/login"), .method = HttpRequest::Method::Post, .body = "x"});
  EXPECT_EQ(response.text(), "home");
  EXPECT_EQ(response.address, host.address("/home?a%20b"));
  // After a 302 the POST goes on as a GET, and it already carries the cookie that the redirecting
  // answer has set.
  EXPECT_TRUE(host.requests().back().line.startsWith("GET"));
  EXPECT_TRUE(host.requests().back().head.contains("Cookie: session=7\r\n"));

  const size_t before = host.requests().size();
  EXPECT_EQ(fetch({.address = host.address("/loop")}).end, HttpResponse::End::Failed);
  // The first request and five redirects make six; the next redirect ends it as failed.
  EXPECT_EQ(host.requests().size() - before, 6u);
  EXPECT_EQ(fetch({.address = host.address("/file")}).end, HttpResponse::End::Refused);
  // The other host differs only by its port, which is enough to make it another origin.
  EXPECT_EQ(fetch({.address = host.address("/other"), .redirects = HttpRequest::Redirects::SameOrigin}).end,
            HttpResponse::End::Refused);
  // With redirects off, the 302 itself is the answer, with its own body.
  EXPECT_EQ(fetch({.address = host.address("/other"), .redirects = HttpRequest::Redirects::None}).text(),
            "moved");

  EXPECT_EQ(fetch({.address = host.address("/other")}).text(), "other");
  EXPECT_FALSE(other.requests().back().head.contains("session")) << "cookies are kept by port too";

  fetch({.address = host.address("/home"), .sendCookies = false});
  EXPECT_FALSE(host.requests().back().head.contains("session"));
  // The path of the address does not matter here: /any also clears the cookie set for the path /.
  HttpClient::instance().clearCookies(host.address("/any"));
  EXPECT_TRUE(HttpClient::instance().cookies(host.address()).empty());
}

TEST(Http, SilenceEndsARequestAndCancellingTellsNobody) {
  LoopbackHost host([](const auto&, QTcpSocket& socket) {
    // Nine bytes are promised and four are sent, so the request stays open in silence.
    socket.write("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\npart");
  });
  ManualClock clock;
  auto receiver = make<Object>();
  HttpResponse timedOut;
  int told = 0;
  qint64 received = 0;
  // Counts for the cancelled request and for the one whose receiver goes away; neither may be
  // told.
  const auto count = [&](const HttpResponse&) { ++told; };
  const auto silent = HttpClient::instance().send(
      {.address = host.address()}, nullptr, [&](const HttpResponse& response) { timedOut = response; },
      {.progress = [&](qint64 bytes, qint64) { received = bytes; }});
  const auto cancelled = HttpClient::instance().send({.address = host.address()}, nullptr, count);
  HttpClient::instance().send({.address = host.address()}, receiver, count);
  // The clock may move only when the four bytes are in and all three requests have reached the
  // host, or the silence would be measured from the wrong point.
  ASSERT_TRUE(waitUntil([&] { return received == 4 && host.requests().size() == 3; }));
  cancelled->cancel();
  receiver = nullptr;
  clock.advance(59'999);
  EXPECT_TRUE(silent->isRunning());
  // A minute of silence is the limit: at 59,999 ms the request still runs, and one more ends it.
  // What had come by then is kept in the body.
  clock.advance(1);
  EXPECT_EQ(timedOut.end, HttpResponse::End::TimedOut);
  EXPECT_EQ(timedOut.body, "part");
  EXPECT_EQ(told, 0);
}

TEST(Http, AFileWaitsForNoSilentQuestions) {
  LoopbackHost host([](const auto& request, QTcpSocket& socket) {
    if (request.line.startsWith("GET")) socket.write(LoopbackHost::answer("file"));
  });
  std::vector<Ref<HttpCall>> questions;
  // Eight unanswered questions are more than the six requests that a host is given at once, and
  // still the GET below must get through.
  for (int i = 0; i < 8; ++i)
    questions.push_back(HttpClient::instance().send({.address = host.address(),
                                                     .method = HttpRequest::Method::Post,
                                                     .purpose = HttpRequest::Purpose::Read},
                                                    nullptr, {}));
  EXPECT_EQ(fetch({.address = host.address()}).text(), "file");
  for (const auto& question : questions) question->cancel();
}

TEST(Http, AStreamRunsBesideTheSixRequestsOfItsHost) {
  std::vector<QTcpSocket*> held;
  QTcpSocket* stream = nullptr;
  LoopbackHost host([&](const auto& request, QTcpSocket& socket) {
    if (request.line.contains("stream"))
      (stream = &socket)->write("HTTP/1.1 200 OK\r\n\r\none");
    else
      held.push_back(&socket);
  });
  int done = 0;
  for (int i = 0; i < 8; ++i)
    HttpClient::instance().send({.address = host.address()}, nullptr, [&](const HttpResponse& response) {
      if (response.isSuccess()) ++done;
    });
  QByteArray data;
  int status = 0;
  const auto call =
      HttpClient::instance().send({.address = host.address("/stream"), .stream = true}, nullptr, nullptr,
                                  {.headers = [&](const HttpResponse& head) { status = head.status; },
                                   .data = [&](const QByteArray& piece) { data += piece; }});
  // Six of the eight requests are held while the stream already delivers, so it takes none of
  // their places.
  ASSERT_TRUE(waitUntil([&] { return data == "one" && held.size() == 6; }));
  EXPECT_EQ(status, 200);
  stream->write("two");
  ASSERT_TRUE(waitUntil([&] { return data == "onetwo"; }));
  call->cancel();
  for (size_t answered = 0; answered < 8; ++answered) {
    // The last two requests reach the host only as earlier answers free a place, so each socket is
    // awaited before it is used.
    ASSERT_TRUE(waitUntil([&] { return held.size() > answered; }));
    held[answered]->write(LoopbackHost::answer("late"));
  }
  EXPECT_TRUE(waitUntil([&] { return done == 8; }));
}

TEST(Http, AHostWaitsForAWatcherThatIsSlowerThanTheNetwork) {
  constexpr qint64 megabyte = 1 << 20, whole = 48 * megabyte;
  std::atomic<qint64> sent = 0;
  std::promise<quint16> port;
  // The host blocks while it writes, so it needs a thread of its own; the client works in the
  // event loop of this one.
  const std::unique_ptr<QThread> host(QThread::create([&] {
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    port.set_value(server.serverPort());
    if (!server.waitForNewConnection(30'000)) return;
    QTcpSocket& socket = *server.nextPendingConnection();
    socket.waitForReadyRead();
    socket.write("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n");
    // A piece counts as sent only when the system has taken all of it. If the client stops
    // reading, the buffers fill up and this loop stands still.
    for (const QByteArray piece(megabyte, 'v'); sent < whole; sent += megabyte) {
      socket.write(piece);
      while (socket.bytesToWrite() > 0)
        if (!socket.waitForBytesWritten()) return;
    }
  }));
  host->start();

  qint64 taken = 0, backlog = 0;
  bool hasEnded = false;
  const auto takeSlowly = [&](const QByteArray& piece) {
    // The hash is thrown away; computing it makes the watcher slower than the loopback network.
    QCryptographicHash::hash(piece, QCryptographicHash::Sha256);
    // Measured before this piece is counted as taken, so it is the highest amount that was ever
    // sent ahead of the watcher.
    backlog = std::max(backlog, sent - taken);
    taken += piece.size();
  };
  const auto call = HttpClient::instance().send(
      {.address = QStringLiteral("http://127.0.0.1:%1/").arg(port.get_future().get()),
       .stream = true,
       .readAhead = megabyte},
      nullptr, [&](const HttpResponse&) { hasEnded = true; }, {.data = takeSlowly});
  EXPECT_TRUE(waitUntil([&] { return hasEnded; }));
  call->cancel();
  // The thread uses local variables of this test, and a QThread must not be destroyed while it
  // runs.
  host->wait();
  EXPECT_EQ(taken, whole);
  EXPECT_LT(backlog, whole / 2);  // the system's own buffers hold some
}

}  // namespace
}  // namespace sarvik
