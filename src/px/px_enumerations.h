/*
 * Gives names to the texts by which station graphics choose alignment, scaling, tiling, button
 * looks and borders. The constants share one type, so the compiler does not notice a text of one
 * group used for another, and equal texts such as "center" match across groups. Comparing them
 * with a QString is case-sensitive, so the spelling has to be kept exactly.
 */
#pragma once

#include <QString>

// The fixed texts of station graphics. Members hold them as texts, since each reader has its own rule for a
// text that is none of them.
namespace sarvik {

// scaledView tells only left and right apart and centres a drawing for both other texts.
struct PxHAlign {
  static constexpr QLatin1String HALIGN_LEFT{"left"};
  static constexpr QLatin1String HALIGN_RIGHT{"right"};
  static constexpr QLatin1String HALIGN_CENTER{"center"};
  static constexpr QLatin1String HALIGN_FILL{"fill"};
};

// For scaledView, center and fill mean the same here too.
struct PxVAlign {
  static constexpr QLatin1String VALIGN_TOP{"top"};
  static constexpr QLatin1String VALIGN_CENTER{"center"};
  static constexpr QLatin1String VALIGN_BOTTOM{"bottom"};
  static constexpr QLatin1String VALIGN_FILL{"fill"};
};

// In PxCanvasPane::fixedView, none can fix both lengths, fitWidth only the height and fitHeight
// only the width.
struct PxScaleMode {
  static constexpr QLatin1String NONE{"none"};
  static constexpr QLatin1String FIT{"fit"};
  static constexpr QLatin1String FIT_RATIO{"fitRatio"};
  static constexpr QLatin1String FIT_WIDTH{"fitWidth"};
  static constexpr QLatin1String FIT_HEIGHT{"fitHeight"};
};

struct PxOrientation {
  static constexpr QLatin1String ORIENTATION_HORIZONTAL{"horizontal"};
  static constexpr QLatin1String ORIENTATION_VERTICAL{"vertical"};
};

struct PxTileMode {
  static constexpr QLatin1String TILE_FALSE{"false"};
  static constexpr QLatin1String TILE_TRUE{"true"};
  static constexpr QLatin1String TILE_X{"x"};
  static constexpr QLatin1String TILE_Y{"y"};
};

struct PxButtonStyle {
  static constexpr QLatin1String BS_NONE{"none"};
  static constexpr QLatin1String BS_NORMAL{"normal"};
  static constexpr QLatin1String BS_TOOLBAR{"toolBar"};
};

struct PxButtonPhase {
  static constexpr QLatin1String DOWN{"down"};
  static constexpr QLatin1String OVER{"over"};
  static constexpr QLatin1String UP{"up"};
};

struct PxMouseOverEffect {
  static constexpr QLatin1String NONE{"none"};
  static constexpr QLatin1String OUTLINE{"outline"};
  static constexpr QLatin1String HIGHLIGHT{"highlight"};
};

// Joins the sides of both axes in one group; PxTabbedPane takes its first tab placement from here.
struct PxAlign {
  static constexpr QLatin1String ALIGN_TOP{"top"};
  static constexpr QLatin1String ALIGN_CENTER{"center"};
  static constexpr QLatin1String ALIGN_BOTTOM{"bottom"};
  static constexpr QLatin1String ALIGN_LEFT{"left"};
  static constexpr QLatin1String ALIGN_RIGHT{"right"};
};

struct PxBorderPolicy {
  static constexpr QLatin1String ALWAYS{"always"};
  static constexpr QLatin1String AS_NEEDED{"asNeeded"};
};

}  // namespace sarvik
