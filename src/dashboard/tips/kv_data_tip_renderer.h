#pragma once

#include "toolkit/controls/text/tool_tip.h"

namespace sarvik {

// A tool tip whose text is the small markup of data tips.
class KvDataTipRenderer : public ToolTip {
  KV_OBJECT(KvDataTipRenderer)

 public:
  QString text() const override { return markup_; }
  void setText(const QString& markup) override;

 private:
  QString markup_;
};

}  // namespace sarvik
