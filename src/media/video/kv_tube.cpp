/*
 * Stands in for a video player: it shows a picture and a caption, and a request to play opens the
 * video's page in the browser. An address is reduced to a video id, and commitProperties later
 * acts on what has changed, asking the feed about a new id and then serving a pending play. The
 * answer supplies title and picture, with a fixed picture address as the fallback. The player
 * properties remain for bindings but report fixed values. After clearAll, neither the feed nor the
 * browser is used while isClean_ is set.
 */
#include "media/video/kv_tube.h"

#include <QRegularExpression>

#include "core/class_info.h"
#include "core/error.h"
#include "core/json.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_features.h"
#include "media/video/kv_tube_state.h"
#include "platform/system.h"
#include "runtime/settings/settings.h"
#include "toolkit/design/design.h"

namespace sarvik {

namespace {

// Reading a trigger gives false; only writing it has an effect.
bool neverTriggered(const KvTube&) {
  return false;
}
double noPlayerTime(const KvTube&) {
  return 0;
}
void ignoreWrite(KvTube&, const Value&) {}

// Null for an address that has neither form.
QString videoIdOf(const QString& url) {
  // The v must follow the start or one of ?, & and #, so that a parameter such as rev= is not
  // taken for it.
  static const QRegularExpression parameter(QStringLiteral(R"((?:^|[?&#])v=([\w-]*))"));
  // Takes what follows the last slash before a query or fragment: /a/xyz?t=5 gives xyz.
  static const QRegularExpression lastPart(QStringLiteral(R"(^[^?#]*/([\w-]*))"));
  QRegularExpressionMatch match = parameter.match(url);
  if (!match.hasMatch() && url.contains(SarvikSettings::videoShortLinkHost)) match = lastPart.match(url);
  // The empty string in front keeps an empty id from being null, because takeId treats null as no
  // id found and an empty one as no video.
  return match.hasMatch() ? "" + match.captured(1) : QString();
}

// The first text of that name, at any depth; null without one.
QString textInFeed(const Value& feed, Name key) {
  const Object* object = feed.object();
  if (!object) return {};
  // An object's own text wins over deeper ones; after that the members are searched in depth, in
  // the order of their keys.
  if (const Value own = object->get(key); own.isText()) return own.toText();
  for (Name member : object->keys())
    if (const QString text = textInFeed(object->get(member), key); !text.isNull()) return text;
  return {};
}

// A failed response and unreadable JSON both end as an empty value, so readFeed needs a single
// test for them.
Value feedOf(const HttpResponse& response) {
  try {
    return response.isSuccess() ? parseJson(response.body) : Value();
  } catch (const Error&) {
    return {};
  }
}

}  // namespace

KV_REGISTER(KvTube, Canvas, "com.tolvane.sarvik.components.youtube")
    .element("youtube", "KvTube")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(KvComponentEvents{{"stateChange"}})
    .property(
        "state", [](const KvTube&) { return KvTubeState::getStateName(KvTubeState::NOT_LOADED); },
        [](KvTube& tube, const Value&) { tube.dispatch("stateChange"_n); })
    .changes("stateChange")
    .transient()
    .property("duration", noPlayerTime, ignoreWrite)
    .changes("durationChange")
    .transient()
    .property("currentTime", noPlayerTime, ignoreWrite)
    .changes("currentTimeChange")
    .transient()
    .include([](auto& table) {
      // Pause and stop both withdraw a play request, which works only until commitProperties has
      // served it.
      for (const auto& [name, request] :
           {std::pair{"playTrigger", &KvTube::requestPlay}, std::pair{"pauseTrigger", &KvTube::cancelPlay},
            std::pair{"stopTrigger", &KvTube::cancelPlay}})
        table.property(name, neverTriggered, request)
            .everyWrite()
            .bindingOnly()
            .with(PropertyType{"trigger"});
    })
    .property("wmodLoader", &KvTube::wmodLoader)
    .event("stateChange")
    .implements<INeedClear>();

KvTube::KvTube() {
  setPercentWidth(100);
  setPercentHeight(100);
  setMouseChildren(false);
}

void KvTube::createChildren() {
  Canvas::createChildren();
  thumbnail_ = addChrome(make<Image>());
  thumbnail_->setStyle("horizontalAlign"_n, "center");
  thumbnail_->setStyle("verticalAlign"_n, "middle");
  caption_ = addChrome(make<Label>());
  caption_->setStyle("color"_n, Design::onNight);
  caption_->setStyle("fontSize"_n, Design::smallFont);
  // Shows an address that was set before the image existed, when showThumbnail had nothing to
  // write to.
  showThumbnail();
}

void KvTube::takeId() {
  // An empty address clears the id, but one that cannot be read gives null and keeps the former
  // video. The same id again starts no new feed request.
  if (const QString id = url_.isEmpty() ? "" : videoIdOf(url_); !id.isNull() && id != videoId_) {
    videoId_ = id;
    isIdNew_ = true;
  }
  invalidateProperties();
}

void KvTube::requestPlay(const Value&) {
  // The request waits for commitProperties, so an address set before then still decides which
  // video opens.
  isPlayRequested_ = true;
  invalidateProperties();
}

void KvTube::commitProperties() {
  Canvas::commitProperties();
  if (caption_) caption_->setText(title_.isEmpty() ? QStringLiteral("Online video") : title_);
  invalidateDisplay();
  // Title and layout are still updated after clearAll; only what goes outside stops here.
  if (isClean_) return;
  if (std::exchange(isIdNew_, false)) askFeed();
  // The flag is reset before the id is tested, so a request without a video is dropped and does
  // not fire when an id arrives later.
  if (std::exchange(isPlayRequested_, false) && !videoId_.isEmpty())
    System::instance().openInBrowser(SarvikSettings::videoSite + "/watch?v=" + videoId_);
}

void KvTube::askFeed() {
  // The former request is cancelled even when the new id is empty, so a late answer cannot put the
  // old title and picture back.
  if (feed_) feed_->cancel();
  if (videoId_.isEmpty()) return;
  HttpRequest request;
  request.address =
      SarvikSettings::videoDataServer + "/feeds/api/videos/" + videoId_ + "?v=2&alt=jsonc&prettyprint=true";
  // The limit is 1 MiB.
  request.sizeLimit = 1 << 20;
  feed_ = HttpClient::instance().send(request, this,
                                      [this](const HttpResponse& response) { readFeed(response); });
}

void KvTube::readFeed(const HttpResponse& response) {
  // Holds a reference to this object while the setters below run, in case a reaction to them
  // releases the last other one.
  const Ref<Object> self(this);
  const Value feed = feedOf(response);
  if (!feed.isObject()) {  // the picture has a known place all the same
    if (thumbnail_)
      thumbnail_->setSource(SarvikSettings::videoImageServer + "/vi/" + videoId_ + "/hqdefault.jpg");
    return;
  }
  // For a denied video the notice takes the place of the title, but the picture is still looked
  // up.
  const bool isDenied = textInFeed(feed, "syndicate"_n) == u"denied";
  setTitle(isDenied ? "Playback outside " + SarvikSettings::videoSiteName + " is restricted."
                    : textInFeed(feed, "title"_n));
  const QString large = textInFeed(feed, "hqDefault"_n);
  // The smaller picture is used only if the feed has no large one; with neither, the address
  // becomes null.
  setThumbnailURL(large.isNull() ? textInFeed(feed, "sqDefault"_n) : large);
}

void KvTube::showThumbnail() {
  if (thumbnail_) thumbnail_->setSource(thumbnailURL_);
}

void KvTube::updateDisplay(QSizeF size) {
  Canvas::updateDisplay(size);
  // The caption is created after the thumbnail, so this one test covers both.
  if (!caption_) return;
  constexpr double margin = 10, line = 20;
  // At a height of 200 the strip takes 30, the picture 170 and the caption starts at y = 175. At
  // 15 the strip takes everything, the picture gets no height and the caption is hidden, as it
  // needs a strip of more than 20.
  const double strip = std::min(line + margin, size.height());
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), Design::night);
  thumbnail_->setActualSize(size.width(), size.height() - strip);
  caption_->setVisible(strip > line);
  caption_->move(margin, size.height() - strip + margin / 2);
  caption_->setActualSize(std::max(size.width() - 2 * margin, 0.0), line);
}

bool KvTube::clearAll() {
  // Cancelling comes with setting the flag: the one ends a request under way, the other keeps
  // commitProperties from sending the next.
  if (feed_) feed_->cancel();
  isClean_ = true;
  return true;
}

}  // namespace sarvik
