/*
 * Sets the looks that the rest of the program takes up later: named styles, the preloader's theme,
 * the classes of the busy indicators, the chart styles and the icon for media. installLooks() is
 * the way in and also fixes the order. The shell's styles build on bases such as "nightButton",
 * which are not defined here, so they follow Design::install().
 */
#include "viewer/looks/looks.h"

#include "media/component/kv_media.h"
#include "runtime/settings/settings.h"
#include "toolkit/controls/progress/preloader_styles.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"
#include "toolkit/images/image_source.h"
#include "viewer/looks/chart_syles_default.h"
#include "viewer/looks/corner_tab_skin.h"
#include "viewer/looks/loading_animations.h"

namespace sarvik {

// The constant is there for its initialiser, which registers the picture during static
// initialisation. The name must match the one that installLooks() gives to KvMedia.
static const bool hasMediaIcon = addBuiltInImage("viewerMediaIcon", R"(
<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">
  <rect x="4" y="8" width="40" height="32" rx="4" fill="#E6EEF5"/>
  <circle cx="16" cy="18" r="3.5" fill="#F2B134"/>
  <path d="M9 35l9-10 5 5 7-10 9 15z" fill="#0B66C3"/>
</svg>)");

static void defineShellStyles() {
  using namespace Design;
  define("carbonCanvas", {{"backgroundColor"_n, 0}});
  define("leftButton", {{"skin"_n, CornerTabSkin::staticClass()}}, "nightButton");
  // The arrows sit at the outer side of their buttons, so the padding is set on the left for this
  // one and on the right for the next.
  define("leftArrowButton",
         {{"icon"_n, glyphIcon(Glyph::Left)}, {"paddingLeft"_n, 4}, {"horizontalGap"_n, 0}}, "nightButton");
  define("rightArrowButton",
         {{"icon"_n, glyphIcon(Glyph::Right)}, {"paddingRight"_n, 4}, {"horizontalGap"_n, 0}}, "nightButton");
  define("menuButton", {{"icon"_n, glyphIcon(Glyph::More)}}, "nightButton");
  define("savePanel",
         {{"verticalAlign"_n, "middle"}, {"horizontalGap"_n, 8}, {"horizontalAlign"_n, "right"}});
  define("loginPanel", {{"verticalAlign"_n, "middle"}, {"horizontalGap"_n, 8}, {"paddingTop"_n, 8}});
  define("mobileNavigationBar", {{"color"_n, muted}, {"verticalAlign"_n, "middle"}, {"horizontalGap"_n, 4}});
  define("navigationOpenButton", {{"icon"_n, glyphIcon(Glyph::Down)}}, "quietButton");
  // While the button is selected its arrow points up instead of down, in all three states of the
  // pointer.
  for (Name state : {"selectedUpIcon"_n, "selectedOverIcon"_n, "selectedDownIcon"_n})
    define("navigationOpenButton", {{state, glyphIcon(Glyph::Up)}});
  // The wide paddings keep the text clear of the ends of the field, where icons of a finger's size
  // find room.
  define("searchInput", {{"paddingLeft"_n, fingerSize - 4}, {"paddingRight"_n, fingerSize}},
         "navigationInput");
  define("fakeSearchButton", {{"icon"_n, glyphIcon(Glyph::Search, 20)}}, "quietButton");
  define("clearSearchButton", {{"icon"_n, glyphIcon(Glyph::Close, 20)}}, "quietButton");
  // The arrow belongs to the crumb that it precedes. The closing crumb below has none and is set
  // in bold ink instead of the accent colour.
  define("crumb",
         {{"icon"_n, glyphIcon(Glyph::Right, 16)},
          {"color"_n, accent},
          {"paddingLeft"_n, 6},
          {"paddingRight"_n, 0}},
         "quietButton");
  define("closingCrumb",
         {{"color"_n, ink}, {"fontWeight"_n, "bold"}, {"paddingLeft"_n, 6}, {"textAlign"_n, "left"}},
         "quietButton");
  define("navigationGoButton", {{"upSkin"_n, glyphIcon(Glyph::Right, 20)}});
}

void installLooks() {
  Design::install();
  defineShellStyles();
  PreloaderStyles::choose(PreloaderStyles::SARVIK_DARK_THEME);
  // The settings take pointers to the classes, not to finished indicators. The two classes for
  // progress look the same and differ in the role that they fill.
  SarvikSettings::loadingAnimationClass = &OrvaltLoadingAnimation::staticClass();
  SarvikSettings::loadingProgressAnimationClass = &OrvaltLoadingProgressAnimationSimple::staticClass();
  SarvikSettings::loadingProgressAnimationClassUIPriority = &OrvaltLoadingProgressAnimation::staticClass();
  // The sheet is asked for a class of chart styles at this moment, so one that is declared later
  // has no effect on this call.
  setChartStyles();
  KvMedia::defaultIcon = QStringLiteral("viewerMediaIcon");
}

}  // namespace sarvik
