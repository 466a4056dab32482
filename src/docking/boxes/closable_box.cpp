/*
 * Registers both closable boxes under their markup names, with IDockableTabChild in their class
 * info and closeTabEnabled as a property that has only a getter.
 */
#include "docking/boxes/closable_box.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ClosableVBox, VBox, "net.pranto.mx.dockable")
    .element("dockable", "ClosableVBox")
    .implements<IDockableTabChild>()
    .property("closeTabEnabled", &ClosableVBox::closeTabEnabled);
KV_REGISTER(ClosableHBox, HBox, "net.pranto.mx.dockable")
    .element("dockable", "ClosableHBox")
    .implements<IDockableTabChild>()
    .property("closeTabEnabled", &ClosableHBox::closeTabEnabled);

}  // namespace sarvik
