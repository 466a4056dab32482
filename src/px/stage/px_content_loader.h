#pragma once

#include "dashboard/documents/asset_utils.h"

namespace sarvik {

// Fetches the document of a graphic.
class IPxContentLoader : public Object {
 public:
  using Completion = std::function<void(const QString& markup)>;  // empty: there is none

  virtual void loadPxContent(const IPxContext& context, const QString& ord, Completion completion) = 0;
};

// The view "Graphic" of the ord, from the context's host.
class DefaultPxContentLoader : public IPxContentLoader {
 public:
  static constexpr QLatin1String view{"|view:Graphic"};

  void loadPxContent(const IPxContext& context, const QString& ord, Completion completion) override;
};

}  // namespace sarvik
