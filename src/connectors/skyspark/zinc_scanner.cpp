/*
 * Turns Zinc text into values by eating one view from the front: the readers cut off what they
 * took, so their calls must follow the order of the text. readCell takes a scalar, then an
 * optional display text and tags, and the first character or the shape of the token decides the
 * class of the scalar. Failures leave as exceptions, with the text partly eaten.
 */
#include "connectors/skyspark/zinc_scanner.h"

#include "connectors/skyspark/zinc_times.h"
#include "core/error.h"

namespace sarvik {

namespace {

bool isBetween(QChar c, char16_t first, char16_t last) {
  return c >= first && c <= last;
}

bool isIdCharacter(QChar c) {
  // QChar counts letters of other alphabets too, hence the bound of 128.
  return (c.unicode() < 128 && c.isLetterOrNumber()) || c == u'_' || c == u'@';
}

bool isRefCharacter(QChar c) {
  return isIdCharacter(c) || QStringView(u"-:.~").contains(c);
}

bool isTokenCharacter(QChar c) {
  return c > u' ' && c != u',';
}

// "1a2b3c4d-5e6f7a8b"
bool isBareRef(QStringView token) {
  auto isHex = [](QChar c) { return isBetween(c, u'0', u'9') || isBetween(c, u'a', u'f'); };
  return token.size() == 17 && token[8] == u'-' && std::ranges::count_if(token, isHex) == 16;
}

ZincValue valueOfWord(QStringView token) {
  static const std::pair<QStringView, ZincValue> words[] = {
      {u"T", SBool::of(true)}, {u"F", SBool::of(false)},   {u"N", SNull::val()},
      {u"M", SMarker::val()},  {u"R", SRemove::val()},     {u"INF", SNumber::inf()},
      {u"Bin", SBin::val()},   {u"-INF", SNumber::ninf()}, {u"NaN", SNumber::nan()}};
  for (const auto& [word, value] : words)
    if (word == token) return value;
  return nullptr;
}

}  // namespace

// Line ends behind the last row go first, so that rest_ runs empty right after its last cell.
ZincScanner::ZincScanner(QStringView text) : rest_(text) {
  while (!rest_.isEmpty() && rest_.back() < u' ') rest_.chop(1);
}

bool ZincScanner::skip(QStringView start) {
  if (!rest_.startsWith(start)) return false;
  rest_ = rest_.sliced(start.size());
  return true;
}

bool ZincScanner::skip(QChar character) {
  if (!isAt(character)) return false;
  rest_ = rest_.sliced(1);
  return true;
}

bool ZincScanner::skipLineEnd() {
  // Takes one character, so "\r\n" needs two calls.
  return !rest_.isEmpty() && rest_[0] < u' ' && skip(rest_[0]);
}

bool ZincScanner::isAt(QChar character, qsizetype ahead) const {
  return ahead < rest_.size() && rest_[ahead] == character;
}

bool ZincScanner::isAtTokenEnd() const {
  return rest_.isEmpty() || !isTokenCharacter(rest_[0]);
}

// The first character is taken untested.
template <class Test>
QStringView ZincScanner::readWhile(Test test) {
  if (rest_.isEmpty()) throw Error(QStringLiteral("unexpected end of text"));
  // The search starts at the second character, so a token is not empty and valueOfToken may look
  // at token[0]. The price is that a comma would be taken as well: an empty cell has to be ruled
  // out with isAtTokenEnd before readCell.
  const QStringView taken(rest_.begin(), std::find_if_not(rest_.begin() + 1, rest_.end(), test));
  rest_ = rest_.sliced(taken.size());
  return taken;
}

QString ZincScanner::readId() {
  if (rest_.isEmpty() || !isBetween(rest_[0], u'a', u'z')) throw Error(QStringLiteral("invalid ID"));
  return readWhile(isIdCharacter).toString();
}

QString ZincScanner::readZoneName() {
  // Tag names start with a small letter, so a capital or "@" behind the blank means a zone: "
  // New_York" is taken, " alarm" stays for readTags.
  const bool follows = isAt(u' ') && rest_.size() > 1 && isBetween(rest_[1], u'@', u'Z');
  if (!follows) return QStringLiteral("");
  skip(u' ');
  return readWhile([](QChar c) { return isIdCharacter(c) || c == u'+' || c == u'-'; }).toString();
}

QString ZincScanner::readLiteral() {
  // A backslash and its successor are stepped over together, so an escaped quote ends nothing.
  // That step can lead past the end, which the test below catches with ">=".
  qsizetype end = 1;
  while (end < rest_.size() && rest_[end] != rest_[0]) end += rest_[end] == u'\\' ? 2 : 1;
  if (end >= rest_.size()) throw Error(QStringLiteral("unterminated string literal"));
  const QStringView inside = rest_.sliced(1, end - 1);
  rest_ = rest_.sliced(end + 1);
  return SStr::unescape(inside);
}

QString ZincScanner::readDisplay() {
  // The quote is looked for behind the blank before the blank is taken; otherwise readTags would
  // miss the blank in front of its first tag.
  return isAt(u'"', 1) && skip(u' ') ? readLiteral() : QString();
}

ZincTags ZincScanner::readTags() {
  ZincTags tags;
  while (skip(u' ')) {
    if (isAt(u' ')) continue;
    const Name name = readId();
    // A name without a colon is a marker: ` dis:"A" point` gives a string and a marker.
    tags.set(name, skip(u':') ? readScalar() : SMarker::val());
  }
  return tags;
}

ZincValue ZincScanner::readCell() {
  ZincValue value = readScalar();
  // Refs and times have already taken their own display text or zone in valueOfToken, so `@a
  // "Office"` stays a plain SRef, while `21.5 "Hot" alarm` becomes an SMeta.
  if (!isAt(u' ')) return value;
  const auto cell = std::make_shared<SMeta>();
  cell->subject = std::move(value);
  cell->display = readDisplay();
  cell->tags = readTags();
  return cell;
}

ZincValue ZincScanner::readScalar() {
  if (isAt(u'"')) return std::make_shared<SStr>(readLiteral());
  if (isAt(u'`')) return std::make_shared<SUri>(readLiteral());
  // Must come before the tokens, since the comma within "C(37.55,-77.45)" would end one.
  if (isAt(u'C') && skip(u"C(")) return readCoordinate();
  return valueOfToken(readWhile(isTokenCharacter));
}

ZincValue ZincScanner::readCoordinate() {
  const qsizetype end = rest_.indexOf(u')');
  if (end < 0) throw Error(QStringLiteral("unterminated coordinate"));
  const QString inside = rest_.first(end).toString();
  rest_ = rest_.sliced(end + 1);
  return std::make_shared<SCoord>(inside);
}

ZincValue ZincScanner::valueOfToken(QStringView token) {
  auto has = [token](qsizetype place, QChar c) { return place < token.size() && token[place] == c; };
  if (!token[0].isDigit())
    if (ZincValue word = valueOfWord(token)) return word;
  if (has(4, u'-') && has(7, u'-')) {
    if (token.size() == 10) return std::make_shared<SDate>(token.toString());
    if (has(10, u'T')) return std::make_shared<SDateTime>(token.toString(), readZoneName());
  }
  // A ref may hold colons at the same places, as "@a:bc:d" does, hence the look at the first
  // character.
  if (has(2, u':') && has(5, u':') && !has(0, u'@')) return std::make_shared<STime>(token.toString());
  if (isBareRef(token)) return std::make_shared<SRef>(token.toString());
  if (has(0, u'@') && std::ranges::all_of(token, isRefCharacter))
    return std::make_shared<SRef>(token.sliced(1).toString(), readDisplay());
  if (has(0, u'B') && token.startsWith(u"Bin(")) return std::make_shared<SBin>(token.toString());
  // Takes whatever fitted nothing above, so an unknown word is no error here, and the words have
  // to be tried first.
  return std::make_shared<SNumber>(token.toString());
}

}  // namespace sarvik
