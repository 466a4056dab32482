/*
 * Reads markup once into a flat table of elements in document order, then answers from that table
 * and the kept bytes. A Page checks and reads the markup from front to back; parse() gives it the
 * bytes as they came and, if it declines, what Xml makes of them. Views share the finished Page
 * and differ by index, so going to a child or searching below means stepping through indexes. What
 * has to be decoded goes through Xml. The private helpers need a view with a Page, which the
 * public methods check first.
 */
#include "core/xml_view.h"

#include <QSet>
#include <cstring>
#include <optional>

#include "core/error.h"

namespace sarvik {

// Places in the markup, but for the last two, which are places of elements.
struct XmlView::Element {
  // For an element p:a with the text x at the very start of the markup, begin is 0, name 3,
  // nameEnd 4, content 5, contentEnd 6 and end 12.
  uint32_t begin;
  uint32_t name;
  uint32_t nameEnd;
  uint32_t content;
  uint32_t contentEnd;
  uint32_t end;
  // If a root holds a and c, and a holds b, then root, a, b and c stand at 0 to 3 and their next
  // is 4, 3, 3 and 4.
  uint32_t next;    // the one after all that are below this one
  uint32_t parent;  // the root's is the root
};

namespace {

bool isBlankByte(char c) {
  return c == ' ' || c == '\n' || c == '\r' || c == '\t';
}

bool isInName(char c) {
  // The comparison must come first, as strchr would also find the closing zero; uchar lets the
  // bytes of UTF-8 beyond ASCII pass.
  return uchar(c) > ' ' && !std::strchr("<>&/='\"", c);
}

bool isCharacter(unsigned long code) {
  if (code < ' ') return isBlankByte(char(code));
  return code <= 0x10FFFF && !QChar::isSurrogate(char32_t(code)) && code != 0xFFFE && code != 0xFFFF;
}

// "&amp;", "&#10;" and their like.
bool isReference(const char* place) {
  for (const char* known : {"&amp;", "&lt;", "&gt;", "&quot;", "&apos;"})
    if (qstrncmp(place, known, qstrlen(known)) == 0) return true;
  if (*++place != '#') return false;
  const bool isHex = *++place == 'x';
  // Passes over the x, so that at least one digit must follow: &#x41; gives 65, &#x; is refused.
  const char* digit = place += isHex;
  while (isHex ? std::isxdigit(uchar(*digit)) : std::isdigit(uchar(*digit))) ++digit;
  return digit > place && *digit == ';' && isCharacter(std::strtoul(place, nullptr, isHex ? 16 : 10));
}

// Of an attribute's value.
QString plainText(QByteArrayView value) {
  if (!value.contains('&')) return QString::fromUtf8(value);
  // A value that holds a double quote stood in single ones and has none of those, so the chosen
  // quote can't end it early.
  const char quote = value.contains('"') ? '\'' : '"';
  // The brackets matter: a literal plus a char would move a pointer instead of joining texts.
  const Ref<Xml> holder =
      Xml::tryParse(QString::fromUtf8("<a v=" + (quote + value.toByteArray()) + quote + "/>"));
  return holder ? holder->attribute("v") : QStringLiteral("");
}

struct RawAttribute {
  QByteArrayView name;  // with its prefix
  QByteArrayView value;
  QByteArrayView whole;
};

// Reads one of a start tag that was found well-formed, and moves behind it. None at the end of the tag.
std::optional<RawAttribute> nextAttribute(const char*& place) {
  while (isBlankByte(*place)) ++place;
  const char* begin = place;
  while (isInName(*place)) ++place;
  if (begin == place) return std::nullopt;
  const QByteArrayView name(begin, place);
  // skipAttribute() allowed no blanks around the equals sign and saw the closing quote, so the
  // value starts two bytes on and strchr finds its end.
  const char* value = place + 2;
  place = std::strchr(value, place[1]) + 1;
  return RawAttribute{name, {value, place - 1}, {begin, place}};
}

}  // namespace

// Reads the markup that servers write. What is out of the ordinary it leaves to Xml.
class XmlView::Page {
 public:
  explicit Page(const QByteArray& markup)
      : markup(markup), start_(this->markup.constData()), end_(start_ + markup.size()), place_(start_) {}

  bool read() {
    // Places are kept in 32 bits, and a zero inside the markup would look like its end to strstr
    // and strchr.
    if (markup.size() > std::numeric_limits<uint32_t>::max() || markup.contains('\0')) return false;
    if (!skipDeclaration()) return false;
    elements.reserve(size_t(markup.count('<')) / 2 + 1);
    do {
      if (!skipText()) return false;
      // Comments and document types begin with an exclamation mark too; skipCData() declines them,
      // which sends the document to Xml.
      const bool isRead = place_[1] == '/' ? readEnd() : place_[1] == '!' ? skipCData() : readStart();
      if (!isRead) return false;
    } while (!open_.empty());
    return std::all_of(place_, end_, isBlankByte);
  }

  // Must stay declared before start_ and end_, which point into it: members are initialized in the
  // order of their declaration.
  const QByteArray markup;
  std::vector<Element> elements;
  bool declaresPrefixes = false;

 private:
  uint32_t at(const char* place) const { return uint32_t(place - start_); }

  bool skipDeclaration() {
    if (markup.startsWith("\xEF\xBB\xBF")) place_ += 3;
    if (qstrncmp(place_, "<?xml ", 6) != 0) return true;
    const char* behind = std::strstr(place_, "?>");
    if (!behind) return false;
    const QByteArray declaration = QByteArray(place_, behind - place_).toLower();
    place_ = behind + 2;
    // Without a named encoding the bytes are taken as UTF-8; a document that names another, such
    // as ISO-8859-1, is left to Xml.
    return !declaration.contains("encoding") || declaration.contains("utf-8");
  }

  // Up to the next tag; outside of the root there is none but blanks.
  bool skipText() {
    const auto* tag = static_cast<const char*>(std::memchr(place_, '<', end_ - place_));
    if (!tag || (open_.empty() && !std::all_of(place_, tag, isBlankByte))) return false;
    return areReferencesGood(std::exchange(place_, tag), tag);
  }

  static bool areReferencesGood(const char* place, const char* end) {
    // A good reference holds neither '<' nor a quote, so it can't reach beyond `end`, where one of
    // these stands.
    while ((place = static_cast<const char*>(std::memchr(place, '&', end - place))))
      if (!isReference(place++)) return false;
    return true;
  }

  bool skipCData() {
    if (open_.empty() || qstrncmp(place_, "<![CDATA[", 9) != 0) return false;
    // The content is passed over unread, because '<' and '&' are plain characters in it.
    const char* behind = std::strstr(place_, "]]>");
    if (behind) place_ = behind + 3;
    return behind;
  }

  bool readStart() {
    Element element{.begin = at(place_), .parent = open_.empty() ? 0 : open_.back()};
    const char* name = ++place_;
    while (isInName(*place_)) {
      // The local name starts anew behind a colon; a name that ends in one leaves nothing and is
      // refused below.
      if (*place_ == ':') name = place_ + 1;
      ++place_;
    }
    if (name == place_) return false;
    element.name = at(name);
    element.nameEnd = at(place_);
    // An attribute needs a blank before it. When two touch, the loop ends and the check for '>'
    // fails.
    while (isBlankByte(*place_)) {
      while (isBlankByte(*place_)) ++place_;
      if (isInName(*place_) && !skipAttribute()) return false;
    }
    const bool isEmpty = *place_ == '/';
    place_ += isEmpty;
    if (*place_++ != '>') return false;
    // Final for an element that closes itself; for others readEnd() sets the last two.
    element.content = element.contentEnd = element.end = at(place_);
    open_.push_back(uint32_t(elements.size()));
    elements.push_back(element);
    if (isEmpty) close();
    return true;
  }

  bool skipAttribute() {
    // Noted for the whole page, so that markup() can spare itself the climb to the root.
    if (qstrncmp(place_, "xmlns:", 6) == 0) declaresPrefixes = true;
    while (isInName(*place_)) ++place_;
    if (place_[0] != '=' || (place_[1] != '"' && place_[1] != '\'')) return false;
    const char* value = place_ + 2;
    const auto* quote = static_cast<const char*>(std::memchr(value, place_[1], end_ - value));
    if (!quote || std::memchr(value, '<', quote - value)) return false;
    place_ = quote + 1;
    return areReferencesGood(value, quote);
  }

  bool readEnd() {
    if (open_.empty()) return false;
    Element& element = elements[open_.back()];
    // The name with its prefix, without the '<'. A longer name in the end tag passes the
    // comparison, but then fails the check for '>'.
    const size_t length = element.nameEnd - element.begin - 1;
    element.contentEnd = at(place_);
    place_ += 2;
    if (size_t(end_ - place_) < length || std::memcmp(place_, start_ + element.begin + 1, length) != 0)
      return false;
    place_ += length;
    while (isBlankByte(*place_)) ++place_;
    if (*place_++ != '>') return false;
    element.end = at(place_);
    close();
    return true;
  }

  void close() {
    // By now everything below the element has been added, and nothing behind it.
    elements[open_.back()].next = uint32_t(elements.size());
    open_.pop_back();
  }

  const char* const start_;
  const char* const end_;  // there stands a zero
  const char* place_;
  std::vector<uint32_t> open_;
};

XmlView XmlView::parse(const QByteArray& bytes) {
  auto page = std::make_shared<Page>(bytes);
  if (page->read()) return {page, 0};
  try {
    // toMarkup() leaves no blanks around equals signs and the bytes are UTF-8 now, so a second
    // Page may read what the first declined. If not, the view is empty.
    page = std::make_shared<Page>(Xml::parse(bytes)->toMarkup().toUtf8());
  } catch (const Error&) {
    return {};
  }
  return page->read() ? XmlView(page, 0) : XmlView();
}

const XmlView::Element& XmlView::element() const {
  return page_->elements[index_];
}

bool XmlView::isNamed(QByteArrayView name) const {
  const Element& own = element();
  return own.nameEnd - own.name == size_t(name.size()) &&
         std::memcmp(page_->markup.constData() + own.name, name.data(), name.size()) == 0;
}

// It stands by itself: the prefixes that it takes from the elements around it are declared again.
QByteArray XmlView::markup() const {
  QByteArray own = page_->markup.mid(element().begin, element().end - element().begin);
  if (!page_->declaresPrefixes) return own;
  QSet<QByteArrayView> declared;
  QByteArray inherited;
  for (uint32_t index = index_;; index = page_->elements[index].parent) {
    const char* place = page_->markup.constData() + page_->elements[index].nameEnd;
    while (const auto attribute = nextAttribute(place)) {
      // On the way up the nearest declaration of a prefix comes first and hides those further out.
      if (!attribute->name.startsWith("xmlns:") || declared.contains(attribute->name)) continue;
      declared.insert(attribute->name);
      // The element's own declarations are in `own` already. The search may also hit plain text,
      // which merely adds a declaration that nothing uses.
      if (index != index_ && own.contains(attribute->name.sliced(6).toByteArray() + ':'))
        inherited.append(' ').append(attribute->whole);
    }
    // The root is its own parent, so the climb has to end by index.
    if (index == 0) return own.insert(element().nameEnd - element().begin, inherited);
  }
}

QString XmlView::name() const {
  if (!page_) return QStringLiteral("");
  return QString::fromUtf8(page_->markup.constData() + element().name, element().nameEnd - element().name);
}

QString XmlView::text() const {
  if (!page_) return QStringLiteral("");
  const QByteArrayView content(page_->markup.constData() + element().content,
                               page_->markup.constData() + element().contentEnd);
  // Without tags and references the bytes are the text; children, CData and references take the
  // way over a tree.
  if (!content.contains('<') && !content.contains('&')) return QString::fromUtf8(content).trimmed();
  const Ref<Xml> whole = toXml();
  return whole ? whole->content().trimmed() : QStringLiteral("");
}

QString XmlView::attribute(QByteArrayView name) const {
  if (!page_) return QStringLiteral("");
  const char* place = page_->markup.constData() + element().nameEnd;
  // Prefixes don't count: xlink:href is found as href. Without a colon lastIndexOf gives -1, and
  // the whole name is compared.
  while (const auto attribute = nextAttribute(place))
    if (attribute->name.sliced(attribute->name.lastIndexOf(':') + 1) == name)
      return plainText(attribute->value);
  return QStringLiteral("");
}

XmlView XmlView::child(QByteArrayView name, int index) const {
  if (!page_) return {};
  // `index` counts down at children of that name alone, as && stops before it at others. Going by
  // next jumps over what is below a child.
  for (XmlView one(page_, index_ + 1); one.index_ < element().next; one.index_ = one.element().next)
    if (one.isNamed(name) && index-- == 0) return one;
  return {};
}

std::vector<XmlView> XmlView::children() const {
  std::vector<XmlView> found;
  if (!page_) return found;
  for (XmlView one(page_, index_ + 1); one.index_ < element().next; one.index_ = one.element().next)
    found.push_back(one);
  return found;
}

XmlView XmlView::find(QByteArrayView name) const {
  if (!page_) return {};
  // Adding one, where child() goes by next, enters the children too, so the first hit is the first
  // in document order.
  for (XmlView one(page_, index_ + 1); one.index_ < element().next; ++one.index_)
    if (one.isNamed(name)) return one;
  return {};
}

std::vector<XmlView> XmlView::findAll(QByteArrayView name) const {
  std::vector<XmlView> found;
  if (!page_) return found;
  for (XmlView one(page_, index_ + 1); one.index_ < element().next; ++one.index_)
    if (one.isNamed(name)) found.push_back(one);
  return found;
}

XmlView XmlView::copy() const {
  // Parsed anew, the element gets a Page of its own, and the large one can go with its last view.
  return page_ ? parse(markup()) : XmlView();
}

Ref<Xml> XmlView::toXml() const {
  return page_ ? Xml::tryParse(QString::fromUtf8(markup())) : nullptr;
}

}  // namespace sarvik
