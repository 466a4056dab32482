#pragma once

#include "core/xml.h"

namespace sarvik {

// The dashboards of a navigation file.
inline QStringList sampleOrds(const QByteArray& file) {
  const Ref<Xml> navigation = Xml::parse(file);
  QStringList ords;
  for (const Xml* node : navigation->descendants("node"))
    if (const QString ord = node->attribute("ord"); !ord.isEmpty()) ords += ord;
  return ords;
}

}  // namespace sarvik
