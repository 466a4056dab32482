#pragma once

#include "runtime/objects/named_class.h"

// The live data that values, labels and walks here deal with.
namespace sarvik::live {

inline const NamedClass value("SarvikValue");
inline const NamedClass series("SarvikValueSeries");  // series are values too
inline const NamedClass collection("SarvikValueCollection");
inline const NamedClass sample("SarvikTimeValuePair");
inline const NamedClass definition("SarvikDataDefinition");

}  // namespace sarvik::live
