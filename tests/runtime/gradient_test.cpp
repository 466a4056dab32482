/*
 * Checks how colours and alphas are mixed between stops whose ratios run to 255, while the
 * position runs from 0 to 1.
 */
#include "runtime/pictures/gradient.h"

#include <gtest/gtest.h>

#include <cmath>

namespace sarvik {
namespace {

TEST(Gradient, AnswersColoursBetweenItsStops) {
  // Channels are mixed one by one, alpha too: halfway between 0 and 0xFF is 127.5, rounded to
  // 0x80. Stops are ordered by ratio first, so position 0 takes colour 2, at 50. NaN takes the
  // first colour.
  const std::vector<double> ends{0, 255}, unordered{200, 50};
  const struct {
    double position;
    std::vector<uint32_t> colors;
    std::vector<double> ratios;
    uint32_t color;
  } cases[] = {{0.5, {0x000000, 0xFFFFFF}, ends, 0x808080},
               {0.5, {0xFF0000, 0x0000FF}, ends, 0x800080},
               {NAN, {0x112233, 0xFFFFFF}, ends, 0x112233},
               {0, {1, 2}, unordered, 2},
               {1, {1, 2}, unordered, 1},
               {200 / 255.0, {1, 2}, unordered, 1},
               {0.5, {0xFFFFFF}, ends, 0},
               {0.5, {}, {}, 0},
               {0.5, {0xFF000000, 0x00FFFFFF}, ends, 0x80808080}};
  for (const auto& [position, colors, ratios, color] : cases)
    EXPECT_EQ(getColorFromGradient(position, colors, ratios), color) << position;
  EXPECT_DOUBLE_EQ(getAlphaFromGradient(0.5, {0, 1}, ends), 0.5);
  // A NaN start value counts as 0, so halfway to 10 is 5.
  EXPECT_EQ(interpolation(NAN, 10, 100, 200, 150), 5);
  EXPECT_TRUE(std::isnan(interpolation(1, NAN, 0, 1, 0.5)));
}

}  // namespace
}  // namespace sarvik
