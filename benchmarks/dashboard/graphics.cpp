#include "dashboard/section.h"
#include "measure.h"
#include "px/labels/px_label.h"
#include "rig/documents.h"
#include "rig/rig.h"

namespace sarvik {
namespace {

constexpr int graphicLabels = 2000, graphicShapes = 1000;

QString graphicMarkup() {
  QString markup =
      R"(<pxPanes:PxCanvasPane id="pane" width="100%" height="100%" scaleMode="fit" viewSizeWidth="2300" viewSizeHeight="1300">)";
  for (int i = 0; i < graphicShapes; ++i)
    markup += QStringLiteral(R"(<pxShapes:%1 geom="%2,%3,40,20" fill="#dde8ee" stroke="gray"/>)")
                  .arg(i % 2 ? "PxRect" : "PxEllipse")
                  .arg(i % 50 * 46)
                  .arg(i / 50 * 64);
  for (int i = 0; i < graphicLabels; ++i)
    markup += QStringLiteral(R"(<components:KvBoundLabel x="%1" y="%2" width="44" height="20" text="%3"/>)")
                  .arg(i % 50 * 46)
                  .arg(i / 50 * 32)
                  .arg(i / 10.0);
  return document(markup + "</pxPanes:PxCanvasPane>");
}

const Section graphics("graphics", [] {
  Rig rig({1920, 1080});
  const QString markup = graphicMarkup();
  const auto showAll = [&] {
    rig.show(markup);
    rig.picture();
  };
  measure::print("2,000 bound labels and 1,000 shapes: markup to first picture",
                 measure::best(1, showAll, measure::processorTime), "ms", "200");

  const std::vector<Node*> children = rig.find<Container>("pane.content").getChildren();
  int round = 0;
  const auto changeAll = [&] {
    ++round;
    for (size_t i = graphicShapes; i < children.size(); ++i)
      static_cast<PxLabel*>(children[i])->setText(QString::number(double(i % 900 + round) / 10));
    rig.frame();
    rig.picture();
  };
  measure::print("all their texts changed: to picture", measure::best(7, changeAll, measure::processorTime),
                 "ms", "20");
});

}  // namespace
}  // namespace sarvik
