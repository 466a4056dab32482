/*
 * Registers TextFormatProxy under its package and tag name, with `parent` as a transient property
 * beside its members.
 */
#include "media/adapters/text_format_proxy.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TextFormatProxy, Object, "com.tolvane.sarvik.components.kvmedia")
    .element("kvmedia", "TextFormatProxy")
    .property("parent", &TextFormatProxy::parent, &TextFormatProxy::setParent)
    .transient();

}  // namespace sarvik
