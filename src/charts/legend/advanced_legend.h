#pragma once

#include "toolkit/charts/legend/legend.h"

namespace sarvik {

// Is pale while what it stands for is hidden.
class KvLegendItem : public LegendItem {
  KV_OBJECT(KvLegendItem)

 public:
  void setLegendData(const Value& entry) override;
  Node* needle() const;  // of a gauge's entry
  void toggle();         // hides or shows its series or its needle

 private:
  void showState();
};

// A click on an item hides or shows its series or needle. While the pointer is over one, the others are
// dimmed, and its tooltip is the path of its point.
class AdvancedLegend : public Legend {
  KV_OBJECT(AdvancedLegend)
  KV_MEMBER(uint32_t, inactiveTextColor, setInactiveTextColor, 0xCCCCCC)
  KV_MEMBER(uint32_t, activeTextColor, setActiveTextColor, 0x000000)

 public:
  AdvancedLegend();

 protected:
  Ref<LegendItem> createItem() override { return make<KvLegendItem>(); }

 private:
  void clicked(LegendMouseEvent& event);
  void entered(LegendMouseEvent& event);
  void left() { highlight(nullptr); }
  void highlight(const KvLegendItem* item);  // none: all alike
};

}  // namespace sarvik
