#pragma once

#include "core/list.h"

namespace sarvik {

// A gradient as three parallel lists, with an item for each stop. Setting a list shares it; the constructor
// and copyFrom() copy.
class GradientInfo : public Object {
  KV_OBJECT(GradientInfo)
  KV_MEMBER(Ref<List>, colors, setColors, make<List>())
  KV_MEMBER(Ref<List>, alphas, setAlphas, make<List>())  // 0 to 1
  KV_MEMBER(Ref<List>, ratios, setRatios, make<List>())  // 0 to 255

 public:
  GradientInfo() = default;
  GradientInfo(const List* colors, const List* alphas, const List* ratios);  // empty unless all are given

  struct Stop {
    uint32_t color;
    double alpha;
    double ratio;  // 0 to 1
  };
  std::vector<Stop> stops() const;  // one a colour
  void addStop(const Stop& stop);

  bool equals(const Object& other) const override;  // in all stops
  void copyFrom(const GradientInfo& other);
};

}  // namespace sarvik
