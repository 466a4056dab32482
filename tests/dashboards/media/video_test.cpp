/*
 * Plays videos in a dashboard and checks what is seen and reported of them. Most tests show a
 * document with one video component, change its source or state and then let the event loop run
 * until a picture or an event has come. The network tests put a fake HTTP service in place and
 * answer its last request by hand, and two tests drive the decoder directly on a temporary file.
 * The last test is about a component that only shows a title and opens the browser.
 */
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QDir>
#include <QScopedValueRollback>
#include <QTimer>

#include "dashboards/dashboard_test.h"
#include "media/video/kv_video.h"
#include "platform/fake_http.h"
#include "platform/fake_system.h"

namespace sarvik {
namespace {

class Videos : public DashboardTest {
 protected:
  void showVideo(const QString& source) {
    show(document(
        QStringLiteral(
            R"(<mx:Canvas><components:KvVideo id="v" width="480" height="270" source="%1"/></mx:Canvas>)")
            .arg(source)));
    // Each call shows a new document with a new display, so the listeners are added each time, and
    // before the video becomes active, lest an early event be missed.
    for (Name type : {"rewind"_n, "ioError"_n})
      display().addEventListener(type,
                                 Listener(nullptr, [this](Event& event) { heard += event.type().text(); }));
    video().setActive(true);
  }
  // The decoder keeps real time.
  bool playUntil(const std::function<bool()>& condition) {
    // WaitForMoreEvents sleeps until some event comes. The pulse wakes it every 20 ms, so that the
    // condition and the limit of 60 seconds are looked at even when nothing else happens.
    QTimer pulse;
    pulse.start(20);
    for (const QDeadlineTimer limit(60'000); !condition() && !limit.hasExpired(); wait(20))
      QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    // The condition is asked once more, so one that came true just as the limit ran out still
    // counts. It must therefore bear being called again.
    return condition();
  }
  KvVideo& video() const { return find<KvVideo>("v"); }
  VideoDisplay& display() const { return *video().videoDisplay(); }

  QStringList heard;
};

TEST_F(Videos, PlayAndRepeatWhileTheyAreActive) {
  showVideo("https://anywhere/ord?file:!videos/tower-fan.mp4");
  // Only the part after "ord?" is kept as the source.
  EXPECT_EQ(video().source(), "file:!videos/tower-fan.mp4");
  ASSERT_TRUE(playUntil([&] { return display().videoWidth() > 0; }));
  // A deep copy, so that drawing later frames cannot change the picture they are compared with.
  const QImage first = picture().copy();
  // Lossy compression shifts colours a little: with 0x5C, which is 92, anything from 76 to 108
  // passes.
  EXPECT_NEAR(qBlue(first.pixel(24, 20)), 0x5C, 16);  // the ground of the tower
  EXPECT_TRUE(playUntil([&] { return picture() != first; }));

  ASSERT_TRUE(playUntil([&] { return heard.size() == 1; }));
  EXPECT_TRUE(display().playing());
  // The first "rewind" came with repeating on and playing went on. With it off, the second end
  // still reports "rewind" but stops the display.
  video().setAutoRepeat(false);
  ASSERT_TRUE(playUntil([&] { return heard.size() == 2; }));
  EXPECT_EQ(heard, QStringList({"rewind", "rewind"}));
  EXPECT_FALSE(display().playing());
  // Switching the repeat on is enough to start a video that stopped at its end; nothing calls play
  // here.
  video().setAutoRepeat(true);
  EXPECT_TRUE(display().playing());

  video().dispatch("CleanUp"_n);
  // Even after the clean-up the automatic size must come out as 64 by 48 instead of the 480 by 270
  // of the markup.
  video().doAutoSize();
  EXPECT_EQ(video().ownSize(), QSizeF(64, 48));
  video().setActive(true);
  EXPECT_TRUE(display().playing());
}

TEST_F(Videos, ThatCannotBePlayedLeaveTheIconAndTheDocumentAsItWas) {
  const QByteArray whole = host.file("videos/tower-fan.mp4");
  // The limit is shared by all videos, so it is put back when the test ends, however it ends.
  // Twice the file lets the whole one pass, while "endless", three times as long, exceeds it.
  const QScopedValueRollback limit(VideoFile::sizeLimit, qint64(2 * whole.size()));
  host.setFile("videos/damaged.mp4", whole.left(40));
  host.setFile("videos/endless.mp4", whole.repeated(3));
  // This one is a playlist that names another file, and it must fail although its own name ends in
  // mp4.
  host.setFile("videos/list.mp4", "ffconcat version 1.0\nfile other.mp4\n");
  for (const char* name : {"missing", "damaged", "endless", "list"}) {
    SCOPED_TRACE(name);
    heard.clear();
    showVideo(QStringLiteral("file:!videos/%1.mp4").arg(name));
    // Saved while the video is still shown as asked for, to prove that the failure changes nothing
    // in the document.
    const QString before = save();
    EXPECT_TRUE(playUntil([&] { return !heard.isEmpty(); }));
    EXPECT_EQ(heard, QStringList{"ioError"});
    EXPECT_FALSE(display().playing());
    EXPECT_EQ(save(), before);
  }
}

TEST_F(Videos, WaitForAHostThatIsInTrouble) {
  show(document(R"(<mx:Canvas><components:KvVideo id="v" active="true"/></mx:Canvas>)"));
  FakeHttp service;
  for (const int status : {404, 503}) {
    find("v").set("source"_n, QStringLiteral("http://host/%1.mp4").arg(status));
    // Counted after the source was set, so that only requests made later, by the video itself,
    // make a difference.
    const size_t before = service.calls().size();
    service.last().answer("", status);
    wait(31'000);
    // The comparison counts as 0 or 1: after a 404 nothing more is asked, after a 503 exactly one
    // new request comes within 31 seconds.
    EXPECT_EQ(service.calls().size() - before, status == 503) << status;
  }
  // The second request for 503.mp4 was never answered, so the video is stopped while the fake
  // service still exists.
  video().setActive(false);
}

TEST_F(Videos, AreNotFetchedToTheirEndWhenTheBeginningTellsThatTheyWillNotPlay) {
  show(document(R"(<mx:Canvas><components:KvVideo id="v" active="true"/></mx:Canvas>)"));
  FakeHttp camera;
  find("v").set("source"_n, "http://camera/live");
  // The first bytes are those of a multipart stream, not of a video file, and must end the request
  // at once.
  camera.last().watcher.data("--boundary\r\nContent-Type: image/jpeg");
  EXPECT_FALSE(camera.last().isRunning());

  find("v").set("source"_n, "http://camera/fatal.ogv");
  camera.last().watcher.data(QByteArray("OggS").leftJustified(64, '\0'));
  EXPECT_FALSE(camera.last().isRunning());

  find("v").set("source"_n, "http://camera/archive.mp4");
  // The name alone must not end the request. This makes sure that it is the announced length,
  // before any data, that does.
  ASSERT_TRUE(camera.last().isRunning());
  HttpResponse head = FakeHttp::text("");
  head.headers = {{"Content-Length", "4000000000"}};
  camera.last().watcher.headers(head);
  EXPECT_FALSE(camera.last().isRunning());
}

TEST_F(Videos, ThatAreOpenedAnewForEachRepeatLogNothing) {
  QTemporaryFile file;
  ASSERT_TRUE(file.open());
  file.write(host.file("videos/tower-fan.mp4"));
  file.flush();
  // Declared before the callbacks, which reach it by reference. They may run only once open() has
  // returned and the pointer is set, hence the separate play() below.
  std::unique_ptr<VideoDecoder> decoder;
  int ends = 0, laterFrames = 0;
  // Started again at each frame, the first run ends without a picture, like one that could not rewind.
  const auto frameArrived = [&] {
    if (ends == 0) return decoder->play();
    ++laterFrames;
  };
  decoder = VideoDecoder::open(file.fileName(), {frameArrived, [&] { ++ends; }, [](const QString&) {}});
  decoder->play();
  ASSERT_TRUE(playUntil([&] { return ends > 0; }));

  // Capturing begins after the first run, so only what the second start writes is compared.
  testing::internal::CaptureStderr();
  decoder->stop();
  decoder->play();
  EXPECT_TRUE(playUntil([&] { return laterFrames > 0; }));
  // A text of our own shows that stderr was really captured and still works; anything logged
  // besides makes the comparison fail.
  std::fputs("still heard", stderr);
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "still heard");
}

TEST_F(Videos, LeaveNoThreadRunningWhenTheApplicationEnds) {
  // Linux lists one entry here for each thread. The entries "." and ".." may be counted too, but
  // they cancel out because only differences matter.
  const auto threads = [] { return QDir("/proc/self/task").count(); };
  const auto endWhilePlaying = [&] {
    const auto before = threads();
    QTemporaryFile file;
    file.open();
    file.write(host.file("videos/tower-fan.mp4"));
    file.flush();
    const auto decoder = VideoDecoder::open(file.fileName(), {[] {}, [] {}, [](const QString&) {}});
    decoder->play();
    playUntil([&] { return !decoder->size().isEmpty(); });
    // _Exit runs no destructors, so the temporary file would stay on the disk if it were not
    // removed here.
    file.remove();
    // Ends the application while the decoder still exists, so its threads must stop without its
    // destructor.
    std::destroy_at(QCoreApplication::instance());
    // With 5 threads before, up to 7 give exit code 0 and 8 give 1, which fails the test.
    std::_Exit(threads() > before + 2);  // the sound system keeps its own
  };
  // This style starts the test program anew for the child. A plain fork would copy only the
  // calling thread, and locks held by others could stay locked.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(endWhilePlaying(), testing::ExitedWithCode(0), "");
}

TEST_F(Videos, OfTheOnlineServiceShowTheirTitleAndPlayInTheBrowser) {
  show(document(R"(<mx:Canvas><youtube:KvTube id="t"/></mx:Canvas>)"));
  FakeSystem system;
  FakeHttp service;
  Component& tube = find("t");
  // The id is the value of "v" wherever it stands among the parameters, or the path of the short
  // address. The slash in "t=a/b" must not be mistaken for part of the path.
  const std::pair<const char*, const char*> ids[] = {{"https://site/watch?rev=1&v=a_B-1&t=3", "a_B-1"},
                                                     {"https://youtu.be/c2?t=a/b", "c2"}};
  for (const auto& [url, id] : ids) {
    tube.set("url"_n, url);
    frame();
    EXPECT_EQ(service.last().request.address,
              QStringLiteral("https://gdata.youtube.com/feeds/api/videos/%1?v=2&alt=jsonc&prettyprint=true")
                  .arg(id));
  }
  tube.set("playTrigger"_n, true);
  tube.set("stopTrigger"_n, true);
  frame();
  tube.set("playTrigger"_n, false);
  frame();
  // One page opens although three triggers changed: neither the stop nor the fall of the play
  // trigger opens anything.
  EXPECT_EQ(system.opened, QStringList{"https://www.youtube.com/watch?v=c2"});
  ASSERT_EQ(service.calls().size(), 2u);

  service.last().answer(
      R"({"data":{"title":"A \"pump\"","thumbnail":{"sqDefault":"https://images/s.jpg"}}})");
  frame();
  EXPECT_EQ(read("t.title").toText(), "A \"pump\"");
  EXPECT_EQ(service.last().request.address, "https://images/s.jpg");
  service.last().answer("", 404);
}

}  // namespace
}  // namespace sarvik
