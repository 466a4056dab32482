/*
 * Registers the boxes and their divider without markup elements, and has the box build its
 * dividers as KvSkinedBoxDivider, a class of their own for themes.
 */
#include "docking/boxes/kv_skined_divided_box.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvSkinedDividedBox, DividedBox, "net.pranto.mx.dockable");
KV_REGISTER(KvSkinedVDividedBox, KvSkinedDividedBox, "net.pranto.mx.dockable");
KV_REGISTER(KvSkinedHDividedBox, KvSkinedDividedBox, "net.pranto.mx.dockable");
KV_REGISTER(KvSkinedBoxDivider, BoxDivider, "net.pranto.mx.dockable");

Ref<BoxDivider> KvSkinedDividedBox::makeDivider() const {
  return make<KvSkinedBoxDivider>();
}

}  // namespace sarvik
