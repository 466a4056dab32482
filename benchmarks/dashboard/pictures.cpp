/*
 * Measures media components on the painting thread: many small pictures from few addresses, one
 * large photo, one large drawing, and hidden animations. The helpers make the files and put them
 * on the host, and the components fetch them by address. All four measurements share one rig, and
 * each shows a dashboard or document of its own before it starts its clock.
 */
#include <QBuffer>
#include <QLinearGradient>
#include <QPainter>

#include "dashboard/section.h"
#include "dashboard/walks/tree_walk.h"
#include "measure.h"
#include "media/component/kv_media.h"
#include "rig/building_rig.h"
#include "rig/documents.h"

namespace sarvik {
namespace {

QByteArray shadedPicture(QSize size, int hue, const char* format) {
  QImage image(size, QImage::Format_RGB32);
  QLinearGradient shade({0, 0}, QPointF(size.width(), size.height()));
  shade.setStops({{0, QColor::fromHsv(hue, 200, 220)}, {1, Qt::black}});
  // The painter is a temporary and ends with this statement, so the image is finished before it is
  // saved.
  QPainter(&image).fillRect(image.rect(), shade);
  QBuffer file;
  image.save(&file, format);
  return file.data();
}

// Twenty-five to a row, 50 by 40 apart, so 500 of them take 1250 by 800. Without an address the
// attribute is left out, and the caller sets it later.
QString wallOfMedia(int count, const QString& url = {}) {
  QString placed;
  for (int i = 0; i < count; ++i)
    placed += QStringLiteral(R"(<components:SarvikComponentContainer x="%1" y="%2" width="48" height="38">
      <components:KvMedia %3/></components:SarvikComponentContainer>)")
                  .arg(i % 25 * 50)
                  .arg(i / 25 * 40)
                  .arg(url.isEmpty() ? "" : "url=\"" + url + '"');
  return storedDashboard(placed);
}

// The host and the decoder of large pictures work in threads of their own; what counts is the one that
// paints.
void measureManyPictures(BuildingRig& rig) {
  constexpr int addresses = 20;
  // Steps of 18 in hue run from 0 to 342, so the twenty pictures all differ.
  for (int i = 0; i < addresses; ++i)
    rig.host.setFile(QStringLiteral("pictures/%1.png").arg(i), shadedPicture({256, 256}, i * 18, "png"));
  rig.show(wallOfMedia(500));
  rig.picture();
  // From here on the log holds only what the new addresses cause. Each address is used by 25
  // components, and 20 requests mean that they share the replies.
  rig.host.resetCounts();
  const auto all = traverseAllChildren<KvMedia>(&rig.stage());
  for (size_t i = 0; i < all.size(); ++i)
    all[i]->setUrl(QStringLiteral("file:!pictures/%1.png").arg(i % addresses));
  rig.frame();
  const double start = measure::threadTime();
  rig.waitUntil(
      [&] { return std::ranges::all_of(all, [](const auto& media) { return media->contentLoaded(); }); });
  rig.frame();
  rig.picture();
  const double spent = measure::threadTime() - start;
  // Components that share a decoded picture point to the same data, so the size of the set is the
  // number of pictures held in memory.
  QSet<const ImageData*> decoded;
  for (const auto& media : all) decoded.insert(media->originalBitmapData());
  measure::print("500 pictures from 20 addresses: requests", double(rig.host.log().size()), "", "20");
  measure::print("the same: decodings", double(decoded.size()), "", "20");
  measure::print("the same: all replies to picture", spent, "ms", "100");
}

void measureLargePicture(BuildingRig& rig) {
  rig.host.setFile("pictures/large.jpg", shadedPicture({6000, 4000}, 200, "jpeg"));
  rig.show(document(R"(<components:KvMedia id="large"/>)"));
  auto& media = rig.find<KvMedia>("large");
  media.setUrl("file:!pictures/large.jpg");
  // The address is set outside the timing; what counts is this thread's share of loading and the
  // first picture.
  const auto showIt = [&] {
    rig.waitUntil([&] { return media.contentLoaded(); });
    rig.frame();
    rig.picture();
  };
  measure::print("a picture of 24 million pixels: all its frames together",
                 measure::best(1, showIt, measure::threadTime), "ms", "50");
}

void measureLargeDrawing(BuildingRig& rig) {
  QByteArray plan = "<svg xmlns='http://www.w3.org/2000/svg' width='1200' height='760'>";
  // The start points repeat only after 913,200 steps, since 1200 and 761 have no common factor, so
  // all 30,000 curves begin in different places.
  for (int i = 0; i < 30'000; ++i)
    plan += QStringLiteral("<path d='M%1 %2q20 -20 40 0t30 12' fill='none' stroke='#1F7FC4'/>")
                .arg(i * 37 % 1200)
                .arg(i * 53 % 761)
                .toLatin1();
  rig.host.setFile("pictures/plan.svg", plan + "</svg>");
  rig.show(document(R"(<components:KvMedia id="large"/>)"));
  auto& media = rig.find<KvMedia>("large");
  media.setUrl("file:!pictures/plan.svg");
  // The first picture may still be a rough one, so a second is taken a moment later and both are
  // counted.
  const auto showIt = [&] {
    rig.waitUntil([&] { return media.contentLoaded(); });
    rig.picture();
    rig.wait(20);
    rig.picture();
  };
  measure::print("a drawing of 30,000 curves, until it is sharp: all its frames",
                 measure::best(1, showIt, measure::threadTime), "ms", "50");
}

void measureUnseen(BuildingRig& rig) {
  const QByteArray frame = QByteArray::fromHex("21f904000a0000002c0000000001000100000202440100");
  rig.host.setFile("pictures/moving.gif",
                   QByteArray::fromHex("47494638396101000100800000ff0000000000") + frame + frame + ';');
  for (const char* file : {"pictures/moving.gif", "widgets/HighTechGauge.wmod"}) {
    rig.show(wallOfMedia(500, QStringLiteral("file:!") + file));
    // Hiding the panel and letting things settle comes before the clock starts, so the minute
    // holds only what hidden components still do.
    rig.find("panel").setVisible(false);
    rig.wait(1000);
    rig.picture();
    const double spent = measure::best(
        1, [&] { rig.clock.advance(60'000); }, measure::threadTime);
    measure::print(qPrintable(QStringLiteral("500 of %1, hidden: a minute").arg(file)), spent, "ms", "1");
  }
}

const Section pictures("pictures", [] {
  BuildingRig rig;
  measureManyPictures(rig);
  measureLargePicture(rig);
  measureLargeDrawing(rig);
  measureUnseen(rig);
});

}  // namespace
}  // namespace sarvik
