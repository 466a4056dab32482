#pragma once

#include <QCache>
#include <QImage>
#include <QTransform>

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

}  // namespace sarvik
