/*
 * Turns the picture and file references of a document into addresses that can be requested.
 * convertAssetOrdToUrl() hands plain web addresses back as they are. The others it resolves
 * against the host of the context that belongs to the component's runtime, so the component has to
 * be registered with a document before it is asked.
 */
#include "dashboard/documents/asset_utils.h"

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/relativization/relativizable_url.h"
#include "kvml/kvml_runtime_manager.h"

namespace sarvik {

KV_INTERFACE(IPxContext, "");

PxContextManager& PxContextManager::instance() {
  static auto& manager = *new PxContextManager;
  return manager;
}

IPxContext* PxContextManager::getContextForRuntime(const IKVMLRuntime* runtime) const {
  return dynamic_cast<IPxContext*>(KVMLRuntimeContextManager::getContextForRuntime(runtime));
}

QString convertAssetOrdToUrl(const QString& asset, Object& component) {
  const bool isAddress = asset.startsWith(QLatin1String("http")) &&
                         !asset.contains(QLatin1String("[HOST]")) && !asset.contains(QLatin1String("[ORD]"));
  if (isAddress) return asset;
  IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(&component);
  const IPxContext* context = PxContextManager::instance().getContextForRuntime(runtime);
  if (!context)
    throw Error(
        QStringLiteral("PxStageContext is NULL for runtime '%1'. Object %2 was probably not registered in "
                       "parent %3")
            .arg(Value(runtime).toText(), component.toText(), component.get("parent"_n).toText()));
  return RelativizableUrlUtils::untokenizeUrl(asset, context->host());
}

}  // namespace sarvik
