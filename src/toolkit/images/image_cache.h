#pragma once

#include <QHash>
#include <QSet>
#include <functional>
#include <vector>

#include "core/clock.h"
#include "platform/http.h"
#include "toolkit/images/image_data.h"

namespace sarvik {

// Pictures by their addresses: fetched once for all who ask, and shared. A failed one is forgotten, so that
// the next question tries again; so is the one not asked for the longest when they are too many or too large.
class ImageCache {
 public:
  using Done = std::function<void(const Ref<ImageData>& picture)>;  // none: it failed

  static ImageCache& named(const QString& name = {});

  // `done` is called at once when the picture is there, else when it is, unless the receiver is gone by then.
  void get(const QString& address, Object* receiver, Done done);
  void forget(const QString& address);
  // For `done` without a picture: where the host was not there, or had trouble of its own, calls in a while
  // to have it asked again.
  PendingCall tryLater(const QString& address, Object* receiver, std::function<void()> call) const;

 private:
  struct Waiting {
    WeakRef<Object> receiver;
    Done done;
  };
  struct Entry {
    Ref<ImageData> picture;
    Ref<HttpCall> call;
    std::vector<Waiting> waiting;
    uint64_t asked = 0;
  };

  void fetch(const QString& key, const QString& address);
  void arrived(const QString& key, const Ref<ImageData>& picture);
  void makeRoom();

  QHash<QString, Entry> entries_;
  QSet<QString> delayed_;
  uint64_t questions_ = 0;
};

}  // namespace sarvik
