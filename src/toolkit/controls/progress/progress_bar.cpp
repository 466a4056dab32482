/*
 * Shows progress as a rounded bar on a skinned track, with an optional label above. setProgress
 * stores the numbers and asks for a display pass, in which updateDisplay places the parts and
 * drawBar paints the bar. While the bar is indeterminate, the steps advance phase_ and call
 * drawBar directly, without a layout pass.
 */
#include "toolkit/controls/progress/progress_bar.h"

#include "core/class_info.h"
#include "toolkit/controls/progress/progress_track_skin.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

// "trackHeight" and "barColor" have no default here: while they are unset, the skin's preferred
// height and "themeColor" stand in.
KV_REGISTER(ProgressBar, Component, "")
    .property("label", &ProgressBar::label, &ProgressBar::setLabel)
    .property("indeterminate", &ProgressBar::indeterminate, &ProgressBar::setIndeterminate)
    .property("value", &ProgressBar::value)
    .property("maximum", &ProgressBar::maximum)
    .method("setProgress", &ProgressBar::setProgress)
    .style("trackSkin", StyleType::Class, ProgressTrackSkin::staticClass())
    .style("trackHeight", StyleType::Number)
    .style("trackColor", StyleType::Color, 0xDDE2E2)
    .style("barColor", StyleType::Color)
    .event("complete");

ProgressBar::ProgressBar()
    : bar_(addChrome(make<Shape>())), textField_(make<TextField>()), steps_(*this, [this] {
        // The piece needs 45 steps for one passage, after which fmod starts it again.
        constexpr double step = 1.0 / 45;
        phase_ = std::fmod(phase_ + step, 1);
        drawBar();
      }) {
  addChrome(textField_);
}

void ProgressBar::setLabel(const QString& label) {
  assign(label_, label, "label"_n, [this] {
    textField_->setText(label_);
    invalidateSize();
    invalidateDisplay();
  });
}

void ProgressBar::setIndeterminate(bool indeterminate) {
  assign(indeterminate_, indeterminate, "indeterminate"_n, [this] {
    if (indeterminate_)
      steps_.start();
    else
      steps_.stop();
    invalidateDisplay();
  });
}

void ProgressBar::setProgress(double value, double total) {
  const double before = value_;
  // The maximum comes first because the value is clamped to it: 12 of 10 is stored as 10 of 10.
  // Infinite numbers and NaN become 0.
  assign(maximum_, std::isfinite(total) ? std::max(0.0, total) : 0, "maximum"_n);
  assign(value_, std::isfinite(value) ? std::clamp(value, 0.0, maximum_) : 0, "value"_n,
         [this] { invalidateDisplay(); });
  // Repeating the same numbers dispatches nothing, since the value has not changed.
  if (value_ != before && value_ == maximum_) dispatch("complete"_n);
}

// --- passes ---

void ProgressBar::styleChanged(Name name) {
  Component::styleChanged(name);
  track_.hostStyleChanged(*this, name);
  textField_->setFormat(TextFormat::of(*this));
  invalidateProperties();
}

void ProgressBar::commitProperties() {
  Component::commitProperties();
  track_.show(*this, getStyle("trackSkin"_n), QStringLiteral("track"));
}

// An empty label takes no room, so the track moves up.
double ProgressBar::labelHeight() const {
  return label_.isEmpty() ? 0 : measureLine(label_, textField_->format()).height + 2 * TextField::margin;
}

void ProgressBar::measure() {
  Component::measure();
  constexpr double width = 150;
  setMeasured(width, labelHeight() + trackHeight(), 0, trackHeight());
}

void ProgressBar::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double height = std::min(trackHeight(), size.height());
  // The track is centred in what the label leaves: with a height of 40, a label of 18 and a track
  // of 6, top is 18 + 8 = 26.
  const double top = labelHeight() + std::round(std::max(0.0, size.height() - labelHeight() - height) / 2);
  track_.place({0, top, size.width(), height});
  textField_->setX(-TextField::margin);
  textField_->setWidth(size.width() + 2 * TextField::margin);
  textField_->setHeight(labelHeight());
  bar_->setY(top);
  drawBar();
}

void ProgressBar::drawBar() {
  const double width = ownSize().width(), height = std::min(trackHeight(), ownSize().height());
  // A maximum of 0 gives an empty bar instead of a division by zero.
  double start = 0, end = maximum_ > 0 ? width * value_ / maximum_ : 0;
  if (indeterminate_) {
    constexpr double piece = 0.35;  // it comes in at one end and leaves at the other
    // With a width of 100, phase 0 gives an empty piece, 0.5 one from 32.5 to 67.5, and near 1 it
    // shrinks away at the right end.
    start = std::max(0.0, width * (phase_ * (1 + piece) - piece));
    end = std::min(width, width * phase_ * (1 + piece));
  }
  bar_->drawing().clear();
  if (end - start <= 0) return;
  bar_->drawing().beginFill(color("barColor"_n, color("themeColor"_n)));
  // Half of the shorter side keeps the radius within a piece that is narrower than it is high.
  bar_->drawing().roundRect(QRectF(start, 0, end - start, height), std::min(height, end - start) / 2);
  bar_->drawing().endFill();
}

}  // namespace sarvik
