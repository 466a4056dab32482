/*
 * Paints the start animation as a clip whose frame number is the percentage. The painter from
 * closingRing is handed to Clip, and the constructor then adds the two centred text parts by name.
 * The derived classes differ in colour alone.
 */
#include "toolkit/controls/progress/preloader_animations.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/design/design.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

KV_REGISTER(PreloaderAnimation, Clip, "");
KV_REGISTER(SarvikPreloaderAnimation, PreloaderAnimation, "");
KV_REGISTER(StalloryPreloaderAnimation, PreloaderAnimation, "");

constexpr double preloaderSide = 200;

static Clip::Art closingRing(uint32_t color) {
  return [color](QPainter& painter, int frame) {
    constexpr int wholeTurn = 360 * 16;
    const QRectF ring = QRectF(0, 0, preloaderSide, preloaderSide).adjusted(44, 44, -44, -44);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(toColor(color, 0.2), 4));
    painter.drawEllipse(ring);
    painter.setPen(QPen(toColor(color), 4, Qt::SolidLine, Qt::RoundCap));
    // Qt counts arcs in sixteenths of a degree, from three o'clock and anticlockwise. A start of
    // 1440 is thus the top, and the minus sign runs clockwise: frame 25 gives -1440, a quarter.
    // Frames after 100 keep the ring closed.
    painter.drawArc(ring, wholeTurn / 4, -wholeTurn * std::min(frame, 100) / 100);
  };
}

PreloaderAnimation::PreloaderAnimation(uint32_t color)
    : Clip({preloaderSide, preloaderSide}, 102, closingRing(color)) {
  const auto addText = [this](const QString& name, double y, double size, uint32_t ink) {
    const auto field = addPart(
        name, make<TextField>("", TextFormat{.size = size, .color = ink, .align = TextAlign::Center}));
    field->setY(y);
    field->setWidth(preloaderSide);
    field->setHeight(2 * size);
  };
  addText("percentageCounter", preloaderSide / 2 - 15, 22, Design::onNight);
  addText("versionTxt", preloaderSide - 28, Design::smallFont, Design::mutedOnNight);
  setFrameRate(60);
}

}  // namespace sarvik
