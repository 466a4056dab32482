#pragma once

#include "toolkit/component.h"
#include "toolkit/gauges/segments/segment_cells.h"

namespace sarvik {

// A text as a row of cells with lit and unlit segments, on a dark ground, in the middle of the component.
class SegmentIndicator : public Component {
  KV_OBJECT(SegmentIndicator)
  KV_MEMBER_THEN(int, numChars, setNumChars, contentChanged, 10)

 public:
  const QString& text() const { return text_; }
  virtual void setText(const QString& text);

  std::vector<SegmentCells::Lit> shownCells() const;  // padded, cut or rotated
  QSizeF naturalSize() const;                         // unscaled

 protected:
  explicit SegmentIndicator(const SegmentCells& cells) : cells_(cells) {}

  virtual void contentChanged() { invalidateLayout(); }
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  size_t cellCount() const;
  bool rotates() const;
  void rotate();
  double length(Name style) const;

  const SegmentCells& cells_;
  QString text_;
  std::vector<SegmentCells::Lit> spelled_;
  size_t rotation_ = 0;
  PendingCall nextRotation_;
};

}  // namespace sarvik
