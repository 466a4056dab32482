/*
 * Joins the bars, the grid and the ticker to the alarm service of one host. Input from the bars
 * and from the property setters is written into queryFilter_, queryAlarms() sends it, and the
 * answer feeds grid and ticker alike. Setters mark a search instead of sending it, so that several
 * changes can share one query. complete() sets the host and sends the first query, since nothing
 * is asked while host_ is empty. The console also switches to a view of the ticker alone by
 * changing the height of the container around it.
 */
#include "tables/alarms/kv_alarm_console.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/documents/passing_changes.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/walks/parent_search.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"
#include "live/values/alarm_manager.h"
#include "toolkit/visibility.h"

namespace sarvik {

using Console = KvAlarmConsole;

KV_REGISTER(KvAlarmConsole, VBox, "com.tolvane.sarvik.components")
    .element("components", "KvAlarmConsole")
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(ShouldSerializeChildren{false})
    .member("host")
    .bindingOnly()
    .member("alarmsResult")
    .transient()
    .member("queryFilter")
    .transient()
    .property("textSearch", &Console::textSearch, &Console::setTextSearch)
    .property("alarmClass", &Console::alarmClass, &Console::setAlarmClass)
    .property("timestampRange", &Console::timestampRange, &Console::setTimestampRange)
    .property("ackState", &Console::ackState, &Console::setAckState)
    .property("alarmMarque", &Console::alarmMarque)
    .method("queryAlarms", &Console::queryAlarms)
    .method("toggleView", &Console::toggleView)
    .method("showAlarmList", &Console::showAlarmList)
    .method("hideAlarmList", &Console::hideAlarmList)
    .method("presistFilterSettings", &Console::presistFilterSettings)
    .style("verticalGap", StyleType::Number, 0);

KvAlarmConsole::KvAlarmConsole() : queryFilter_(make<Xml>("filter")) {
  setPercentWidth(100);
  setPercentHeight(100);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  // The filter has its four elements from the start, in this order; the setters then only replace
  // their text.
  for (const char* name : {"textSearch", "alarmClass", "timestampRange", "ackState"}) writeFilter(name, "");
  addEventListener("creationComplete"_n, {this, &Console::complete});
}

void KvAlarmConsole::createChildren() {
  VBox::createChildren();
  addChild(bars_);
  addChild(grid_);
  addChild(alarmMarque_);
  const auto on = [this](Object* source, Name type, std::function<void()> act) {
    source->addEventListener(type, Listener(this, [act](Event&) { act(); }));
  };
  // Typing only updates the filter, because the text already equals the field's and so marks no
  // search. The query waits for Enter or the Search button.
  on(bars_->searchText, "change"_n, [this] { setTextSearch(bars_->searchText->text()); });
  on(bars_->searchText, "enter"_n, [this] { queryAlarms(); });
  on(bars_->alarmClass, "change"_n, [this] { setAlarmClass(bars_->alarmClass->value().toText()); });
  on(bars_->search, "click"_n, [this] { queryAlarms(); });
  on(bars_->cancel, "click"_n, [this] { grid_->setSelectedIndex(-1); });
  on(bars_->selectAll, "click"_n, [this] { selectAll(); });
  on(bars_->update, "click"_n, [this] { acknowledge(); });
  on(alarmMarque_, "click"_n, [this] { toggleView(); });
  classes_ = watch(&SarvikAlarmManager::instance(), "alarmClassNames", [this](const Value&) {
    showClasses();
    // The flag is cleared before the query is repeated; if that fails too, its answer sets the
    // flag again for the next change of the names.
    if (std::exchange(queryHasFailed_, false)) queryAlarms();  // now that the host answers again
  });
}

Component* KvAlarmConsole::wrapper() {
  return dynamic_cast<Component*>(findParentOfType<ISarvikComponentContainer>(this));
}

void KvAlarmConsole::complete() {
  if (Component* around = wrapper()) around->addEventListener("resize"_n, {this, &Console::wrapperResized});
  bars_->range->setValue(timestampRange_);
  SarvikAlarmManager& manager = SarvikAlarmManager::instance();
  setHost(manager.host());
  manager.start();
  // Setters that ran while the document was loading may have marked a search. The query below
  // covers it, and a mark left standing would send a second one.
  searchIsPending_ = false;
  queryAlarms();
  showAlarmList();
}

// --- the filter ---

void KvAlarmConsole::writeFilter(const QString& name, const QString& text) {
  // Without a filter there is nothing to write to, and queryAlarms() then sends an empty string.
  if (!queryFilter_) return;
  Xml* element = queryFilter_->first(name);
  (element ? element : queryFilter_->add(name))->setText(text);
}

void KvAlarmConsole::setTextSearch(const QString& text) {
  writeFilter("textSearch", text);
  // This tells a value set from outside from one typed into the field. Typed text is already
  // there; any other is shown in the field and marks a search.
  if (text != bars_->searchText->text()) {
    bars_->searchText->setText(text);
    markSearch();
  }
  assign(textSearch_, text, "textSearch"_n);
}

void KvAlarmConsole::setTimestampRange(const QString& range) {
  writeFilter("timestampRange", range);
  // The comparison must come before the picker and the stored value change, or the difference
  // would be lost. A null range is stored but leaves the picker as it is.
  if (range != timestampRange()) markSearch();
  if (!range.isNull()) bars_->range->setValue(range);
  assign(timestampRange_, range, "timestampRange"_n);
}

void KvAlarmConsole::setAlarmClass(const QString& name) {
  writeFilter("alarmClass", name);
  assign(alarmClass_, name, "alarmClass"_n, [this] { showClasses(); });
  // A new class does not start a search by itself; it only sends one that is already marked. If
  // textSearch and then alarmClass are set, the query goes out here with both, and
  // commitProperties() finds nothing left to send.
  searchIfMarked();
}

void KvAlarmConsole::setAckState(const QString& state) {
  writeFilter("ackState", state);
  assign(ackState_, state, "ackState"_n);
  searchIfMarked();
}

// The list is a new one at each poll, and a class may stand elsewhere in it.
void KvAlarmConsole::showClasses() {
  ComboBox& choice = *bars_->alarmClass;
  choice.setDataProvider(SarvikAlarmManager::instance().alarmClassNames());
  // The search runs from the last entry down and stops at 0 whether or not that one matches, so an
  // unknown class selects the first entry. An empty list gives -1, no selection.
  int index = choice.itemCount() - 1;
  while (index > 0 && labelOf(choice.items()->getItemAt(index), "data") != alarmClass_) --index;
  choice.setSelectedIndex(index);
}

// --- asking ---

void KvAlarmConsole::markSearch() {
  searchIsPending_ = true;
  invalidateProperties();
}

void KvAlarmConsole::searchIfMarked() {
  if (std::exchange(searchIsPending_, false)) queryAlarms();
}

void KvAlarmConsole::commitProperties() {
  VBox::commitProperties();
  searchIfMarked();
}

// The alarms stay when the answer is none, and when it was overtaken. An empty console would read as a quiet
// building, so a failed query is repeated.
void KvAlarmConsole::queryAlarms() {
  if (host_.isEmpty()) return;
  // No listener follows the range picker, so the range is written afresh before a repeated query.
  // The first query goes with what setTimestampRange() wrote.
  if (queries_ > 0) writeFilter("timestampRange", timestampRange());
  // The elements inside the filter are joined without the filter element around them.
  QString filter = "";
  if (queryFilter_)
    for (const Ref<Xml>& child : queryFilter_->nodes()) filter += child->toMarkup();
  // Each query remembers its number, and only the latest may answer. With queries 4 and 5 under
  // way queries_ is 5, so answer 4 is dropped whenever it comes, and its failure does not count
  // either.
  const auto take = [this, number = ++queries_](const Ref<ObservableList>& alarms) {
    if (number != queries_) return;
    queryHasFailed_ = !alarms;
    if (alarms) setAlarmsResult(alarms);
  };
  SarvikAPI::getInstance(host_)->getAlarms(whileAlive(this, take), filter);
}

void KvAlarmConsole::showAlarms() {
  grid_->setDataProvider(alarmsResult_);
  alarmMarque_->setDataProvider(alarmsResult_);
}

// --- acknowledging ---

void KvAlarmConsole::selectAll() {
  auto indices = make<List>();
  for (int index = 0; index < grid_->itemCount(); ++index) indices->add(index);
  grid_->setSelectedIndices(indices);
}

// Selection and notes stay for another try until the host has answered.
void KvAlarmConsole::acknowledge() {
  std::vector<Ref<Xml>> alarms;
  const Ref<List> selected = grid_->selectedItems();
  // Selected items that are not Xml records are passed over; if none remain, nothing is sent.
  for (const Value& item : *selected)
    if (auto* alarm = item.as<Xml>()) alarms.emplace_back(alarm);
  if (alarms.empty() || host_.isEmpty()) return;
  // The notes are copied as they were sent. If the user has typed on by the time the host answers,
  // the field differs from the copy and is not emptied.
  const QString notes = bars_->notes->text();
  const auto done = [this, notes] {
    grid_->setSelectedIndex(-1);
    if (bars_->notes->text() == notes) bars_->notes->setText("");  // or the next alarm would get them too
    queryAlarms();
  };
  SarvikAPI::getInstance(host_)->ackAlarms(whileAlive(this, done), alarms, bars_->acknowledge->selected(),
                                           notes);
}

// --- the two views ---

void KvAlarmConsole::toggleView() {
  constexpr double tickerViewHeight = 40;
  const Ref<Component> around = wrapper();
  if (!around) return;
  // fullHeight_ is also the state of the view: it holds the container's former height while the
  // ticker stands alone, and is empty in the full view.
  const std::optional<WrapperHeight> before = std::exchange(fullHeight_, std::nullopt);
  if (before) {
    PassingChanges::forget(*this);
  } else {
    // The height is noted as a passing change before it is touched, and forgotten again on the way
    // back.
    PassingChanges::note(*around, "height"_n, *this);
    fullHeight_ = {around->explicitHeight(), around->percentHeight()};
  }
  // showView() reads fullHeight_, so it has to come after the switch above.
  showView();
  // A container 300 high goes to 40 and back to 300. If it had a percentage, that is set last, so
  // that it is what holds in the end.
  around->setHeight(before ? before->pixels : tickerViewHeight);
  if (before && !std::isnan(before->percent)) around->setPercentHeight(before->percent);
}

// The bars also stay hidden in the full view when showControlBar_ is off.
void KvAlarmConsole::showView() {
  setShown(*bars_, showControlBar_ && !fullHeight_);
  setShown(*grid_, !fullHeight_);
}

// Where the ticker stands is known when the new size has been laid out.
void KvAlarmConsole::wrapperResized() {
  wrapperWasResized_ = true;
  invalidateDisplay();
}

void KvAlarmConsole::updateDisplay(QSizeF size) {
  VBox::updateDisplay(size);
  // The flag is cleared at each pass, so the ticker's place is checked once after a resize and not
  // at every redraw.
  const Component* around = std::exchange(wrapperWasResized_, false) ? wrapper() : nullptr;
  if (!around) return;
  // Container and ticker are compared in stage coordinates, because each has its own coordinate
  // system. If the container ends at y = 300 and the ticker starts there, they only touch, which
  // does not count as intersecting, and the ticker is paused.
  const auto onStage = [](const Node& node) {
    return node.toStage().mapRect(QRectF(QPointF(), node.ownSize()));
  };
  if (onStage(*around).intersects(onStage(*alarmMarque_)))
    alarmMarque_->resume();
  else
    alarmMarque_->pause();
}

}  // namespace sarvik
