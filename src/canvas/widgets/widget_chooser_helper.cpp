/*
 * Prepares a new widget for placing: its initial styles are applied, it is put into a wrapper, and
 * the wrapper gets a readable label. The label comes from a fixed table keyed by class name
 * without package, and ends in a number from a counter that all kinds of widget share.
 */
#include "canvas/widgets/widget_chooser_helper.h"

#include <QDebug>

namespace sarvik {

namespace {

const QHash<QString, QString>& nameMap() {
  static const QHash<QString, QString> labels{
      {"KvDynamicChart", "Chart - Dynamic"},
      {"KvLineChart", "Chart - Line"},
      {"KvAreaChart", "Chart - Area"},
      {"KvBarChart", "Chart - Bar"},
      {"KvColumnChart", "Chart - Column"},
      {"KvPieChart", "Chart - Pie"},
      {"RadarChart", "Chart - Radar (old)"},
      {"KvRadarChart", "Chart - Radar"},
      {"KvLineChart3D", "3D Chart - Line"},
      {"KvAreaChart3D", "3D Chart - Area"},
      {"KvBarChart3D", "3D Chart - Bar"},
      {"KvColumnChart3D", "3D Chart - Column"},
      {"KvPieChart3D", "3D Chart - Pie"},
      {"ConnectionGauge", "Gauge - Grey"},
      {"KvBlackCircularGauge", "Gauge - Black"},
      {"KvWhiteCircularGauge", "Gauge - White"},
      {"KvBlackSemiCircularGauge", "Gauge - Semi-Circular"},
      {"KvBlackHorizontalGauge", "Gauge - Horizontal"},
      {"KvBlackVerticalGauge", "Gauge - Vertical"},
      {"KvTextIndicator", "Indicator - Text"},
      {"NumericIndicator", "Indicator - Numeric"},
      {"KvAlphaNumericIndicator14", "Indicator - Alpha Numeric 1"},
      {"KvAlphaNumericIndicator35", "Indicator - Alpha Numeric 2"},
      {"KvRichTextEditor", "Rich Text Editor"},
      {"KvValueList", "Point-List"},
      {"KvHistoryTable", "Historic Point-List (old)"},
      {"KvHistoryTable2", "Historic Point-List"},
      {"IFrame", "Portlet"},
      {"DockableIFrame", "Portlet"},
      {"KvButton", "Button"},
      {"KvMedia", "Media"},
      {"KvTextInput", "Text Input"},
      {"KvTextArea", "Text Area"},
  };
  return labels;
}

// Cuts at the first "::", so "a.b::KvButton" becomes "KvButton"; a name without it is returned
// whole.
QString withoutPackage(const QString& className) {
  const qsizetype end = className.indexOf(u"::");
  return end < 0 ? className : className.mid(end + 2);
}

}  // namespace

Ref<SarvikComponentContainer> SarvikWidgetChooserHelper::createWidget(Component& widget, bool fill) {
  auto wrapper = make<SarvikComponentContainer>();
  if (fill) {
    widget.setPercentWidth(100);
    widget.setPercentHeight(100);
  }
  wrapper->addChild(&initStyles(widget));
  wrapper->setLabel(generateLabel(widget.classInfo().qualifiedName()));
  return wrapper;
}

// The most general class speaks first.
Component& SarvikWidgetChooserHelper::initStyles(Component& widget) {
  // The list is reversed and the widget's own class added last, so where two classes set the same
  // style, the more specific one wins.
  std::vector<const ClassInfo*> classes = widget.classInfo().bases();
  std::ranges::reverse(classes);
  classes.push_back(&widget.classInfo());
  for (const ClassInfo* type : classes)
    if (const auto* styles = type->ownFeatures().find<InitialStyles>()) styles->apply(widget);
  return widget;
}

QString SarvikWidgetChooserHelper::getComponentName(const QString& className) {
  return nameMap().value(withoutPackage(className));
}

QString SarvikWidgetChooserHelper::generateLabel(const QString& className) {
  QString label = getComponentName(className);
  // Only a class that is not in the table gives a null string; it is logged and its bare class
  // name serves as the label.
  if (label.isNull()) {
    qDebug().noquote() << "Name not found for class" << className;
    label = withoutPackage(className);
  }
  // The number counts labels, not widgets of one kind: a pie chart and then a button become "Chart
  // - Pie 1" and "Button 2".
  return label + u' ' + QString::number(++numWindows);
}

}  // namespace sarvik
