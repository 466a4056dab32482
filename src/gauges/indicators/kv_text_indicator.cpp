/*
 * Lays a text out at its natural size and then scales and places the text field as a whole, so
 * that no font size has to be searched. updateDisplay does this in each pass; with the fit off and
 * autosize on, it has the wrapper sized to the text instead.
 */
#include "gauges/indicators/kv_text_indicator.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "canvas/wrapper/component_container.h"
#include "dashboard/walks/parent_search.h"
#include "gauges/parts/gauge_features.h"
#include "toolkit/layout/paddings.h"

namespace sarvik {

static void startAsPlacedText(Component& widget) {
  widget.setPercentWidth(unset);
  widget.setPercentHeight(unset);
  widget.setStyle("borderStyle"_n, "solid");
}

KV_REGISTER(KvTextIndicator, Label, "com.tolvane.sarvik.components")
    .element("components", "KvTextIndicator")
    .include(takesOneText)
    .feature(InitialStyles{startAsPlacedText})
    .style("borderStyle", StyleType::Text);

KvTextIndicator::KvTextIndicator() {
  setTruncateToFit(false);
  setMouseChildren(false);
}

void KvTextIndicator::setText(const QString& text) {
  // A null string is not an empty one: "" goes on to the label and replaces its text.
  if (text.isNull()) return announce("text"_n, this->text(), text);
  Label::setText(text);
}

void KvTextIndicator::commitProperties() {
  Label::commitProperties();
  // Only the first commit sets these, so values set later are kept.
  if (std::exchange(isInitialized_, true)) return;
  setTruncateToFit(false);
  setPercentWidth(100);
  setPercentHeight(100);
}

void KvTextIndicator::updateDisplay(QSizeF size) {
  const Edges insets = paddingsOf(*this);
  const QSizeF around(insets.left + insets.right, insets.top + insets.bottom);
  TextField& field = textField();
  // The last pass left its scale here; measuring starts from 1.
  field.setScaleX(1);
  field.setScaleY(1);
  const QSizeF text = measureText();
  const QSizeF natural(std::ceil(text.width()) + 2 * TextField::margin,
                       text.height() + 2 * TextField::margin);
  Label::updateDisplay(natural + around);

  const QSizeF room = size - around;
  const bool fits = fitToFullSize_ && room.isValid() && !natural.isEmpty();
  const double scale = fits ? std::min(room.width() / natural.width(), room.height() / natural.height()) : 1;
  const auto shareOf = [](const QString& align, const char16_t* start, const char16_t* end) {
    if (align == start) return 0.0;
    return align == end ? 1 : 0.5;
  };
  // A room of 200 x 50 and a natural size of 100 x 20 give a scale of 2 and a spare of 0 x 10, so
  // "middle" puts the text 5 below the top inset.
  const QSizeF spare = room - natural * scale;
  field.setScaleX(scale);
  field.setScaleY(scale);
  field.setX(insets.left + spare.width() * shareOf(halign_, u"left", u"right"));
  field.setY(insets.top + spare.height() * shareOf(valign_, u"top", u"bottom"));
  // Put off until this pass is over, as a new size for the wrapper calls for another layout.
  if (!fitToFullSize_ && autosize_)
    callLater([this, whole = natural + around] { updateContainerSize(whole); });
}

void KvTextIndicator::updateContainerSize(QSizeF size) {
  const Ref<SarvikComponentContainer> wrapper = findParentOfType<SarvikComponentContainer>(this);
  if (!wrapper) return;
  wrapper->setWidth(size.width());
  wrapper->setHeight(size.height());
}

}  // namespace sarvik
