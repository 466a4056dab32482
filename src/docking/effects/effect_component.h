#pragma once

#include "docking/effects/dock_effect.h"
#include "docking/panels/closable_panel.h"

namespace sarvik {

// A bare panel frame that glides from where its source stood to where its target is. Without a source it
// stays a plain frame.
class EffectComponent : public ClosablePanel, public DockEffect {
  KV_OBJECT(EffectComponent)

 public:
  explicit EffectComponent(const Component* source = nullptr, const Node* space = nullptr);

 protected:
  void awaitStart() override;
  double duration() const override;
  void showPart(double part) override;

 private:
  void place(const QRectF& area);

  std::optional<QRectF> startRect_;
};

}  // namespace sarvik
