#pragma once

#include "media/component/kv_media.h"

namespace sarvik {

// The viewer's media component: it finds widgets in the catalogue of built-in ones.
class KvMediaMobile : public KvMedia {
  KV_OBJECT(KvMediaMobile)

 public:
  Ref<Object> translateToSymbol(const QString& url) const override;
};

}  // namespace sarvik
