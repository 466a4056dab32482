#pragma once

#include <optional>

namespace sarvik {

// A width or height as a component was asked for it: in pixels, or as a share of its parent. The other is
// unset.
struct AskedLength {
  double pixels;
  double percent;
};

// A widget that makes its wrapper lower for a while. Documents store the height that this had before.
class IFoldsWrapper {
 public:
  virtual ~IFoldsWrapper() = default;
  virtual std::optional<AskedLength> heightBefore() const = 0;  // none while nothing is folded
};

}  // namespace sarvik
