/*
 * Puts a calendar and the list of its schedules side by side, or the list in a strip below the
 * calendar when there is little width. One provider feeds both, and the schedule selected in the
 * list becomes the calendar's current set. The list follows the calendar's type size at each
 * commit that finds it changed. The renderer and the editor of the events are set only once the
 * box has been created.
 */
#include "dialogs/schedules/kv_calender_box.h"

#include "core/class_info.h"
#include "dialogs/schedules/editor/kv_baloon_item_editor.h"
#include "dialogs/schedules/schedule_row.h"
#include "toolkit/design/design.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(KvCalenderBox, HBox, "com.tolvane.sarvik.calendar")
    .property("calender", &KvCalenderBox::calender)
    .transient()
    .property("setlist", &KvCalenderBox::setlist)
    .transient()
    .property("dp", &KvCalenderBox::dp, &KvCalenderBox::setDp)
    .transient()
    .style("horizontalGap", StyleType::Number, 0);

namespace {

constexpr double listWidth = 176;

class CalendarBoxLayout : public BoxLayout {
 public:
  CalendarBoxLayout() : BoxLayout(false) {}

  void update(Container& container, QSizeF content) const override {
    // With ten rows of 40 and a content height of 600, the list wants 3.5 * 40 = 140, less than a
    // third (200), so the calendar gets 460. Two rows would take just 80.
    constexpr double roomForBoth = 560, mostRows = 3.5;  // half a row tells that there are more
    const auto& box = static_cast<KvCalenderBox&>(container);
    if (content.width() >= roomForBoth || !box.showItemSet()) return BoxLayout::update(container, content);
    const double rows = std::min<double>(box.setlist()->itemCount(), mostRows);
    const double listHeight = std::round(std::min(rows * box.setlist()->rowHeight(), content.height() / 3));
    const double left = container.number("paddingLeft"_n), top = container.number("paddingTop"_n);
    box.calender()->setActualSize(content.width(), content.height() - listHeight);
    box.calender()->move(left, top);
    box.setlist()->setActualSize(content.width(), listHeight);
    box.setlist()->move(left, top + content.height() - listHeight);
  }
};

}  // namespace

KvCalenderBox::KvCalenderBox() {
  setLayout(std::make_unique<CalendarBoxLayout>());
  setPercentWidth(100);
  setPercentHeight(100);
  calender_->setPercentWidth(100);
  calender_->setPercentHeight(100);
  setlist_->setWidth(listWidth);
  setlist_->setPercentHeight(100);
  setlist_->setMinHeight(0);
  setlist_->setRowHeight(Design::fingerSize);
  setlist_->setStyleName("choiceList");
  setlist_->setStyle("borderStyle"_n, "none");
  setlist_->setStyle("cornerRadius"_n, 0);
  setlist_->setStyle("backgroundColor"_n, Design::surface);
  setlist_->setStyle("selectionColor"_n, 0xDAE8F6);
  setlist_->setItemRenderer(ScheduleRow::staticClass());
  setlist_->addEventListener("valueCommit"_n, Listener(this, [this](Event&) {
                               calender_->setCurrentItemSet(setlist_->selectedItem().as<CalendarItemSet>());
                             }));
  addEventListener("creationComplete"_n, {this, &KvCalenderBox::complete});
}

void KvCalenderBox::createChildren() {
  HBox::createChildren();
  addChild(calender_);
  addChild(setlist_);
}

void KvCalenderBox::styleChanged(Name name) {
  HBox::styleChanged(name);
  invalidateProperties();
}

// The list grows with the calendar's type. A width or row height given from outside stays until that changes.
void KvCalenderBox::commitProperties() {
  HBox::commitProperties();
  const double font = calender_->scaled(Design::bodyFont);
  // The list's own fontSize remembers the scale last applied, so width and row height are set
  // again only when the calendar's scaled font differs from it.
  if (font == setlist_->number("fontSize"_n)) return;
  setlist_->setStyle("fontSize"_n, font);
  setlist_->setWidth(calender_->scaled(listWidth));
  setlist_->setRowHeight(calender_->scaled(Design::fingerSize));
}

void KvCalenderBox::complete() {
  calender_->setDayEventRenderer(ModernDayEventRenderer::staticClass());
  calender_->setItemEditor(make<KvBaloonItemEditor>(calender_, setlist_));
}

void KvCalenderBox::setDp(KvCalendarDataProvider* provider) {
  assign(dp_, provider, "dp"_n, [this] {
    // Both children draw on the same provider, the calendar directly and the list through its item
    // sets; without a provider the list gets null.
    calender_->setDataProvider(dp_);
    setlist_->setDataProvider(dp_ ? dp_->itemSets() : nullptr);
  });
}

// Runs when showItemSet changes. The layout asks the same flag, so a hidden list takes no strip.
void KvCalenderBox::showList() {
  setShown(*setlist_, showItemSet_);
}

}  // namespace sarvik
