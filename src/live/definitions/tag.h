#pragma once

#include "core/xml.h"

namespace sarvik {

// A tag by which a station's tree can be filtered.
class SarvikTag : public Object {
  KV_OBJECT(SarvikTag)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, description, setDescription)
  KV_MEMBER(QString, icon, setIcon)

 public:
  SarvikTag() = default;
  explicit SarvikTag(const Xml& element);
};

}  // namespace sarvik
