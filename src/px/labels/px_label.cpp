/*
 * Turns a label's text, picture, brush and alignment into a size and a placed display. Most
 * setters only mark what is stale and ask for a pass: commitProperties() handles the first text,
 * the picture and blinking, measure() finds the size, updateDisplay() places the parts. The last
 * two both start from content(), which refreshes the text format first, so that they reckon with
 * the same sizes. The text field and the picture loader share a clipping frame once one is needed.
 */
#include "px/labels/px_label.h"

#include <QDebug>

#include "core/class_info.h"
#include "dashboard/relativization/relativizable_url.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/font_setter.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/panes/px_content_holder.h"
#include "px/px_context.h"
#include "px/px_known_words.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

KV_REGISTER(PxLabel, PxWidget, "com.tolvane.px.components")
    .element("px", "PxLabel")
    .feature(knownHAligns())
    .feature(knownVAligns())
    .feature(knownWords("textToIconAlign", LabelLayout::T2I_LEFT, LabelLayout::T2I_RIGHT,
                        LabelLayout::T2I_TOP, LabelLayout::T2I_BOTTOM, LabelLayout::T2I_CENTER))
    .feature(PxElement{"Label"})
    .feature(PxLabel::textBinder())
    .implements<IAutoSize>()
    .implements<IRelativizable>()
    .property("text", &PxLabel::text, &PxLabel::setText)
    .changes("textChanged")
    .changes("textWaits")
    .property("image", &PxLabel::image, &PxLabel::setImage)
    .changes("imageChanged")
    .property("foreground", &PxLabel::foreground, &PxLabel::setForeground)
    .property("resizeEnabled", &PxLabel::resizeEnabled)
    .method("doAutoSize", &PxLabel::doAutoSize)
    .event("textChanged")
    .event("imageChanged");

// Numbers, enums and booleans go to the text as strings do, so one binding serves every kind of
// point.
DataBinder PxLabel::textBinder() {
  return {.defaultStringProperty = "text",
          .defaultNumericProperty = "text",
          .defaultEnumProperty = "text",
          .defaultBooleanProperty = "text",
          .acceptedDataType = DataType::RealTime};
}

PxLabel::PxLabel() {
  textField_->setMultiline(true);
  addChrome(textField_);
}

// One that does something when it is touched is a button, however short its text. Others let the pointer pass
// beside their text.
bool PxLabel::containsPoint(QPointF local) const {
  const bool isButton = awaitsPointer(*this) || hasEventListener("doubleClick"_n);
  return isButton ? QRectF(QPointF(), ownSize()).contains(local) : PxWidget::containsPoint(local);
}

void PxLabel::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>(
          {"text", "image", "halign", "valign", "textToIconAlign", "textIconGap"})
      .registerSetter<BooleanPropertySetter>({"blink"})
      .registerSetter<BackgroundSetter>({"background", "foreground"})
      .registerSetter<FontSetter>({"font"});
}

// --- picture ---

void PxLabel::setImage(const QString& address) {
  // Only marks the change: several writes before the next pass load just the last address.
  assign(image_, RelativizableUrlUtils::withoutAnyOrdPrefix(address), "image"_n, [this] {
    imageChanged_ = true;
    invalidateProperties();
    invalidateLayout();
  });
}

Container& PxLabel::frame() {
  if (frame_) return *frame_;
  // The frame takes over the text field, and lays nothing out itself because updateDisplay() sets
  // the positions.
  frame_ = make<PxContentHolder>();
  frame_->setAutoLayout(false);
  frame_->addChild(textField_);
  return *addChrome(frame_);
}

PictureLoader& PxLabel::makeImageComponent() {
  if (picture_) return *picture_;
  picture_ = make<PictureLoader>();
  // The loader may be made while the label is disabled or in the hidden half of a blink.
  // setEnabled() and changeVisibleState() reach only a loader that exists, so it takes both states
  // here.
  picture_->setEnabled(enabled());
  picture_->setVisible(blinkVisibleState_);
  picture_->addEventListener("complete"_n, {this, &Component::invalidateLayout});
  picture_->addEventListener("ioError"_n, {this, &PxLabel::pictureFailed});
  // At index 0 the picture lies beneath the text.
  frame().addChildAt(picture_, 0);
  return *picture_;
}

void PxLabel::loadPicture() {
  // A label that never had an image makes no loader; one that had keeps it, even for an empty
  // address.
  if (image_.isEmpty() && !picture_) return;
  if (const auto address = pictureAddress(image_, *this)) makeImageComponent().setSource(*address);
}

void PxLabel::pictureFailed() {
  qDebug().noquote() << "PxLabel: cannot load" << image_;
  invalidateLayout();
}

QSizeF PxLabel::pictureSize() const {
  // The loader outlives its image, so an emptied address must count as no picture whatever is
  // still loaded.
  return picture_ && !image_.isEmpty() ? QSizeF(picture_->contentWidth(), picture_->contentHeight())
                                       : QSizeF(0, 0);
}

// --- look of the text ---

void PxLabel::setForeground(const Ref<PxBackgroundSkin>& brush) {
  const Listener listener(this, &PxLabel::formatChanged);
  // The old brush is let go before the new one is taken. In the other order, writing the same
  // brush again would leave it without listener and owner.
  if (foreground_) {
    foreground_->removeEventListener("fillChanged"_n, listener);
    foreground_->setOwner(nullptr);
  }
  if (brush) {
    brush->addEventListener("fillChanged"_n, listener);
    brush->setOwner(this);
  }
  assign(foreground_, brush, "foreground"_n, [this] { formatChanged(); });
}

void PxLabel::setEnabled(bool enabled) {
  PxWidget::setEnabled(enabled);
  if (picture_) picture_->setEnabled(enabled);
  formatChanged();
}

Value PxLabel::getStyle(Name name) const {
  if (name != "textAlign"_n) return PxWidget::getStyle(name);
  // Any other alignment word counts as centred.
  return halign_ == PxHAlign::HALIGN_LEFT || halign_ == PxHAlign::HALIGN_RIGHT ? halign_ : "center"_n.text();
}

void PxLabel::styleChanged(Name name) {
  PxWidget::styleChanged(name);
  formatIsStale_ = true;
}

void PxLabel::formatChanged() {
  formatIsStale_ = true;
  invalidateLayout();
}

// A brush of one opaque colour takes the quick way of plain text.
void PxLabel::prepareText() {
  // Both measure() and updateDisplay() come through here, so the format is rebuilt only after a
  // change.
  if (!std::exchange(formatIsStale_, false)) return;
  TextFormat format = TextFormat::of(*this);
  if (!enabled()) format.color = color("disabledColor"_n);
  IFill* fill = foreground_ ? foreground_->fill() : nullptr;
  const auto* solid = dynamic_cast<SolidColor*>(fill);
  const bool isPlain = solid && solid->alpha() >= 1;
  // Set after the disabled colour, so an opaque brush keeps its colour on a disabled label too. A
  // gradient or a half-transparent colour goes to setFill() instead.
  if (isPlain) format.color = solid->color();
  textField_->setFormat(format);
  textField_->setFill(isPlain ? nullptr : fill);
}

// --- passes ---

void PxLabel::commitProperties() {
  PxWidget::commitProperties();
  // Before the first layout no size is known, and the first picture is to show the text.
  if (!std::exchange(wasCommitted_, true) && !applyPendingText(false)) startRetrying();
  // The flags are cleared before the work, so a change made during it is kept for another pass.
  if (std::exchange(imageChanged_, false)) loadPicture();
  if (std::exchange(blinkChanged_, false)) commitBlinking();
}

LabelLayout PxLabel::content() {
  constexpr double allowance = 2;
  prepareText();
  // An empty text counts as 0 by 0, whatever the field itself would measure.
  return {appliedText_.isEmpty() ? QSizeF(0, 0) : textField_->textSize() + QSizeF(allowance, 0),
          pictureSize(), textToIconAlign_};
}

void PxLabel::measure() {
  const QSizeF group = content().groupSize(textIconGap_);
  const Edges edges = viewMetricsAndPadding();
  // An empty rectangle shows what a subclass takes off: its negative width and height, subtracted
  // below, enlarge the label.
  const QRectF insets = calculateClientRect({});
  setMeasured(group.width() + edges.left + edges.right - insets.width(),
              group.height() + edges.top + edges.bottom - insets.height());
}

void PxLabel::doAutoSize() {
  // Waiting text must be in place before measuring. Collapsed containers do not hold it back here,
  // since this very call may give the label its size.
  applyPendingText(false);
  measure();
  const auto* skin = dynamic_cast<PxBackgroundSkin*>(background());
  // A background with a bitmap makes the label at least as large as that bitmap.
  if (skin && skin->bitmap()) raiseMeasured(skin->bitmap()->width(), skin->bitmap()->height());
  setWidth(measuredWidth());
  setHeight(measuredHeight());
}

void PxLabel::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  const QRectF whole(QPointF(), size), client = calculateClientRect(whole);
  LabelLayout layout = content();
  // Only a label that clips shrinks its text; otherwise the text may run over the edge at full
  // size.
  const bool isTight = clipContent() && layout.isTight(client.width());
  const double scale = isTight ? layout.textScaleFor(client.width()) : 1;
  // The scaled size goes into place(), so that the alignment fits what is shown. A text of 42 in a
  // width of 30 gets 30 / 42, about 0.71.
  layout.text *= scale;
  auto [text, picture] = layout.place(client, halign_, valign_, textIconGap_);
  if (isTight) text.setX(client.left());

  // The characters, not the field's margin, stand in the text's place.
  const double margin = TextField::margin * scale;
  const TextAlign align = textField_->format().align;
  // The field is made one margin wider than the text. That surplus lies on the right of
  // left-aligned text, on the left of right-aligned text, and half on each side of centred text.
  const double indent = align == TextAlign::Left ? 0 : align == TextAlign::Right ? margin : margin / 2;
  textField_->setScaleX(scale);
  textField_->setScaleY(scale);
  textField_->setX(std::round(text.x() - indent));
  textField_->setY(std::round(text.y() - margin));
  textField_->setWidth(layout.text.width() + margin);
  textField_->setHeight(layout.text.height() + 2 * margin);

  // An empty text is ruled out first because QRectF::contains() is false for a null rectangle,
  // which would make a frame for nothing. Once made, the frame follows the label's size in each
  // pass.
  if (frame_ || (!layout.text.isEmpty() && !whole.contains(QRectF(text, layout.text)))) {
    frame().setClipContent(clipContent());
    frame().setActualSize(size.width(), size.height());
  }
  if (!picture_) return;
  if (!picture_->disabled()) picture_->move(std::round(picture.x()), std::round(picture.y()));
  // This is 0 by 0 until the picture is loaded; its "complete" event then asks for a new layout.
  picture_->setActualSize(layout.picture.width(), layout.picture.height());
}

}  // namespace sarvik
