#pragma once

#include "core/class_info.h"
#include "core/stored_as.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/documents/asset_utils.h"
#include "dashboard/relativization/relativizable_url.h"
#include "px/brushes/image_address.h"
#include "px/paints/paint_pictures.h"
#include "toolkit/images/image_cache.h"

namespace sarvik {

// What the fill and the stroke that paint with a picture share: finding the picture and laying it out. While
// a new one loads the old one stays in use; after a failure the next write of the address tries again.
template <class Base>
class BitmapPaint : public Base, public ImageAddress, public INeedClear {
 public:
  Object* component() const { return component_; }  // in whose document a source text is resolved
  void setComponent(Object* component) { component_ = component; }
  const QString& url() const { return url_; }  // resolved as soon as the paint has a parent
  void setUrl(const QString& url);
  ImageData* source() const { return picture_; }
  void setSource(const Value& source);  // an ord or address, or what rasterize() takes
  bool waiting() const { return waiting_; }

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
  // The picture laid out for that area; null without a picture.
  const QImage& createBitmap(QSizeF area) const;
  template <class T>
  void setLayout(T& member, const T& value, Name property) {
    this->assign(member, value, property, [this] { working_ = {}; });
  }

  void parentChanged() override;
  Name addressField() const override { return "url"_n; }
  QString ownHostText() const override { return QStringLiteral(""); }

  ImageLayout layout_;

 private:
  void load(const QString& address);
  void take(const Ref<ImageData>& picture);
  void setWaiting(bool waiting) { this->assign(waiting_, waiting, "waiting"_n); }

  WeakRef<Object> component_;
  QString url_;
  Value sourceText_ = nullptr;  // none when the source is no text
  Ref<ImageData> picture_;
  mutable QImage working_;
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
      .property("url", &BitmapPaint::url, &BitmapPaint::setUrl)
      .silent()
      .everyWrite()
      .property("source", &BitmapPaint::source, &BitmapPaint::setSource)
      .type("*")
      .bindingOnly()
      .with(StoredAs{[](const Object& paint) { return static_cast<const BitmapPaint&>(paint).sourceText_; }})
      .property("tile", &BitmapPaint::tile, &BitmapPaint::setTile)
      .property("halign", &BitmapPaint::halign, &BitmapPaint::setHalign)
      .property("valign", &BitmapPaint::valign, &BitmapPaint::setValign)
      .property("waiting", &BitmapPaint::waiting);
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
  ImageCache::named().get(address, this, [this, question = ++question_](const Ref<ImageData>& picture) {
    if (question == question_) take(picture ? picture : picture_);
  });
}

template <class Base>
void BitmapPaint<Base>::take(const Ref<ImageData>& picture) {
  setLayout(picture_, picture, "source"_n);
  setWaiting(false);
}

template <class Base>
const QImage& BitmapPaint<Base>::createBitmap(QSizeF area) const {
  if (picture_ && (working_.isNull() || area != workingArea_)) working_ = layOut(*picture_, layout_, area);
  workingArea_ = area;
  return working_;
}

template <class Base>
bool BitmapPaint<Base>::clearAll() {
  working_ = {};
  isClean_ = true;
  return true;
}

}  // namespace sarvik
