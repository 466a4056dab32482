/*
 * Finds the context of a component through its runtime and resolves ords and picture addresses,
 * turning an Error into a logged line and a fallback value.
 */
#include "px/px_context.h"

#include <QDebug>

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/kvml_runtime_manager.h"
#include "live/ords/ord_utils.h"

namespace sarvik {

IPxContext* pxContextOf(Object& component) {
  return PxContextManager::instance().getContextForRuntime(
      KVMLRuntimeManager::instance().getRuntimeForObject(&component));
}

QString absoluteOrdIn(const IPxContext& context, const QString& ord) {
  try {
    return OrdUtils::getAbsoluteOrdFor(ord, context.currentOrd());
  } catch (const Error& error) {
    qDebug().noquote() << "Px:" << error.text();
    return ord;
  }
}

std::optional<QString> pictureAddress(const QString& asset, Object& component) {
  try {
    return asset.isEmpty() ? QString() : convertAssetOrdToUrl(asset, component);
  } catch (const Error& error) {
    qDebug().noquote() << component.classInfo().shortName() + ':' << error.text();
    // Differs from the empty text above: callers must test the optional before they use the text.
    return {};
  }
}

}  // namespace sarvik
