#pragma once

namespace sarvik {

class Xml;

// What cannot be read of a geometry, brush or font is passed over when it is drawn. The log tells the
// graphic's author which attributes of that element are concerned.
void logDamagedAttributes(const Xml& widget);

}  // namespace sarvik
