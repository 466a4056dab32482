#pragma once

#include <functional>
#include <optional>

#include "core/object.h"

namespace sarvik {

// Says what a name in a token stands for; nothing when it does not know it.
using TokenSource = std::function<std::optional<QString>(const QString& name)>;

// The object's members; "formattedValue" finds `formatedValue` too.
TokenSource membersOf(Ref<Object> object);

// Replaces each "%name%" by what the first source that knows the name says. A token that none knows stays as
// it is, and what was filled in is not looked at again.
QString fillTokens(const QString& text, const std::vector<TokenSource>& sources);
// The same for the markup of tips, in which only <b>, <i> and <br/> are tags: everything else comes out as
// literal text, whatever a server may call its points.
QString fillMarkup(const QString& text, const std::vector<TokenSource>& sources);

}  // namespace sarvik
