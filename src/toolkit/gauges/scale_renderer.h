#pragma once

#include "toolkit/gauges/gauge_element.h"
#include "toolkit/gauges/gauge_text.h"
#include "toolkit/gauges/tick_labels.h"

namespace sarvik {

// Draws the ticks of the gauge's scale and labels the major ones. Styles that it lacks are the gauge's.
class ScaleRenderer : public GaugeElement {
  KV_OBJECT(ScaleRenderer)
  KV_MEMBER_THEN(double, percentMajorTickLength, setPercentMajorTickLength, invalidateDisplay, 10)
  KV_MEMBER_THEN(double, percentMinorTickLength, setPercentMinorTickLength, invalidateDisplay, 5)
  KV_MEMBER_THEN(double, percentLabelFontSize, setPercentLabelFontSize, scaleChanged, unset)
  KV_MEMBER_THEN(QString, tickPlacement, setTickPlacement, invalidateDisplay, "inside")
  KV_MEMBER_THEN(QString, labelPlacement, setLabelPlacement, invalidateDisplay, "inside")
  // Without a fill the ticks have the colour of the text.
  KV_MEMBER_THEN(Ref<IFill>, majorTickFill, setMajorTickFill, invalidateDisplay)
  KV_MEMBER_THEN(Ref<IFill>, minorTickFill, setMinorTickFill, invalidateDisplay)
  KV_MEMBER_THEN(Ref<IFactory>, labelRenderer, setLabelRenderer, dropLabels)  // makes GaugeText

 public:
  enum class TickShape : uint8_t { Rectangle, Circle };

  // In pixels. Until they are set, ticks grow and shrink with a round scale.
  double majorTickWidth() const { return majorTickWidth_.value_or(2); }
  void setMajorTickWidth(double width);
  double minorTickWidth() const { return minorTickWidth_.value_or(1); }
  void setMinorTickWidth(double width);
  void setTickShape(TickShape shape);

  // In place of those of the gauge's scale: so many major ticks from end to end, and labels of their own.
  void setScale(double minimum, double maximum, double count);
  void setLabels(const TickLabels& labels);
  void setLabelsByRecord(const Ref<Object>& labels);

  Ref<List> labelList() const;
  void scaleChanged() override;

 protected:
  struct TickLabel {
    Ref<GaugeText> text;
    double fraction;
  };

  void commitProperties() override;
  void styleChanged(Name name) override;
  void geometryChanged() override { scaleChanged(); }

  const std::vector<TickLabel>& labels() const { return labels_; }
  void thinOutLabels();  // once they are placed: hides, evenly, as many as would overlap
  double tickWidth(bool isMajor, double usualScale = 1) const;
  // `place` leads from a tick's own space, in which it lies along x around (0, 0), to that of the element.
  using TickPlace = std::function<QTransform(double fraction)>;
  void drawTicks(bool isMajor, QSizeF size, const TickPlace& place);
  int tickCount() const { return int(ticks_.size()); }

 private:
  Value sharedStyle(Name name) const;
  bool shows(Name name, bool otherwise) const;
  std::vector<GaugeScale::Tick> labelledTicks() const;
  QString labelTextOf(double value) const;
  void keepLabels(size_t count);
  void dropLabels();

  std::optional<double> majorTickWidth_, minorTickWidth_;
  TickShape tickShape_ = TickShape::Rectangle;
  std::vector<GaugeScale::Tick> ticks_;
  std::vector<TickLabel> labels_;
  std::optional<std::vector<GaugeScale::Tick>> ownTicks_;
  std::optional<TickLabels> ownLabels_;
};

}  // namespace sarvik
