#pragma once

#include <optional>

#include "toolkit/component.h"

namespace sarvik {

class DockableDividedBox;

// A document holds the docked layout, whichever panels are maximized, floating or on their way just now.

// Whether it only shows content for a while, which is written where its placeholder stands.
bool isPassingPanel(const Node& node);
// What `alpha`, `visible`, `includeInLayout` or a share of the layout will be again once all is docked; none
// where that is what it is.
std::optional<Value> valueWhenDocked(const Object& object, Name member);

// The sum of what the children whose content floats will take of the box again.
double floatingShares(const DockableDividedBox& box, const Component* except = nullptr);

}  // namespace sarvik
