#pragma once

#include <vector>

#include "core/value.h"

namespace sarvik {

// A declaration that the sheet has from its beginning, written beside the components that name it:
//
//   static const BuiltInStyles frameless(".FramelessPanel", {{"borderStyle", "none"}});
struct BuiltInStyles {
  using Styles = std::vector<std::pair<const char*, Value>>;

  BuiltInStyles(const char* selector, Styles styles) : selector(selector), styles(std::move(styles)) {
    all().push_back(this);
  }
  static std::vector<const BuiltInStyles*>& all() {
    static std::vector<const BuiltInStyles*> declarations;
    return declarations;
  }

  const char* selector;
  Styles styles;
};

}  // namespace sarvik
