#pragma once

#include <QTemporaryFile>

#include "platform/http.h"

namespace sarvik {

// A video on its way from a host into a temporary file, which lasts as long as this object. It comes through
// the program's own client, for only that has the user's session.
class VideoFile : public Object {
 public:
  static inline qint64 sizeLimit = qint64(512) << 20;

  ~VideoFile() override;
  // `done` is called once, on a later turn: with the path, or with a null text when there is no video.
  void fetch(const QString& address, std::function<void(const QString& path)> done);
  bool mayComeLater() const { return mayComeLater_; }  // after a failure: the host had trouble

 private:
  void checkLength(const HttpResponse& head);
  void refuse();
  void append(const QByteArray& piece);
  void finish(bool isWhole);

  QByteArray head_;
  QTemporaryFile file_;
  Ref<HttpCall> call_;
  std::function<void(const QString&)> done_;
  bool mayComeLater_ = false;
};

}  // namespace sarvik
