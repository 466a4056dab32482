/*
 * Tests how colours are read from text and looked up by name. A text that cannot be read gives
 * opaque black, while an empty one gives a fully transparent colour.
 */
#include "core/colors.h"

#include <gtest/gtest.h>

#include <QColor>

namespace sarvik {
namespace {

TEST(Colors, ReadsEveryWrittenForm) {
  const struct {
    const char* text;
    ColorValue color;
  } cases[] = {
      {"", {0, 0}},
      {"#f00", {0xFF0000, 1}},
      {"#abc", {0xAABBCC, 1}},
      {"#00FF7f", {0x00FF7F, 1}},
      {"#80FF0000", {0xFF0000, 128 / 255.0}},
      {"#00FF0000", {0xFF0000, 0}},
      {"#1234567", {0x234567, 1 / 255.0}},
      {"#abcd", {0x00ABCD, 1}},
      {"#", {0, 1}},
      {"red", {0xFF0000, 1}},
      {"Red", {0, 1}},
      {"0xFF00FF", {0xFF00FF, 1}},
      {" 16711680 px", {0xFF0000, 1}},
  };
  for (const auto& [text, color] : cases) {
    const ColorValue read = parseColor(QString(text));
    EXPECT_EQ(read.rgb, color.rgb) << text;
    EXPECT_EQ(read.alpha, color.alpha) << text;
  }
}

TEST(Colors, KnowsTheStandardNamesInTheirOwnSpelling) {
  EXPECT_EQ(namedColor(u"lightGoldenrodYellow"), 0xFAFAD2u);
  EXPECT_FALSE(namedColor(u"lightgoldenrodyellow"));
  int found = 0;
  for (const QString& name : QColor::colorNames())
    if (const auto color = namedColor(name)) {
      ++found;
      // Qt sets the alpha in the top byte, which has to be masked off before comparing.
      EXPECT_EQ(*color, QColor(name).rgb() & 0xFFFFFF) << name.toStdString();
    }
  EXPECT_EQ(found, 54) << "the other names are written with capitals";
}

}  // namespace
}  // namespace sarvik
