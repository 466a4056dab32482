/*
 * Names the player's numeric states and turns such a number into an English word.
 */
#pragma once

#include <QString>

namespace sarvik {

// The numbers by which the video service's player tells its state.
struct KvTubeState {
  // The values have a gap: 4 has no name here, so getStateName(4) falls through to the default and
  // gives "Unknown".
  enum : int { NOT_LOADED = -1, FINISHED = 0, PLAYING = 1, PAUSED = 2, BUFFERING = 3, READY = 5 };

  static QString getStateName(int state) {
    switch (state) {
      case NOT_LOADED:
        return QStringLiteral("Not Loaded");
      case FINISHED:
        return QStringLiteral("Finished");
      case PLAYING:
        return QStringLiteral("Playing");
      case PAUSED:
        return QStringLiteral("Paused");
      case BUFFERING:
        return QStringLiteral("Buffering");
      case READY:
        return QStringLiteral("Ready");
      default:
        return QStringLiteral("Unknown");
    }
  }
};

}  // namespace sarvik
