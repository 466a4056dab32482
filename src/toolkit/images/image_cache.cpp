/*
 * Fetches pictures by address and shares each result among all who ask. get answers from entries_
 * or queues the caller; the first question starts fetch, whose answer is decoded and ends in
 * arrived, which empties the queue. A picture that is too large is handed on but not kept.
 */
#include "toolkit/images/image_cache.h"

#include <QUrl>

#include "core/error.h"
#include "core/rest.h"
#include "platform/addresses.h"
#include "platform/host_trouble.h"

namespace sarvik {

namespace {

constexpr qsizetype mostEntries = 1000;
constexpr qint64 mostBytes = 64 << 20;

}  // namespace

ImageCache& ImageCache::named(const QString& name) {
  static auto& caches = *new QHash<QString, ImageCache*>;
  ImageCache*& cache = caches[name];
  if (!cache) cache = new ImageCache;
  return *cache;
}

void ImageCache::get(const QString& address, Object* receiver, Done done) {
  if (QUrl(address).isLocalFile()) return done(nullptr);  // documents come from hosts

  const QString key = escapeAddress(address);
  // Must be read before operator[] below makes the entry; a second caller finds it and only waits.
  const bool isNew = !entries_.contains(key);
  Entry& entry = entries_[key];
  entry.asked = ++questions_;
  if (entry.picture) return done(entry.picture);
  entry.waiting.push_back({receiver, std::move(done)});
  if (isNew) fetch(key, address);
}

void ImageCache::fetch(const QString& key, const QString& address) {
  HttpRequest request;
  request.address = address;
  request.readAhead = request.sizeLimit;  // an endless one does not pile up while a frame is painted
  const Ref<HttpCall> call =
      HttpClient::instance().send(request, nullptr, [this, key](const HttpResponse& response) {
        if (isHostInTrouble(response)) delayed_ += key;
        ImageData::decode(response.isSuccess() ? response.body : QByteArray(),
                          [this, key](const Ref<ImageData>& picture) { arrived(key, picture); });
      });
  // Looked up anew: if the answer came within send and was a failure, the entry is already gone.
  if (auto entry = entries_.find(key); entry != entries_.end()) entry->call = call;
}

void ImageCache::arrived(const QString& key, const Ref<ImageData>& picture) {
  const auto entry = entries_.find(key);
  if (entry == entries_.end()) return;
  // Taken out first, since a callback may call get or forget and change entries_; the loop below
  // touches no entry.
  const std::vector<Waiting> waiting = std::exchange(entry->waiting, {});
  entry->picture = picture;
  entry->call = nullptr;
  // A picture of 6000 by 4000 takes at least 96,000,000 bytes, more than the 67,108,864 allowed:
  // its waiters get it, but the next question fetches it again.
  if (!picture || picture->byteCount() > mostBytes) entries_.erase(entry);
  makeRoom();
  for (const Waiting& one : waiting)
    if (!one.receiver.expired()) guard(one.receiver, [&] { one.done(picture); });
  // Comes last because the callbacks above may call tryLater, which needs the mark.
  delayed_ -= key;
}

void ImageCache::forget(const QString& address) {
  const auto entry = entries_.find(escapeAddress(address));
  if (entry != entries_.end() && entry->picture) entries_.erase(entry);
}

PendingCall ImageCache::tryLater(const QString& address, Object* receiver, std::function<void()> call) const {
  constexpr double patience = 30'000;
  if (!delayed_.contains(escapeAddress(address))) return {};
  return Rest::after(patience, receiver, std::move(call));
}

void ImageCache::makeRoom() {
  qint64 bytes = 0;
  for (const Entry& entry : std::as_const(entries_)) bytes += entry.picture ? entry.picture->byteCount() : 0;
  while (entries_.size() > mostEntries || bytes > mostBytes) {
    auto oldest = entries_.end();
    for (auto entry = entries_.begin(); entry != entries_.end(); ++entry)
      if (entry->picture && (oldest == entries_.end() || entry->asked < oldest->asked)) oldest = entry;
    // What is left is still awaited, and erasing it would lose its waiters.
    if (oldest == entries_.end()) return;
    bytes -= oldest->picture->byteCount();
    entries_.erase(oldest);
  }
}

}  // namespace sarvik
