#pragma once

#include "live/sarvik_data_definition.h"

namespace sarvik {

class SarvikDataFactory {
 public:
  // A definition of the kind that the element's type names; a plain one for any other type.
  static Ref<SarvikDataDefinition> fromXML(const Xml& element);
};

}  // namespace sarvik
