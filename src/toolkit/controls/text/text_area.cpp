/*
 * Adds markup, wrapping and scroll bars to the text control. The field owns the text, the markup
 * and the scroll position, so the setters write to it and its events bring changes back, whoever
 * made them. The bars take their room through insets, which the base layout uses to size the
 * field; updateDisplay therefore lays out again until bars and text agree.
 */
#include "toolkit/controls/text/text_area.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/controls/border.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TextArea, TextControl, "")
    .element("mxcontrols", "TextArea")
    .property("text", &TextArea::text, &TextArea::setText)
    .with(storedUnless<TextArea>([](const TextArea& area) { return !area.htmlText().isEmpty(); }))
    .property("htmlText", &TextArea::htmlText, &TextArea::setHtmlText)
    .with(storedUnless<TextArea>([](const TextArea& area) { return area.htmlText().isEmpty(); }))
    .property("wordWrap", &TextArea::wordWrap, &TextArea::setWordWrap)
    .property("numLines", &TextArea::numLines)
    .property("verticalScrollPosition", &TextArea::verticalScrollPosition,
              &TextArea::setVerticalScrollPosition)
    .bindingOnly()
    .changes("scroll")
    .property("maxVerticalScrollPosition", &TextArea::maxVerticalScrollPosition)
    .silent()
    .event("scroll");

TextArea::TextArea() {
  textField().setRich(true);
  textField().setMultiline(true);
  textField().setWordWrap(true);
  // Scrolling by code and by scrollBy also ends up in the field, so this one listener keeps the
  // bars and the outside informed.
  textField().addEventListener("scroll"_n, Listener(this, [this](Event&) {
                                 scrollBars_.setPosition(textField().scrollPosition());
                                 dispatch("scroll"_n);
                               }));
}

void TextArea::setHtmlText(const QString& markup) {
  textField().setHtmlText(markup);
}

void TextArea::textChanged() {
  // Listeners are called from here and may drop the last reference to the area.
  const Ref<TextArea> kept = this;
  TextControl::textChanged();
  // The markup can change while the text stays the same, as when a word turns bold, so it is
  // compared separately from the text.
  const QString old = std::exchange(announcedMarkup_, htmlText());
  if (old == announcedMarkup_) return;
  invalidateDisplay();
  announce("htmlText"_n, old, htmlText());
}

void TextArea::setWordWrap(bool wrap) {
  const bool old = wordWrap();
  textField().setWordWrap(wrap);
  invalidateDisplay();
  if (old != wrap) announce("wordWrap"_n, old, wrap);
}

void TextArea::setVerticalScrollPosition(double position) {
  textField().setScrollPosition({textField().scrollPosition().x(), position});
}

bool TextArea::scrollBy(QPointF distance) {
  const QPointF before = textField().scrollPosition();
  textField().setScrollPosition(before + distance);
  // Tells the caller whether the field really moved.
  return textField().scrollPosition() != before;
}

void TextArea::measure() {
  TextControl::measure();
  constexpr double width = 160, lines = 3, minWidth = 40;
  const TextFormat& format = textField().format();
  const double line = measureLine({}, format).height;
  // Three lines have two gaps: with a line of 14 and a leading of 2 that is 3 * 14 + 2 * 2 = 46,
  // plus the insets. The least height is one line.
  setMeasured(width, lines * line + (lines - 1) * format.leading + textInsets().height(), minWidth,
              line + textInsets().height());
}

void TextArea::updateDisplay(QSizeF size) {
  TextControl::updateDisplay(size);
  const TextField& field = textField();
  // A function, since each round of the layout can change the field's size.
  auto area = [&field] {
    return QSizeF(field.width(), field.height()) - QSizeF(2 * TextField::margin, 2 * TextField::margin);
  };
  constexpr int rounds = 3;
  // A bar narrows the text, which may then wrap into more lines and need a bar it didn't need
  // before. The rounds stop when fit returns false, and after three at the latest.
  for (int round = 0; round < rounds; ++round) {
    if (!scrollBars_.fit(field.textSize(), area(), {horizontalScrollPolicy(), verticalScrollPolicy()},
                         round == 0))
      break;
    TextControl::updateDisplay(size);
  }
  const double line = frameThickness(*this);
  const Edges bars = scrollBars_.metrics();
  // The bars go inside the frame, and the room they take themselves is left out at the right and
  // bottom.
  scrollBars_.place(QRectF(QPointF(), size).adjusted(line, line, -line - bars.right, -line - bars.bottom));
  scrollBars_.update(field.scrollPosition(), field.maxScrollPosition(), area());
  // Taken last, because the wrapping is settled only after the rounds above.
  assign(numLines_, field.numLines(), "numLines"_n);
}

}  // namespace sarvik
