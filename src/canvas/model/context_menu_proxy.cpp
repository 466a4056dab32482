/*
 * Registers the proxy class with Component as its base.
 */
#include "canvas/model/context_menu_proxy.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ContextMenuProxy, Component, "");

}  // namespace sarvik
