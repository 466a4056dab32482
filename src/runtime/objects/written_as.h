#pragma once

namespace sarvik {

// Feature of a class without an element of its own: it is saved as this one, of a class that derives from it.
struct WrittenAs {
  const char* prefix;
  const char* element;
};

}  // namespace sarvik
