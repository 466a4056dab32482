#pragma once

#include "toolkit/gauges/gauge_element.h"
#include "toolkit/gauges/gauge_text.h"

namespace sarvik {

// Shows a text centred on its origin.
class LabelElement : public GaugeElement {
  KV_OBJECT(LabelElement)

 public:
  LabelElement();

  const QString& text() const { return text_; }
  void setText(const QString& text);  // the same one again is formatted anew
  GaugeText* labelRenderer() const { return renderer_; }
  void setLabelRenderer(const Ref<GaugeText>& renderer);  // none is refused

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  QString text_ = QStringLiteral("");
  Ref<GaugeText> renderer_;
};

}  // namespace sarvik
