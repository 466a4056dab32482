/*
 * Turns text into sets of lit segments and builds the outlines of those segments, for cells of
 * seven and of fourteen bars. A segment's letter ties it all together: 'a' is bit 0 and path 0,
 * 'p' is bit 15 and path 15. The tables name segments by letter, litBy() turns the letters into
 * bits, and seven() and fourteen() put each shape at the index of its letter. spell() applies this
 * to whole texts and lets a decimal point join the cell before it.
 */
#include "toolkit/gauges/segments/segment_cells.h"

#include <QTransform>
#include <bit>
#include <string_view>

namespace sarvik {

namespace {

// Segments go by letters:   aaaaa
//                          fi j kb
//                           gg hh      p is the decimal point
//                          el m nc
//                           ddddd  p
using Spelling = std::pair<char16_t, std::string_view>;

// ':' lights just the point, so "12:30" takes four cells: spell() adds it to the '2'.
constexpr Spelling sevenSegments[] = {
    {'0', "abcdef"}, {'1', "bc"},    {'2', "abdeg"},   {'3', "abcdg"},  {'4', "bcfg"}, {'5', "acdfg"},
    {'6', "acdefg"}, {'7', "abc"},   {'8', "abcdefg"}, {'9', "abcdfg"}, {'-', "g"},    {'_', "d"},
    {'=', "dg"},     {u'°', "abfg"}, {'A', "abcefg"},  {'B', "cdefg"},  {'C', "adef"}, {'D', "bcdeg"},
    {'E', "adefg"},  {'F', "aefg"},  {'G', "acdef"},   {'H', "bcefg"},  {'I', "ef"},   {'J', "bcde"},
    {'L', "def"},    {'N', "ceg"},   {'O', "cdeg"},    {'P', "abefg"},  {'R', "eg"},   {'S', "acdfg"},
    {'T', "defg"},   {'U', "bcdef"}, {'Y', "bcdfg"},   {'.', "p"},      {',', "p"},    {':', "p"}};

// ':' is made of bars here, unlike with seven segments, and so takes a cell of its own.
constexpr Spelling fourteenSegments[] = {
    {'0', "abcdef"},  {'1', "bc"},      {'2', "abdegh"},   {'3', "abcdh"},    {'4', "bcfgh"},
    {'5', "acdfgh"},  {'6', "acdefgh"}, {'7', "abc"},      {'8', "abcdefgh"}, {'9', "abcdfgh"},
    {'A', "abcefgh"}, {'B', "abcdhjm"}, {'C', "adef"},     {'D', "abcdjm"},   {'E', "adefg"},
    {'F', "aefg"},    {'G', "acdefh"},  {'H', "bcefgh"},   {'I', "adjm"},     {'J', "bcde"},
    {'K', "efgkn"},   {'L', "def"},     {'M', "bcefik"},   {'N', "bcefin"},   {'O', "abcdef"},
    {'P', "abefgh"},  {'Q', "abcdefn"}, {'R', "abefghn"},  {'S', "acdhi"},    {'T', "ajm"},
    {'U', "bcdef"},   {'V', "efkl"},    {'W', "bcefln"},   {'X', "ikln"},     {'Y', "ikm"},
    {'Z', "adkl"},    {'-', "gh"},      {'+', "ghjm"},     {'*', "ghijklmn"}, {'/', "kl"},
    {'\\', "in"},     {'=', "dgh"},     {'_', "d"},        {'%', "cfghikln"}, {u'°', "abfgh"},
    {'(', "kn"},      {')', "il"},      {'<', "kn"},       {'>', "il"},       {'[', "adef"},
    {']', "abcd"},    {'\'', "j"},      {'"', "fj"},       {'|', "jm"},       {':', "jm"},
    {'!', "bcp"},     {'?', "abhm"},    {'$', "acdfghjm"}, {'#', "bcdghjm"},  {'&', "adegikn"},
    {'@', "abdefhj"}, {'^', "ln"},      {'.', "p"},        {',', "p"}};

constexpr SegmentCells::Lit bitOf(char letter) {
  return SegmentCells::Lit(1) << (letter - 'a');
}

// Letters have one case, and lose their accents.
template <const auto& spellings>
SegmentCells::Lit litBy(QChar character) {
  // Decomposition puts the base letter first, so 'é' ends up as 'E'. The tables therefore need
  // capitals only.
  const QChar plain = QString(character).normalized(QString::NormalizationForm_KD).front().toUpper();
  const auto found = std::ranges::find(spellings, plain.unicode(), &Spelling::first);
  // Stays 0, a blank cell, for a character without a spelling, such as a space or, with seven
  // segments, 'X'.
  SegmentCells::Lit lit = 0;
  if (found != std::end(spellings))
    for (const char letter : found->second) lit |= bitOf(letter);
  return lit;
}

// Shears the shape so that it leans to the right: x grows by 0.07 * (1 - y), which moves the top
// by 0.07 and leaves the bottom and all heights as they are.
QPainterPath slanted(const QPolygonF& corners) {
  constexpr double slant = 0.07;
  QPainterPath path;
  path.addPolygon(QTransform(1, 0, -slant, 1, slant, 0).map(corners));
  path.closeSubpath();
  return path;
}

// With pointed ends that stop short of the two points.
QPainterPath barBetween(QPointF from, QPointF to, double thickness) {
  // A unit vector, so that thickness and gap don't depend on the length of the bar. The two points
  // must differ, or this divides by zero.
  const QPointF along = (to - from) / QLineF(from, to).length();
  // `half` and `across` are equally long, which cuts the tips at 45 degrees and lets two bars meet
  // at a corner with a narrow slit between them.
  const QPointF half = along * thickness / 2, across(-half.y(), half.x()), gap = along * 0.014;
  from += gap;
  to -= gap;
  return slanted(
      {{from, from + half + across, to - half + across, to, to - half - across, from + half - across}});
}

// From one corner of a rectangle to the opposite one.
QPainterPath diagonalBetween(QPointF from, QPointF to) {
  // Both keep the sign of the way, so the stripe also comes out right when it runs leftwards or
  // upwards.
  const QPointF way = to - from, wide(way.x() * 0.3, 0), high(0, way.y() * 0.3);
  return slanted({{from, from + wide, to - high, to, to - wide, from + high}});
}

// Makes what both kinds share: the outer bars a to f and the point. The other segments are empty
// paths for the caller to fill; those it leaves, h to o with seven segments, draw nothing.
std::vector<QPainterPath> frameSegments(double width, double thickness) {
  // The centre lines lie half a thickness inside, so that the outer edges of the bars reach the
  // border of the cell.
  const double left = thickness / 2, right = width - left, top = left, bottom = 1 - top;
  std::vector<QPainterPath> segments(16);
  const QPointF corners[] = {{left, top},     {right, top},   {right, 0.5},
                             {right, bottom}, {left, bottom}, {left, 0.5}};
  // Clockwise from the top left, in the order of the letters. The modulo closes the ring: f runs
  // from corner 5 back to corner 0.
  for (size_t i = 0; i < 6; ++i) segments[i] = barBetween(corners[i], corners[(i + 1) % 6], thickness);
  // Centre and radius put its right edge at width + 0.16, which is the width that both kinds give
  // their cells.
  segments['p' - 'a'].addEllipse({width + 0.095, 0.935}, 0.065, 0.065);
  return segments;
}

}  // namespace

std::vector<SegmentCells::Lit> SegmentCells::spell(const QString& text) const {
  std::vector<Lit> cells;
  for (const QChar character : text) {
    const Lit lit = litFor(character);
    // Without the first test a space would equal a point of 0 and vanish into the cell before it.
    // With seven segments "1..2" gives three cells: '1' with its point, a point alone, since the
    // first cell has one already, and '2'.
    if (point && lit == point && !cells.empty() && !(cells.back() & point))
      cells.back() |= point;
    else
      cells.push_back(lit);
  }
  return cells;
}

const SegmentCells& SegmentCells::seven() {
  static const SegmentCells cells = [] {
    constexpr double width = 0.54, thickness = 0.115;
    std::vector<QPainterPath> segments = frameSegments(width, thickness);
    segments['g' - 'a'] = barBetween({thickness / 2, 0.5}, {width - thickness / 2, 0.5}, thickness);
    return SegmentCells{width + 0.16, segments, litBy<sevenSegments>, bitOf('p')};
  }();
  return cells;
}

const SegmentCells& SegmentCells::fourteen() {
  static const SegmentCells cells = [] {
    // `inner` keeps the diagonals 0.018 clear of the frame, and `near` keeps them 0.014 clear of
    // the bars that meet in the middle.
    constexpr double width = 0.62, thickness = 0.088, edge = thickness / 2, inner = thickness + 0.018;
    constexpr double middle = width / 2, near = edge + 0.014;
    std::vector<QPainterPath> segments = frameSegments(width, thickness);
    segments['g' - 'a'] = barBetween({edge, 0.5}, {middle, 0.5}, thickness);
    segments['h' - 'a'] = barBetween({middle, 0.5}, {width - edge, 0.5}, thickness);
    segments['i' - 'a'] = diagonalBetween({inner, inner}, {middle - near, 0.5 - near});
    segments['j' - 'a'] = barBetween({middle, thickness}, {middle, 0.5}, thickness);
    segments['k' - 'a'] = diagonalBetween({width - inner, inner}, {middle + near, 0.5 - near});
    segments['l' - 'a'] = diagonalBetween({inner, 1 - inner}, {middle - near, 0.5 + near});
    segments['m' - 'a'] = barBetween({middle, 0.5}, {middle, 1 - thickness}, thickness);
    segments['n' - 'a'] = diagonalBetween({width - inner, 1 - inner}, {middle + near, 0.5 + near});
    return SegmentCells{width + 0.16, segments, litBy<fourteenSegments>, bitOf('p')};
  }();
  return cells;
}

}  // namespace sarvik
