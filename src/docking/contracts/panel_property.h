#pragma once

#include "core/object.h"

namespace sarvik {

// The options that a panel shares with its dock container.
class PanelProperty : public Object {
  KV_OBJECT(PanelProperty)

 public:
  struct Options {
    bool showClose = true;  // the panel's button, and those of its tabs
    bool showPrint = true;
    bool allowEditLabel = true;
    bool showMaximise = true;
    bool showMinimize = true;
    bool showMenu = true;
    bool allowMultiTab = true;  // what is dragged from the panel may land as a tab
    bool allowSeparate = true;  // a tab dragged from the panel may become a panel of its own
    bool showFloat = false;     // the maximize button floats the panel
    QString dockId = QStringLiteral("");

    bool operator==(const Options&) const = default;
  };

  PanelProperty() = default;
  explicit PanelProperty(Options options) : options(std::move(options)) {}

  Ref<PanelProperty> clone() const { return make<PanelProperty>(options); }
  bool equal(const PanelProperty* other) const { return other && options == other->options; }

  Options options;
};

}  // namespace sarvik
