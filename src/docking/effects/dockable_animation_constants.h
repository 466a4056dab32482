#pragma once

namespace sarvik {

// In milliseconds. Maximizing and restoring read them when they start, the effects of a drop in every frame.
struct DockableAnimationConstants {
  static inline double restorePanelDuration = 800;
  static inline double maximizePanelDuration = 800;
  static inline double movePanelDuration = 600;
  static inline double genieDuration = 700;
};

}  // namespace sarvik
