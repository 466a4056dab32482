#pragma once

#include "core/name.h"
#include "core/value.h"

namespace sarvik {

// The theme in which the program starts. The one chosen last holds for all rings of markers made later.
class PreloaderStyles {
 public:
  static constexpr auto SARVIK_DARK_THEME = "sarvikDarkTheme";
  static constexpr auto SARVIK_LIGHT_THEME = "sarvikLightTheme";
  static constexpr auto SARVIK_STALLORY_THEME = "sarvikStalloryTheme";

  static const PreloaderStyles* instance();  // none before the first choice
  static void choose(const QString& theme);

  // "markerColor", and "preloaderSymbol", the class of its animation; undefined for other names and themes.
  Value getProperty(Name name) const;

  QString currentTheme;
};

}  // namespace sarvik
