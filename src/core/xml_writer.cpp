/*
 * Writes a tree of nodes as markup. walk() calls begin() and end() around what is below a node,
 * and both append to one string. Two stacks go along: levels_ has an entry for each open element,
 * and bindings_ holds the prefixes in force, innermost last. A start tag comes in a fixed order:
 * the level is pushed, the name written, the namespaces declared, then the attributes, because the
 * search for a free prefix relies on the level and declarations must go inside the tag.
 */
#include "core/xml_walk.h"

namespace sarvik {

namespace {

// A character that no document may hold; written, it would make the document unreadable.
bool isForbidden(QStringView text, qsizetype i) {
  const QChar c = text[i];
  if (c < u' ') return c != u'\t' && c != u'\n' && c != u'\r';
  // A pair is judged from both its halves, so the two are kept together, and a half that stands
  // alone is dropped.
  if (c.isHighSurrogate()) return i + 1 == text.size() || !text[i + 1].isLowSurrogate();
  if (c.isLowSurrogate()) return i == 0 || !text[i - 1].isHighSurrogate();
  return c.unicode() >= 0xFFFE;
}

class XmlWriter {
 public:
  explicit XmlWriter(bool indented) : indented_(indented) {}

  QString write(const Xml& root) {
    walk(
        root, [this](const Xml& node) { begin(node); }, [this](const Xml& node) { end(node); });
    return markup_;
  }

 private:
  struct Level {
    size_t bindings;  // in force outside the element
    bool inLines;     // its children stand on lines of their own
  };

  void begin(const Xml& node) {
    if (!levels_.empty() && levels_.back().inLines) breakLine(levels_.size());
    switch (node.type()) {
      case Xml::Type::Element:
        beginElement(node);
        break;
      case Xml::Type::Text:
        writeText(node.content());
        break;
      case Xml::Type::CData:
        writeCData(node.content());
        break;
      case Xml::Type::Raw:
        // Goes out without escaping or a check for forbidden characters, so it has to be fit
        // markup already.
        markup_ += node.content();
        break;
    }
  }

  void end(const Xml& node) {
    if (!node.isElement()) return;
    const Level level = levels_.back();
    levels_.pop_back();
    // Forgets what the element declared, so that its siblings don't rely on it. This has to come
    // before the return for empty elements, which declare prefixes too.
    bindings_.resize(level.bindings);
    if (node.nodes().empty()) return;
    if (level.inLines) breakLine(levels_.size());
    markup_ += QStringLiteral("</");
    writeName(node.prefix(), node.name());
    markup_ += QLatin1Char('>');
  }

  void beginElement(const Xml& node) {
    // Line breaks beside text would become part of that text, so a single child that is no element
    // keeps all of them on one line.
    const bool onlyElements =
        std::ranges::all_of(node.nodes(), [](const Xml* one) { return one->isElement(); });
    levels_.push_back({bindings_.size(), indented_ && onlyElements && !node.nodes().empty()});
    markup_ += QLatin1Char('<');
    writeName(node.prefix(), node.name());
    declareNamespaces(node);
    std::vector<QString> prefixes;  // declared before the first attribute is written
    for (const Xml::Attribute& one : node.attributes()) prefixes.push_back(prefixOf(one));
    for (size_t i = 0; i < prefixes.size(); ++i) {
      markup_ += QLatin1Char(' ');
      writeName(prefixes[i], node.attributes()[i].name);
      writeValue(node.attributes()[i].value);
    }
    markup_ += node.nodes().empty() ? QStringLiteral("/>") : QStringLiteral(">");
  }

  // The names of nodes that were moved, renamed or made by code say what a prefix means; the declarations
  // follow them.
  void declareNamespaces(const Xml& node) {
    for (const Xml::Namespace& one : node.namespaces()) {
      // For its own prefix the node's name outweighs the recorded declaration: a node moved from
      // namespace a to b writes b. A prefix can't be bound to an empty namespace, so there the
      // recorded one stays.
      const bool own = one.prefix == node.prefix() && (one.prefix.isEmpty() || !node.uri().isEmpty());
      declare(one.prefix, own ? node.uri() : one.uri);
    }
    // This also undoes a default namespace: a node with neither prefix nor namespace, inside an
    // element that declares a default one, gets an empty xmlns.
    if (!standsFor(node.prefix(), node.uri())) declare(node.prefix(), node.uri());
  }

  QString prefixOf(const Xml::Attribute& attribute) {
    if (attribute.uri.isEmpty()) return attribute.prefix;
    QString prefix = attribute.prefix;
    // An attribute without prefix is in no namespace, so one with a namespace needs a prefix. With
    // none of its own it tries ns1: taken if that already stands for the namespace, declared if
    // this tag has no ns1 yet, else ns2 is next. A prefix declared twice in one tag would be a
    // duplicate attribute.
    for (int i = 1; prefix.isEmpty() || !standsFor(prefix, attribute.uri); ++i) {
      if (!prefix.isEmpty() && !isDeclaredHere(prefix)) {
        declare(prefix, attribute.uri);
        break;
      }
      prefix = QStringLiteral("ns%1").arg(i);
    }
    return prefix;
  }

  // A prefix without namespace is taken as it is written.
  bool standsFor(const QString& prefix, const QString& uri) const {
    if (prefix == QStringLiteral("xml") || (uri.isEmpty() && !prefix.isEmpty())) return true;
    // Searched from the back, where the innermost declaration stands, which hides outer ones of
    // the same prefix.
    auto bound = std::find_if(bindings_.rbegin(), bindings_.rend(),
                              [&](const Xml::Namespace& one) { return one.prefix == prefix; });
    return bound == bindings_.rend() ? uri.isEmpty() : bound->uri == uri;
  }

  bool isDeclaredHere(const QString& prefix) const {
    // Counts from the level that beginElement() pushed, so it holds for the element whose start
    // tag is being written.
    return std::any_of(bindings_.begin() + levels_.back().bindings, bindings_.end(),
                       [&](const Xml::Namespace& one) { return one.prefix == prefix; });
  }

  void declare(const QString& prefix, const QString& uri) {
    bindings_.push_back({prefix, uri});
    markup_ += prefix.isEmpty() ? QStringLiteral(" xmlns") : QStringLiteral(" xmlns:") + prefix;
    writeValue(uri);
  }

  void writeName(const QString& prefix, const QString& name) {
    if (!prefix.isEmpty()) markup_ += prefix + QLatin1Char(':');
    markup_ += name;
  }

  void writeValue(const QString& value) {
    markup_ += QStringLiteral("=\"");
    writeEscaped(value, true);
    markup_ += QLatin1Char('"');
  }

  // Readers pass over texts of nothing but blanks, unless they are marked as characters.
  void writeText(const QString& text) {
    if (!text.isEmpty() && text.trimmed().isEmpty())
      writeCData(text);
    else
      writeEscaped(text, false);
  }

  void writeCData(const QString& text) {
    QString safe;
    // Forbidden characters go first: dropping one from between the brackets and the '>' could
    // otherwise form a new end mark after the replacement.
    for (qsizetype i = 0; i < text.size(); ++i)
      if (!isForbidden(text, i)) safe += text[i];
    // An end mark in the text is split over two sections, the brackets in one and the '>' in the
    // next; readers join them again.
    safe.replace(QStringLiteral("]]>"), QStringLiteral("]]]]><![CDATA[>"));
    markup_ += QStringLiteral("<![CDATA[") + safe + QStringLiteral("]]>");
  }

  void writeEscaped(QStringView text, bool inAttribute) {
    for (qsizetype i = 0; i < text.size(); ++i) {
      const QChar c = text[i];
      if (c == u'&')
        markup_ += QStringLiteral("&amp;");
      else if (c == u'<')
        markup_ += QStringLiteral("&lt;");
      else if (c == u'>')
        markup_ += QStringLiteral("&gt;");
      else if (c == u'"' && inAttribute)
        markup_ += QStringLiteral("&quot;");
      else if (c == u'\r' || (inAttribute && (c == u'\n' || c == u'\t')))  // a reader would make them blanks
        markup_ += QStringLiteral("&#%1;").arg(c.unicode());
      else if (!isForbidden(text, i))
        markup_ += c;
    }
  }

  void breakLine(size_t depth) {
    markup_ += QLatin1Char('\n') + QString(2 * qsizetype(depth), QLatin1Char(' '));
  }

  const bool indented_;
  QString markup_;
  std::vector<Level> levels_;
  std::vector<Xml::Namespace> bindings_;
};

}  // namespace

// The writer starts without bindings, so a node from deep inside a tree declares the namespaces
// that its names need on itself.
QString Xml::toMarkup(bool indented) const {
  return XmlWriter(indented).write(*this);
}

}  // namespace sarvik
