#pragma once

#include "toolkit/controls/skin.h"

namespace sarvik {

// A stretch of a line or an area without gaps, with no more points than the screen can show.
struct PathRun {
  std::vector<QPointF> points;
  std::vector<QPointF> minimums;  // the lower edge of an area
};

// Draws the runs of a series into the series' drawing, by the series' styles; "form" shapes the line.
class PathRenderer : public Skin {
  KV_OBJECT(PathRenderer)

 public:
  virtual void drawRuns(Drawing& drawing, const std::vector<PathRun>& runs, double baseLine) const = 0;

 protected:
  virtual std::vector<double> dashes() const { return {}; }  // of the line; see parseDashes()
  void drawLines(Drawing& drawing, const std::vector<PathRun>& runs, const IStroke* stroke) const;
};

// The style "lineSegmentRenderer": a line in "lineStroke". On the display it is a legend marker.
class LineRenderer : public PathRenderer {
  KV_OBJECT(LineRenderer)

 public:
  void drawRuns(Drawing& drawing, const std::vector<PathRun>& runs, double baseLine) const override;

 protected:
  void updateDisplay(QSizeF size) override;
};

// The style "areaRenderer": "areaFill", whose gradient spans from the top to the base line, under a line in
// "areaStroke". On the display it is a legend marker.
class AreaRenderer : public PathRenderer {
  KV_OBJECT(AreaRenderer)

 public:
  void drawRuns(Drawing& drawing, const std::vector<PathRun>& runs, double baseLine) const override;

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
