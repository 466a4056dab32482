/*
 * Covers pictures from fetching to painting: the cache, the image component with its events, the
 * decoding of drawings and PNG files, and bitmaps that stretch. FakeHttp holds each request until
 * a test answers it, which lets tests choose the order of answers, and the manual clock drives
 * retries and animation. A source set on an image is acted on when the passes run, so tests run
 * them after a change and then look at requests, sizes or the noted events.
 */
#include "toolkit/images/image.h"

#include <gtest/gtest.h>
#include <QCoreApplication>

#include <QTemporaryFile>

#include "platform/background.h"
#include "platform/compression.h"
#include "platform/fake_http.h"
#include "platform/files.h"
#include "toolkit/container.h"
#include "toolkit/images/image_cache.h"
#include "toolkit/images/image_source.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {
namespace {

QByteArray png(QSize size, QColor color = Qt::red) {
  QImage image(size, QImage::Format_ARGB32);
  image.fill(color);
  return encodePng(image);
}

HttpResponse picture(const QByteArray& bytes) {
  HttpResponse response = FakeHttp::text({});
  response.body = bytes;
  return response;
}

// The stage outlives a single test, so the destructor takes the page off again. Its body runs
// before the fields are destroyed, so clock and http still exist while the page goes.
class ImageTest : public testing::Test {
 protected:
  ImageTest() {
    page = static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application)).add(make<Container>());
  }
  ~ImageTest() override { static_cast<Container*>(page->parent())->removeChild(page); }

  Image* addImage() {
    auto* image = page->add(make<Image>());
    for (const char* type : {"complete", "ioError", "update"})
      image->addEventListener(type, Listener(image, [this, type](Event&) { events += QLatin1String(type); }));
    return image;
  }

  ManualClock clock;
  FakeHttp http;
  Container* page;
  QStringList events;
};

TEST_F(ImageTest, OneFetchServesAllAndAFailureIsTriedAgain) {
  int shown = 0, failed = 0;
  // Called once for each request to the cache, with null data for a failure.
  const auto count = [&](const Ref<ImageData>& data) { ++(data ? shown : failed); };
  ImageCache& cache = ImageCache::named(QStringLiteral("test"));
  const QString address = QStringLiteral("http://host/a b.png");
  cache.get(address, nullptr, count);
  cache.get(address, nullptr, count);
  ASSERT_EQ(http.calls().size(), 1u);
  // Both waiting callers hear of the one failure. It is not kept, so the next request goes out
  // again.
  http.last().answer(picture("not a picture"));
  EXPECT_EQ(failed, 2);
  cache.get(address, nullptr, count);
  ASSERT_EQ(http.calls().size(), 2u);
  http.last().answer(picture(png({3, 2})));
  cache.get(address, nullptr, count);
  EXPECT_EQ(shown, 2);
  EXPECT_EQ(http.calls().size(), 2u);

  // Two calls were made before and these add 1000. Asking for the first address again makes call
  // 1003, which shows that it was dropped.
  for (int i = 0; i < 1000; ++i) {
    cache.get(QStringLiteral("http://host/%1").arg(i), nullptr, count);
    http.last().answer(picture(png({1, 1})));
  }
  cache.get(address, nullptr, count);
  EXPECT_EQ(http.calls().size(), 1003u) << "the one not asked for the longest is gone";

  QImage large(3000, 3000, QImage::Format_Mono);  // a small file, 36 MB in memory
  large.fill(0);
  // At four bytes a pixel 3000 x 3000 takes 36 million bytes. The second picture pushes out the
  // first, so the third request has to fetch it anew.
  for (const char* name : {"http://host/large", "http://host/larger", "http://host/large"}) {
    const size_t before = http.calls().size();
    cache.get(name, nullptr, count);
    ASSERT_EQ(http.calls().size(), before + 1) << "two of them are too much to keep";
    http.last().answer(picture(encodePng(large)));
    // Unlike the small pictures above, these are ready only after the background work is done and
    // its result has come in through the event loop.
    ASSERT_TRUE(awaitBackground());
    QCoreApplication::processEvents();
  }
}

TEST_F(ImageTest, ShowsTheLatestSourceAndTellsWhatBecameOfIt) {
  Image* image = addImage();
  image->setSource("http://host/first.png");
  Passes::instance().run();
  // While nothing has arrived yet, the image measures 48.
  EXPECT_EQ(image->measuredWidth(), 48);
  // The reference keeps the first call at hand, since last() moves on to the next one.
  const Ref<FakeHttp::Call> first = &http.last();
  image->setSource("http://host/second.png");
  image->setSource("http://host/second.png");
  Passes::instance().run();
  http.last().answer(picture(png({30, 20})));
  // The answer to the older source comes last and must neither replace the newer picture nor send
  // a second complete event. Setting the same source twice made just one request.
  first->answer(picture(png({5, 5})));
  Passes::instance().run();
  EXPECT_EQ(http.calls().size(), 2u);
  EXPECT_EQ(image->contentWidth(), 30);
  EXPECT_EQ(image->measuredHeight(), 20);

  image->setSource("http://host/broken.png");
  Passes::instance().run();
  // Cut to 40 bytes, the file cannot be decoded. The image drops its earlier content and reports
  // ioError.
  http.last().answer(picture(png({30, 20}).left(40)));
  EXPECT_EQ(image->content(), nullptr);
  EXPECT_EQ(events, QStringList({"complete", "ioError"}));
}

TEST_F(ImageTest, WaitsForAHostThatIsInTrouble) {
  Image* image = addImage();
  for (const int status : {404, 503}) {
    image->setSource(QStringLiteral("http://host/%1.png").arg(status));
    Passes::instance().run();
    const size_t before = http.calls().size();
    http.last().answer("", status);
    clock.advance(31'000);
    // The comparison counts as 0 or 1: no new request after 404, exactly one after 503 within the
    // 31 seconds.
    EXPECT_EQ(http.calls().size() - before, status == 503) << status;
  }
  http.last().answer(picture(png({30, 20})));
  // Once answered there is no further try, so it stays at three calls: one for 404 and two for
  // 503.
  clock.advance(31'000);
  EXPECT_EQ(image->contentWidth(), 30);
  EXPECT_EQ(http.calls().size(), 3u);
}

TEST_F(ImageTest, FitsItsContent) {
  Image* image = addImage();
  image->setSource(make<ImageData>(QImage(40, 20, QImage::Format_ARGB32)));
  image->setWidth(100);
  image->setHeight(100);
  image->setStyle("verticalAlign"_n, "bottom");
  Passes::instance().run();
  // The picture of 40 x 20 grows by 2.5 to 100 x 50 and stands at the bottom, so it starts at y
  // 50. Without scaling it keeps its size and starts at 100 - 20 = 80.
  EXPECT_EQ(image->bounds(image), QRectF(0, 50, 100, 50));
  image->setMaintainAspectRatio(false);
  Passes::instance().run();
  EXPECT_EQ(image->bounds(image), QRectF(0, 0, 100, 100));
  image->setScaleContent(false);
  Passes::instance().run();
  EXPECT_EQ(image->bounds(image), QRectF(0, 80, 40, 20));
}

TEST_F(ImageTest, AnimatedPicturesPlayWhileTheyAreOnTheDisplay) {
  static const QByteArray twoFrames = QByteArray::fromHex(
      "474946383961010001008000000000"
      "00ffffff21f904040a0000002c000000000100010000020244010021f904040a0000002c00000000010001000002024c01003"
      "b");
  Image* image = addImage();
  image->setSource(ImageData::decode(twoFrames));
  Passes::instance().run();
  const auto* bitmap = dynamic_cast<const Bitmap*>(image->content());
  ASSERT_TRUE(bitmap);
  clock.advance(100);
  EXPECT_EQ(bitmap->frame(), 1u);
  image->stop();
  clock.advance(500);
  // Stopping goes back to the first frame and stays there. This sends no update event, as the
  // count of 1 further down shows.
  EXPECT_EQ(bitmap->frame(), 0u);
  image->play();
  // Keeps the image alive while it has no parent. Away from the page it gets no updates although
  // it is playing, and it goes on once it is added again.
  const Ref<Image> kept = image;
  page->removeChild(image);
  clock.advance(500);
  EXPECT_EQ(events.count("update"), 1);
  page->add(kept);
  clock.advance(100);
  EXPECT_EQ(events.count("update"), 2);
}

// Neither an address nor what stands in a drawing reaches the device's files.
TEST_F(ImageTest, ShowsNoFilesOfTheDevice) {
  QTemporaryFile file;
  ASSERT_TRUE(file.open());
  // A real picture, so that it would be seen if any of the ways below led to it.
  file.write(png({4, 4}));
  file.flush();
  const QString address = QStringLiteral("file://") + file.fileName();
  bool isShown = false;
  const auto show = [&](const Ref<ImageData>& data) { isShown = data; };
  ImageCache::named().get(address, page, show);
  EXPECT_FALSE(isShown);

  const auto drawing = [](const QByteArray& attributes) -> QByteArray {
    return "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='8' "
           "height='8'><image width='8' height='8' " +
           attributes + "/></svg>";
  };
  const auto gzipped = [](const QByteArray& bytes) -> QByteArray {  // checksum and length as in an archive
    const QByteArray archive = zip({{"a", bytes}}), packed = compress(bytes);
    // Takes the two bytes of header and four of checksum off the zlib stream and puts the gzip
    // frame around the rest. In a zip entry the CRC stands at offset 14 and the unpacked length at
    // 22.
    return QByteArray::fromHex("1f8b0800000000000003") + packed.mid(2, packed.size() - 6) +
           archive.mid(14, 4) + archive.mid(22, 4);
  };
  // The embedded image would cover this point. 255 means that it was painted, 0 that the drawing
  // was decoded without it, and -1 that nothing was decoded, which fails the checks too.
  const auto alphaOf = [](const QByteArray& bytes) {
    const Ref<ImageData> picture = ImageData::decode(bytes);
    return picture ? picture->image().pixelColor(4, 4).alpha() : -1;
  };
  const QByteArray path = file.fileName().toUtf8(), outside = drawing("xlink:href='" + path + "'");
  // The path is given plainly, after a long comment, packed, in a drawing within a drawing, as a
  // default attribute and through an entity.
  for (const QByteArray& bytes : std::initializer_list<QByteArray>{
           outside, "<!--" + QByteArray(5000, ' ') + "-->" + outside, gzipped(outside),
           drawing("xlink:href='data:image/svg+xml;base64," + outside.toBase64() + "'"),
           "<!DOCTYPE svg [<!ATTLIST image xlink:href CDATA '" + path + "'>]>" + drawing(""),
           "<!DOCTYPE svg [<!ENTITY a '" + path + "'>]>" + drawing("xlink:href='&a;'")})
    EXPECT_EQ(alphaOf(bytes), 0) << bytes.right(200).toStdString();
  // An image carried inside the drawing is still painted. This also proves that gzipped makes data
  // that can be read, so the zeros above mean something.
  EXPECT_EQ(alphaOf(gzipped(drawing("xlink:href='data:image/png;base64," + png({4, 4}).toBase64() + "'"))),
            255);
}

TEST(ImageData, RefusesADrawingThatCannotBePaintedInTime) {
  const auto dashesTo = [](const QByteArray& x) {
    return ImageData::decode("<svg width='8' height='8'><path d='M0 0L" + x +
                             " 5' stroke='red' stroke-dasharray='1 1'/></svg>");
  };
  // A dash and a gap take 2 together, so a line to 100 has about 50 dashes and one to 1e9 about
  // 500 million.
  EXPECT_TRUE(dashesTo("100"));
  EXPECT_FALSE(dashesTo("1e9"));
  const Ref<ImageData> endless = dashesTo("1e308");  // no path takes such a point
  if (endless) endless->image();

  // Each group uses the one before it the given number of times, so 25 gives 25 x 25 x 25 = 15625
  // squares in the last group and 1000 gives a thousand million. The first count passes with tiny
  // squares but not when each covers the whole picture.
  const auto repeated = [](const QByteArray& side, int times) {
    QByteArray parts = "<rect id='0' width='" + side + "' height='" + side + "'/>";
    for (int level = 0; level < 3; ++level)
      parts += "<g id='" + QByteArray::number(level + 1) + "'>" +
               ("<use href='#" + QByteArray::number(level) + "'/>").repeated(times) + "</g>";
    return ImageData::decode("<svg width='8' height='8'>" + parts + "</svg>");
  };
  EXPECT_TRUE(repeated("0.1", 25));
  EXPECT_FALSE(repeated("8", 25));
  EXPECT_FALSE(repeated("0.1", 1000));
}

TEST(ImageData, ClearsTheKeyColourOfAPngWith16Bits) {
  const QImage image =
      ImageData::decode(
          QByteArray::fromHex("89504e470d0a1a0a0000000d4948445200000003000000011002000000c4125fa0000000067452"
                              "4e53ffff0000000040066bd10000001649444154789c6310123231090bfbff9f010afeff07002b"
                              "cd05354ec51da90000000049454e44ae426082"))
          ->image();
  EXPECT_EQ(image.pixel(0, 0), 0xFF123456);
  // Only the middle pixel becomes fully clear; its neighbours stay opaque.
  EXPECT_EQ(image.pixel(1, 0), 0u);
  EXPECT_EQ(image.pixel(2, 0), 0xFF0000FF);
}

TEST(Bitmap, CornersKeepTheirSizeWhenTheGridStretches) {
  QImage frame(9, 9, QImage::Format_ARGB32);  // red corners of 3, the rest blue
  frame.fill(Qt::blue);
  for (int x : {0, 1, 2, 6, 7, 8})
    for (int y : {0, 1, 2, 6, 7, 8}) frame.setPixelColor(x, y, Qt::red);
  const auto bitmap = make<Bitmap>(make<ImageData>(frame));
  // Without smoothing the edge between two colours falls exactly between pixels.
  bitmap->setSmoothing(false);
  // The negative size describes the same area as (3, 3, 3, 3). At 30 x 20 the middle part then
  // reaches from 3 to 27 across and from 3 to 17 down, and the pixels checked lie on both sides of
  // these edges.
  bitmap->setScale9Grid(QRectF(6, 6, -3, -3));
  bitmap->setWidth(30);
  bitmap->setHeight(20);
  const QImage shown = renderToImage(*bitmap);
  ASSERT_EQ(shown.size(), QSize(30, 20));
  EXPECT_EQ(shown.pixelColor(2, 2), Qt::red);
  EXPECT_EQ(shown.pixelColor(3, 2), Qt::blue);
  EXPECT_EQ(shown.pixelColor(26, 18), Qt::blue);
  EXPECT_EQ(shown.pixelColor(27, 17), Qt::red);
}

}  // namespace
}  // namespace sarvik
