/*
 * Finds by pattern, without parsing, which ids a piece of markup needs from outside, and gathers
 * them over a whole tree of unbuilt descriptors.
 */
#include "stage/writing/markup_references.h"

#include <QRegularExpression>

#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

static QSet<QString> capturesOf(const QRegularExpression& expression, const QString& text) {
  QSet<QString> captures;
  for (auto matches = expression.globalMatch(text); matches.hasNext();)
    captures.insert(matches.next().captured(1));
  return captures;
}

// Markup may hold further markup, whose quotes are then escaped, but braces never are.
QSet<QString> idsBoundInMarkup(const Value& text) {
  // Both {speed} and {speed.value} capture speed; a path with two dots, such as {a.b.c}, does not
  // match.
  static const QRegularExpression bindings(QStringLiteral(R"(\{([^{|^}.<>]+)(?:\.[^{|^}.<>]+)?\})"));
  static const QRegularExpression declarations(
      QStringLiteral(R"(\bid=(?:["']|&(?:amp;)*(?:quot|apos);)(\w+))"));
  if (!text.isText() || !text.toText().contains(u"xmlns")) return {};
  // Ids that the text declares itself are its own: with id="a" and bindings to {a.x} and {b.y},
  // just b is left.
  return capturesOf(bindings, text.toText()) - capturesOf(declarations, text.toText());
}

// Descriptors nested in members and children are searched by recursion, other values as texts.
QSet<QString> idsBoundInMarkup(const KVMLComponentDescriptor& content) {
  QSet<QString> ids;
  for (const MemberMap* members : {&content.propertyDescriptors, &content.styleDescriptors})
    for (const auto& [name, value] : *members)
      if (const auto* nested = value.as<KVMLComponentDescriptor>())
        ids += idsBoundInMarkup(*nested);
      else
        ids += idsBoundInMarkup(value);
  for (const auto& child : content.childDescriptors) ids += idsBoundInMarkup(*child);
  return ids;
}

}  // namespace sarvik
