#include "media/component/transparent_png_loader.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TransparentPngLoader, Image, "com.tolvane.sarvik.components")
    .property("threshold", &TransparentPngLoader::threshold, &TransparentPngLoader::setThreshold)
    .method("updatePngMode", &TransparentPngLoader::updatePngMode);

void TransparentPngLoader::setThreshold(double threshold) {
  assign(threshold_, threshold > 0 ? std::min(threshold, 255.0) : 0, "threshold"_n,
         [this] { updatePngMode(); });
}

// The hit test itself looks at the pixel: a finger has no way over the picture during which it could be done.
void TransparentPngLoader::updatePngMode() {
  if (Bitmap* shown = bitmap()) shown->setAlphaThreshold(threshold_);
}

void TransparentPngLoader::updateDisplay(QSizeF size) {
  Image::updateDisplay(size);
  updatePngMode();
}

}  // namespace sarvik
