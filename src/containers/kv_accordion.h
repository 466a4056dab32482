#pragma once

#include "containers/stack_machinery.h"
#include "toolkit/controls/accordion/accordion.h"

namespace sarvik {

// The pages of a dashboard under headers, which show the accordion's own styles.
class KvAccordion : public WithStackMachinery<Accordion> {
  KV_OBJECT(KvAccordion)

 public:
  ~KvAccordion() override;

 protected:
  Value headerStyleName() override { return this; }
  bool passesStylesOn() const override { return true; }
  void measure() override;
};

}  // namespace sarvik
