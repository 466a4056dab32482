/*
 * Puts named pages of ready-made lines into the registry, from which registeredLines copies them
 * by name. Each page function returns one page, built from pageLine and, for a fixed set of
 * choices, choiceLine; the registration at the end collects them. An unknown name yields no lines
 * and no error, so a page's name must match the builder's text to the letter. Where a variable
 * begins with an object such as chart, series or dp, the record must hold that object under the
 * same key.
 */
#include "core/class_info.h"
#include "dashboard/metadata/property_features.h"

// The named pages of lines that the builders take from the registry. Their variables are rooted in the record
// of the description.
namespace sarvik {

// Only carries them into the registry.
class DescriberPages : public Object {
  KV_OBJECT(DescriberPages)
};

namespace {

// Pages that pass no order leave 0 in their lines; HeaderPage, for one, numbers its copies afresh.
MemberFeatures pageLine(const char* variable, const char* label, const char* type, int order = 0) {
  return describeMember(variable, PropertyLabel{label}, PropertyType{type}, PropertyOrder{order});
}

// The choices are a single text, separated by commas, kept as an enumeration on an ordinary line
// of type enum.
MemberFeatures choiceLine(const char* variable, const char* label, const char* choices) {
  MemberFeatures line = pageLine(variable, label, "enum");
  line.features.add(PropertyEnumeration{choices});
  return line;
}

// The orders 1 to 3 say when a line applies: with several tabs in a panel, otherwise, with several tabs.
PropertyPage panelStyling() {
  // Two lines edit the same sarvikComponentContainer.label, so only their label and order tell
  // them apart: 2 for Title, 3 for Tab Title. Renumbering the first three changes when they apply.
  return {"group::PanelStyling",
          {pageLine("panel.panelTitle", "Panel Title", "string", 1),
           pageLine("sarvikComponentContainer.label", "Title", "string", 2),
           pageLine("sarvikComponentContainer.label", "Tab Title", "string", 3),
           pageLine("panel.frameless", "Frameless", "boolean", 4),
           pageLine("panel.headerColors", "Header Colors", "DoubleColorsEditor", 5),
           pageLine("sarvikComponentContainer.backgroundColor", "Background Color", "color", 6),
           pageLine("sarvikComponentContainer.backgroundAlpha", "Background Alpha", "number", 7),
           pageLine("sarvikComponentContainer.borderSkin.borderColor", "Border Color", "color", 8),
           pageLine("sarvikComponentContainer.borderSkin.borderThickness", "Border Thickness", "number", 9),
           pageLine("sarvikComponentContainer.borderSkin.cornerRadius", "Corner Radius", "number", 10)}};
}

PropertyPage legendPage() {
  return {
      "group::Legend",
      {pageLine("showLegend", "Show Legend", "boolean"), pageLine("kvLegend.color", "Text Color", "color"),
       pageLine("kvLegend.fontSize", "Font Size", "number")}};
}

// Both lines act on the wrapper, not on the widget inside it.
PropertyPage scrollBarsPage() {
  return {"group::PanelScrollBars",
          {choiceLine("sarvikComponentContainer.horizontalScrollPolicy", "Horizontal", "auto,on,off"),
           choiceLine("sarvikComponentContainer.verticalScrollPolicy", "Vertical", "auto,on,off")}};
}

// These variables have no object before them yet. HeaderPage puts "chart" before each copy and
// numbers it, so "kvheaderFontSize" becomes "chart.kvheaderFontSize" and the eight lines take
// eight orders in a row.
PropertyPage headerFontPage() {
  return {"group::GridHeaderFontPage",
          {pageLine("kvheaderFontFamily", "Font", "FontFamilyEditor"),
           pageLine("kvheaderFontSize", "Font Size", "number"),
           choiceLine("kvheaderFontWeight", "Weight", "normal,bold"),
           choiceLine("kvheaderFontStyle", "Style", "normal,italic"),
           choiceLine("kvheaderTextDecoration", "Decoration", "none,underline"),
           pageLine("kvheaderLetterSpacing", "Letter Spacing", "number"),
           choiceLine("kvheaderTextAlign", "Alignment", "left,center,right"),
           pageLine("kvheaderColor", "Color", "color")}};
}

PropertyPage radiusAxisPage() {
  return {"group::KvLinearAxisRadiusAxis",
          {pageLine("radiusAxis.title", "Title", "string"),
           pageLine("radiusAxis.autoAdjust", "Auto Adjust", "boolean"),
           pageLine("radiusAxis.minimum", "Minimum", "number"),
           pageLine("radiusAxis.maximum", "Maximum", "number")}};
}

// The class name is part of the page name: "KvPieChart" gives "group::KvPieChartWithSeries".
PropertyPage piePage(const QString& chartClass) {
  return {"group::" + chartClass + "WithSeries",
          {pageLine("chart.showDataTips", "Show Data Tips", "boolean"),
           pageLine("chart.innerRadius", "Inner Radius", "number"),
           pageLine("series.startAngle", "Start Angle", "number"),
           choiceLine("series.labelPosition", "Labels", "none,inside,outside,callout,insideWithCallout"),
           pageLine("series.reorderSeries", "Reorder/Rename", "button")}};
}

PropertyPage slicePage(const QString& chartClass) {
  MemberFeatures fill = pageLine("series.fills_color_", "Fill", "AdvancedFillEditor");
  // Only the fill names a category; the six lines on "dp" carry none from here.
  fill.features.add(PropertyCategory{"Series", "ChartsContext.SeriesBaseCategoryName"});
  return {"group::" + chartClass + "SeriesAndDataProviders",
          {fill, pageLine("dp.assignedDisplayName", "Display Name", "DisplayNameEditor"),
           pageLine("dp.assignedDataTip", "Data Tip", "DataTipEditor"),
           pageLine("dp.dataDefinition", "Data Definition", "DataDefinitionEditor"),
           pageLine("dp.dateRange", "Date Range", "SarvikTimeRangePickerEditor"),
           pageLine("dp.rollup", "Rollup", "SarvikRollupPickerEditor"),
           pageLine("dp.deleteSarvikValue", "Delete", "deleteSeriesEditor")}};
}

}  // namespace

// A pie class has two pages here, each named after the class; the flat and the 3D pie get equal
// lines under different names.
KV_REGISTER(DescriberPages, Object, "")
    .feature(panelStyling())
    .feature(legendPage())
    .feature(scrollBarsPage())
    .feature(headerFontPage())
    .feature(radiusAxisPage())
    .feature(piePage("KvPieChart"))
    .feature(slicePage("KvPieChart"))
    .feature(piePage("KvPieChart3D"))
    .feature(slicePage("KvPieChart3D"));

}  // namespace sarvik
