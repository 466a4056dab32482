/*
 * Draws a small ring gauge with its title and reading in the middle. The gauge paints only the
 * plain dial itself, and its current frame serves as the store of the level. Two child clips, one
 * for each half of the ring, read that frame when they paint, while their own frame selects the
 * colour. Value and colour can thus change independently: showValue moves the gauge, showColor
 * moves the halves.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"
#include "media/indicators/reading_text.h"

namespace sarvik {

constexpr QSizeF smallDialSize(120, 120);
constexpr IndicatorArt::Dial smallDial{{60, 60}};

static void paintSmallDial(QPainter& painter, int) {
  using namespace IndicatorArt;
  smallDial.disc(painter, 58.5, face, pen(rim, 1.5));
  smallDial.arc(painter, 0, 1, 47, pen(track, 9));
}

class SmallCircularGaugeSymbol : public ValueIndicator {
  KV_OBJECT(SmallCircularGaugeSymbol)
  KV_MEMBER_THEN(QString, title, setTitle, showValue, "")
  KV_MEMBER_THEN(QString, units, setUnits, showValue, "%")
  KV_MEMBER_THEN(QString, trackColor, setTrackColor, showColor, "red")

 public:
  // All 100 frames have the same art here; they differ only in the level that the halves derive
  // from the frame number.
  SmallCircularGaugeSymbol() : ValueIndicator(smallDialSize, 100, paintSmallDial) {
    addPart("borderRect", make<Clip>(smallDialSize));
    SmallCircularGaugeSymbol::showValue();
  }
  void showValue() override {
    titleText_->setText(title_);
    valueText_->setText(valueText() + u' ' + units_);
    ValueIndicator::showValue();
  }

 private:
  // One half of the ring, with a frame for each colour; it is lit as far as the gauge's own frame says.
  Ref<Clip> makeTrack(double from) {
    // The gauge holds this clip, so its art refers back to the gauge weakly; a strong reference
    // would close a cycle. Once the gauge is gone the level counts as 0.
    auto half =
        make<Clip>(smallDialSize, 4, [from, gauge = WeakRef<Clip>(this)](QPainter& painter, int frame) {
          using namespace IndicatorArt;
          const double level = gauge ? (gauge->currentFrame() - 1) / 99.0 : 0;
          // Frames count from 1 and the array from 0. Its order must match the labels set below,
          // as showColor selects a frame by label.
          const uint32_t color = std::array{red, yellow, green, blue}[size_t(frame - 1)];
          // The upper bound stops the left half at 0.5. The right half starts there, so up to
          // level 0.5 its arc has no length and is not drawn. At 0.75 the left half is full and
          // the right one runs from 0.5 to 0.75. The floor of 0.001 leaves a dot of colour at the
          // start even at level 0.
          smallDial.arc(painter, from, std::clamp(level, 0.001, from + 0.5), 47, pen(color, 9));
        });
    half->setLabels({"red", "yellow", "green", "blue"});
    return half;
  }
  void showColor() {
    // The colour has to be one of the labels of makeTrack. The default, red, is frame 1.
    for (const Ref<Clip>& half : tracks_) half->gotoAndStop("" + trackColor_);
  }

  std::array<Ref<Clip>, 2> tracks_{addPart("trackLeft", makeTrack(0)), addPart("trackRight", makeTrack(0.5))};
  Ref<ClipText> valueText_ = addPart(
      "valueTxt",
      make<ReadingText>(
          QRectF(25, 46, 70, 26),
          TextFormat{.size = 21, .color = IndicatorArt::ink, .bold = true, .align = TextAlign::Center}));
  Ref<ClipText> titleText_ = addPart(
      "titleTxt",
      make<ClipText>(QRectF(33, 73, 54, 20),
                     TextFormat{.size = 15, .color = IndicatorArt::muted, .align = TextAlign::Center}));
};

KV_REGISTER(SmallCircularGaugeSymbol, ValueIndicator, "").include(declares(R"(
  <property displayName="Title" variable="title" type="string" category="Gauge"/>
  <property displayName="Value" variable="value" type="number" default="true"/>
  <property displayName="Unit" variable="units" type="string"/>
  <property displayName="Minimum" variable="minimum" type="number"/>
  <property displayName="Maximum" variable="maximum" type="number"/>
  <property displayName="Track Color" variable="trackColor" type="enum" enumeration="red,yellow,green,blue"/>)"));

}  // namespace sarvik
