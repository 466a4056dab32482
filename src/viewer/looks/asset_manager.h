/*
 * Keeps the brand's data in one place and hands out its logos. The brands differ in the edition
 * and the colour that they pass to the base, which does all the drawing, so a new brand needs no
 * lookup of its own.
 */
#pragma once

#include "core/value.h"

namespace sarvik {

// The logos of one brand. This base has none.
class AssetManagerResourcesDefault {
 public:
  AssetManagerResourcesDefault() = default;
  // Virtual because the manager deletes the brands through a pointer to this base.
  virtual ~AssetManagerResourcesDefault() = default;

  Value getResource(const QString& key) const;  // a picture for dark grounds; null for unknown keys

 protected:
  // The edition is the small line in the big logo; the small logo leaves it out.
  AssetManagerResourcesDefault(const QString& edition, const QString& color)
      : edition_(edition), color_(color) {}

 private:
  QString edition_;
  QString color_;
};

struct AssetManagerResourceOrvalt : AssetManagerResourcesDefault {
  AssetManagerResourceOrvalt() : AssetManagerResourcesDefault("Dashboards of your building", "#1F7FC4") {}
};

struct AssetManagerResourceCobbrel : AssetManagerResourcesDefault {
  AssetManagerResourceCobbrel() : AssetManagerResourcesDefault("Cobbrel edition", "#1F7FC4") {}
};

struct AssetManagerResourceFennik : AssetManagerResourcesDefault {
  AssetManagerResourceFennik() : AssetManagerResourcesDefault("Fennik edition", "#1B9385") {}
};

// Holds the brand that the program shows.
class AssetManager {
 public:
  static inline const QString KV_NAV_LOGO_BIG = "kvNavLogoBig", KV_NAV_LOGO_SMALL = "kvNavLogoSmall";

  static AssetManager& instance();

  void chooseFor(const QString& defaultApiType);
  Value getResource(const QString& key) const { return currentResources->getResource(key); }

  // Starts with the base brand, so getResource() can follow the pointer before chooseFor() has
  // run. Whoever replaces it must not leave it null.
  std::unique_ptr<AssetManagerResourcesDefault> currentResources =
      std::make_unique<AssetManagerResourcesDefault>();
};

}  // namespace sarvik
