/*
 * Measures a graphic with 2,000 bound labels and 1,000 shapes: loading it, then asking for new
 * values and showing them. The host serves both the graphic and the values. For each round the
 * values are changed on the host, pollOnce() drives the clock until the labels have been asked
 * for, and the label texts before and after are compared. Thread time is used throughout, so only
 * the work of the painting thread counts.
 */
#include <QScopedValueRollback>

#include "dashboard/section.h"
#include "measure.h"
#include "px/labels/px_label.h"
#include "px/panes/px_canvas_pane.h"
#include "px/stage/px_stage_container.h"
#include "rig/building_rig.h"
#include "rig/documents.h"
#include "viewer/shell/orvalt_viewer_mobile.h"

namespace sarvik {

namespace {

constexpr int graphicLabels = 2000, graphicShapes = 1000;

// Two points of each of the building's thousand rooms.
QString pointOfLabel(int i) {
  const int floor = i / 100 + 1;
  return QString::asprintf("/Floors/Floor%02d/Room%02d%02d/%s", floor, floor, i % 50 + 1,
                           i / 50 % 2 ? "CO2" : "Damper");
}

// Both kinds stand 50 to a row, the labels in 40 rows and the shapes in 20 of twice the height, so
// every other row of labels lies over shapes. The percent signs around out.value have no digit
// behind them, so arg() passes them by.
QString graphicMarkup() {
  QString markup =
      R"(<px version="1.0"><content><CanvasPane layout="0,0,100%,100%" scale="fit" viewSize="2300,1300">)";
  for (int i = 0; i < graphicShapes; ++i)
    markup += QStringLiteral(R"(<%1 geom="%2,%3,40,20" fill="#dde8ee" stroke="gray"/>)")
                  .arg(i % 2 ? "Rect" : "Ellipse")
                  .arg(i % 50 * 46)
                  .arg(i / 50 * 64);
  for (int i = 0; i < graphicLabels; ++i)
    markup += QStringLiteral(
                  R"(<BoundLabel layout="%1,%2,44,20" text="-"><BoundLabelBinding ord="station:|slot:%3">)"
                  R"(<ObjectToString name="text" format="%out.value%"/></BoundLabelBinding></BoundLabel>)")
                  .arg(i % 50 * 46)
                  .arg(i / 50 * 32)
                  .arg(pointOfLabel(i));
  return markup + "</CanvasPane></content></px>";
}

QStringList labelTexts(const PxStageContainer& stage) {
  QStringList texts;
  // The cast relies on the pane that graphicMarkup() puts at the root. Shapes are skipped, so the
  // texts come in the order of the labels.
  for (Node* child : static_cast<PxCanvasPane*>(stage.getChildAt(0))->content()->getChildren())
    if (const auto* label = dynamic_cast<PxLabel*>(child)) texts += label->text();
  return texts;
}

struct Poll {
  double asking = 0, showing = 0;
};

// The questions may leave in several batches, and asking adds up the time for all of them. For
// showing, each answer overwrites the one before, so only the last counts, together with the frame
// and the picture after it.
Poll pollOnce(BuildingRig& rig) {
  const auto timeOf = [](const std::function<void()>& work) {
    return measure::best(1, work, measure::threadTime);
  };
  Poll poll;
  rig.host.resetCounts();
  while (rig.host.methods("getValue") < graphicLabels) {
    poll.asking += timeOf([&] { rig.clock.advance(100); });
    poll.showing = timeOf([&] { rig.http.await(); });
  }
  poll.showing += timeOf([&] {
    rig.frame();
    rig.picture();
  });
  return poll;
}

// The station works in a thread of its own, which is not counted.
const Section graphics("graphics", [] {
  // Declared before the rig, so the former value comes back only after the rig is gone.
  const QScopedValueRollback<QString> hostType(OrvaltViewerMobile::defaultApi, "razorud");
  BuildingRig rig({1920, 1080});
  rig.host.setFile("px/large.px", graphicMarkup().toUtf8());
  rig.show(document(R"(<components:PxIncludeComponent id="graphic" width="100%" height="100%"/>)"));
  auto& stage = rig.find<PxStageContainer>("graphic.stageContainer");
  const auto showAll = [&] {
    rig.find("graphic").set("ord"_n, "file:^px/large.px");
    // The source arrives some time after the ord is set, and a picture before that would show no
    // graphic.
    rig.waitUntil([&] { return !stage.pxSource().isEmpty(); });
    rig.frame();
    rig.picture();
  };
  measure::print("a graphic of 2,000 bound labels and 1,000 shapes: ord to first picture",
                 measure::best(1, showAll, measure::threadTime), "ms", "200");

  rig.wait(6000);
  // Each of the two keeps its own best, so they may come from different rounds.
  double asking = std::numeric_limits<double>::infinity(), showing = asking;
  for (int round = 1; round <= 7; ++round) {
    const QStringList before = labelTexts(stage);
    for (int i = 0; i < graphicLabels; ++i)
      rig.host.setValue(pointOfLabel(i), QString::number(2000 + i % 80 + round));
    const Poll poll = pollOnce(rig);
    asking = std::min(asking, poll.asking);
    showing = std::min(showing, poll.showing);
    // With not_equal_to this holds only if both lists are equally long and every text differs from
    // its predecessor, so a single stale label is enough to fail.
    if (!std::ranges::equal(before, labelTexts(stage), std::not_equal_to()))
      throw Error("A label has not changed");
  }
  measure::print("all their values changed: the station's answer to picture", showing, "ms", "20");
  measure::print("  the question before it", asking, "ms");
});

}  // namespace

}  // namespace sarvik
