/*
 * A toggle button that follows one item and looks different while selected. setItem() watches the
 * item's label and icon and reports later changes as "tabUpdated". Styles pass through getStyle(),
 * which puts the selected text styles before the usual ones, so a change of selection must
 * announce a style change. The close button is not made here; the tab keeps room for it and tells
 * where it goes.
 */
#include "toolkit/controls/tabs/positioned_tab.h"

#include "core/class_info.h"
#include "toolkit/controls/tabs/positioned_tab_skin.h"

namespace sarvik {

KV_REGISTER(PositionedTab, Button, "")
    .style("position", StyleType::Text, "top")
    .style("skin", StyleType::Class, PositionedTabSkin::staticClass())
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("borderColor", StyleType::Color, 0xAAB3B3)
    .style("paddingLeft", StyleType::Number, 14)
    .style("paddingRight", StyleType::Number, 14)
    .style("paddingTop", StyleType::Number, 9)
    .style("paddingBottom", StyleType::Number, 9)
    .event("tabUpdated");

PositionedTab::PositionedTab() {
  setToggle(true);
  setTabEnabled(false);
}

void PositionedTab::setItem(const Value& item) {
  if (same(data(), item)) return;
  // The watches on the former item end first, or its changes would still reach this tab.
  label_.end();
  icon_.end();
  setData(item);
  if (!item.object()) return setLabel(item.isNone() ? QString() : item.toText());
  auto follow = [this, &item](const char* member, auto show) {
    // Each watch has its own copy of this flag. The first value is merely shown; those after it
    // also dispatch the event.
    bool isFollowing = false;
    return watch(item.object(), QString::fromLatin1(member),
                 [this, show, isFollowing](const Value& value) mutable {
                   show(value);
                   if (std::exchange(isFollowing, true)) dispatch("tabUpdated"_n);
                 });
  };
  label_ =
      follow("label", [this](const Value& label) { setLabel(label.isNone() ? QString() : label.toText()); });
  icon_ = follow("icon", [this](const Value& icon) { setIcon(icon); });
}

// --- looks ---

void PositionedTab::setSelectedTextStyleName(const QString& name) {
  StyleDeclaration* styles = name.isEmpty() ? nullptr : StyleSheet::instance().find(QLatin1Char('.') + name);
  if (styles == selectedTextStyles_) return;
  selectedTextStyles_ = styles;
  if (selected()) styleChanged({});
}

void PositionedTab::turnOver() {
  Button::turnOver();
  // Comes after the base call, because getStyle() asks selected() and must see the new state.
  if (selectedTextStyles_) styleChanged({});
}

Value PositionedTab::getStyle(Name name) const {
  const Value* special = selected() && selectedTextStyles_ ? selectedTextStyles_->find(name) : nullptr;
  // A style set on the tab itself wins over the one for selected text.
  return special && !isOwnStyle(name) ? *special : Button::getStyle(name);
}

uint32_t PositionedTab::labelColor() const {
  return selected() ? color("textSelectedColor"_n) : Button::labelColor();
}

// --- the close button, which belongs to the bar ---

namespace {
constexpr double closeButtonSide = 24;
}

void PositionedTab::setClosable(bool closable) {
  if (std::exchange(isClosable_, closable) == closable) return;
  invalidateSize();
  invalidateDisplay();
}

Edges PositionedTab::paddings() const {
  // Half the side is enough because the button reaches into the normal padding: 14 + 12 = 26 holds
  // its 24 and the margin of 2.
  return Button::paddings() + Edges{0, 0, isClosable_ ? closeButtonSide / 2 : 0, 0};
}

QRectF PositionedTab::closeButtonArea() const {
  constexpr double margin = 2;
  const QSizeF size = ownSize();
  // For a tab of 100 by 36 this is x = 74 and y = 6. It follows the present size, so it must be
  // asked for again after a resize.
  return {size.width() - closeButtonSide - margin, std::round((size.height() - closeButtonSide) / 2),
          closeButtonSide, closeButtonSide};
}

}  // namespace sarvik
