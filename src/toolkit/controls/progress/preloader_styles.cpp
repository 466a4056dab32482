#include "toolkit/controls/progress/preloader_styles.h"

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

Value PreloaderStyles::getProperty(Name name) const {
  if (name != "markerColor"_n) return {};
  if (currentTheme == SARVIK_DARK_THEME || currentTheme == SARVIK_LIGHT_THEME) return 0x8BDA24;
  return currentTheme == SARVIK_STALLORY_THEME ? Value(0xE20A16) : Value();
}

}  // namespace sarvik
