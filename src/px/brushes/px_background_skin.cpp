/*
 * Holds a brush as a fill or as a picture address and paints with it. Setting a fill empties the
 * address, and loading an address drops the fill. An address is loaded at the next commit, and
 * question_ tells whether an arriving picture is still wanted. Painting goes through begin, which
 * other painters call too, while follow tells them of changes. Leaving the stage starts a wait,
 * after which the brush is cleared.
 */
#include "px/brushes/px_background_skin.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/stored_unless.h"
#include "dashboard/documents/asset_utils.h"
#include "dashboard/relativization/relativizable_url.h"
#include "kvml/kvml_runtime_manager.h"
#include "px/brushes/px_brush.h"
#include "px/px_known_words.h"
#include "toolkit/images/image_cache.h"

namespace sarvik {

KV_REGISTER(PxBackgroundSkin, Component, "com.tolvane.px.components.gx")
    .element("gx", "PxBackgroundSkin")
    .feature(knownHAligns())
    .feature(knownVAligns())
    .feature(knownTileModes())
    .implements<IRelativizable>()
    .property("fill", &PxBackgroundSkin::fill, &PxBackgroundSkin::setFill)
    .with(storedUnless<PxBackgroundSkin>([](const PxBackgroundSkin& skin) {
      return !skin.source().isEmpty();
    }))
    .changes("fillChanged")
    .property("source", &PxBackgroundSkin::source, &PxBackgroundSkin::setSource)
    .everyWrite()
    .property("bitmap", &PxBackgroundSkin::bitmap, &PxBackgroundSkin::setBitmap)
    .changes("bitmapChanged")
    .bindingOnly()
    .property("tile", &PxBackgroundSkin::tile, &PxBackgroundSkin::setTile)
    .changes("bitmapFillLayoutChanged")
    .property("halign", &PxBackgroundSkin::halign, &PxBackgroundSkin::setHalign)
    .changes("bitmapFillLayoutChanged")
    .property("valign", &PxBackgroundSkin::valign, &PxBackgroundSkin::setValign)
    .changes("bitmapFillLayoutChanged")
    .property("forceCenterAlign", &PxBackgroundSkin::forceCenterAlign, &PxBackgroundSkin::setForceCenterAlign)
    .property("isBitmapLoading", &PxBackgroundSkin::isBitmapLoading)
    .silent()
    .property("filters", &Node::filterList, [](PxBackgroundSkin&, const Value&) {})
    .transient()
    .method("decodeFromString", &PxBackgroundSkin::decodeFromString)
    .method("encodeToString", &PxBackgroundSkin::encodeToString)
    .method("clearAll", &PxBackgroundSkin::clearAll)
    .event("fillChanged")
    .event("bitmapChanged")
    .event("bitmapFillLayoutChanged");

PxBackgroundSkin::PxBackgroundSkin() {
  addEventListener("addedToStage"_n, {this, &PxBackgroundSkin::arrived});
  addEventListener("removedFromStage"_n, {this, &PxBackgroundSkin::left});
}

Ref<PxBackgroundSkin> PxBackgroundSkin::of(const QString& brushText) {
  auto skin = make<PxBackgroundSkin>();
  skin->decodeFromString(brushText);
  return skin;
}

// --- the brush ---

void PxBackgroundSkin::decodeFromString(const QString& text) {
  setFill(nullptr);
  setBitmap(nullptr);
  // decodeImage sets just the parts that the text yields, so the layout of an earlier brush must
  // be reset first.
  setTile(PxTileMode::TILE_FALSE);
  setHalign(PxHAlign::HALIGN_CENTER);
  setValign(PxVAlign::VALIGN_CENTER);
  switch (PxBrush::kindOf(text)) {
    case PxBrush::Kind::Color: {
      const ColorValue color = parseColor(text);
      return setFill(make<SolidColor>(color.rgb, color.alpha));
    }
    case PxBrush::Kind::LinearGradient:
      return setFill(PxBrush::withGradient<GradientEntry>(make<LinearGradient>(), text));
    case PxBrush::Kind::RadialGradient:
      return setFill(PxBrush::withGradient<GradientEntry>(make<RadialGradient>(), text));
    case PxBrush::Kind::Image:
      return decodeImage(text);
    case PxBrush::Kind::None:
      return;
  }
}

void PxBackgroundSkin::decodeImage(const QString& text) {
  for (const auto& [name, value] : PxBrush::parseImage(text)) {
    if (name == u"source") setSource(value);
    if (name == u"tile") setTile(value);
    if (name == u"halign") setHalign(value);
    if (name == u"valign") setValign(value);
  }
}

// A null fill leaves source and picture alone, since load passes null to make room for a picture.
void PxBackgroundSkin::setFill(const Ref<IFill>& fill) {
  const Listener changed(this, &PxBackgroundSkin::fillChanged),
      asked(this, &PxBackgroundSkin::answerParentRequest);
  if (fill_) {
    fill_->removeEventListener("propertyChange"_n, changed);
    fill_->removeEventListener("kvEvent_getParentRequest"_n, asked);
  }
  fill_ = fill;
  if (fill_) {
    // Set directly, so no "bitmapChanged" is sent; "fillChanged" follows below. Emptying the
    // source also moves question_ on, so a picture still under way is dropped when it arrives.
    bitmap_ = nullptr;
    setSource({});
    fill_->addEventListener("propertyChange"_n, changed);
    fill_->addEventListener("kvEvent_getParentRequest"_n, asked);
  }
  fillChanged();
}

void PxBackgroundSkin::fillChanged() {
  invalidateDisplay();
  dispatch("fillChanged"_n);
}

// A fill is not a child of the skin, so it asks by event for its parent and gets the skin as the
// answer.
void PxBackgroundSkin::answerParentRequest(Event& request) {
  if (auto* question = dynamic_cast<KvEvent*>(&request)) question->setResult(this);
}

void PxBackgroundSkin::setSource(const QString& source) {
  // Makes the answers to earlier loads outdated, even when the same address is set again.
  ++question_;
  sourceChanged_ = true;
  // True from here on, before the commit has begun to load; load itself corrects it for an empty
  // source.
  isBitmapLoading_ = true;
  invalidateProperties();
  assign(source_, RelativizableUrlUtils::withoutOrdPrefix(source), "source"_n);
}

void PxBackgroundSkin::setBitmap(const Ref<ImageData>& bitmap) {
  bitmap_ = bitmap;
  invalidateDisplay();
  dispatch("bitmapChanged"_n);
}

void PxBackgroundSkin::setTile(const QString& tile) {
  layout_.tile = tile;
  layoutChanged();
}

void PxBackgroundSkin::setHalign(const QString& align) {
  layout_.halign = align;
  layoutChanged();
}

void PxBackgroundSkin::setValign(const QString& align) {
  layout_.valign = align;
  invalidateSize();
  layoutChanged();
}

void PxBackgroundSkin::layoutChanged() {
  invalidateDisplay();
  dispatch("bitmapFillLayoutChanged"_n);
}

// --- loading and letting go ---

void PxBackgroundSkin::commitProperties() {
  Component::commitProperties();
  // The flag is taken down before load, because load may set it again.
  if (std::exchange(sourceChanged_, false)) load();
}

void PxBackgroundSkin::load() {
  isBitmapLoading_ = false;
  if (bitmap_) setBitmap(nullptr);
  // This return must stay ahead of setFill(nullptr). A new fill empties the source and so brings
  // about a commit that ends here; going on would remove that very fill.
  if (source_.isEmpty()) return;
  const QString address = convertAssetOrdToUrl(source_, *this);
  setFill(nullptr);
  isBitmapLoading_ = true;
  // The number is copied at the time of asking. If load asked under 4 and setSource has since made
  // it 5, the picture is ignored.
  ImageCache::named().get(address, this, [=, this, question = question_](const Ref<ImageData>& picture) {
    if (question != question_) return;
    isBitmapLoading_ = false;
    // A failed load is tried again later, unless another source has been set by then. Until that
    // time the bitmap is null, and setBitmap still tells the followers.
    if (!picture)
      ImageCache::named().tryLater(address, this, [=, this] {
        if (question == question_) load();
      });
    setBitmap(picture);
  });
}

void PxBackgroundSkin::left() {
  constexpr double patience = 300;
  cleanUp_.cancel();
  cleanUp_ = after(patience, this, [this] {
    // Stage and locks are checked when the wait ends, so a skin that is merely moved to another
    // parent within the 300 ms keeps its brush.
    if (!stage() && locks_ <= 0) clearAll();
  });
}

bool PxBackgroundSkin::clearAll() {
  setFill(nullptr);
  setBitmap(nullptr);
  if (hasDrawing()) drawing().clear();
  return true;
}

// --- painting ---

void PxBackgroundSkin::follow(const Listener& listener) {
  // Taken from the class's own registered events, so follow and unfollow cover the same list. An
  // unfollow needs a listener equal to the one that was given to follow.
  for (Name change : staticClass().ownEvents()) addEventListener(change, listener);
}

void PxBackgroundSkin::unfollow(const Listener& listener) {
  for (Name change : staticClass().ownEvents()) removeEventListener(change, listener);
}

// A fill takes precedence over a picture. With neither, nothing is begun and the result is empty,
// so callers must check it before they draw.
QRectF PxBackgroundSkin::begin(Drawing& drawing, const QRectF& area, bool alignTiles) const {
  if (fill_) {
    fill_->begin(drawing, area);
    return area;
  }
  if (!bitmap_) return {};
  // A copy, because the caller decides on the alignment of tiles and the skin's own setting must
  // stay as it is.
  ImageLayout layout = layout_;
  layout.forceCenterAlign = alignTiles;
  const QRectF covered = layout.cover(bitmap_->size(), area);
  // The covered size differs from the picture's own when copies are repeated, for example 120
  // against 40.
  const bool isTiled = covered.size() != bitmap_->size();
  drawing.beginImageFill(bitmap_->image(), QTransform::fromTranslate(covered.x(), covered.y()), isTiled,
                         true);
  // Copies may stand out beyond the area: from -10 to 110 over a width of 100 leaves 0 to 100. A
  // single centred picture of 40 leaves 30 to 70.
  return covered & area;
}

void PxBackgroundSkin::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  // Cleared before the size is checked, so a skin that shrinks to nothing keeps no old painting.
  if (hasDrawing()) drawing().clear();
  if (size.isEmpty()) return;
  const QRectF covered = begin(drawing(), QRectF(QPointF(), size), forceCenterAlign());
  if (!covered.isEmpty()) drawing().rect(covered.x(), covered.y(), covered.width(), covered.height());
  drawing().endFill();
}

}  // namespace sarvik
