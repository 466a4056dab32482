#include "media/catalogue/widget_contract.h"
#include "media/indicators/indicator_art.h"
#include "toolkit/clips/clip.h"
#include "toolkit/clips/clip_text.h"

namespace sarvik {

constexpr QSizeF breakerSlot(270, 30);

// Frame 1 is a blank; the others have one, two and three poles, a slot each, whose handles are tied.
static void paintBreaker(QPainter& painter, int frame) {
  using namespace IndicatorArt;
  const int poles = frame - 1;
  const double height = std::max(poles, 1) * breakerSlot.height();
  painter.setPen(pen(rim, 1));
  painter.setBrush(toColor(poles > 0 ? face : track));
  painter.drawRoundedRect(QRectF(1.5, 1.5, breakerSlot.width() - 3, height - 3), 4, 4);
  for (int pole = 0; pole < poles; ++pole)
    painter.fillPath(roundedBox({8, pole * breakerSlot.height() + 8, 32, 14}, 3), toColor(track));
  if (poles > 0) painter.fillPath(roundedBox({26, 6, 10, height - 12}, 3), toColor(ink));
}

// One cell of a panel board. It measures one slot and draws itself at the place of its circuit, so that cells
// which are laid on top of each other make up the board.
class pmm_breakerSymbol : public Clip, public IReadingWidget {
  KV_OBJECT(pmm_breakerSymbol)
  KV_MEMBER_THEN(QString, breakerName, setBreakerName, calcBreaker, "")
  KV_MEMBER_THEN(QString, breakerValue, setBreakerValue, showReading, "")

 public:
  pmm_breakerSymbol() : Clip(breakerSlot) { cell_->setLabels({"0Pole", "1Pole", "2Pole", "3Pole"}); }
  void kill() {}
  void setAwaitsReading(bool awaits) override {
    awaitsReading_ = awaits;
    showReading();
  }

  // The third part of the name is the circuit, and each part from there on is a pole.
  void calcBreaker() {
    if (breakerName_.isEmpty()) return;
    label_->setText(breakerName_);
    const QStringList parts = breakerName_.split(u'_');
    if (parts.size() <= 2) return;
    cell_->gotoAndStop(QStringLiteral("%1Pole").arg(parts.size() <= 5 ? parts.size() - 2 : 0));
    const double circuit = Value(parts[2]).toNumber();
    const double row = std::abs(circuit) < 10'000 ? std::ceil(circuit / 2) - 1 : 0;
    cell_->move(std::fmod(circuit, 2) == 0 ? breakerSlot.width() : 0, row * breakerSlot.height());
  }

 private:
  void showReading() { reading_->setText(awaitsReading_ ? QStringLiteral("–") : breakerValue_); }

  bool awaitsReading_ = false;

  Ref<Clip> cell_ =
      addPart("brkr", make<Clip>(QSizeF(breakerSlot.width(), 3 * breakerSlot.height()), 4, paintBreaker));
  Ref<ClipText> label_ = cell_->addPart(
      "txtLabel",
      make<ClipText>(QRectF(50, 3, 128, 24), TextFormat{.size = 13, .color = IndicatorArt::muted}));
  Ref<ClipText> reading_ = cell_->addPart(
      "txtValue",
      make<ClipText>(
          QRectF(184, 3, 76, 24),
          TextFormat{.size = 14, .color = IndicatorArt::ink, .bold = true, .align = TextAlign::Right}));
};

KV_REGISTER(pmm_breakerSymbol, Clip, "")
    .method("calcBreaker", &pmm_breakerSymbol::calcBreaker)
    .method("kill", &pmm_breakerSymbol::kill)
    .include(declares(R"(
      <property displayName="Name" variable="breakerName" type="string" category="Breaker"/>
      <property displayName="Value" variable="breakerValue" type="string"/>)"));

}  // namespace sarvik
