#include "core/xml_walk.h"

namespace sarvik {

namespace {

// A character that no document may hold; written, it would make the document unreadable.
bool isForbidden(QStringView text, qsizetype i) {
  const QChar c = text[i];
  if (c < u' ') return c != u'\t' && c != u'\n' && c != u'\r';
  if (c.isHighSurrogate()) return i + 1 == text.size() || !text[i + 1].isLowSurrogate();
  if (c.isLowSurrogate()) return i == 0 || !text[i - 1].isHighSurrogate();
  return c.unicode() >= 0xFFFE;
}

class Writer {
 public:
  explicit Writer(bool indented) : indented_(indented) {}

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
        markup_ += node.content();
        break;
    }
  }

  void end(const Xml& node) {
    if (!node.isElement()) return;
    const Level level = levels_.back();
    levels_.pop_back();
    bindings_.resize(level.bindings);
    if (node.nodes().empty()) return;
    if (level.inLines) breakLine(levels_.size());
    markup_ += QStringLiteral("</");
    writeName(node.prefix(), node.name());
    markup_ += QLatin1Char('>');
  }

  void beginElement(const Xml& node) {
    const bool onlyElements =
        std::ranges::all_of(node.nodes(), [](const Xml* one) { return one->isElement(); });
    levels_.push_back({bindings_.size(), indented_ && onlyElements && !node.nodes().empty()});
    markup_ += QLatin1Char('<');
    writeName(node.prefix(), node.name());
    for (const Xml::Namespace& one : node.namespaces()) declare(one.prefix, one.uri);
    bind(node.prefix(), node.uri());
    for (const Xml::Attribute& one : node.attributes())
      if (!one.uri.isEmpty()) bind(one.prefix, one.uri);
    for (const Xml::Attribute& one : node.attributes()) {
      markup_ += QLatin1Char(' ');
      writeName(one.prefix, one.name);
      writeValue(one.value);
    }
    markup_ += node.nodes().empty() ? QStringLiteral("/>") : QStringLiteral(">");
  }

  // Declares the prefix here unless it already stands for the namespace: nodes may have been moved from
  // another document or made by code.
  void bind(const QString& prefix, const QString& uri) {
    if (prefix == QStringLiteral("xml")) return;
    auto bound = std::find_if(bindings_.rbegin(), bindings_.rend(),
                              [&](const Xml::Namespace& one) { return one.prefix == prefix; });
    const bool inForce = bound == bindings_.rend() ? uri.isEmpty() : bound->uri == uri;
    if (!inForce) declare(prefix, uri);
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
    for (qsizetype i = 0; i < text.size(); ++i)
      if (!isForbidden(text, i)) safe += text[i];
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

QString Xml::toMarkup(bool indented) const {
  return Writer(indented).write(*this);
}

}  // namespace sarvik
