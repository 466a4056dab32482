#pragma once

#include "core/factory.h"
#include "toolkit/component.h"

namespace sarvik {

// An entry of a legend. Records with these members serve too.
class LegendData : public Object {
  KV_OBJECT(LegendData)
  KV_MEMBER(QString, label, setLabel, "")
  KV_MEMBER(Ref<IFactory>, marker, setMarker)  // without one the marker is a box in `fill`
  KV_MEMBER(WeakRef<Component>, element, setElement)
  KV_MEMBER(Ref<IFill>, fill, setFill)
};

}  // namespace sarvik
