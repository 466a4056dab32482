/*
 * Spells characters as dots of a five by seven matrix. The table gives each known character seven
 * digits, litDots() packs them into one number with a bit per dot, and dots() builds the squares
 * in the order of those bits. The two orders have to agree: bit 0 and the first shape are both the
 * bottom right dot.
 */
#include <string_view>
#include "toolkit/gauges/segments/segment_cells.h"

namespace sarvik {

namespace {

// Seven rows from the top. Each is a digit of base 32 whose five bits are its dots, the highest on the left.
constexpr std::pair<char16_t, std::string_view> dotRows[] = {
    {'!', "4444404"},  {'"', "AA00000"},  {'#', "AAVAVAA"},  {'$', "4FKE5U4"}, {'%', "OP248J3"},
    {'&', "CIK8LID"},  {'\'', "4400000"}, {'(', "2488842"},  {')', "8422248"}, {'*', "04LEL40"},
    {'+', "044V440"},  {',', "0000C48"},  {'-', "000V000"},  {'.', "00000CC"}, {'/', "11248GG"},
    {'0', "EHHHHHE"},  {'1', "4C4444E"},  {'2', "EH1248V"},  {'3', "EH161HE"}, {'4', "26AIV22"},
    {'5', "VGU11HE"},  {'6', "68GUHHE"},  {'7', "V124888"},  {'8', "EHHEHHE"}, {'9', "EHHF12C"},
    {':', "0CC0CC0"},  {';', "0CC0C48"},  {'<', "248G842"},  {'=', "00V0V00"}, {'>', "8421248"},
    {'?', "EH12404"},  {'@', "EHNLNGE"},  {'A', "EHHVHHH"},  {'B', "UHHUHHU"}, {'C', "EHGGGHE"},
    {'D', "UHHHHHU"},  {'E', "VGGUGGV"},  {'F', "VGGUGGG"},  {'G', "EHGNHHF"}, {'H', "HHHVHHH"},
    {'I', "E44444E"},  {'J', "72222IC"},  {'K', "HIKOKIH"},  {'L', "GGGGGGV"}, {'M', "HRLLHHH"},
    {'N', "HHPLJHH"},  {'O', "EHHHHHE"},  {'P', "UHHUGGG"},  {'Q', "EHHHLID"}, {'R', "UHHUKIH"},
    {'S', "FGGE11U"},  {'T', "V444444"},  {'U', "HHHHHHE"},  {'V', "HHHHHA4"}, {'W', "HHHLLLA"},
    {'X', "HHA4AHH"},  {'Y', "HHA4444"},  {'Z', "V1248GV"},  {'[', "E88888E"}, {'\\', "GG84211"},
    {']', "E22222E"},  {'^', "4AH0000"},  {'_', "000000V"},  {'`', "8400000"}, {'a', "00E1FHF"},
    {'b', "GGUHHHU"},  {'c', "00EGGHE"},  {'d', "11FHHHF"},  {'e', "00EHVGE"}, {'f', "698S888"},
    {'g', "0FHHF1E"},  {'h', "GGMPHHH"},  {'i', "40C444E"},  {'j', "20622IC"}, {'k', "GGIKOKI"},
    {'l', "C44444E"},  {'m', "00QLLLL"},  {'n', "00MPHHH"},  {'o', "00EHHHE"}, {'p', "0UHHUGG"},
    {'q', "0FHHF11"},  {'r', "00MPGGG"},  {'s', "00FGE1U"},  {'t', "88S8896"}, {'u', "00HHHJD"},
    {'v', "00HHHA4"},  {'w', "00HHLLA"},  {'x', "00HA4AH"},  {'y', "0HHHF1E"}, {'z', "00V248V"},
    {'{', "2448442"},  {'|', "4444444"},  {'}', "8442448"},  {'~', "008L200"}, {u'°', "CIIC000"},
    {u'²', "S48S000"}, {u'³', "SC4S000"}, {u'µ', "0HHJTGG"}, {u'€', "78U8U87"}};

// Shifts the rows in from the top, so the last one ends in bits 0 to 4 and the first in bits 30 to
// 34. For '-', "000V000", V is 31, a full row of dots, and the three rows after it move them to
// bits 15 to 19.
SegmentCells::Lit litDots(QChar character) {
  const auto rowsOf = [](QChar each) {
    return std::ranges::find(dotRows, each.unicode(), [](const auto& entry) { return entry.first; });
  };
  // The character itself is looked up first, since decomposition would turn '²' into a plain '2'
  // though it has a shape of its own.
  auto found = rowsOf(character);
  if (found == std::end(dotRows))  // without its accent
    found = rowsOf(QString(character).normalized(QString::NormalizationForm_KD).front());
  // A character found neither way, such as a space, stays 0: a blank cell.
  SegmentCells::Lit lit = 0;
  if (found != std::end(dotRows))
    for (const char row : found->second) lit = lit << 5 | unsigned(row <= '9' ? row - '0' : row - 'A' + 10);
  return lit;
}

}  // namespace

const SegmentCells& SegmentCells::dots() {
  static const SegmentCells cells = [] {
    constexpr double pitch = 1.0 / 7, side = pitch * 0.84;
    std::vector<QPainterPath> dots;
    // Counts down from the bottom right because bits are counted from there; another order would
    // scramble the characters.
    for (int row = 6; row >= 0; --row)
      for (int column = 4; column >= 0; --column)
        dots.emplace_back().addRect((column + 0.08) * pitch, (row + 0.08) * pitch, side, side);
    // No point is given, so '.' takes a whole cell here.
    return SegmentCells{5 * pitch, dots, litDots};
  }();
  return cells;
}

}  // namespace sarvik
