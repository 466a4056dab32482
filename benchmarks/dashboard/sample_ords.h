#pragma once

#include "core/xml.h"
#include "host/test_host.h"

namespace sarvik {

// The dashboards of the sample building's navigation file.
inline QStringList sampleOrds(const host::TestHost& host) {
  const Ref<Xml> navigation = Xml::parse(host.file("kvml/demo.nav"));
  QStringList ords;
  for (const Xml* node : navigation->descendants("node"))
    if (const QString ord = node->attribute("ord"); !ord.isEmpty()) ords += ord;
  return ords;
}

}  // namespace sarvik
