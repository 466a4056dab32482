/*
 * Gives the interfaces listed here their class information, one KV_INTERFACE entry apiece, so that
 * the staticClass() which a header merely declares has a definition to link against. An interface
 * that declares no staticClass(), such as IChartWidget or IDockPanel, needs no entry.
 */
#include "core/class_info.h"
#include "dashboard/contracts/iauto_size.h"
#include "dashboard/contracts/iautocycling_container.h"
#include "dashboard/contracts/ibehavior_progress.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/contracts/imodel_container.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/contracts/irelativizable_container.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/contracts/irepeater.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/contracts/irepeater_query.h"
#include "dashboard/contracts/iresizable_duct.h"
#include "dashboard/contracts/istacked_container.h"
#include "dashboard/contracts/istage_navigator.h"

namespace sarvik {

KV_INTERFACE(IAutoSize, "");
KV_INTERFACE(IAutocyclingContainer, "");
KV_INTERFACE(IBehaviorProgress, "");
KV_INTERFACE(IDataMap, "");
KV_INTERFACE(IDynamicProperty, "");
KV_INTERFACE(IKVMLInclude, "");
KV_INTERFACE(IKvAbsoluteLayoutContainer, "");
KV_INTERFACE(ILogicBinder, "");
KV_INTERFACE(IModelContainer, "");
KV_INTERFACE(INeedClear, "");
// Has no header of its own: the declaration comes in with idata_map.h, beside IDataMap.
KV_INTERFACE(IPropertyValue, "");
KV_INTERFACE(IRelativizableContainer, "");
KV_INTERFACE(IRendererContainer, "");
KV_INTERFACE(IRepeaterChildRenderer, "");
KV_INTERFACE(IResizableDuct, "");
// Derives from ISarvikContainer, and through it from IModelContainer, yet needs its own entry: its
// staticClass() hides the inherited one. Without that declaration,
// ISarvikComponentContainer::staticClass() would quietly answer with the class of
// ISarvikContainer.
KV_INTERFACE(ISarvikComponentContainer, "");
KV_INTERFACE(ISarvikContainer, "");
KV_INTERFACE(ISarvikRepeater, "");
KV_INTERFACE(ISarvikRepeaterQuery, "");
KV_INTERFACE(IStackedContainer, "");
KV_INTERFACE(IStageNavigator, "");

}  // namespace sarvik
