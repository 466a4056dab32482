/*
 * Turns the text of a colour into 24 bits of RGB and an alpha between 0 and 1. The first character
 * decides the path: text after "#" is read as hexadecimal digits, and anything else is looked up
 * as a name and then taken as a number. Only the "#" form can carry an alpha of its own; names and
 * numbers are opaque. Nothing here reports an error, so a caller that must tell a known name from
 * bad text has to ask namedColor().
 */
#include "core/colors.h"

#include <QLatin1String>
#include <algorithm>

#include "core/numbers.h"

namespace sarvik {

namespace {

// The name is plain ASCII and is compared with its case. A new entry must go in its sorted place,
// with capitals before small letters and a prefix before the longer name, as "gold" before
// "goldenrod"; otherwise the search can miss it or its neighbours.
struct NamedColor {
  const char* name;
  uint32_t rgb;
};

// In order of their characters' codes, for a binary search.
constexpr NamedColor namedColors[] = {
    {"aliceBlue", 0xF0F8FF},
    {"antiqueWhite", 0xFAEBD7},
    {"aqua", 0x00FFFF},
    {"aquamarine", 0x7FFFD4},
    {"azure", 0xF0FFFF},
    {"beige", 0xF5F5DC},
    {"bisque", 0xFFE4C4},
    {"black", 0x000000},
    {"blanchedAlmond", 0xFFEBCD},
    {"blue", 0x0000FF},
    {"blueViolet", 0x8A2BE2},
    {"brown", 0xA52A2A},
    {"burlyWood", 0xDEB887},
    {"cadetBlue", 0x5F9EA0},
    {"chartreuse", 0x7FFF00},
    {"chocolate", 0xD2691E},
    {"coral", 0xFF7F50},
    {"cornflowerBlue", 0x6495ED},
    {"cornsilk", 0xFFF8DC},
    {"crimson", 0xDC143C},
    {"cyan", 0x00FFFF},
    {"darkBlue", 0x00008B},
    {"darkCyan", 0x008B8B},
    {"darkGoldenrod", 0xB8860B},
    {"darkGray", 0xA9A9A9},
    {"darkGreen", 0x006400},
    {"darkGrey", 0xA9A9A9},
    {"darkKhaki", 0xBDB76B},
    {"darkMagenta", 0x8B008B},
    {"darkOliveGreen", 0x556B2F},
    {"darkOrange", 0xFF8C00},
    {"darkOrchid", 0x9932CC},
    {"darkRed", 0x8B0000},
    {"darkSalmon", 0xE9967A},
    {"darkSeaGreen", 0x8FBC8F},
    {"darkSlateBlue", 0x483D8B},
    {"darkSlateGray", 0x2F4F4F},
    {"darkSlateGrey", 0x2F4F4F},
    {"darkTurquoise", 0x00CED1},
    {"darkViolet", 0x9400D3},
    {"deepPink", 0xFF1493},
    {"deepSkyBlue", 0x00BFFF},
    {"dimGray", 0x696969},
    {"dimGrey", 0x696969},
    {"dodgerBlue", 0x1E90FF},
    {"firebrick", 0xB22222},
    {"floralWhite", 0xFFFAF0},
    {"forestGreen", 0x228B22},
    {"fuchsia", 0xFF00FF},
    {"gainsboro", 0xDCDCDC},
    {"ghostWhite", 0xF8F8FF},
    {"gold", 0xFFD700},
    {"goldenrod", 0xDAA520},
    {"gray", 0x808080},
    {"green", 0x008000},
    {"greenYellow", 0xADFF2F},
    {"grey", 0x808080},
    {"honeydew", 0xF0FFF0},
    {"hotPink", 0xFF69B4},
    {"indianRed", 0xCD5C5C},
    {"indigo", 0x4B0082},
    {"ivory", 0xFFFFF0},
    {"khaki", 0xF0E68C},
    {"lavender", 0xE6E6FA},
    {"lavenderBlush", 0xFFF0F5},
    {"lawnGreen", 0x7CFC00},
    {"lemonChiffon", 0xFFFACD},
    {"lightBlue", 0xADD8E6},
    {"lightCoral", 0xF08080},
    {"lightCyan", 0xE0FFFF},
    {"lightGoldenrodYellow", 0xFAFAD2},
    {"lightGray", 0xD3D3D3},
    {"lightGreen", 0x90EE90},
    {"lightGrey", 0xD3D3D3},
    {"lightPink", 0xFFB6C1},
    {"lightSalmon", 0xFFA07A},
    {"lightSeaGreen", 0x20B2AA},
    {"lightSkyBlue", 0x87CEFA},
    {"lightSlateGray", 0x778899},
    {"lightSlateGrey", 0x778899},
    {"lightSteelBlue", 0xB0C4DE},
    {"lightYellow", 0xFFFFE0},
    {"lime", 0x00FF00},
    {"limeGreen", 0x32CD32},
    {"linen", 0xFAF0E6},
    {"magenta", 0xFF00FF},
    {"maroon", 0x800000},
    {"mediumAquamarine", 0x66CDAA},
    {"mediumBlue", 0x0000CD},
    {"mediumOrchid", 0xBA55D3},
    {"mediumPurple", 0x9370DB},
    {"mediumSeaGreen", 0x3CB371},
    {"mediumSlateBlue", 0x7B68EE},
    {"mediumSpringGreen", 0x00FA9A},
    {"mediumTurquoise", 0x48D1CC},
    {"mediumVioletRed", 0xC71585},
    {"midnightBlue", 0x191970},
    {"mintCream", 0xF5FFFA},
    {"mistyRose", 0xFFE4E1},
    {"moccasin", 0xFFE4B5},
    {"navajoWhite", 0xFFDEAD},
    {"navy", 0x000080},
    {"oldLace", 0xFDF5E6},
    {"olive", 0x808000},
    {"oliveDrab", 0x6B8E23},
    {"orange", 0xFFA500},
    {"orangeRed", 0xFF4500},
    {"orchid", 0xDA70D6},
    {"paleGoldenrod", 0xEEE8AA},
    {"paleGreen", 0x98FB98},
    {"paleTurquoise", 0xAFEEEE},
    {"paleVioletRed", 0xDB7093},
    {"papayaWhip", 0xFFEFD5},
    {"peachPuff", 0xFFDAB9},
    {"peru", 0xCD853F},
    {"pink", 0xFFC0CB},
    {"plum", 0xDDA0DD},
    {"powderBlue", 0xB0E0E6},
    {"purple", 0x800080},
    {"red", 0xFF0000},
    {"rosyBrown", 0xBC8F8F},
    {"royalBlue", 0x4169E1},
    {"saddleBrown", 0x8B4513},
    {"salmon", 0xFA8072},
    {"sandyBrown", 0xF4A460},
    {"seaGreen", 0x2E8B57},
    {"seaShell", 0xFFF5EE},
    {"sienna", 0xA0522D},
    {"silver", 0xC0C0C0},
    {"skyBlue", 0x87CEEB},
    {"slateBlue", 0x6A5ACD},
    {"slateGray", 0x708090},
    {"slateGrey", 0x708090},
    {"snow", 0xFFFAFA},
    {"springGreen", 0x00FF7F},
    {"steelBlue", 0x4682B4},
    {"tan", 0xD2B48C},
    {"teal", 0x008080},
    {"thistle", 0xD8BFD8},
    {"tomato", 0xFF6347},
    {"turquoise", 0x40E0D0},
    {"violet", 0xEE82EE},
    {"wheat", 0xF5DEB3},
    {"white", 0xFFFFFF},
    {"whiteSmoke", 0xF5F5F5},
    {"yellow", 0xFFFF00},
    {"yellowGreen", 0x9ACD32},
};

// Up to the first other character, keeping the low 32 bits.
uint32_t hexadecimal(QStringView digits) {
  // Stays 0 when there are no digits or the first one is unreadable, so "#" alone gives opaque
  // black.
  uint32_t value = 0;
  for (QChar c : digits) {
    const double digit = parseInt(QStringView(&c, 1), 16);
    // Written as a negation so that NaN, which fails every comparison, ends the loop too. "12G4"
    // therefore gives 0x12.
    if (!(digit >= 0)) break;
    // Unsigned arithmetic wraps, so of nine digits the first drops out: "1AABBCCDD" leaves
    // 0xAABBCCDD.
    value = value * 16 + uint32_t(digit);
  }
  return value;
}

}  // namespace

std::optional<uint32_t> namedColor(QStringView name) {
  // Finds the first entry that does not sort before the wanted name, which is not yet a match:
  // "Red" lands on "aliceBlue", because capitals have lower codes.
  const auto found = std::lower_bound(
      std::begin(namedColors), std::end(namedColors), name,
      [](const NamedColor& color, QStringView wanted) { return QLatin1String(color.name) < wanted; });
  // The end has to be ruled out first, since a name such as "zebra" sorts after the whole table
  // and leaves no entry to compare.
  if (found == std::end(namedColors) || QLatin1String(found->name) != name) return std::nullopt;
  return found->rgb;
}

ColorValue parseColor(QStringView text) {
  // Also guards text[0] below, which needs at least one character.
  if (text.isEmpty()) return {0, 0};
  // The mask drops whatever lies above 24 bits, so "0xFF112233" becomes 0x112233 with alpha 1,
  // unlike "#FF112233". "255" gives 0x0000FF, a full blue.
  if (text[0] != u'#') return {namedColor(text).value_or(toUInt32(parseInt(text)) & 0xFFFFFF), 1};
  const QStringView digits = text.sliced(1);
  if (digits.size() == 3) {
    // Each digit stands for a pair of itself: "#F80" is read as "FF8800".
    const char16_t doubled[] = {digits[0].unicode(), digits[0].unicode(), digits[1].unicode(),
                                digits[1].unicode(), digits[2].unicode(), digits[2].unicode()};
    return {hexadecimal(QStringView(doubled, 6)), 1};
  }
  const uint32_t value = hexadecimal(digits);
  // The length is checked as well as the value because a leading "00" does not show in the number:
  // "#00FF0000" is 0xFF0000 and yet wholly transparent. Seven digits pass by value: "#8FF0000" has
  // the top byte 0x08.
  const bool hasAlpha = digits.size() == 8 || value > 0xFFFFFF;
  // "#80FF0000" gives 0xFF0000 with alpha 128 / 255, about 0.5.
  return {value & 0xFFFFFF, hasAlpha ? (value >> 24) / 255.0 : 1};
}

}  // namespace sarvik
