// The group as the renderer of a row, and the search among its own renderers.

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "canvas/properties/dynamic_property.h"
#include "canvas/repeaters/repeated_row.h"
#include "runtime/objects/members.h"
#include "sheets/repeating/ieditable_repeater_data.h"
#include "toolkit/visibility.h"

namespace sarvik {

using Group = KvScalableAbsoluteLayoutPanel;

void Group::dataChanged() {
  WithGroupMachinery::dataChanged();
  const Ref<Object> row = rowOfChartItem(data());
  // Data that is no chart item leaves the row and the rows as a repeater may have set them.
  if (!row) return;
  // A chart item's row comes without editable rows, so those of an earlier use must not stay
  // behind it.
  setRepeaterData(nullptr);
  setRepeaterChildData(row);
}

void Group::setQueryProperties(const Ref<ObservableList>& properties) {
  // Without this return the next line would take the parent away from a collection that stays in
  // use.
  if (properties.get() == queryProperties_.get()) return;
  if (queryProperties_) queryProperties_->setParent(nullptr);
  assign(queryProperties_, toParentedCollection(properties), "queryProperties"_n, [this] {
    if (queryProperties_) queryProperties_->setParent(this);
    requestFill();
  });
}

// A repeater gives the rows with each refresh, in which the same row may hold other values.
void Group::setRepeaterData(IEditableRepeaterData* rows) {
  rows_ = dynamic_cast<Object*>(rows);
  requestFill();
}

void Group::setRepeaterChildData(const Value& row) {
  assign(row_, row, "repeaterChildData"_n, [this] { requestFill(); });
}

// Only marks the work, so that several changes before the next commit, such as the rows and the
// row in dataChanged, lead to one fill.
void Group::requestFill() {
  rowChanged_ = true;
  invalidateProperties();
}

void Group::commitRow() {
  // The mark is cleared even if there are no query properties yet; nothing is lost, as
  // setQueryProperties requests a fill when they arrive.
  if (!std::exchange(rowChanged_, false) || !queryProperties_) return;
  const Ref<Object> row = row_.object(), rows = rows_;
  if (row)
    return fillQueryProperties(*queryProperties_, *row, dynamic_cast<IEditableRepeaterData*>(rows.get()));
  // A renderer that waits in the cache must not edit the row that it showed last.
  for (const auto& property : propertiesIn(queryProperties_)) property->setRow(nullptr, nullptr);
}

// --- the search ---

static void showRenderer(Node& renderer, bool shown) {
  if (auto* component = dynamic_cast<Component*>(&renderer)) setShown(*component, shown);
}

void Group::searchFieldChanged() {
  // While the search value is empty all renderers are shown whatever the field is, so a new field
  // changes nothing.
  if (!querySearchValue_.isEmpty()) requestSearch();
}

void Group::requestSearch() {
  isSearchRequested_ = true;
  invalidateProperties();
}

void Group::rowsShown() {
  // New rows may move the match or bring the first one, so a search that is set up runs again.
  if (isSearchRequested_ || (!querySearchField_.isEmpty() && !querySearchValue_.isEmpty())) requestSearch();
}

// Whoever takes it out of the cache knows nothing of this search.
void Group::rendererReleased(Node& renderer) {
  if (queryShowOnlySearchResult_) showRenderer(renderer, true);
}

// Returns the child index of the first renderer whose field contains the wanted text in any letter
// case, or -1: "PUMP" finds "Feed pump 2".
int Group::findSearchedRenderer(const Container& panel) const {
  const Name field = querySearchField_;
  const QString wanted = querySearchValue_.toLower();
  for (int index = 0; index < panel.numChildren(); ++index) {
    const auto* renderer = dynamic_cast<IRepeaterChildRenderer*>(panel.getChildAt(index));
    const Value row = renderer ? renderer->repeaterChildData() : Value();
    const Value text = fieldOf(row.object(), field);
    // Only texts are compared; a field that holds the number 12 is not found by "12".
    if (text.isText() && text.toText().toLower().contains(wanted)) return index;
  }
  return -1;
}

void Group::search() {
  // Cleared even when there is no panel to search, since rowsShown asks again as long as field and
  // value are set.
  isSearchRequested_ = false;
  const Ref<KvAbsoluteLayoutPanel> panel = contentPanel();
  if (!panel) return;
  const bool searches = query() && !querySearchField_.isEmpty() && !querySearchValue_.isEmpty();
  const int match = searches ? findSearchedRenderer(*panel) : -1;
  const bool showsAll = !searches || !queryShowOnlySearchResult_;
  // If only the result is to be shown and nothing matches, match is -1, equals no index, and all
  // renderers are hidden.
  for (int index = 0; index < panel->numChildren(); ++index)
    showRenderer(*panel->getChildAt(index), showsAll || index == match);
  // The selection marks the match among its neighbours; with no match it stays where it was.
  if (showsAll && match >= 0) panel->setSelectedIndex(match);
}

}  // namespace sarvik
