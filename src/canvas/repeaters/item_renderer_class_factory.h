#pragma once

#include "core/factory.h"
#include "dashboard/clipboard/markup_template.h"
#include "toolkit/component.h"

namespace sarvik {

class ItemRendererCache;

// Makes item renderers from markup, for repeaters and chart series. Those that are given back wait, hidden,
// in a cache of the owner's stage container, for the next factory that has the same markup.
class SarvikItemRendererClassFactory : public IFactory {
  KV_OBJECT(SarvikItemRendererClassFactory)

 public:
  static constexpr QLatin1String ITEM_RENDERER_CACHE{"itemRendererCache"};

  SarvikItemRendererClassFactory() = default;
  SarvikItemRendererClassFactory(Object* owner, const QString& markup);
  ~SarvikItemRendererClassFactory() override;

  Object* owner() const { return owner_; }
  void setOwner(Object* owner);  // none gives up its share of the cache
  const QString& kvml() const { return kvml_; }
  void setKvml(const QString& markup);
  Component* cache() const;  // none before a renderer was released under this stage container

  // With the owner's values in its shared properties. None when the markup builds nothing; buildError() may
  // say why.
  Ref<Object> newInstance() override;
  const QString& buildError() const { return buildError_; }
  void release(Object* renderer);
  Ref<Node> getCachedInstance();
  void clearCache();  // unless another factory has a use for the renderers

 private:
  ItemRendererCache* findCache() const;
  bool hasTwin() const;
  Ref<Node> build();

  WeakRef<Object> owner_;
  QString kvml_;
  std::optional<MarkupTemplate> parsed_;
  QString buildError_;
};

}  // namespace sarvik
