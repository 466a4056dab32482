/*
 * Turns markup into a tree of nodes by taking tokens from QXmlStreamReader one by one. The reader
 * holds the innermost open element: a start tag hangs a new one below it, an end tag goes back up,
 * and text is gathered until the next tag or CDATA section. Its state lasts between calls, so
 * reading can pause and go on later. Markup that is refused ends in an Error with the line.
 */
#include <QXmlStreamReader>

#include "core/error.h"
#include "core/xml.h"

namespace sarvik {

namespace {
constexpr int deepestElement = 1000;
constexpr qsizetype longestMarkup = 256 << 20;  // bytes or characters

// Blanks as markup has them; a no-break space is content.
bool isBlank(QStringView text) {
  return std::ranges::all_of(text,
                             [](QChar c) { return c == u' ' || c == u'\n' || c == u'\r' || c == u'\t'; });
}
}  // namespace

// Builds the tree. Comments, instructions and texts of nothing but blanks are no nodes. Names repeat a lot,
// so equal ones share their characters.
class Xml::Reader {
 public:
  template <class Markup>
  explicit Reader(const Markup& markup) : stream_(markup) {
    if (markup.size() > longestMarkup) fail(QStringLiteral("The document is too long."));
  }

  // None while there is more to read.
  Ref<Xml> read(size_t mostTokens = SIZE_MAX) {
    while (!stream_.atEnd()) {
      // With the 500 tokens a call of parseInSteps(), 1200 tokens give none twice and the tree at
      // the third call.
      if (mostTokens-- == 0) return nullptr;
      switch (stream_.readNext()) {
        case QXmlStreamReader::StartElement:
          begin();
          break;
        case QXmlStreamReader::EndElement:
          // What was gathered belongs to the element that closes, so it is added before going up.
          flushText();
          current_ = current_->parent_;
          --depth_;
          break;
        case QXmlStreamReader::Characters:
          readText();
          break;
        case QXmlStreamReader::DTD:
          fail(QStringLiteral("Document types are not allowed."));
        default:
          break;
      }
    }
    // atEnd() is true after an error as well.
    if (stream_.hasError()) fail(stream_.errorString());
    return root_;
  }

 private:
  [[noreturn]] void fail(const QString& reason) const {
    throw Error(QStringLiteral("Line %1: %2").arg(stream_.lineNumber()).arg(reason));
  }

  void begin() {
    flushText();
    if (++depth_ > deepestElement) fail(QStringLiteral("The elements are nested too deeply."));
    auto element =
        make<Xml>(shared(stream_.name()), shared(stream_.namespaceUri()), shared(stream_.prefix()));
    element->line_ = int(stream_.lineNumber());
    const QXmlStreamAttributes attributes = stream_.attributes();
    element->attributes_.reserve(attributes.size());
    for (const QXmlStreamAttribute& one : attributes)
      element->attributes_.push_back(
          {shared(one.prefix()), shared(one.name()), shared(one.namespaceUri()), one.value().toString()});
    for (const QXmlStreamNamespaceDeclaration& one : stream_.namespaceDeclarations())
      element->namespaces_.push_back({shared(one.prefix()), shared(one.namespaceUri())});
    Xml* raw = element;
    if (current_)
      append(std::move(element));
    else
      root_ = std::move(element);
    current_ = raw;
  }

  void readText() {
    if (!current_) return;
    if (!stream_.isCDATA()) {
      text_ += stream_.text();
      return;
    }
    // The text before the section has to come first among the nodes. The section becomes a node
    // even when blank.
    flushText();
    append(Xml::cdata(stream_.text().toString()));
  }

  // A comment doesn't flush, so "a", a comment and "b" become one text "ab". Copying the
  // characters lets text_ keep its buffer for the next text.
  void flushText() {
    if (!isBlank(text_)) append(Xml::text(QString(text_.constData(), text_.size())));
    text_.resize(0);
  }

  void append(Ref<Xml> node) {
    node->parent_ = current_;
    current_->nodes_.push_back(std::move(node));
  }

  QString shared(QStringView name) {
    if (name.isEmpty()) return QStringLiteral("");
    auto known = names_.constFind(name);
    if (known != names_.constEnd()) return *known;
    const QString text = name.toString();
    // The key views the characters of the stored text, which stay put while the map holds it; the
    // name passed in may not outlast the current token.
    names_.insert(text, text);
    return text;
  }

  QXmlStreamReader stream_;
  Ref<Xml> root_;
  Xml* current_ = nullptr;
  int depth_ = 0;
  QString text_;                       // may come in several pieces
  QHash<QStringView, QString> names_;  // each key views its value
};

Ref<Xml> Xml::parse(const QString& markup) {
  return Reader(markup).read();
}

Ref<Xml> Xml::parse(const QByteArray& bytes) {
  return Reader(bytes).read();
}

std::function<Ref<Xml>()> Xml::parseInSteps(const QString& markup) {
  constexpr size_t tokensAStep = 500;
  // Copies of the function share one reader and thus its progress.
  return [reader = std::make_shared<Reader>(markup)] { return reader->read(tokensAStep); };
}

// Markup over the limits or with a document type gives none too.
Ref<Xml> Xml::tryParse(const QString& markup) {
  try {
    return parse(markup);
  } catch (const Error&) {
    return nullptr;
  }
}

}  // namespace sarvik
