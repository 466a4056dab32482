#pragma once

#include <optional>

#include "dashboard/documents/asset_utils.h"

namespace sarvik {

IPxContext* pxContextOf(Object& component);  // of the document that holds it; none outside of one
// A relative ord starts at the graphic that is shown. A text that is no ord stays as it is.
QString absoluteOrdIn(const IPxContext& context, const QString& ord);
// Where a picture of that component is loaded from: "" for no picture; none, with a logged reason, when
// that cannot be told.
std::optional<QString> pictureAddress(const QString& asset, Object& component);

}  // namespace sarvik
