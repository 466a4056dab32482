/*
 * Registers an accordion for dashboard pages, which keeps its measured size but reports 10 as its
 * least width and height.
 */
#include "containers/kv_accordion.h"

namespace sarvik {

KV_REGISTER(KvAccordion, Accordion, "com.tolvane.sarvik.components")
    .element("components", "KvAccordion")
    .include(addStackMembers);

KvAccordion::~KvAccordion() {
  clearAll();
}

void KvAccordion::measure() {
  constexpr double least = 10;
  WithStackMachinery::measure();
  setMeasured(measuredWidth(), measuredHeight(), least, least);
}

}  // namespace sarvik
