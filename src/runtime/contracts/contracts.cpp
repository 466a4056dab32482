/*
 * Holds one KV_INTERFACE line for each contract interface, gathered in a single source file so
 * that the headers need only declare them. The lines don't refer to one another. They are sorted
 * by character code, capitals before small letters, which puts IAutoSize before
 * IAutocyclingContainer and IKVMLInclude before IKvAbsoluteLayoutContainer.
 */
#include "core/class_info.h"
#include "runtime/contracts/iauto_size.h"
#include "runtime/contracts/iautocycling_container.h"
#include "runtime/contracts/ibehavior_progress.h"
#include "runtime/contracts/idata_map.h"
#include "runtime/contracts/idynamic_property.h"
#include "runtime/contracts/ikv_absolute_layout_container.h"
#include "runtime/contracts/ikvml_include.h"
#include "runtime/contracts/ilogic_binder.h"
#include "runtime/contracts/imodel_container.h"
#include "runtime/contracts/ineed_clear.h"
#include "runtime/contracts/irelativizable_container.h"
#include "runtime/contracts/irenderer_container.h"
#include "runtime/contracts/irepeater_child_renderer.h"
#include "runtime/contracts/iresizable_duct.h"
#include "runtime/contracts/isarvik_component_container.h"
#include "runtime/contracts/isarvik_container.h"
#include "runtime/contracts/isarvik_repeater.h"
#include "runtime/contracts/isarvik_repeater_query.h"
#include "runtime/contracts/istacked_container.h"
#include "runtime/contracts/istage_navigator.h"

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
// No include above bears this name: one of the other headers declares the interface, so removing
// an include that seems to serve a different line can break this one.
KV_INTERFACE(IPropertyValue, "");
KV_INTERFACE(IRelativizableContainer, "");
KV_INTERFACE(IRendererContainer, "");
KV_INTERFACE(IRepeaterChildRenderer, "");
KV_INTERFACE(IResizableDuct, "");
KV_INTERFACE(ISarvikComponentContainer, "");
KV_INTERFACE(ISarvikContainer, "");
KV_INTERFACE(ISarvikRepeater, "");
KV_INTERFACE(ISarvikRepeaterQuery, "");
KV_INTERFACE(IStackedContainer, "");
KV_INTERFACE(IStageNavigator, "");

}  // namespace sarvik
