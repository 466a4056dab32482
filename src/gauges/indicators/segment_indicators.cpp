/*
 * Registers three segment indicators as elements, each taking one text through takesOneText.
 */
#include "gauges/indicators/segment_indicators.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "gauges/parts/gauge_features.h"

namespace sarvik {

KV_REGISTER(NumericIndicator, SegmentIndicator, "")
    .element("varnix", "NumericIndicator")
    .include(takesOneText);

// Here charHeight starts at 20; the other two registrations set no initial height.
KV_REGISTER(AlphaNumericIndicator14, SegmentIndicator, "")
    .element("varnix", "AlphaNumericIndicator14")
    .include(takesOneText)
    .feature(InitialStyles{[](Component& widget) { widget.setStyle("charHeight"_n, 20); }});

KV_REGISTER(AlphaNumericIndicator35, SegmentIndicator, "")
    .element("varnix", "AlphaNumericIndicator35")
    .include(takesOneText);

}  // namespace sarvik
