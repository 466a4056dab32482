#pragma once

#include "px/labels/px_label.h"

namespace sarvik {

// A heading. Its font is its own, whatever a document says.
class PxSectionHeader : public PxLabel {
  KV_OBJECT(PxSectionHeader)

 public:
  PxSectionHeader();
  void registerSetters() override;

 protected:
  QRectF calculateClientRect(const QRectF& rect) const override { return rect.translated(0, 10); }
};

}  // namespace sarvik
