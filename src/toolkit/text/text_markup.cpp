/*
 * Reads markup from left to right into plain text and runs for the characters that differ from the
 * base format. read() hands each "<" to readTag and each "&" to readReference, which return how
 * many characters they took, or 0 to leave the character as literal text. Tags push and pop a
 * stack of elements, whose top gives the look of whatever append() adds. Ends of paragraphs are
 * only noted in flags, and append() writes the line feed when more content follows.
 */
#include "toolkit/text/text_markup.h"

#include <QRegularExpression>

#include "core/numbers.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

namespace {

class MarkupReader {
 public:
  MarkupReader(const QString& markup, const TextFormat& format, bool isRich)
      : markup_(markup), isRich_(isRich) {
    // The base element stays at index 0: end() stops above it and begin() trims from index 1. So
    // open_.back() can be used at any time.
    open_.push_back({{}, format, {}});
  }
  MarkedText read();

 private:
  struct Element {
    QString name;
    TextFormat format;
    QString link;
  };

  qsizetype readTag(qsizetype at);
  qsizetype readReference(qsizetype at);
  void begin(const QString& name, QStringView attributes);
  void end(const QString& name);
  void append(const QString& text);

  const QString& markup_;
  const bool isRich_;
  bool owesBreak_ = false;  // of rich text: a paragraph has ended
  MarkedText result_;
  std::vector<Element> open_;
  bool startsLine_ = false;  // what comes next begins a line of its own
};

MarkedText MarkupReader::read() {
  for (qsizetype at = 0; at < markup_.size();) {
    const QChar character = markup_[at];
    const qsizetype read = character == QLatin1Char('<')   ? readTag(at)
                           : character == QLatin1Char('&') ? readReference(at)
                                                           : 0;
    const bool isBetweenParagraphs = owesBreak_ && character.isSpace();
    // Drops carriage returns, and in rich text also the white space between one paragraph's end
    // and what follows, which would otherwise bring about the owed break too early.
    if (read == 0 && character != QLatin1Char('\r') && !isBetweenParagraphs) append(character);
    at += std::max<qsizetype>(read, 1);
  }
  return std::move(result_);
}

// From a "<" to the next ">" outside quotes; empty without one near enough. Looking no further keeps the time
// in proportion to the text.
QStringView tagAtStartOf(QStringView text) {
  constexpr qsizetype longest = 4096;
  text = text.left(longest);
  for (qsizetype at = 1; at < text.size() && text[at] != u'<'; ++at) {
    if (text[at] == u'>') return text.first(at + 1);
    // Jumps to the closing quote, so that a ">" inside an attribute does not end the tag. Without
    // a closing quote the index becomes -1 and the search gives up.
    if (text[at] == u'"' || text[at] == u'\'') at = text.indexOf(text[at], at + 1);
    if (at < 0) break;
  }
  return {};
}

// Returns how many characters the tag takes, 0 when it is none of ours.
qsizetype MarkupReader::readTag(qsizetype at) {
  // Attributes must be set off by white space, so "<bold>" is not taken for "<b>".
  static const QRegularExpression tag(
      QStringLiteral(R"(^<(/?)(br|b|i|u|p|li|a|font)((?:\s.*)?)/?>$)"),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
  static const QRegularExpression anyTag(QStringLiteral("^</?[a-zA-Z!]"));
  const QString candidate = tagAtStartOf(QStringView(markup_).sliced(at)).toString();
  const auto match = tag.match(candidate);
  // Rich text swallows unknown tags, but only if a letter or "!" follows the "<" or "</", so "<3>"
  // stays text. Plain markup keeps them all as text.
  if (!match.hasMatch()) return isRich_ && anyTag.match(candidate).hasMatch() ? candidate.size() : 0;
  const QString name = match.captured(2).toLower();
  if (match.capturedLength(1))
    end(name);
  else
    begin(name, match.capturedView(3));
  return match.capturedLength();
}

qsizetype MarkupReader::readReference(qsizetype at) {
  static const QRegularExpression reference(
      QStringLiteral("^&(?:#(\\d{1,7})|#[xX]([0-9a-fA-F]{1,6})|(\\w+));"));
  static const QHash<QString, char16_t> names{{"lt", u'<'},   {"gt", u'>'},    {"amp", u'&'},
                                              {"quot", u'"'}, {"apos", u'\''}, {"nbsp", u'\u00A0'}};
  // The longest numeric references of valid characters, "&#1114111;" and "&#x10FFFF;", take
  // exactly ten characters.
  constexpr qsizetype longest = 10;
  const auto match = reference.match(markup_.mid(at, longest));
  if (!match.hasMatch()) return 0;
  const char32_t code = match.capturedLength(1)   ? match.captured(1).toUInt()
                        : match.capturedLength(2) ? match.captured(2).toUInt(nullptr, 16)
                                                  : names.value(match.captured(3));
  // An unknown name looks up as 0, so "&copy;" stays as it is written. Half a surrogate pair is no
  // character of its own.
  if (code == 0 || code > QChar::LastValidCodePoint || QChar::isSurrogate(code)) return 0;
  append(QString::fromUcs4(&code, 1));
  return match.capturedLength();
}

void MarkupReader::begin(const QString& name, QStringView attributes) {
  if (name == QLatin1String("br")) return append(QStringLiteral("\n"));
  const bool isParagraph = name == QLatin1String("p") || name == QLatin1String("li");
  // The paragraph before is still owed its break, so it is written now. This keeps empty
  // paragraphs: "<p>a</p><p></p><p>b</p>" becomes "a\n\nb" in rich text.
  if (isParagraph && owesBreak_) append({});
  if (isParagraph) startsLine_ = true;

  static const QRegularExpression attribute(
      QStringLiteral(R"re(\b(\w+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']+)))re"));
  QHash<QString, QString> values;
  for (auto matches = attribute.globalMatch(attributes.toString()); matches.hasNext();) {
    const auto match = matches.next();
    // Only one of the three ways to write a value takes part in a match, so the last captured
    // group holds it. Of repeated attributes the last one wins.
    values.insert(match.captured(1).toLower(), match.captured(match.lastCapturedIndex()));
  }
  // Starting from a copy of the enclosing element makes looks add up, as in bold within italic.
  Element element = open_.back();
  element.name = name;
  TextFormat& format = element.format;
  if (name == QLatin1String("b")) format.bold = true;
  if (name == QLatin1String("i")) format.italic = true;
  if (name == QLatin1String("u") || name == QLatin1String("a")) format.underline = true;
  if (name == QLatin1String("a")) element.link = values.value(QStringLiteral("href"));
  // Resolves references within the address, such as "&amp;". The plain reader does not do this to
  // links, so the nesting ends there.
  if (isRich_ && name == QLatin1String("a")) element.link = readMarkup(element.link, {}).text;
  if (isRich_ && isParagraph)
    format.align =
        enumFromText<TextAlign>(values.value(QStringLiteral("align")).toLower()).value_or(format.align);
  if (name == QLatin1String("font")) {
    format.color = toColorNumber(values.value(QStringLiteral("color")), format.color);
    format.face = values.value(QStringLiteral("face"), format.face);
    const double size = parseFloat(values.value(QStringLiteral("size")));
    // Zero, negative sizes and NaN fail this test and leave the inherited size.
    if (size > 0) format.size = size;
    const double spacing = parseFloat(values.value(QStringLiteral("letterspacing")));
    constexpr double widestSpacing = 1000;
    if (isRich_ && std::abs(spacing) <= widestSpacing) format.letterSpacing = spacing;
  }
  constexpr size_t deepest = 100;
  // Tags that are never closed would otherwise let the stack grow without end. The oldest element
  // above the base goes; those opened inside it have already copied its look.
  if (open_.size() > deepest) open_.erase(open_.begin() + 1);
  open_.push_back(element);
  if (name == QLatin1String("li")) append(listBullet.toString());
}

// Ends what was opened since, too; an end without beginning does nothing.
void MarkupReader::end(const QString& name) {
  for (size_t i = open_.size() - 1; i > 0; --i)
    if (open_[i].name == name) {
      open_.resize(i);
      // Rich text owes a break for every paragraph that ends. Plain markup only asks for a new
      // line before the next text, so empty paragraphs vanish there and "<p>a</p><p></p><p>b</p>"
      // gives "a\nb".
      if (name == QLatin1String("p") || name == QLatin1String("li"))
        (isRich_ ? owesBreak_ : startsLine_) = true;
      return;
    }
}

void MarkupReader::append(const QString& text) {
  // The exchange clears the flag before the call to itself, which therefore does not repeat. A
  // break still owed when the markup ends is not written.
  if (std::exchange(owesBreak_, false)) append(QStringLiteral("\n"));
  if (text.isEmpty()) return;
  if (std::exchange(startsLine_, false) && !result_.text.isEmpty() &&
      !result_.text.endsWith(QLatin1Char('\n')))
    append(QStringLiteral("\n"));
  const Element& element = open_.back();
  const int start = int(result_.text.size()), length = int(text.size());
  result_.text += text;
  // Text in the base format gets no run, so gaps between runs mean that format.
  if (element.format == open_.front().format && element.link.isEmpty()) return;
  if (!result_.runs.empty()) {
    TextRun& last = result_.runs.back();
    // read() adds literal text one character at a time, so without this joining each marked
    // character would have a run of its own.
    if (last.start + last.length == start && last.format == element.format && last.link == element.link) {
      last.length += length;
      return;
    }
  }
  result_.runs.push_back({start, length, element.format, element.link});
}

}  // namespace

MarkedText readMarkup(const QString& markup, const TextFormat& format) {
  return MarkupReader(markup, format, false).read();
}

MarkedText readRichText(const QString& markup, const TextFormat& format) {
  return MarkupReader(markup, format, true).read();
}

}  // namespace sarvik
