#include "environment/galleries/gradients_gallery_manager.h"

#include <map>

#include "core/class_info.h"
#include "runtime/objects/list_items.h"

namespace sarvik {

KV_REGISTER(GradientsGalleryItem, Object, "");

namespace {

// In the order of their indexes; gaps close, and the last of one index counts.
Ref<List> readNumbers(const Xml* gradient, const QString& listName, bool areWhole) {
  std::map<int, Value> byIndex;
  if (const Xml* list = gradient ? gradient->first(listName) : nullptr)
    for (const Xml* number : list->elements("Number")) {
      const Value text = number->attribute("value");
      byIndex[Value(number->attribute("index")).toInt()] = areWhole ? Value(text.toUInt()) : text.toNumber();
    }
  const auto numbers = make<List>();
  for (const auto& [index, number] : byIndex) numbers->add(number);
  return numbers;
}

void writeNumbers(Xml& list, const List* numbers, int count) {
  for (int index = 0; index < count; ++index) {
    const Value number = itemAt(numbers, index);
    list.add("Number")
        ->setAttribute("index", QString::number(index))
        .setAttribute("value", Value(number.isNone() ? 0 : number.toNumber()).toText());
  }
}

Ref<GradientsGalleryItem> opaqueGradient(const QString& name, std::vector<Value> colors,
                                         std::vector<Value> ratios) {
  const auto alphas = make<List>(std::vector<Value>(colors.size(), 1));
  return make<GradientsGalleryItem>(
      make<GradientInfo>(make<List>(std::move(colors)), alphas, make<List>(std::move(ratios))), name);
}

}  // namespace

GradientsGalleryItem::GradientsGalleryItem(GradientInfo* gradient, const QString& name) {
  if (!gradient || name.isEmpty()) return;
  gradientInfo_ = gradient;
  gradientName_ = name;
}

GradientsGalleryManager& GradientsGalleryManager::instance() {
  static auto& manager = *make<GradientsGalleryManager>().leak();
  return manager;
}

GradientsGalleryManager::GradientsGalleryManager()
    : GalleryManager({GALLERY_STORE_FILENAME, "GradientsGallery", "Upload gradients gallery"}) {}

void GradientsGalleryManager::takeOver(Object& item, const Object& other) const {
  const Ref<GradientInfo> held = static_cast<GradientsGalleryItem&>(item).gradientInfo();
  const Ref<GradientInfo> given = static_cast<const GradientsGalleryItem&>(other).gradientInfo();
  if (held && given) held->copyFrom(*given);
}

Ref<Object> GradientsGalleryManager::readItem(const Xml& pattern, const QString& name) const {
  const Xml* lists = pattern.first("GradientInfo");
  const auto gradient =
      make<GradientInfo>(readNumbers(lists, "Colors", true), readNumbers(lists, "Alphas", false),
                         readNumbers(lists, "Ratios", true));
  return make<GradientsGalleryItem>(gradient, name);
}

void GradientsGalleryManager::writeItem(const Object& item, Xml& pattern) const {
  const auto& preset = static_cast<const GradientsGalleryItem&>(item);
  Xml& lists = *pattern.setAttribute("name", preset.gradientName()).add("GradientInfo");
  const Ref<GradientInfo> gradient = preset.gradientInfo() ? preset.gradientInfo() : make<GradientInfo>();
  const int stops = itemCount(gradient->alphas());
  writeNumbers(*lists.add("Alphas"), gradient->alphas(), stops);
  writeNumbers(*lists.add("Colors"), gradient->colors(), stops);
  writeNumbers(*lists.add("Ratios"), gradient->ratios(), stops);
}

void GradientsGalleryManager::addDefaults() {
  addGradient(*opaqueGradient("Simple gray", {0xCCCCCC, 0x333333}, {0, 255}));
  addGradient(*opaqueGradient("Heating", {0xCC0000, 0xCCFF00, 0x339900}, {0, 128, 255}));
}

}  // namespace sarvik
