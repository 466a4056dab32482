/*
 * Three thin types over SegmentIndicator. Each differs only in the cell layout that its
 * constructor passes on, so that everything else stays in the base.
 */
#pragma once

#include "toolkit/gauges/segments/segment_indicator.h"

namespace sarvik {

// The kit's indicators, with 7, 14 and 35 segments a character.

class NumericIndicator : public SegmentIndicator {
  KV_OBJECT(NumericIndicator)
 public:
  NumericIndicator() : SegmentIndicator(SegmentCells::seven()) {}
};

class AlphaNumericIndicator14 : public SegmentIndicator {
  KV_OBJECT(AlphaNumericIndicator14)
 public:
  AlphaNumericIndicator14() : SegmentIndicator(SegmentCells::fourteen()) {}
};

class AlphaNumericIndicator35 : public SegmentIndicator {
  KV_OBJECT(AlphaNumericIndicator35)
 public:
  AlphaNumericIndicator35() : SegmentIndicator(SegmentCells::dots()) {}
};

}  // namespace sarvik
