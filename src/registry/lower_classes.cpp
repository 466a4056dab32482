/*
 * Decides by base class which classes may be inspected and which lines they get in addition to
 * their own. The lists are built on the first call of linesByKind and kept as statics, so the
 * references it returns stay valid and no caller owns them.
 */
#include "registry/lower_classes.h"

#include "dashboard/metadata/property_features.h"
#include "live/values/value_series.h"
#include "runtime/objects/stored_members.h"
#include "toolkit/charts/axes/axis.h"
#include "toolkit/charts/base/series.h"

namespace sarvik {

// The kind alone is not enough: a class that isDescribed rejects is left out even if it derives
// from one of the three bases.
bool isInspectableByKind(const ClassInfo& type) {
  return isDescribed(type) && (type.isA(SarvikValue::staticClass()) ||
                               type.isA(ChartElement::staticClass()) || type.isA(Axis::staticClass()));
}

static std::vector<MemberFeatures> linesOfAnyValue(std::vector<MemberFeatures> further) {
  // The common lines go in at the front, so a line passed in, such as the one for deletion, ends
  // up last.
  further.insert(
      further.begin(),
      {describeMember("this", PropertyLabel{"Value"}, PropertyType{"null"}),
       describeMember("assignedDisplayName", PropertyLabel{"Display Name"}, PropertyType{"DisplayNameEditor"},
                      PropertyFlags{{{"autoUpdateGroupCaption", true}}}),
       describeMember("assignedDataTip", PropertyLabel{"Data Tip"}, PropertyType{"DataTipEditor"}),
       describeMember("dataDefinition", PropertyType{"DataDefinitionEditor"}),
       describeMember("dateRange", PropertyType{"SarvikTimeRangePickerEditor"}),
       describeMember("rollup", PropertyType{"SarvikRollupPickerEditor"})});
  return further;
}

const std::vector<MemberFeatures>& linesByKind(const ClassInfo& type) {
  using Lines = std::vector<MemberFeatures>;
  static const Lines none;
  static const Lines ofHistory = linesOfAnyValue({});  // what shows it offers to delete it
  static const Lines ofValue = linesOfAnyValue(
      {describeMember("deleteSarvikValue", PropertyLabel{"Delete"}, PropertyType{"deleteSeriesEditor"})});
  static const Lines ofSeries = {
      describeMember("displayName", PropertyType{"DisplayNameEditor"}),
      describeMember("reorderSeries", PropertyLabel{"Reorder/Rename"}, PropertyType{"button"}),
      describeMember("deleteSeries", PropertyLabel{"Delete"}, PropertyType{"deleteSeriesEditor"})};
  // The first match wins, so the value series must be asked about before the general value;
  // otherwise one that is both would get the delete line too. A type that matches none of the
  // three gets the empty list.
  if (type.isA(SarvikValueSeries::staticClass())) return ofHistory;
  if (type.isA(SarvikValue::staticClass())) return ofValue;
  return type.isA(Series::staticClass()) ? ofSeries : none;
}

}  // namespace sarvik
