/*
 * Keeps a user's named colors as a gallery, in which the name is the key for changing, removing
 * and storing a color.
 */
#pragma once

#include "environment/galleries/gallery_manager.h"

namespace sarvik {

class ColorsGalleryItem : public Object {
  KV_OBJECT(ColorsGalleryItem)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(QString, colorName, setColorName, "")

 public:
  ColorsGalleryItem() = default;
  ColorsGalleryItem(uint32_t color, const QString& name);  // without a name it takes neither
};

// The base class handles the items as plain objects, and the overrides cast them without a check,
// so the list may hold nothing but ColorsGalleryItem.
class ColorsGalleryManager : public GalleryManager {
 public:
  static constexpr QLatin1String GALLERY_STORE_FILENAME{"colorPresets.xml"};

  static ColorsGalleryManager& instance();
  ColorsGalleryManager();

  ObservableList* colors() const { return items(); }
  void addColor(ColorsGalleryItem& item) { change(item.colorName(), &item); }  // or changes its namesake
  // The null item stands for removal, and an unknown name changes nothing.
  void removeColor(const QString& name) { change(name, nullptr); }

 private:
  void takeOver(Object& item, const Object& other) const override;
  Ref<Object> readItem(const Xml& pattern, const QString& name) const override;
  void writeItem(const Object& item, Xml& pattern) const override;
  void addDefaults() override;
};

}  // namespace sarvik
