#pragma once

#include "environment/galleries/gallery_manager.h"
#include "runtime/pictures/gradient_info.h"

namespace sarvik {

class GradientsGalleryItem : public Object {
  KV_OBJECT(GradientsGalleryItem)
  KV_MEMBER(QString, gradientName, setGradientName, "")
  KV_MEMBER(Ref<GradientInfo>, gradientInfo, setGradientInfo, make<GradientInfo>())

 public:
  GradientsGalleryItem() = default;
  GradientsGalleryItem(GradientInfo* gradient, const QString& name);  // it takes both or neither; no copy
};

class GradientsGalleryManager : public GalleryManager {
 public:
  static constexpr QLatin1String GALLERY_STORE_FILENAME{"gradientPresets.xml"};

  static GradientsGalleryManager& instance();
  GradientsGalleryManager();

  ObservableList* gradients() const { return items(); }
  // Changes the one of that name, if there is one.
  void addGradient(GradientsGalleryItem& item) { change(item.gradientName(), &item); }
  void removeGradient(const QString& name) { change(name, nullptr); }

 private:
  void takeOver(Object& item, const Object& other) const override;
  Ref<Object> readItem(const Xml& pattern, const QString& name) const override;
  void writeItem(const Object& item, Xml& pattern) const override;
  void addDefaults() override;
};

}  // namespace sarvik
