#pragma once

#include <QCache>
#include <QImage>
#include <QPainter>

namespace sarvik {

// A finished picture of something, at its place on the screen.
struct Picture {
  QImage image;
  QPoint origin;
  QTransform transform;  // that it was painted with
};

// Pictures of what is painted again and again unchanged, by their owners, which drop them when they change or
// go. Within a limit of memory: those not asked for the longest go first.
class PictureCache {
 public:
  static Picture* find(const void* owner) { return pictures().object(owner); }
  static Picture* keep(const void* owner, Picture picture) {
    const qsizetype size = picture.image.sizeInBytes();
    auto* kept = new Picture(std::move(picture));
    return pictures().insert(owner, kept, size) ? kept : nullptr;
  }
  static void drop(const void* owner) { pictures().remove(owner); }

 private:
  static QCache<const void*, Picture>& pictures() {
    static auto& pictures = *new QCache<const void*, Picture>(24 << 20);
    return pictures;
  }
};

// Draws what `make` returns for the painter's transform, an image whose corner stands on the pixel `origin`,
// and keeps it for the next time.
template <class Make>
void paintKept(QPainter& painter, const void* owner, QPoint origin, Make make) {
  const QTransform transform = painter.deviceTransform();
  const Picture* picture = PictureCache::find(owner);
  Picture fresh;
  if (!picture || picture->transform != transform) {
    fresh = {make(), origin, transform};
    PictureCache::keep(owner, fresh);
    picture = &fresh;
  }
  painter.resetTransform();
  painter.drawImage(picture->origin, picture->image);
  painter.setTransform(transform);
}

// The same for what `paint` draws, which lies within those pixels.
template <class Paint>
void paintByPicture(QPainter& painter, const void* owner, const QRect& place, Paint paint) {
  paintKept(painter, owner, place.topLeft(), [&] {
    QImage image(place.size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter inPicture(&image);
    inPicture.setTransform(painter.deviceTransform() *
                           QTransform::fromTranslate(-place.left(), -place.top()));
    paint(inPicture);
    return image;
  });
}

}  // namespace sarvik
