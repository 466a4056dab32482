/*
 * Draws a chart part either at once, through render(), or lazily: invalidateRendering() clears
 * isDrawn_, and the next updateDisplay() with a non-empty size redraws. Both ways end in redraw(),
 * which calls draw() only while a chart is found among the parents.
 */
#include "toolkit/charts/base/chart_element.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"

namespace sarvik {

KV_REGISTER(ChartElement, Component, "mx.charts.chartClasses").property("chart", &ChartElement::chart);

ChartBase* ChartElement::chart() const {
  for (Component* above = parent(); above; above = above->parent())
    if (auto* chart = dynamic_cast<ChartBase*>(above)) return chart;
  return nullptr;
}

void ChartElement::render(QSizeF size) {
  setActualSize(size.width(), size.height());
  redraw();
}

void ChartElement::redraw() {
  const Ref<Component> self = this, kept = chart();
  // Set before draw(), so an invalidation made while drawing is kept and leads to another pass.
  isDrawn_ = true;
  drawing().clear();
  if (kept) draw();
}

void ChartElement::invalidateRendering() {
  isDrawn_ = false;
  invalidateDisplay();
}

void ChartElement::invalidateChart() {
  if (ChartBase* holder = chart()) holder->invalidateDisplay();
}

void ChartElement::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (!isDrawn_ && !size.isEmpty()) redraw();
}

void ChartElement::styleChanged(Name name) {
  Component::styleChanged(name);
  invalidateRendering();
}

}  // namespace sarvik
