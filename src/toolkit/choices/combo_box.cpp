/*
 * Keeps one choice out of a list of items and shows its label in a text input that lies over a
 * button. The choice lives in selection_, and a text that matches no item in typed_. Setters
 * change these and end in selectionChanged(), which compares with what was last announced and
 * sends "valueCommit"; choices by the user come through choose() or textTyped(), which send
 * "change" after that. New items or labels wait for commitProperties(), which settles the choice
 * before updateDisplay() writes the text.
 */
#include "toolkit/choices/combo_box.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "core/stored_unless.h"
#include "toolkit/choices/combo_box_skin.h"
#include "toolkit/design/design.h"
#include "toolkit/input/input_events.h"
#include "toolkit/lists/list_view.h"
#include "toolkit/stage.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(ComboBox, Component, "")
    .element("mx", "ComboBox")
    .property("editable", &ComboBox::editable, &ComboBox::setEditable)
    .property("dataProvider", &ComboBox::dataProvider, &ComboBox::setDataProvider)
    .type("Object")
    .property("selectedIndex", &ComboBox::selectedIndex, &ComboBox::setSelectedIndex)
    .property("selectedItem", &ComboBox::selectedItem, &ComboBox::setSelectedItem)
    .bindingOnly()
    .property("text", &ComboBox::text, &ComboBox::setText)
    .changes("valueCommit")
    .with(storedUnless<ComboBox>([](const ComboBox& box) { return box.selectedIndex() >= 0; }))
    .property("selectedLabel", &ComboBox::selectedLabel)
    .changes("valueCommit")
    .property("value", &ComboBox::value)
    .changes("valueCommit")
    .member("labelFunction")
    .bindingOnly()
    .member("itemRenderer")
    .type("IFactory")
    .member("dropDownFactory")
    .bindingOnly()
    .method("open", &ComboBox::open)
    .method("close", &ComboBox::close)
    .style("skin", StyleType::Class, ComboBoxSkin::staticClass())
    .style("fillColors", StyleType::List)
    .style("fillAlphas", StyleType::List)
    .style("highlightAlphas", StyleType::List)
    .style("themeColor", StyleType::Color)
    .style("borderColor", StyleType::Color)
    .style("iconColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number)
    .style("arrowButtonWidth", StyleType::Number)
    .style("focusThickness", StyleType::Number, 2)
    .style("paddingLeft", StyleType::Number, 5)
    .style("dropdownStyleName", StyleType::Text)
    .style("dropDownStyleName", StyleType::Text)
    .style("selectionColor", StyleType::Color)
    .style("rollOverColor", StyleType::Color)
    .style("alternatingItemColors", StyleType::List)
    .event("change")
    .event("valueCommit")
    .event("open")
    .event("close")
    .event("enter");

namespace {

// Asks for a style of its own while the box is editable: state "over" and kind "Skin" give
// "editableOverSkin". If that is undefined, the usual look of a button applies. The state must not
// be empty, as its first letter is read.
class ComboArrow : public Button {
 protected:
  Value lookFor(const QString& state, const QString& kind) const override {
    // The cast is unchecked, so the parent of this button has to be a ComboBox or null.
    const auto* box = static_cast<const ComboBox*>(parent());
    const QString own = QStringLiteral("editable") + state.front().toUpper() + state.mid(1) + kind;
    return box && box->editable() && !getStyle(own).isUndefined() ? getStyle(own)
                                                                  : Button::lookFor(state, kind);
  }
};

}  // namespace

// The function handed to selection_ makes a matcher, which finds the index of the first current
// item with the same label as a given one. That is how a choice outlives a refill.
ComboBox::ComboBox()
    : selection_(
          [this] { return [this](const Value& item, int) { return indexOfLabel(itemToLabel(item)); }; }),
      arrow_(make<ComboArrow>()),
      input_(make<TextInput>()) {
  arrow_->setStyleName(this);
  // The box itself is the stop for Tab, so neither of its parts is one.
  arrow_->setTabEnabled(false);
  addChrome(arrow_);
  input_->setTabEnabled(false);
  input_->setStyle("borderStyle"_n, "none");
  addChrome(input_);
  setTabEnabled(true);

  // A finger that comes down here may be about to scroll the page.
  arrow_->addEventListener("buttonDown"_n, Listener(this, [this](Event&) {
                             if (!Stage::instance().isPointerAFinger()) arrowPressed();
                           }));
  // The two listeners test opposite conditions, so one press toggles the list once. Without the
  // tests, the click would close what "buttonDown" had just opened.
  arrow_->addEventListener("click"_n, Listener(this, [this](Event&) {
                             if (Stage::instance().isPointerAFinger()) arrowPressed();
                           }));
  input_->addEventListener("change"_n, {this, &ComboBox::textTyped});
  input_->addEventListener("enter"_n, Listener(this, [this](Event&) { dispatch("enter"_n); }));
  addEventListener("keyDown"_n, {this, &ComboBox::keyPressed});
}

void ComboBox::setEditable(bool editable) {
  assign(editable_, editable, "editable"_n, [this] { labelsChanged(); });
}

void ComboBox::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  arrow_->setEnabled(enabled);
  // The colour of the text depends on the enabled state and is set in commitProperties().
  labelsChanged();
  if (!enabled) close();
}

// A box that is not editable shows no focus when the pointer brought it.
void ComboBox::drawFocus(bool shown) {
  Component::drawFocus(shown && (editable_ || !Stage::instance().isFocusedByPointer()));
}

// --- items ---

void ComboBox::setDataProvider(const Value& items) {
  const Ref<ObservableList> list = items.isNone() ? nullptr : toObservableList(items);
  if (list == items_) return;
  // Has to come before the assignment, while items_ is still the old list.
  moveListeners(items_, list, {{"collectionChange"_n, {this, &ComboBox::itemsChanged}}});
  assign(items_, list, "dataProvider"_n, [this] {
    selection_.setList(items_);
    if (dropDown()) dropDown()->setDataProvider(items_);
    labelsChanged();
    // With a stage or a list, the choice is settled later, in commitProperties().
    if (stage() || items_) return;
    selection_.settle();  // no pass may come that lets go of the old item, which may hold the box
    selectionChanged();
  });
}

void ComboBox::itemsChanged(CollectionEvent& event) {
  selection_.follow(event);
  labelsChanged();
}

void ComboBox::labelsChanged() {
  invalidateProperties();
  invalidateLayout();
}

QString ComboBox::itemToLabel(const Value& item) const {
  if (item.isNone()) return QStringLiteral("");
  return labelFunction_ ? labelOf(labelFunction_->invoke({item}), {}) : labelOf(item, labelField_);
}

// Compares whole labels exactly. Of several items with the same label the first is found, so a
// text cannot reach the others.
int ComboBox::indexOfLabel(const QString& label) const {
  for (int index = 0; index < itemCount(); ++index)
    if (itemToLabel(items_->getItemAt(index)) == label) return index;
  return -1;
}

// --- the choice ---

void ComboBox::setSelectedIndex(int index) {
  // A negative index becomes an empty selection. The upper end is not tested here, but in choose()
  // for what the user does.
  selection_.select(index < 0 ? std::vector<ListSelection::Entry>()
                              : std::vector{ListSelection::Entry{index, {}}});
  selectionChanged();
}

void ComboBox::setSelectedItem(const Value& item) {
  if (item.isNone()) return setSelectedIndex(-1);
  selection_.select({{selectedIndex(), item}});
  selectionChanged();
}

// With the items "Red" and "Blue", the text "Blue" chooses index 1 and leaves typed_ empty, while
// "Bl" clears the choice and is kept in typed_.
void ComboBox::setText(const QString& text) {
  const Ref<ComboBox> kept = this;
  const QString old = this->text();
  const int oldIndex = selectedIndex(), index = indexOfLabel(text);
  // Set before the index, because listeners called from setSelectedIndex() may already read
  // text().
  typed_ = index < 0 && !text.isNull() ? text : QStringLiteral("");
  setSelectedIndex(index);
  // Going from one unmatched text to another keeps the index at -1, so selectionChanged() sees no
  // difference and the event is sent here.
  if (oldIndex == index && old != this->text()) dispatch("valueCommit"_n);
}

Value ComboBox::value() const {
  if (selectedIndex() < 0) return typed_.isEmpty() ? Value(nullptr) : Value(typed_);
  const Value item = selectedItem();
  if (!item.isObject()) return item;
  // The first of the two fields that is not undefined wins: a record with the label "Red" and
  // `data` 3 gives 3. With neither field, the label is the value.
  for (const Name field : {"data"_n, "value"_n})
    if (const Value own = item.object()->get(field); !own.isUndefined()) return own;
  return selectedLabel();
}

// Sends nothing when index and item are as last announced, so commitProperties() can call it in
// each pass.
void ComboBox::selectionChanged() {
  const Ref<ComboBox> kept = this;
  invalidateDisplay();
  // The new state is stored before the first event goes out, so a listener that changes the choice
  // again is compared with the right one.
  const int oldIndex = std::exchange(announcedIndex_, selectedIndex());
  const Value oldItem = std::exchange(announcedItem_, selectedItem());
  // Otherwise an old typed text would show up again once the choice is cleared.
  if (announcedIndex_ >= 0) typed_ = QStringLiteral("");
  const bool hasOtherIndex = oldIndex != announcedIndex_, hasOtherItem = !same(oldItem, announcedItem_);
  if (hasOtherIndex) announce("selectedIndex"_n, oldIndex, selectedIndex());
  if (hasOtherItem) announce("selectedItem"_n, oldItem, selectedItem());
  if (hasOtherIndex || hasOtherItem) dispatch("valueCommit"_n);
}

void ComboBox::choose(int index) {
  // The arrow keys rely on this test: Down on the last item and Up on the first ask for an index
  // outside the list, and nothing happens.
  if (index == selectedIndex() || index < 0 || index >= itemCount()) return;
  const Ref<ComboBox> kept = this;
  setSelectedIndex(index);
  dispatch("change"_n);
}

void ComboBox::textTyped() {
  const Ref<ComboBox> kept = this;
  setText(input_->text());
  dispatch("change"_n);
}

// --- the list ---

void ComboBox::arrowPressed() {
  if (dropDown())
    close();
  else
    open();
}

Value ComboBox::dropDownStyleName() const {
  // Both spellings are registered as styles; this one goes first.
  const Value name = getStyle("dropDownStyleName"_n);
  return name.isNone() ? getStyle("dropdownStyleName"_n) : name;
}

void ComboBox::open() {
  if (dropDown() || !stage() || !enabled() || itemCount() == 0) return;
  const Ref<ComboBox> kept = this;
  const Ref<IFactory> factory = toFactory(dropDownFactory_);
  const Ref<Object> made = factory ? factory->newInstance() : nullptr;
  Ref<ListBase> list = dynamic_cast<ListBase*>(made.get());
  // What the factory made is used only if it is a list that has no parent yet; otherwise a plain
  // ListView takes its place.
  if (!list || list->parent()) list = make<ListView>();
  // The focus stays with the box, which hands keys on to the list in keyPressed().
  list->setTabEnabled(false);
  list->setDefaultStyle("dropShadowEnabled"_n, true);
  list->setDefaultStyle("paddingLeft"_n, number("paddingLeft"_n));
  if (dropDownStyleName().isText()) list->setStyleName(dropDownStyleName());
  // Passed on only where the box has a value, so that the list otherwise keeps its own.
  for (const Name style : {"selectionColor"_n, "rollOverColor"_n, "alternatingItemColors"_n})
    if (!getStyle(style).isNone()) list->setStyle(style, getStyle(style));
  list->setLabelField(labelField_);
  list->setLabelFunction(labelFunction_);
  if (!itemRenderer_.isNone()) list->setItemRenderer(itemRenderer_);
  list->setDataProvider(items_);
  list->setSelectedIndex(selectedIndex());
  list->addEventListener("itemClick"_n, Listener(this, [this](Event& event) {
                           const Ref<ComboBox> kept = this;
                           if (auto* click = dynamic_cast<ListEvent*>(&event)) choose(click->rowIndex);
                           close();
                           // Asked for again because a listener of "change" or "close" may have
                           // taken the box off the stage.
                           if (stage()) stage()->focusByPointer(this);
                         }));
  prepareDropDown(*list);
  dropDown_.show(list, [&] { fitDropDown(*list); });
  list->scrollToIndex(selectedIndex());
  dispatch("open"_n);
}

void ComboBox::fitDropDown(ListBase& list) const {
  const double scale = dropDown_.scale();
  constexpr double fingerRow = Design::fingerSize - 4;
  const bool isInDialog = same(styleName(), "dialogField");  // made for fingers, and grows with the window
  // The negated test also holds for NaN; a row height above 0 is kept. Outside a dialog the finger
  // size is divided by the scale, so that a row has that size on the screen after scaling.
  if ((isInDialog || Stage::instance().isPointerAFinger()) && !(list.rowHeight() > 0))
    list.setRowHeight(std::max(list.usualRowHeight(), isInDialog ? fingerRow : std::ceil(fingerRow / scale)));
  const QRectF own = toStage().mapRect(QRectF(QPointF(), ownSize()));
  const QSizeF window = Stage::instance().ownSize();
  // The larger of the spaces above and below the box, in the units of the stage.
  const double room = std::max(own.top(), window.height() - own.bottom());
  // A box from 300 to 322 in a window 600 high has a room of 300; rows of 25 at scale 1 make 12
  // fit. With 8 items that becomes 8, and a rowCount of 6 then shows 6. open() refuses an empty
  // list, which would put the bounds of this clamp in the wrong order.
  const int fitting = int(std::clamp(room / (list.usualRowHeight() * scale), 1.0, double(itemCount())));
  list.setRowCount(std::clamp(rowCount_, 1, std::max(1, fitting)));

  constexpr double besideText = 4, scrollBar = 16;
  // Needs the row count set above, as room for a scroll bar is added only when some items do not
  // show.
  const double widest =
      list.measureWidthOfItems() + besideText + (list.rowCount() < itemCount() ? scrollBar : 0);
  // Items that need 90 at a scale of 1.5 take 135, so a box 100 wide gets a wider list. A
  // dropdownWidth above 0 replaces both.
  const double width = dropdownWidth_ > 0 ? dropdownWidth_ * scale : std::max(own.width(), widest * scale);
  list.setWidth(std::min(width, window.width()));
}

void ComboBox::close() {
  if (!dropDown()) return;
  const Ref<ComboBox> kept = this;
  // Hidden before the event, so a listener of "close" finds no list and a second call sends
  // nothing.
  dropDown_.hide();
  dispatch("close"_n);
}

void ComboBox::keyPressed(KeyboardEvent& event) {
  const Ref<ComboBox> kept = this;
  const int key = event.keyCode();
  const Modifiers& keys = event.input.modifiers;
  // The default is not prevented, so Tab still moves the focus on.
  if (key == KeyCode::Tab) return close();
  if (const Ref<ListBase> list = dropDown()) {
    // Until Enter, moving through the open list leaves the choice of the box alone; Escape drops
    // the move.
    if (key == KeyCode::Enter) choose(list->selectedIndex());
    if (key == KeyCode::Enter || key == KeyCode::Escape) {
      event.preventDefault();
      return close();
    }
    // Other keys belong to the text being typed.
    if (editable_ && key != KeyCode::Up && key != KeyCode::Down) return;
    // The list gets a copy, as this event is still on its way; if the list prevents the default of
    // the copy, that is carried over to the original.
    if (!list->dispatchEvent(*event.clone())) event.preventDefault();
    return;
  }
  // In an editable box Space is a character to type and does not open the list.
  if ((key == KeyCode::Down && (keys.control || keys.alt)) || (key == KeyCode::Space && !editable_)) {
    event.preventDefault();
    open();
  } else if (key == KeyCode::Up || key == KeyCode::Down) {
    event.preventDefault();
    // With nothing chosen, Down gives -1 + 1 = 0, the first item.
    choose(selectedIndex() + (key == KeyCode::Up ? -1 : 1));
  }
}

// --- passes ---

void ComboBox::styleChanged(Name name) {
  Component::styleChanged(name);
  labelsChanged();
}

void ComboBox::commitProperties() {
  Component::commitProperties();
  input_->setEditable(editable_);
  // Unless editable, the input lets the mouse through to arrow_, which updateDisplay() stretches
  // over the whole box, so that a press on the text opens the list.
  input_->setMouseEnabled(editable_);
  input_->setMouseChildren(editable_);
  input_->setPrompt(prompt_);
  input_->setStyle("backgroundAlpha"_n, editable_ ? 1 : 0);
  input_->setStyle("paddingLeft"_n, number("paddingLeft"_n));
  // The input sits 1 inside the box, so a radius of 4 becomes 3 there.
  input_->setStyle("cornerRadius"_n, std::max(0.0, number("cornerRadius"_n) - 1));
  input_->setStyle("color"_n, enabled() ? Value() : getStyle("disabledColor"_n));
  // By now items, label field and label function are all in place, so the order in which they were
  // set does not matter to a search by label.
  selection_.settle();
  selectionChanged();
}

double ComboBox::usualHeight() const {
  constexpr double least = 22, aroundText = 8;
  return std::max(least, std::ceil(measureLine({}, TextFormat::of(*this)).height) + aroundText);
}

void ComboBox::measure() {
  Component::measure();
  const TextFormat format = TextFormat::of(*this);
  // Limits the work for long lists. A wider label further down does not count, and is cut in
  // updateDisplay() unless the box is editable.
  constexpr int mostItems = 200;
  double widest = measureLine(prompt_, format).width;
  for (int index = 0; index < std::min(itemCount(), mostItems); ++index)
    widest = std::max(widest, measureLine(itemToLabel(items_->getItemAt(index)), format).width);
  constexpr double leastWidth = 40, aroundText = 8, widestArrow = 36;
  const double height = usualHeight();
  const double arrow = number("arrowButtonWidth"_n, explicitHeight() > height ? widestArrow : height);
  // A widest label of 60.3, a padding of 5 and an arrow of 22 give 61 + 5 + 8 + 22 = 96.
  const double width = std::ceil(widest) + number("paddingLeft"_n) + aroundText + arrow;
  setMeasured(std::max(leastWidth, width), height, leastWidth, height);
}

void ComboBox::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  arrow_->setActualSize(size.width(), size.height());
  // A box 100 wide with an arrow of 22 leaves 77 for the input, which starts at 1.
  const double width = std::max(0.0, size.width() - arrowWidthOf(*this) - 1);
  input_->setActualSize(width, std::max(0.0, size.height() - 2));
  input_->move(1, 1);
  const double room = width - number("paddingLeft"_n) - 2 * TextField::margin;
  // An editable box needs its text whole: textTyped() reads it back, and a cut text would become
  // the new value.
  input_->setText(editable_ ? text() : cutToWidth(text(), TextFormat::of(*this), room));
}

}  // namespace sarvik
