#pragma once

#include "core/object.h"

namespace sarvik {

// Where the pictures of a paint are fetched from: its base path goes in front of their addresses.
class LoadingLocation : public Object {
  KV_OBJECT(LoadingLocation)
  KV_MEMBER(QString, basePath, setBasePath, "")

 public:
  // Itself, or one with the text that a document gives as its base path; none of anything else.
  static Ref<LoadingLocation> of(const Value& value);
};

}  // namespace sarvik
