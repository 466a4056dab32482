/*
 * Reads XML into a tree of elements and writes such a tree, or single tags, as markup. parse()
 * hands the root to read(), which calls itself for each child; markup() goes down the same tree.
 */
#include "host/markup.h"

#include <QXmlStreamReader>

namespace sarvik::host {

namespace {

// The reader must stand on a start tag and is left on the matching end tag. As each child consumes
// its own end tag, the next one seen here is this element's.
Element read(QXmlStreamReader& reader) {
  Element element{.name = reader.qualifiedName().toString()};
  for (const QXmlStreamAttribute& attribute : reader.attributes())
    element.attributes.emplace_back(attribute.qualifiedName().toString(), attribute.value().toString());
  while (!reader.atEnd()) {
    const auto token = reader.readNext();
    if (token == QXmlStreamReader::StartElement) element.children.push_back(read(reader));
    // Text can come in several pieces, for example around a child, so it is joined here and
    // trimmed only at the end.
    if (token == QXmlStreamReader::Characters) element.text += reader.text();
    if (token == QXmlStreamReader::EndElement) break;
  }
  element.text = element.text.trimmed();
  return element;
}

}  // namespace

std::optional<Element> Element::parse(const QByteArray& markup) {
  QXmlStreamReader reader(markup);
  reader.setNamespaceProcessing(false);  // declarations are attributes then, and are written back
  if (!reader.readNextStartElement()) return std::nullopt;
  Element root = read(reader);
  while (!reader.atEnd()) reader.readNext();
  // read() simply stops at an error, so it shows only here. Reading on to the end also finds
  // faults behind the root, such as a second root.
  if (reader.hasError()) return std::nullopt;
  return root;
}

QByteArray Element::markup() const {
  QByteArray text = "<" + name.toUtf8();
  for (const auto& [key, value] : attributes) text += " " + key.toUtf8() + "=\"" + escaped(value) + "\"";
  // All the text goes before the children: "<a>x<b/>y</a>" is written as "<a>xy<b></b></a>".
  text += ">" + escaped(this->text);
  for (const Element& child : children) text += child.markup();
  return text + "</" + name.toUtf8() + ">";
}

QString Element::attribute(const QString& name) const {
  for (const auto& [key, value] : attributes)
    if (key == name) return value;
  return {};
}

const Element* Element::child(const QString& name) const {
  for (const Element& child : children)
    if (child.name == name) return &child;
  return nullptr;
}

QString Element::value(const QString& name) const {
  const Element* element = child(name);
  return element ? element->text : QString();
}

QByteArray escaped(const QString& text) {
  // This also replaces double quotes, which attributes need, since markup() puts them in double
  // quotes.
  return text.toHtmlEscaped().toUtf8();
}

QByteArray tag(const QByteArray& name, const QString& text) {
  return "<" + name + ">" + escaped(text) + "</" + name + ">";
}

QByteArray flag(const QByteArray& name, bool value) {
  return tag(name, QString(value ? "true" : "false"));
}

QByteArray withoutDeclaration(const QByteArray& markup) {
  // XML allows a declaration only at the very start of a document.
  return markup.startsWith("<?xml") ? markup.mid(markup.indexOf("?>") + 2) : markup;
}

}  // namespace sarvik::host
