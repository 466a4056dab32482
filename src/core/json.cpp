/*
 * Reads JSON text into values and writes values as JSON. Parser goes through the text once with a
 * single position, at_, choosing a reader by the next character; records and lists call
 * readValue() again for their content. Writer appends to one string while walking the value in the
 * same recursive way. Both count depth and throw an Error past the same limit, which protects the
 * stack.
 */
#include "core/json.h"

#include "core/error.h"
#include "core/list.h"
#include "core/numbers.h"
#include "core/record.h"

namespace sarvik {

namespace {

// Counts open records and lists together; the 501st throws.
constexpr int deepest = 500;

class Parser {
 public:
  // Holds a view and no copy, so the text must outlive the parser.
  explicit Parser(QStringView text) : text_(text) {}

  Value parse() {
    const Value value = readValue();
    skipBlanks();
    if (at_ < text_.size()) fail("Text after the end of the value");
    return value;
  }

 private:
  [[noreturn]] void fail(const char* reason) const {
    // at_ can be one past the end after a backslash that ends the text, hence the minimum.
    const QStringView before = text_.first(std::min(at_, text_.size()));
    throw Error(QStringLiteral("Line %1, column %2: %3")
                    .arg(before.count(u'\n') + 1)
                    .arg(before.size() - before.lastIndexOf(u'\n'))
                    .arg(QLatin1String(reason)));
  }

  // At the end this gives a null character, which matches nothing expected, so callers need no
  // range check of their own.
  QChar peek() const { return at_ < text_.size() ? text_[at_] : QChar(); }

  void skipBlanks() {
    while (at_ < text_.size() &&
           (text_[at_] == u' ' || text_[at_] == u'\n' || text_[at_] == u'\r' || text_[at_] == u'\t'))
      ++at_;
  }

  bool take(QChar expected) {
    skipBlanks();
    if (peek() != expected) return false;
    ++at_;
    return true;
  }

  Value readValue() {
    skipBlanks();
    switch (peek().unicode()) {
      case '{':
        return readRecord();
      case '[':
        return readList();
      case '"':
        return readText();
      case 't':
        return readWord(u"true", true);
      case 'f':
        return readWord(u"false", false);
      case 'n':
        return readWord(u"null", nullptr);
      default:
        // Anything unknown lands here too, also the end of the text, and fails with "A value is
        // expected".
        return readNumber();
    }
  }

  // What follows the word is left to the caller: in "truex" the x fails there as unexpected text.
  Value readWord(QStringView word, const Value& meaning) {
    if (!text_.sliced(at_).startsWith(word)) fail("A value is expected");
    at_ += word.size();
    return meaning;
  }

  Value readRecord() {
    const Nesting nesting(*this);
    auto record = make<Record>();
    if (take(u'}')) return record;
    do {
      skipBlanks();
      if (peek() != u'"') fail("A member name in double quotes is expected");
      const Name name = readText();
      if (!take(u':')) fail("':' is expected");
      // The right side is evaluated first, so the nested value is complete before its member is
      // looked up. A repeated name keeps the last value.
      record->members()[name] = readValue();
    } while (take(u','));
    if (!take(u'}')) fail("',' or '}' is expected");
    return record;
  }

  Value readList() {
    const Nesting nesting(*this);
    auto list = make<List>();
    if (take(u']')) return list;
    do {
      // After a comma a value must follow, so "[1,]" fails at the bracket.
      list->add(readValue());
    } while (take(u','));
    if (!take(u']')) fail("',' or ']' is expected");
    return list;
  }

  QString readText() {
    // Steps over the opening quote.
    const qsizetype begin = ++at_;
    while (at_ < text_.size() && text_[at_] != u'"' && text_[at_] != u'\\' && text_[at_] >= u' ') ++at_;
    // The part up to the first escape is copied in one go; a text without escapes is complete here
    // and skips the next loop.
    QString text(text_.data() + begin, at_ - begin);
    while (peek() != u'"') {
      if (at_ == text_.size()) fail("The text has no end");
      const QChar c = text_[at_++];
      if (c < u' ') fail("A control character in a text");
      // Characters beyond 16 bits arrive as two escapes, whose halves form a pair once both are
      // appended.
      text += c == u'\\' ? readEscape() : c;
    }
    ++at_;
    return text;
  }

  QChar readEscape() {
    static constexpr QStringView letters = u"\"\\/bfnrt", meanings = u"\"\\/\b\f\n\r\t";
    const QChar letter = peek();
    ++at_;
    if (letter == u'u') {
      // The length is tested first because sliced() requires the range to exist.
      bool valid = text_.size() - at_ >= 4;
      const ushort code = valid ? text_.sliced(at_, 4).toUShort(&valid, 16) : 0;
      if (!valid) fail("Four hexadecimal digits are expected");
      at_ += 4;
      return code;
    }
    // Both strings run in parallel: n is at index 5 in letters, and so is the line feed in
    // meanings.
    const qsizetype position = letters.indexOf(letter);
    if (position < 0) fail("Unknown escape");
    return meanings[position];
  }

  Value readNumber() {
    const qsizetype begin = at_;
    if (peek() == u'-') ++at_;
    const qsizetype first = at_;
    const qsizetype whole = skipDigits();
    if (whole == 0) fail("A value is expected");
    if (whole > 1 && text_[first] == u'0') fail("A number can't begin with 0");
    // Up to nine digits fit an int, as 999999999 is below 2147483647. A minus before 0 takes the
    // other path, because an int has no negative zero.
    bool integer = whole < 10 && !(text_[first] == u'0' && first > begin);
    if (peek() == u'.') {
      ++at_;
      if (skipDigits() == 0) fail("A digit is expected");
      integer = false;
    }
    if (peek() == u'e' || peek() == u'E') {
      ++at_;
      if (peek() == u'+' || peek() == u'-') ++at_;
      if (skipDigits() == 0) fail("A digit is expected");
      integer = false;
    }
    const QStringView number = text_.sliced(begin, at_ - begin);
    return integer ? Value(number.toInt()) : Value(textToNumber(number));
  }

  qsizetype skipDigits() {
    const qsizetype begin = at_;
    while (peek() >= u'0' && peek() <= u'9') ++at_;
    return at_ - begin;
  }

  // Enters a record or list.
  struct Nesting {
    explicit Nesting(Parser& parser) : parser(parser) {
      // Checked before the bracket is passed, so that the error points at it. Each reader keeps
      // its Nesting until it returns, which is what makes depth_ fall again.
      if (++parser.depth_ > deepest) parser.fail("Nested too deeply");
      ++parser.at_;
    }
    ~Nesting() { --parser.depth_; }
    Parser& parser;
  };

  QStringView text_;
  qsizetype at_ = 0;
  int depth_ = 0;
};

// Serves one write, since the text and depth are not reset.
class Writer {
 public:
  explicit Writer(bool indented) : indented_(indented) {}

  QString write(const Value& value) {
    add(value);
    return text_;
  }

 private:
  void add(const Value& value) {
    if (auto* record = value.as<Record>())
      addRecord(*record);
    else if (auto* list = value.as<List>())
      addList(*list);
    else if (value.isNone())
      text_ += QStringLiteral("null");
    else if (value.isNumber())
      text_ += std::isfinite(value.toNumber()) ? value.toText() : QStringLiteral("null");
    else if (value.isBoolean())
      text_ += value.toText();
    else if (value.isDate())
      addDate(value.date());
    else
      addText(value.toText());
  }

  void addRecord(const Record& record) {
    begin(u'{');
    bool first = true;
    for (const auto& [name, value] : record.members()) {
      // Skipped before separate(), so that no stray comma is left. Lists don't skip, as that would
      // shift the later items.
      if (value.isUndefined()) continue;
      separate(first);
      addText(name.text());
      text_ += indented_ ? QStringLiteral(": ") : QStringLiteral(":");
      add(value);
    }
    end(u'}', first);
  }

  void addList(const List& list) {
    begin(u'[');
    bool first = true;
    for (const Value& item : list) {
      separate(first);
      add(item);
    }
    end(u']', first);
  }

  void begin(QChar bracket) {
    // Also stops a value that contains itself, which would otherwise recurse without end.
    if (++depth_ > deepest) throw Error(QStringLiteral("The value is nested too deeply, or holds itself"));
    text_ += bracket;
  }
  void separate(bool& first) {
    if (!first) text_ += QLatin1Char(',');
    first = false;
    breakLine();
  }
  void end(QChar bracket, bool empty) {
    // Lowered before the line break, so the closing bracket lines up with the line that opened it.
    // An empty record stays "{}" even when indented.
    --depth_;
    if (!empty) breakLine();
    text_ += bracket;
  }
  void breakLine() {
    if (indented_) text_ += QLatin1Char('\n') + QString(2 * depth_, QLatin1Char(' '));
  }

  void addDate(Date date) {
    // An invalid date has no milliseconds to convert. Time 0 is written as
    // "1970-01-01T00:00:00.000Z".
    if (std::isnan(date.time))
      text_ += QStringLiteral("null");
    else
      addText(QDateTime::fromMSecsSinceEpoch(qint64(date.time), Qt::UTC).toString(Qt::ISODateWithMs));
  }

  void addText(const QString& text) {
    static constexpr QStringView specials = u"\"\\\b\f\n\r\t", letters = u"\"\\bfnrt";
    text_ += QLatin1Char('"');
    for (const QChar c : text) {
      const qsizetype special = c >= u' ' && c != u'"' && c != u'\\' ? -1 : specials.indexOf(c);
      if (special >= 0)
        (text_ += QLatin1Char('\\')) += letters[special];
      else if (c < u' ')
        text_ += QStringLiteral("\\u%1").arg(c.unicode(), 4, 16, QLatin1Char('0'));
      else
        text_ += c;
    }
    text_ += QLatin1Char('"');
  }

  const bool indented_;
  int depth_ = 0;
  QString text_;
};

}  // namespace

Value parseJson(const QString& text) {
  return Parser(text).parse();
}

Value parseJson(const QByteArray& utf8) {
  return parseJson(QString::fromUtf8(utf8));
}

QString toJson(const Value& value, bool indented) {
  return Writer(indented).write(value);
}

}  // namespace sarvik
