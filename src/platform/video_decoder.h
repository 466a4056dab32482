#pragma once

#include <QImage>
#include <functional>
#include <memory>

namespace sarvik {

// Plays a video file with its sound. It comes from a module that is loaded at first use, and that knows
// nothing of the program but this class.
class VideoDecoder {
 public:
  // Called on the main thread. None of them may destroy the decoder.
  struct Client {
    std::function<void()> frameArrived;
    std::function<void()> ended;
    std::function<void(const QString& reason)> failed;
  };

  // Loads the module and its many libraries on another thread, which `open` would do while the screen waits.
  static void prepare(std::function<void()> done);
  // None on a machine that lacks the module or its libraries.
  static std::unique_ptr<VideoDecoder> open(const QString& path, const Client& client);

  virtual ~VideoDecoder() = default;
  virtual void play() = 0;
  virtual void setPaused(bool paused) = 0;    // of one that plays
  virtual void stop() = 0;                    // the next play starts at the beginning
  virtual void setVolume(double volume) = 0;  // 0 to 1
  virtual QSize size() const = 0;             // empty before the first frame
  virtual QImage frame() const = 0;           // the latest; it is converted only when asked for
};

extern "C" [[gnu::visibility("default")]] VideoDecoder* sarvikOpenVideo(const QString& path,
                                                                        const VideoDecoder::Client& client);

}  // namespace sarvik
