/*
 * Makes the panel options readable and writable by name, as Values on a PanelProperty. The
 * option() template turns a pointer to a member of Options into a getter and setter pair, and the
 * registration chain applies it to one field after another.
 */
#include "docking/contracts/panel_property.h"

#include "core/class_info.h"

namespace sarvik {

namespace {

template <class Type>
auto option(const char* name, Type PanelProperty::Options::*field) {
  return [=](auto& builder) {
    builder.property(
        name, [field](const PanelProperty& property) { return property.options.*field; },
        [field](PanelProperty& property, const Value& value) {
          property.options.*field = fromValue<Type>(value);
        });
  };
}

}  // namespace

// clone() and equal() work on Options as a whole and pick up a new field by themselves; this list
// does not, so a field missing here cannot be reached by name.
KV_REGISTER(PanelProperty, Object, "net.pranto.mx.dockable")
    .include(option("showClose", &PanelProperty::Options::showClose))
    .include(option("showPrint", &PanelProperty::Options::showPrint))
    .include(option("allowEditLabel", &PanelProperty::Options::allowEditLabel))
    .include(option("showMaximise", &PanelProperty::Options::showMaximise))
    .include(option("showMinimize", &PanelProperty::Options::showMinimize))
    .include(option("showMenu", &PanelProperty::Options::showMenu))
    .include(option("allowMultiTab", &PanelProperty::Options::allowMultiTab))
    .include(option("allowSeparate", &PanelProperty::Options::allowSeparate))
    .include(option("showFloat", &PanelProperty::Options::showFloat))
    .include(option("dockId", &PanelProperty::Options::dockId));

}  // namespace sarvik
