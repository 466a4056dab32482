/*
 * Turns the pointer events of a chart into the angles and the zoom of its view in space. A press
 * remembers the point and the angles, moves set new angles from those, and a release ends the
 * drag. Press, move and wheel do nothing while view() is none, that is without a target or with
 * one that is no IChart3D.
 */
#include "charts/space/chart_3d_interaction.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(Chart3DInteraction, Object, "com.tolvane.sarvik.components.chartHelpers")
    .writeOnly("targetObject", &Chart3DInteraction::setTargetObject)
    .property("targetChart", &Chart3DInteraction::targetChart);

void Chart3DInteraction::setTargetObject(ChartBase* chart) {
  moveListeners(chart_, chart,
                {{"mouseDown"_n, {this, &Self::pressed}},
                 {"mouseMove"_n, {this, &Self::moved}},
                 {"mouseWheel"_n, {this, &Self::wheelTurned}}});
  chart_ = chart;
}

void Chart3DInteraction::pressed(PointerEvent& event) {
  if (!view()) return;
  event.preventDefault();  // the finger neither scrolls nor swipes
  press_ = QPointF(std::trunc(event.stageX()), std::trunc(event.stageY()));
  elevation_ = view()->elevationAngle();
  rotation_ = view()->rotationAngle();
  // The release is heard on the stage, since the pointer may have left the chart by then.
  Stage::instance().addEventListener("mouseUp"_n, {this, &Self::released});
}

void Chart3DInteraction::moved(PointerEvent& event) {
  constexpr double pixelsADegree = 5;
  if (!press_ || !view()) return;
  if (!event.buttonDown) return released();  // outside of the window
  // Measured from the press and not from the last move, so errors can't add up. A way of 50 pixels
  // in x and 10 in y gives 10 degrees less rotation and 2 more elevation than at the press.
  const QPointF way = (event.stagePoint - *press_) / pixelsADegree;
  view()->setElevationAngle(elevation_ + way.y());
  view()->setRotationAngle(rotation_ - way.x());
}

void Chart3DInteraction::released() {
  press_.reset();
  Stage::instance().removeEventListener("mouseUp"_n, {this, &Self::released});
}

void Chart3DInteraction::wheelTurned(PointerEvent& event) {
  constexpr double step = 0.15;
  if (!view()) return;
  event.stopPropagation();
  event.preventDefault();
  view()->setZoom(view()->zoom() + (event.delta > 0 ? step : -step));
}

}  // namespace sarvik
