/*
 * Draws a light dial with a blue arc and a needle, and works out the values of its eleven main
 * ticks. The painted dial is a child clip that showValue moves to a frame, while the tick values
 * are held by the symbol and published as properties tick1 to tick11. A change of the range moves
 * the needle and then recomputes and reports the tick values, replacing those that were written
 * from outside.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"

namespace sarvik {

constexpr int roundGaugeTicks = 11;

static void paintRoundGauge(QPainter& painter, double level) {
  using namespace IndicatorArt;
  const Dial dial{{100, 100}};
  dial.disc(painter, 97, face, pen(rim, 2));
  dial.arc(painter, 0, 1, 86, pen(track, 6));
  dial.arc(painter, 0, level, 86, pen(blue, 6));
  // 51 strokes make 50 steps, and every fifth is a main one: 11 in all, as many as
  // roundGaugeTicks.
  for (int step = 0; step <= 50; ++step) {
    const bool isMain = step % 5 == 0;
    dial.tick(painter, step / 50.0, isMain ? 68 : 73, 77, isMain ? pen(muted, 2) : pen(rim, 1.2));
  }
  // A third of the 270 degree sweep is 90 degrees, so this offset of length 4 stands at right
  // angles to the needle. Added to and taken from the centre, it gives the two base corners of the
  // triangle.
  const QPointF side = dial.at(level + 1.0 / 3, 4) - dial.center;
  painter.setPen(pen(ink, 1.5));
  painter.setBrush(toColor(ink));
  painter.drawPolygon(QPolygonF({dial.center + side, dial.at(level, 64), dial.center - side}));
  dial.disc(painter, 9, ink);
  dial.disc(painter, 3.5, face);
}

// A dial without figures: it tells the values of its ticks, for labels of the dashboard to show.
class roundGauge1Symbol : public ValueIndicator {
  KV_OBJECT(roundGauge1Symbol)

 public:
  roundGauge1Symbol() : ValueIndicator({200, 200}) { roundGauge1Symbol::setScale(); }

  double tick(int index) const { return ticks_[size_t(index)]; }
  // The index runs from 0 to 10 and is not checked; the property names count from 1, so index 0
  // reports tick1.
  void setTick(int index, double value) {
    ticks_[size_t(index)] = value;
    reportChange(*this, QStringLiteral("tick%1").arg(index + 1));
  }
  void showValue() override { gauge_->gotoAndStop(frameFor(value(), gauge_->totalFrames())); }
  void setScale() override {
    roundGauge1Symbol::showValue();
    // Ten equal steps lie between eleven ticks, and each value is rounded to a whole number with
    // halves going up. A range of 0 to 25 gives 0, 3, 5, 8, 10 and so on, since 2.5 + 0.5 has the
    // floor 3.
    for (int index = 0; index < roundGaugeTicks; ++index)
      setTick(index, std::floor(minimum() + (maximum() - minimum()) / 10 * index + 0.5));
  }

 private:
  Ref<Clip> gauge_ = addPart("gauge", make<Clip>(QSizeF(200, 200), 150, byLevel(paintRoundGauge, 1, 150)));
  std::array<double, roundGaugeTicks> ticks_{};
};

KV_REGISTER(roundGauge1Symbol, ValueIndicator, "").include([](auto& table) {
  QString declaration = R"(
    <property displayName="Value" variable="value" type="number" category="Gauge" default="true"/>
    <property displayName="Minimum" variable="minimum" type="number"/>
    <property displayName="Maximum" variable="maximum" type="number"/>)";
  for (int index = 0; index < roundGaugeTicks; ++index) {
    declaration +=
        QStringLiteral(R"(<property displayName="Tick %1" variable="tick%1" type="number"/>)").arg(index + 1);
    // The index is captured by value because the accessors are called after the loop has ended.
    table.property(
        ("tick" + std::to_string(index + 1)).c_str(),
        [index](const roundGauge1Symbol& gauge) { return gauge.tick(index); },
        [index](roundGauge1Symbol& gauge, const Value& value) { gauge.setTick(index, value.toNumber()); });
  }
  table.include(declares(declaration));
});

}  // namespace sarvik
