#pragma once

#include "runtime/pictures/gradient_info.h"

namespace sarvik {

// Converts between GradientInfo and one kind of gradient. An object of another kind is left as it is, and
// reads as an empty info.
class IGradientDescriber {
 public:
  virtual ~IGradientDescriber() = default;
  // In place of all its stops.
  virtual void setGradientInfo(Object* gradient, const GradientInfo* info) const = 0;
  virtual Ref<GradientInfo> getGradientInfo(const Object* gradient) const = 0;
};

// The gradient fills of shapes.
class PelmetGradientDescriber : public IGradientDescriber {
 public:
  void setGradientInfo(Object* gradient, const GradientInfo* info) const override;
  Ref<GradientInfo> getGradientInfo(const Object* gradient) const override;
};

class ToolkitGradientDescriber : public IGradientDescriber {
 public:
  void setGradientInfo(Object* gradient, const GradientInfo* info) const override;
  Ref<GradientInfo> getGradientInfo(const Object* gradient) const override;
};

}  // namespace sarvik
