/*
 * Splits the texts that name declared ids into pieces once, so that each copy only has to join
 * them again with new ids. The declared ids must be gathered before findPlaces() runs, because
 * notePlace() checks against them. The pieces keep the first ids, which is why withNewIds() can
 * overwrite the tree again and again.
 */
#include "dashboard/clipboard/markup_template.h"

#include <QHash>
#include <QRegularExpression>

#include "kvml/markup/component_ids.h"

namespace sarvik {

MarkupTemplate::MarkupTemplate(const QString& markup) : markup_(markup), tree_(Xml::parse(markup)) {
  static const QRegularExpression declarations(QStringLiteral("(?<=id=\")___generated_id\\d+(?=\")"));
  for (auto matches = declarations.globalMatch(markup); matches.hasNext();)
    declared_.insert(matches.next().captured());
  if (!declared_.isEmpty()) findPlaces(*tree_);
}

void MarkupTemplate::findPlaces(Xml& node) {
  if (!node.isElement()) return notePlace(node, nullptr, node.content());
  for (const Xml::Attribute& attribute : node.attributes()) notePlace(node, &attribute, attribute.value);
  for (const Ref<Xml>& child : node.nodes()) findPlaces(*child);
}

void MarkupTemplate::notePlace(Xml& node, const Xml::Attribute* attribute, const QString& text) {
  static const QRegularExpression ids(QStringLiteral("___generated_id\\d+"));
  QStringList pieces;
  qsizetype taken = 0;
  for (auto matches = ids.globalMatch(text); matches.hasNext();) {
    const auto id = matches.next();
    // Skipped without moving `taken`, so an undeclared id remains part of the plain text around
    // it.
    if (!declared_.contains(id.captured())) continue;
    pieces << text.mid(taken, id.capturedStart() - taken) << id.captured();
    taken = id.capturedEnd();
  }
  if (pieces.isEmpty()) return;
  // The tail is added even when empty, so plain text has the even places and ids the odd ones.
  // "{___generated_id1.x}" becomes "{", "___generated_id1" and ".x}".
  pieces << text.mid(taken);
  places_.push_back({&node, attribute ? std::optional(*attribute) : std::nullopt, pieces});
}

Ref<Xml> MarkupTemplate::withNewIds() {
  // One table per call: an id changes alike in all its places, and differently in the next copy.
  QHash<QString, QString> renewed;
  for (Place& place : places_) {
    QString text = place.pieces.first();
    for (qsizetype index = 1; index < place.pieces.size(); index += 2) {
      QString& id = renewed[place.pieces.at(index)];
      if (id.isNull()) id = generateComponentId([](const QString&) { return false; });
      text += id + place.pieces.at(index + 1);
    }
    if (place.attribute) {
      place.attribute->value = text;
      // The stored attribute is a copy, so the new value has to be set on the node.
      place.node->setAttribute(*place.attribute);
    } else {
      place.node->setText(text);
    }
  }
  return tree_;
}

}  // namespace sarvik
