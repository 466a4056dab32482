// The module behind VideoDecoder: all that needs Qt Multimedia.
#include <fcntl.h>
#include <unistd.h>

#include <QAudioDevice>
#include <QAudioOutput>
#include <QCoreApplication>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <QTimer>
#include <QVideoFrame>
#include <QVideoSink>

#include "platform/video_decoder.h"

namespace sarvik {

namespace {

// The player and the drivers that it tries write past Qt's logging, so only the descriptor reaches them all.
class SilencedErrorOutput {
 public:
  SilencedErrorOutput() : kept_(fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 0)) {
    if (kept_ < 0) return;
    const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (nowhere < 0) return;
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
  ~SilencedErrorOutput() {
    if (kept_ < 0) return;
    dup2(kept_, STDERR_FILENO);
    close(kept_);
  }
  Q_DISABLE_COPY(SilencedErrorOutput)

 private:
  int kept_;
};

class MediaPlayerDecoder : public VideoDecoder {
 public:
  MediaPlayerDecoder(const QString& path, const Client& client)
      : client_(client), file_(QUrl::fromLocalFile(path)) {
    constexpr int patience = 3000;  // the player says nothing of a file that it cannot open
    QObject::connect(&sink_, &QVideoSink::videoFrameChanged, &receiver_,
                     [this](const QVideoFrame& frame) { take(frame); });
    QObject::connect(&player_, &QMediaPlayer::mediaStatusChanged, &receiver_,
                     [this](QMediaPlayer::MediaStatus status) {
                       if (status == QMediaPlayer::EndOfMedia) end();
                     });
    QObject::connect(&player_, &QMediaPlayer::errorOccurred, &receiver_,
                     [this](QMediaPlayer::Error, const QString& reason) { client_.failed(reason); });
    QTimer::singleShot(patience, &receiver_, [this] {
      if (!player_.hasVideo() && !player_.hasAudio()) client_.failed("It holds neither pictures nor sound");
    });
    player_.setVideoSink(&sink_);
    player_.setSource(file_);
    all().insert(this);
  }
  ~MediaPlayerDecoder() override { all().remove(this); }

  // Whoever still holds a decoder when the application ends, its threads must not run into the program's
  // exit.
  static void haltAll() {
    for (MediaPlayerDecoder* decoder : std::as_const(all())) decoder->halt();
  }

  void play() override {
    if (cannotRewind_) reopen();
    if (!sound_ && player_.hasAudio() && !QMediaDevices::audioOutputs().isEmpty()) {
      sound_ = std::make_unique<QAudioOutput>();
      sound_->setVolume(volume_);
      player_.setAudioOutput(sound_.get());
    }
    hasShownFrame_ = false;
    player_.play();
  }
  void setPaused(bool paused) override {
    if (paused) return player_.pause();
    player_.play();
  }
  void stop() override { player_.stop(); }
  void setVolume(double volume) override {
    volume_ = float(volume);
    if (sound_) sound_->setVolume(volume_);
  }
  QSize size() const override { return frame_.size(); }
  QImage frame() const override { return frame_.toImage(); }

 private:
  static QSet<MediaPlayerDecoder*>& all() {
    static auto& decoders = *new QSet<MediaPlayerDecoder*>;
    return decoders;
  }

  // What the decoders have to say of this file they said when it was first opened.
  void reopen() {
    const SilencedErrorOutput silence;
    player_.setSource({});
    player_.setSource(file_);
  }

  void halt() {
    sink_.disconnect(&receiver_);
    player_.disconnect(&receiver_);
    player_.setSource({});
  }

  void take(const QVideoFrame& frame) {
    constexpr int longest = 8192;
    if (!frame.isValid() || frame.width() > longest || frame.height() > longest) return;
    frame_ = frame;
    hasShownFrame_ = true;
    client_.frameArrived();
  }

  // A file without an index ends at once when it is played again, and now and then any other does; from then
  // on it is opened anew each time.
  void end() {
    if (hasShownFrame_ || !player_.hasVideo()) return client_.ended();
    if (!frame_.isValid() || std::exchange(cannotRewind_, true))
      return client_.failed("No picture can be decoded");
    client_.ended();
  }

  Client client_;
  QUrl file_;
  float volume_ = 1;
  bool hasShownFrame_ = false;  // since it was last started
  bool cannotRewind_ = false;
  QVideoFrame frame_;
  QVideoSink sink_;
  std::unique_ptr<QAudioOutput> sound_;
  QMediaPlayer player_;
  QObject receiver_;  // goes first, so that nobody is called while the player ends
};

}  // namespace

VideoDecoder* sarvikOpenVideo(const QString& path, const VideoDecoder::Client& client) {
  // This one decodes all common formats without further packages.
  if (!qEnvironmentVariableIsSet("QT_MEDIA_BACKEND")) qputenv("QT_MEDIA_BACKEND", "ffmpeg");
  // Frames are wanted in memory. By way of OpenGL the first one would hold the screen up for its drivers.
  QCoreApplication::setAttribute(Qt::AA_ForceRasterWidgets);
  auto* decoder = new MediaPlayerDecoder(path, client);
  static bool haltsAtEnd = false;
  if (!std::exchange(haltsAtEnd, true)) qAddPostRoutine(MediaPlayerDecoder::haltAll);
  return decoder;
}

}  // namespace sarvik
