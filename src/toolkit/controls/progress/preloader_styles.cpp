/*
 * Keeps the chosen start theme in one static optional and answers style names from it. Choosing
 * again assigns to the same object, so a pointer from instance then shows the new theme.
 */
#include "toolkit/controls/progress/preloader_styles.h"

#include "toolkit/controls/progress/preloader_animations.h"

namespace sarvik {

static std::optional<PreloaderStyles>& chosenTheme() {
  static std::optional<PreloaderStyles> theme;
  return theme;
}

const PreloaderStyles* PreloaderStyles::instance() {
  return chosenTheme() ? &*chosenTheme() : nullptr;
}

void PreloaderStyles::choose(const QString& theme) {
  chosenTheme() = PreloaderStyles{theme};
}

// An unknown theme gives undefined for each name, which lets MarkerAnimation go on to the global
// style.
Value PreloaderStyles::getProperty(Name name) const {
  const bool isProducts = currentTheme == SARVIK_DARK_THEME || currentTheme == SARVIK_LIGHT_THEME;
  if (!isProducts && currentTheme != SARVIK_STALLORY_THEME) return {};
  if (name == "markerColor"_n) return isProducts ? 0x8BDA24 : 0xE20A16;
  if (name != "preloaderSymbol"_n) return {};
  return isProducts ? SarvikPreloaderAnimation::staticClass() : StalloryPreloaderAnimation::staticClass();
}

}  // namespace sarvik
