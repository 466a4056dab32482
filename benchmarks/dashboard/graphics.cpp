#include "dashboard/section.h"
#include "measure.h"
#include "px/bindings/ord_value_listener.h"
#include "px/panes/px_canvas_pane.h"
#include "px/stage/px_stage_container.h"
#include "rig/documents.h"
#include "rig/rig.h"

namespace sarvik {

namespace {

constexpr int graphicLabels = 2000, graphicShapes = 1000;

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
                  R"(<BoundLabel layout="%1,%2,44,20" text="-"><BoundLabelBinding ord="slot:/Points/P%3">)"
                  R"(<ObjectToString name="text"/></BoundLabelBinding></BoundLabel>)")
                  .arg(i % 50 * 46)
                  .arg(i / 50 * 32)
                  .arg(i);
  return markup + "</CanvasPane></content></px>";
}

// Without a host: the values enter where a connector puts them.
const Section graphics("graphics", [] {
  Rig rig({1920, 1080});
  rig.show(document(R"(<components:PxIncludeComponent id="graphic" width="100%" height="100%"/>)"));
  auto& stage = rig.find<PxStageContainer>("graphic.stageContainer");
  const QString markup = graphicMarkup();
  const auto showAll = [&] {
    stage.deserializePx(markup);
    rig.frame();
    rig.picture();
  };
  measure::print("a graphic of 2,000 bound labels and 1,000 shapes: markup to first picture",
                 measure::best(1, showAll, measure::processorTime), "ms", "200");

  std::vector<SarvikExpression*> results;
  for (Node* child : static_cast<PxCanvasPane*>(stage.getChildAt(0))->content()->getChildren())
    if (const auto* label = dynamic_cast<PxWidget*>(child))
      results.push_back((*label->ordValueListeners())[0].as<OrdValueListener>()->getExpressionForFormat());
  int round = 0;
  const auto changeAll = [&] {
    ++round;
    for (size_t i = 0; i < results.size(); ++i)
      results[i]->setResult(QString::number(double(i % 900 + round) / 10));
    rig.frame();
    rig.picture();
  };
  measure::print("all their values changed: to picture", measure::best(7, changeAll, measure::processorTime),
                 "ms", "20");
});

}  // namespace

}  // namespace sarvik
