/*
 * Shows one value on a dark dial of rays with a needle, together with its figures, title, unit and
 * reading. The dial is the art of the gauge's own frames, while the figures are a separate clip
 * that repaints when the scale changes. A new range or number of ticks goes through setScale,
 * which rebuilds the figures and then places the value anew; a new value, title or unit needs
 * showValue alone.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"
#include "media/indicators/reading_text.h"
#include "toolkit/design/design.h"

namespace sarvik {

namespace {

constexpr QSizeF nightDialSize(220, 220);
constexpr IndicatorArt::Dial nightDial{{110, 110}};

TextFormat nightText(double size, uint32_t color = Design::mutedOnNight) {
  return {.size = size, .color = color, .align = TextAlign::Center};
}

void paintNightDial(QPainter& painter, double level) {
  using IndicatorArt::pen;
  constexpr int rays = 75;
  constexpr uint32_t unlit = 0x2B445C;
  nightDial.disc(painter, 108, Design::night, pen(unlit, 2));
  // Dividing by rays - 1 puts the first and last ray on the ends of the dial. At level 0.5 the
  // limit is 37.5, so rays 0 to 37 are lit, and ray 37 stands at 37 / 74 = 0.5, under the needle.
  // At level 0 none is lit.
  for (int ray = 0; ray < rays; ++ray)
    nightDial.tick(painter, ray / (rays - 1.0), 87, 99,
                   pen(ray < level * rays ? Design::accentOnNight : unlit, 2.6));
  nightDial.tick(painter, level, 83, 101, pen(Design::onNight, 3.2));
}

}  // namespace

// The figures around the dial.
class TickScaleClip : public Clip {
  KV_OBJECT(TickScaleClip)

 public:
  // The base is constructed before figures_, so the painter passed here must not run until
  // construction is over.
  TickScaleClip() : Clip(nightDialSize, 1, [this](QPainter& painter, int) { paintFigures(painter); }) {}
  void setScale(double minimum, double maximum, double ticks) {
    // Two figures are the least, which also keeps count - 1 from being zero below; NaN fails the
    // comparison and gives two as well. Fractions are cut off, so 5.9 gives five figures.
    const int count = ticks > 2 ? int(std::min(ticks, 11.0)) : 2;
    figures_.clear();
    // The figures are spread evenly and include both ends: 0 to 100 with 6 ticks gives steps of
    // 20. Four digits turn 16.6667 into 16.67, and the way back through a double undoes exponents,
    // as 'g' writes 12000 as 1.2e+04.
    for (int index = 0; index < count; ++index)
      figures_ +=
          Value(QString::number(minimum + (maximum - minimum) * index / (count - 1), 'g', 4).toDouble())
              .toText();
    damage();
  }

 private:
  void paintFigures(QPainter& painter) const {
    const double size = figures_.size() > 4 ? 12 : 16;  // with more, some stand beside the reading
    // Half the box of a figure, which is centred on its place: 36 by 20 at size 16, 28 by 16 at
    // size 12.
    const QPointF half(size + 2, size / 2 + 2);
    for (int index = 0; index < figures_.size(); ++index) {
      // Smaller figures stand further out, at radius 68 instead of 64, and both stay inside the
      // rays, which begin at 87.
      const QPointF place = nightDial.at(index / double(figures_.size() - 1), 80 - size);
      paintFitted(painter, QRectF(place - half, place + half), figures_[index], nightText(size));
    }
  }

  QStringList figures_;
};
KV_REGISTER(TickScaleClip, Clip, "").method("setScale", &TickScaleClip::setScale);

class HighTechGaugeSymbol : public ValueIndicator {
  KV_OBJECT(HighTechGaugeSymbol)
  KV_MEMBER_THEN(QString, title, setTitle, showValue, "")
  KV_MEMBER_THEN(QString, units, setUnits, showValue, "")
  KV_MEMBER_THEN(double, numberOfTicks, setNumberOfTicks, setScale, 6)

 public:
  // Level 0 begins at frame 2 and level 1 is reached at 151. The parts are member initializers and
  // exist before this body runs, so setScale can use them here.
  HighTechGaugeSymbol() : ValueIndicator(nightDialSize, 151, byLevel(paintNightDial, 2, 150)) {
    addPart("borderRect", make<Clip>(nightDialSize));
    HighTechGaugeSymbol::setScale();
  }
  void setScale() override {
    scale_->setScale(minimum(), maximum(), numberOfTicks_);
    HighTechGaugeSymbol::showValue();
  }
  void showValue() override {
    titleText_->setText(title_);
    unitsText_->setText(units_);
    valueText_->setText(valueText() + u' ' + units_);
    // frameFor gives 1 to 150, and the added 1 moves that to frames 2 to 151, in step with the
    // first frame given to byLevel.
    gotoAndStop(1 + frameFor(value(), 150));
  }

 private:
  Ref<TickScaleClip> scale_ = addPart("ticksMC", make<TickScaleClip>());
  Ref<ClipText> valueText_ =
      addPart("valueTxt", make<ReadingText>(QRectF(64, 96, 92, 36), nightText(26, Design::onNight)));
  Ref<ClipText> unitsText_ =
      addPart("unitsTxt", make<ClipText>(QRectF(84, 150, 52, 16), nightText(12, Design::accentOnNight)));
  Ref<ClipText> titleText_ =
      addPart("titleTxt", make<ClipText>(QRectF(56, 180, 108, 20), nightText(14, Design::onNight)));
};

KV_REGISTER(HighTechGaugeSymbol, ValueIndicator, "").include(declares(R"(
  <property displayName="Title" variable="title" type="string" category="Gauge"/>
  <property displayName="Value" variable="value" type="number" default="true"/>
  <property displayName="Unit" variable="units" type="string"/>
  <property displayName="Minimum" variable="minimum" type="number"/>
  <property displayName="Maximum" variable="maximum" type="number"/>
  <property displayName="Ticks" variable="numberOfTicks" type="slider" enumeration="2,11,1"/>)"));

}  // namespace sarvik
