#include "toolkit/video/video_file.h"

#include "core/frames.h"
#include "platform/host_trouble.h"

namespace sarvik {

static constexpr int headSize = 16;

// The decoder is never left to guess: it would take play lists too, with whatever files they name.
// Ogg is left out: the player divides by zero on its videos, which ends the program.
static bool startsLikeVideo(const QByteArray& head) {
  static constexpr std::pair<int, QByteArrayView> marks[] = {{4, "ftyp"},
                                                             {4, "moov"},
                                                             {4, "mdat"},
                                                             {4, "wide"},
                                                             {0, "\x1A\x45\xDF\xA3"},
                                                             {0, "FLV\1"},
                                                             {8, "AVI "},
                                                             {0, "\x30\x26\xB2\x75"},
                                                             {0, {"\0\0\1\xBA", 4}}};
  const bool isText = std::ranges::all_of(head, [](char byte) { return byte >= '\t'; });
  return !isText && std::ranges::any_of(marks, [&](const auto& mark) {
    return head.mid(mark.first).startsWith(mark.second);
  });
}

VideoFile::~VideoFile() {
  if (call_) call_->cancel();
}

void VideoFile::fetch(const QString& address, std::function<void(const QString&)> done) {
  done_ = std::move(done);
  HttpRequest request;
  request.address = address;
  request.stream = true;
  request.sizeLimit = sizeLimit;
  request.readAhead = 1 << 20;  // the network may be faster than the disk
  call_ = HttpClient::instance().send(request, this,
                                      [this](const HttpResponse& response) {
                                        mayComeLater_ = isHostInTrouble(response);
                                        finish(response.isSuccess());
                                      },
                                      {.headers = [this](const HttpResponse& head) { checkLength(head); },
                                       .data = [this](const QByteArray& piece) { append(piece); }});
}

void VideoFile::checkLength(const HttpResponse& head) {
  if (head.header("Content-Length").toLongLong() > sizeLimit) refuse();
}

// What is no video, a camera's endless stream for instance, is refused at its first bytes.
void VideoFile::append(const QByteArray& piece) {
  if (head_.size() < headSize) {
    head_ += piece.left(headSize - head_.size());
    if (head_.size() == headSize && !startsLikeVideo(head_)) return refuse();
  }
  const bool fits = (file_.isOpen() || file_.open()) && file_.pos() + piece.size() <= sizeLimit;
  if (!fits || file_.write(piece) != piece.size()) refuse();
}

void VideoFile::refuse() {
  call_->cancel();
  callLater(this, [this] { finish(false); });
}

void VideoFile::finish(bool isWhole) {
  const Ref<Object> self(this);
  const bool isVideo = isWhole && head_.size() == headSize && file_.flush();
  if (const auto done = std::exchange(done_, nullptr)) done(isVideo ? file_.fileName() : QString());
}

}  // namespace sarvik
