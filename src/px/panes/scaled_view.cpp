/*
 * Works out where a scaled drawing lies in an area. The scale comes from scaleToFit, and the room
 * then left on each axis is shared out by the alignment. A caller can run usableView first to
 * replace lengths that cannot be used.
 */
#include "px/panes/scaled_view.h"

#include "core/error.h"
#include "px/px_enumerations.h"

namespace sarvik {

static double viewOffset(const QString& align, QLatin1String near, QLatin1String far, double start,
                         double free) {
  constexpr double rounding = 1e-9;
  // Written as a negation so that NaN also ends here.
  if (!(free > rounding)) return 0;
  if (align == near) return start;
  // From a start of 10 with 40 free, the near edge gives 10, the far edge 50 and any other text
  // 30.
  return start + (align == far ? free : free / 2);
}

FittedView scaledView(const QString& scaleMode, QSizeF view, const QRectF& area, const QString& halign,
                      const QString& valign) {
  constexpr std::array modes = {PxScaleMode::NONE, PxScaleMode::FIT, PxScaleMode::FIT_RATIO,
                                PxScaleMode::FIT_WIDTH, PxScaleMode::FIT_HEIGHT};
  if (std::find(modes.begin(), modes.end(), scaleMode) == modes.end())
    throw Error(QStringLiteral("Invalid argument for scaleMode: '%1'").arg(scaleMode));
  FittedView fitted = scaleToFit(scaleMode, view, area.size());
  fitted.x = viewOffset(halign, PxHAlign::HALIGN_LEFT, PxHAlign::HALIGN_RIGHT, area.left(),
                        area.width() - view.width() * fitted.scaleX);
  fitted.y = viewOffset(valign, PxVAlign::VALIGN_TOP, PxVAlign::VALIGN_BOTTOM, area.top(),
                        area.height() - view.height() * fitted.scaleY);
  return fitted;
}

QSizeF usableView(QSizeF view, QSizeF room) {
  const auto usable = [](double given, double all) {
    // NaN fails the first comparison and infinity the second test.
    return given > 0 && std::isfinite(given) ? given : all;
  };
  return {usable(view.width(), room.width()), usable(view.height(), room.height())};
}

}  // namespace sarvik
