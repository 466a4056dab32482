/*
 * Lays out a page as three bands, header, content and footer, which are stacked at their preferred
 * heights. The nesting pane moves the widgets into the middle band; this class adds the outer two
 * to the measured height and places all three. The two switches show or hide the labels in header
 * and footer, and the date is renewed with each layout.
 */
#include "px/panes/nesting/px_report_pane.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "core/stored_as.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/px_context.h"
#include "toolkit/controls/spacer.h"
#include "toolkit/visibility.h"

namespace sarvik {

// A switch that was never written reads false while its label shows: documents get only a written one.
static StoredAs onceWritten(bool (PxReportPane::*isOn)() const, Label* (PxReportPane::*label)() const) {
  return {[=](const Object& object) {
    const auto& pane = static_cast<const PxReportPane&>(object);
    // After a write both sides agree, shown with true or hidden with false, and the switch is
    // stored. Before it, false meets a visible label and the result is an empty value.
    return (pane.*isOn)() == (pane.*label)()->visible() ? Value((pane.*isOn)()) : Value();
  }};
}

KV_REGISTER(PxReportPane, PxNestingPane, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxReportPane")
    .feature(PxElement{"ReportPane"})
    .include(holdsWidgets)
    .property("pageNumber", &PxReportPane::pageNumber, &PxReportPane::setPageNumber)
    .with(onceWritten(&PxReportPane::pageNumber, &PxReportPane::headerPageLabel))
    .property("timestamp", &PxReportPane::timestamp, &PxReportPane::setTimestamp)
    .with(onceWritten(&PxReportPane::timestamp, &PxReportPane::footerDateLabel))
    .property("header", &PxReportPane::header)
    .property("footer", &PxReportPane::footer)
    .property("headerLogo", &PxReportPane::headerLogo)
    .property("headerPageLabel", &PxReportPane::headerPageLabel)
    .property("footerDateLabel", &PxReportPane::footerDateLabel);

PxReportPane::PxReportPane() {
  // The page scrolls as a whole, so the bands have their own scrolling turned off below.
  setVerticalScrollPolicy("auto"_n.text());
  // Parts are appended, so this order is also that of the children. The content has to be there
  // before bands() is used, which returns it as the middle one.
  addPart(header_);
  addContent(make<VBox>());
  addPart(footer_);
  for (Container* band : bands()) {
    band->setHorizontalScrollPolicy("off"_n.text());
    band->setVerticalScrollPolicy("off"_n.text());
  }
  header_->setStyle("verticalAlign"_n, "middle");
  header_->addChild(headerLogo_);
  // The spacer takes up the free width and so pushes the page label to the right end.
  header_->add(make<Spacer>())->setPercentWidth(100);
  header_->add(pageLabel_)->setText(QStringLiteral("Page #"));
  footer_->setStyle("horizontalAlign"_n, "right");
  footer_->setStyle("verticalAlign"_n, "middle");
  footer_->addChild(dateLabel_);
}

void PxReportPane::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<SimplePropertySetter>({"logo"})
      .registerSetter<BooleanPropertySetter>({"pageNumber", "timestamp"});
}

void PxReportPane::setPageNumber(bool shown) {
  // This runs even if the value stays the same: a first write of false changes nothing in
  // pageNumber_, yet has to hide the label.
  setShown(*pageLabel_, shown);
  assign(pageNumber_, shown, "pageNumber"_n);
}

void PxReportPane::setTimestamp(bool shown) {
  setShown(*dateLabel_, shown);
  assign(timestamp_, shown, "timestamp"_n);
}

void PxReportPane::commitProperties() {
  PxNestingPane::commitProperties();
  // Without an address the logo keeps the source it has.
  if (const auto address = pictureAddress(logo_, *this)) headerLogo_->setSource(*address);
}

QRectF PxReportPane::calculateClientRect(const QRectF& rect) const {
  constexpr double margin = 15;
  // The bottom gets no margin, and the right one grows by the view metrics: 200 by 100 at the
  // origin with 10 on the right becomes 160 by 85 at (15, 15).
  return PxNestingPane::calculateClientRect(rect).adjusted(margin, margin, -margin - viewMetrics().right, 0);
}

void PxReportPane::measure() {
  PxNestingPane::measure();
  // The base class measures around the content alone, so a content part of 300 with bands of 40
  // and 20 comes to 360.
  setMeasured(measuredWidth(), measuredHeight() + header_->preferredHeight() + footer_->preferredHeight());
}

void PxReportPane::placeChildren() {
  QRectF rect = clientRect();
  for (Container* band : bands()) {
    // Only the position and width of the client area count. Heights of 40, 300 and 20 put the
    // bands at 0, 40 and 340 below its top, even if that passes its bottom.
    rect.setHeight(band->preferredHeight());
    place(*band, rect);
    rect.translate(0, rect.height());
  }
  dateLabel_->setText(dateToText(Date{wallTime()}));
}

}  // namespace sarvik
