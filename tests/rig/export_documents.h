/*
 * Puts together the markup fragments of a dashboard with charts and export buttons. A provider
 * goes into a wrapper beside the widget that binds to it, and the id in the provider's attributes
 * is the one that lineChart() takes. The results declare no namespaces, so they belong inside
 * storedDashboard() or document().
 */
#pragma once

#include "rig/documents.h"

// What tests and benchmarks of exports put their dashboards together from.
namespace sarvik::markup {

// A button, placed on a canvas, that runs an action: `ExportPdfAction selfOnly="true"`.
inline QString actionButton(const QString& id, const QString& action, int x = 0,
                            const QString& event = "click") {
  // The action lands between "datatypes:" and "/>", so it may bring attributes along but no child
  // elements. Buttons are 90 wide at y 0; several in a row need x values at least 90 apart.
  return QStringLiteral(R"(<components:SarvikComponentContainer x="%3" y="0" width="90" height="48">
 <components:sarvikBehaviors><datatypes:SarvikBehaviorCollection><datatypes:SarvikBehavior event="%4">
  <datatypes:action><datatypes:%2/></datatypes:action>
 </datatypes:SarvikBehavior></datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>
 <mx:Button id="%1" label="%1" width="100%" height="100%"/>
</components:SarvikComponentContainer>)")
      .arg(id, action, QString::number(x), event);
}

// A SarvikValue or SarvikValueSeries of a point of the sample building: "/AHU1/SupplyTemp".
inline QString provider(const QString& element, const QString& point, const QString& attributes = {}) {
  // The element name is also used in the closing tag and must therefore be bare; an id belongs in
  // the attributes.
  return QStringLiteral(R"(<datatypes:%1 %4><datatypes:dataDefinition>
 <datatypes:SarvikNumericDataDefinition navOrd="slot:%2" data="slot:%3"/>
</datatypes:dataDefinition></datatypes:%1>)")
      .arg(element, point.left(point.lastIndexOf(u'/')), point, attributes);
}

// Several providers can be passed as one joined string, as they stand side by side in the
// collection.
inline QString wrapper(const QString& attributes, const QString& providers, const QString& widget) {
  return "<components:SarvikComponentContainer " + attributes +
         "><components:sarvikDataProviders><datatypes:SarvikParentedCollection>" + providers +
         "</datatypes:SarvikParentedCollection></components:sarvikDataProviders>" + widget +
         "</components:SarvikComponentContainer>";
}

// Of the series with that id.
inline QString lineChart(const QString& series) {
  // The axes take their ids from the series: "s" gives "sTime" and "sValue", which the line series
  // refers to. Two charts of the same series in one document would therefore repeat ids.
  return QStringLiteral(R"(<components:KvLineChart width="100%" height="100%">
 <components:horizontalAxisRenderers><mx:Array><uiHelpers:KvAxisRenderer><uiHelpers:axis>
  <charthelpers:KvDateTimeAxis id="%1Time" axisID="DateTime"/>
 </uiHelpers:axis></uiHelpers:KvAxisRenderer></mx:Array></components:horizontalAxisRenderers>
 <components:verticalAxisRenderers><mx:Array><uiHelpers:KvAxisRenderer><uiHelpers:axis>
  <charthelpers:KvLinearAxis id="%1Value"/>
 </uiHelpers:axis></uiHelpers:KvAxisRenderer></mx:Array></components:verticalAxisRenderers>
 <components:series><mx:Array>
  <charthelpers:KvLineSeries dataProvider="{%1.series}" xField="timestamp" yField="value"
   horizontalAxis="{%1Time}" verticalAxis="{%1Value}"/>
 </mx:Array></components:series>
</components:KvLineChart>)")
      .arg(series);
}

}  // namespace sarvik::markup
