#pragma once

#include "core/class_info.h"
#include "core/function.h"
#include "core/stored_as.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/documents/asset_utils.h"
#include "dashboard/relativization/relativizable_url.h"
#include "px/brushes/image_address.h"
#include "px/paints/loading_location.h"
#include "px/paints/paint_pictures.h"
#include "px/px_known_words.h"
#include "toolkit/geometry.h"
#include "toolkit/images/image_cache.h"
#include "toolkit/node.h"
#include "toolkit/vector/geometry_item.h"

namespace sarvik {

// What the fill and the stroke that paint with a picture share: finding the picture and laying it out. While
// a new one loads the old one stays in use. After a failure the next write of the address tries again, and so
// does the paint itself while the host has trouble.
template <class Base>
class BitmapPaint : public Base, public ImageAddress, public INeedClear, public IFigurePaint {
 public:
  Object* component() const { return component_; }  // in whose document a source text is resolved
  void setComponent(Object* component) { component_ = component; }
  const QString& url() const { return url_; }  // resolved as soon as the paint has a parent
  void setUrl(const QString& url);
  ImageData* source() const { return picture_; }
  void setSource(const Value& source);  // an ord or address, or what rasterize() takes
  bool waiting() const { return waiting_; }
  LoadingLocation* loadingLocation() const { return location_; }
  void setLoadingLocation(const Value& location);  // for the loads to come; an empty one changes nothing

  // Of the last draw; the list stays the same one. A surface is the node that a figure was drawn on.
  const Ref<List>& lastArgs() const { return lastArgs_; }
  Ref<Rectangle> lastRectangle() const { return lastRect_ ? make<Rectangle>(*lastRect_) : nullptr; }
  void prepare(const GeometryItem&, Node* surface) override { lastSurface_ = surface; }

  const QString& tile() const { return layout_.tile; }
  void setTile(const QString& tile) { setLayout(layout_.tile, tile, "tile"_n); }
  const QString& halign() const { return layout_.halign; }
  void setHalign(const QString& align) { setLayout(layout_.halign, align, "halign"_n); }
  const QString& valign() const { return layout_.valign; }
  void setValign(const QString& align) { setLayout(layout_.valign, align, "valign"_n); }

  bool clearAll() override;
  bool isClean() const override { return isClean_; }

  template <class Builder>
  static void addMembers(Builder& builder);

 protected:
  // The picture laid out for that area; none without a picture.
  ImageData* createBitmap(QSizeF area) const;
  void dropBitmap() { working_ = nullptr; }
  void noteDraw(const QRectF& rect, std::vector<Value> arguments) const;
  // A function that calls `draw` with the surface and the list that it is given; in their place with the last
  // surface, and with the last arguments as they are now. Before the first draw it does nothing.
  Ref<Function> repeater(void (*draw)(Drawing& drawing, const List& arguments), bool takesList) const;

  void parentChanged() override;
  Name addressField() const override { return "url"_n; }
  QString ownHostText() const override { return QStringLiteral(""); }

  ImageLayout layout_;
  WeakRef<Node> lastSurface_;

 private:
  void setLayout(QString& member, const QString& value, Name property);
  void load(const QString& address);
  void take(const Ref<ImageData>& picture);
  void setWaiting(bool waiting) { this->assign(waiting_, waiting, "waiting"_n); }

  WeakRef<Object> component_;
  QString url_;
  Value sourceText_ = nullptr;  // none when the source is no text
  Ref<ImageData> picture_;
  Ref<LoadingLocation> location_;
  const Ref<List> lastArgs_ = make<List>();
  mutable std::optional<QRectF> lastRect_;
  mutable Ref<ImageData> working_;
  mutable QSizeF workingArea_;
  uint32_t question_ = 0;  // which load is awaited
  bool waiting_ = false;
  bool isClean_ = false;
};

template <class Base>
template <class Builder>
void BitmapPaint<Base>::addMembers(Builder& builder) {
  builder.template implements<IRelativizable>()
      .template implements<INeedClear>()
      .property("component", &BitmapPaint::component, &BitmapPaint::setComponent)
      .silent()
      .transient()
      .property("loadingLocation", &BitmapPaint::loadingLocation, &BitmapPaint::setLoadingLocation)
      .type("*")
      .silent()
      .bindingOnly()
      .with(StoredAs{[](const Object& paint) {
        const LoadingLocation* location = static_cast<const BitmapPaint&>(paint).location_;
        return location ? Value(location->basePath()) : Value(nullptr);
      }})
      .property("url", &BitmapPaint::url, &BitmapPaint::setUrl)
      .silent()
      .everyWrite()
      .property("source", &BitmapPaint::source, &BitmapPaint::setSource)
      .type("*")
      .bindingOnly()
      .with(StoredAs{[](const Object& paint) { return static_cast<const BitmapPaint&>(paint).sourceText_; }})
      .feature(knownHAligns())
      .feature(knownVAligns())
      .feature(knownTileModes())
      .property("tile", &BitmapPaint::tile, &BitmapPaint::setTile)
      .everyWrite()
      .property("halign", &BitmapPaint::halign, &BitmapPaint::setHalign)
      .everyWrite()
      .property("valign", &BitmapPaint::valign, &BitmapPaint::setValign)
      .everyWrite()
      .property("waiting", &BitmapPaint::waiting)
      .property("lastArgs", &BitmapPaint::lastArgs)
      .silent()
      .transient()
      .property("lastRectangle", &BitmapPaint::lastRectangle)
      .silent()
      .transient();
}

template <class Base>
void BitmapPaint<Base>::setLoadingLocation(const Value& location) {
  if (const Ref<LoadingLocation> given = LoadingLocation::of(location)) location_ = given;
}

template <class Base>
void BitmapPaint<Base>::setLayout(QString& member, const QString& value, Name property) {
  dropBitmap();
  const QString old = std::exchange(member, value);
  this->announce(property, old, value);
}

template <class Base>
void BitmapPaint<Base>::setUrl(const QString& url) {
  url_ = RelativizableUrlUtils::withoutOrdPrefix(url);
  if (!this->parent()) return;
  if (url_.isEmpty()) return setSource({});
  sourceText_ = nullptr;
  load(convertAssetOrdToUrl(url_, *this));
}

template <class Base>
void BitmapPaint<Base>::parentChanged() {
  if (!url_.isEmpty() && this->parent()) load(convertAssetOrdToUrl(url_, *this->parent()));
}

template <class Base>
void BitmapPaint<Base>::setSource(const Value& source) {
  sourceText_ = source.isText() ? source : Value(nullptr);
  const Ref<ImageData> picture = rasterize(source);
  if (!picture && source.isText() && source.toBoolean())
    return load(convertAssetOrdToUrl(source.toText(), component_ ? *component_ : *this));
  ++question_;
  take(picture);
}

template <class Base>
void BitmapPaint<Base>::load(const QString& address) {
  setWaiting(true);
  const QString whole = (location_ ? location_->basePath() : QString()) + address;
  ImageCache::named().get(whole, this, [=, this, question = ++question_](const Ref<ImageData>& picture) {
    if (question != question_) return;
    if (!picture)
      ImageCache::named().tryLater(whole, this, [=, this] {
        if (question == question_ && !isClean_) load(address);
      });
    take(picture ? picture : picture_);
  });
}

template <class Base>
void BitmapPaint<Base>::take(const Ref<ImageData>& picture) {
  this->assign(picture_, picture, "source"_n, [this] { dropBitmap(); });
  setWaiting(false);
}

template <class Base>
ImageData* BitmapPaint<Base>::createBitmap(QSizeF area) const {
  if (picture_ && (!working_ || area != workingArea_))
    working_ = make<ImageData>(layOut(*picture_, layout_, area));
  workingArea_ = area;
  return working_;
}

template <class Base>
void BitmapPaint<Base>::noteDraw(const QRectF& rect, std::vector<Value> arguments) const {
  lastRect_ = rect;
  lastArgs_->items() = std::move(arguments);
}

template <class Base>
Ref<Function> BitmapPaint<Base>::repeater(void (*draw)(Drawing&, const List&), bool takesList) const {
  if (!lastRect_) return make<Function>();
  return make<Function>(
      [=, last = lastSurface_, copy = make<List>(lastArgs_->items())](const Arguments& given) {
        Node* surface = given.empty() ? nullptr : given[0].as<Node>();
        const List* arguments = takesList && given.size() > 1 ? given[1].as<List>() : nullptr;
        if (!surface) surface = last;
        if (surface) draw(surface->drawing(), arguments ? *arguments : *copy);
        return Value();
      });
}

template <class Base>
bool BitmapPaint<Base>::clearAll() {
  dropBitmap();
  lastArgs_->items().clear();  // they hold it too
  isClean_ = true;
  return true;
}

}  // namespace sarvik
