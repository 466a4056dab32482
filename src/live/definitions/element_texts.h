#pragma once

#include "core/xml.h"

namespace sarvik {

// What servers write into elements: blanks around a text mean nothing, and what is missing reads as "".
inline QString textOf(const Xml& element) {
  return element.content().trimmed();
}
inline QString childText(const Xml& element, const QString& name) {
  const Xml* child = element.first(name);
  return child ? textOf(*child) : QString("");
}
inline QString attributeText(const Xml& element, const QString& name) {
  const QString text = element.attribute(name);
  return text.isNull() ? QString("") : text;
}

}  // namespace sarvik
