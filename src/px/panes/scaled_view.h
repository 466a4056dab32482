#pragma once

#include <QRectF>

#include "toolkit/layout/layout.h"

namespace sarvik {

// Where a drawing of a fixed size lies in an area by a PxScaleMode, and at what scale. An axis with room left
// is aligned, centred for any text that names no edge; the others start at 0. A view without size is not
// scaled. Any other mode is an Error.
FittedView scaledView(const QString& scaleMode, QSizeF view, const QRectF& area, const QString& halign,
                      const QString& valign);

// A width or height that nothing can be shown in (0, unset, infinite) counts as that of the room.
QSizeF usableView(QSizeF view, QSizeF room);

}  // namespace sarvik
