/*
 * Registers DataEvent, and creates one for a change only if someone listens.
 */
#include "media/catalogue/widget_contract.h"

namespace sarvik {

KV_REGISTER(DataEvent, Event, "");

void reportChange(Object& widget, const QString& variable) {
  if (widget.hasEventListener("data"_n)) widget.dispatchEvent(*make<DataEvent>(variable));
}

}  // namespace sarvik
