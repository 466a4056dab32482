#pragma once

#include "toolkit/clips/clip.h"

namespace sarvik {

// A ring that closes with the percentage, which is its frame; two closing frames follow the hundredth. Its
// text parts are `percentageCounter` and `versionTxt`.
class PreloaderAnimation : public Clip {
  KV_OBJECT(PreloaderAnimation)

 public:
  explicit PreloaderAnimation(uint32_t color = 0xA9BCCD);
};

class SarvikPreloaderAnimation : public PreloaderAnimation {
  KV_OBJECT(SarvikPreloaderAnimation)

 public:
  SarvikPreloaderAnimation() : PreloaderAnimation(0x5CB3FF) {}
};

class StalloryPreloaderAnimation : public PreloaderAnimation {
  KV_OBJECT(StalloryPreloaderAnimation)

 public:
  StalloryPreloaderAnimation() : PreloaderAnimation(0xE20A16) {}
};

}  // namespace sarvik
