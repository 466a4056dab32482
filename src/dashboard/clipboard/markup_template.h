#pragma once

#include <QSet>
#include <QStringList>
#include <optional>

#include "core/xml.h"

namespace sarvik {

// Markup that is parsed once and copied from any number of times. Each copy has new ids in place of the
// made-up ones that the markup declares; those that it only refers to belong to the document around it, and
// stay.
class MarkupTemplate {
 public:
  explicit MarkupTemplate(const QString& markup);  // an Error when it is not well-formed

  const QString& markup() const { return markup_; }
  Ref<Xml> withNewIds();  // always the same tree: read it before the next call

 private:
  // A text of the tree that names made-up ids.
  struct Place {
    Xml* node;
    std::optional<Xml::Attribute> attribute;  // else the node's own text
    QStringList pieces;                       // plain text and ids by turns
  };
  void findPlaces(Xml& node);
  void notePlace(Xml& node, const Xml::Attribute* attribute, const QString& text);

  QString markup_;
  Ref<Xml> tree_;
  QSet<QString> declared_;
  std::vector<Place> places_;
};

}  // namespace sarvik
