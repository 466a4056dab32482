#pragma once

#include <functional>

#include "core/xml.h"

namespace sarvik {

// A navigation file is the list of dashboards that a user picks from: nested `node` elements with `name`,
// `ord` and `icon`.

// What a server sent, when there is something to pick from; none else.
Ref<Xml> readNavigationFile(const QString& text);

// The first node, in written order, whose ord passes the test; none without one.
const Xml* findNavigationNode(const Xml* file, const std::function<bool(const QString& ord)>& test);

}  // namespace sarvik
