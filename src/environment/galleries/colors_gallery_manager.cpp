/*
 * Supplies the color-specific steps of a gallery that GalleryManager loads, changes and stores:
 * reading and writing a pattern, updating a namesake, and the defaults.
 */
#include "environment/galleries/colors_gallery_manager.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ColorsGalleryItem, Object, "");

ColorsGalleryItem::ColorsGalleryItem(uint32_t color, const QString& name) {
  if (name.isEmpty()) return;
  color_ = color;
  colorName_ = name;
}

ColorsGalleryManager& ColorsGalleryManager::instance() {
  static auto& manager = *make<ColorsGalleryManager>().leak();
  return manager;
}

ColorsGalleryManager::ColorsGalleryManager()
    : GalleryManager({GALLERY_STORE_FILENAME, "ColorsGallery", "Upload colors gallery"}) {}

// Copies the color alone, since both items go by the same name.
void ColorsGalleryManager::takeOver(Object& item, const Object& other) const {
  static_cast<ColorsGalleryItem&>(item).setColor(static_cast<const ColorsGalleryItem&>(other).color());
}

Ref<Object> ColorsGalleryManager::readItem(const Xml& pattern, const QString& name) const {
  return make<ColorsGalleryItem>(Value(pattern.attribute("color")).toUInt(), name);
}

// The color is written in decimal, so 0x333333 becomes "3355443", which readItem turns back with
// toUInt().
void ColorsGalleryManager::writeItem(const Object& item, Xml& pattern) const {
  const auto& preset = static_cast<const ColorsGalleryItem&>(item);
  pattern.setAttribute("name", preset.colorName()).setAttribute("color", QString::number(preset.color()));
}

// addColor records these as changes, and GalleryManager::loaded() then takes them out of the
// unstored ones.
void ColorsGalleryManager::addDefaults() {
  addColor(*make<ColorsGalleryItem>(0x333333, "color 1"));
  addColor(*make<ColorsGalleryItem>(0x666666, "color 2"));
}

}  // namespace sarvik
