#pragma once

#include "live/contracts/iself_cleanup_object.h"
#include "px/brushes/image_address.h"
#include "px/brushes/image_layout.h"
#include "toolkit/component.h"
#include "toolkit/images/image_data.h"

namespace sarvik {

// Holds one brush, a fill or a picture, and paints its own rectangle with it. Off the display for 300 ms it
// gives the brush up for good, unless it is locked.
class PxBackgroundSkin : public Component, public ImageAddress, public ISelfCleanupObject {
  KV_OBJECT(PxBackgroundSkin)

 public:
  PxBackgroundSkin();
  static Ref<PxBackgroundSkin> of(const QString& brushText);

  void decodeFromString(const QString& text);  // see px_brush.h
  QString encodeToString() const { return QStringLiteral(""); }

  IFill* fill() const { return fill_; }
  void setFill(const Ref<IFill>& fill);  // "fillChanged", also when the fill changes in itself
  const QString& source() const { return source_; }
  void setSource(const QString& source);  // loaded in the next commit
  ImageData* bitmap() const { return bitmap_; }
  void setBitmap(const Ref<ImageData>& bitmap);  // "bitmapChanged"
  bool isBitmapLoading() const { return isBitmapLoading_; }

  // The first three send "bitmapFillLayoutChanged".
  const QString& tile() const { return layout_.tile; }
  void setTile(const QString& tile);
  const QString& halign() const { return layout_.halign; }
  void setHalign(const QString& align);
  const QString& valign() const { return layout_.valign; }
  void setValign(const QString& align);
  bool forceCenterAlign() const { return layout_.forceCenterAlign; }
  void setForceCenterAlign(bool force) { assign(layout_.forceCenterAlign, force, "forceCenterAlign"_n); }

  // Begins to fill with the brush as it lies in that area, and returns the part of the area that it covers.
  // For those who paint with a brush themselves; they `follow` it.
  QRectF begin(Drawing& drawing, const QRectF& area, bool alignTiles) const;
  void follow(const Listener& listener);
  void unfollow(const Listener& listener);

  bool clearAll();
  void lock() override { ++locks_; }
  void unlock() override { --locks_; }

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  Name addressField() const override { return "source"_n; }
  QString ownHostText() const override { return QStringLiteral("[HOST]"); }

 private:
  void decodeImage(const QString& text);
  void fillChanged();
  void layoutChanged();
  void answerParentRequest(Event& request);
  void load();
  void arrived() { cleanUp_.cancel(); }
  void left();

  Ref<IFill> fill_;
  Ref<ImageData> bitmap_;
  QString source_;
  ImageLayout layout_;
  PendingCall cleanUp_;
  uint32_t question_ = 0;  // which load is awaited
  int locks_ = 0;
  bool sourceChanged_ = false;
  bool isBitmapLoading_ = false;
};

}  // namespace sarvik
