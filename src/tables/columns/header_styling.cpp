/*
 * Carries header text styles and the choice of skin from a table widget to its grid. The setters
 * store a value, mark it as due and report it; the widget's commit then writes the marked ones
 * into one declaration, which the grid holds as its "headerStyleName". That declaration tells the
 * grid's children about its changes itself.
 */
#include "tables/columns/header_styling.h"

#include "tables/columns/header_renderers.h"
#include "toolkit/grid/header_background_skins.h"

namespace sarvik {

KV_REGISTER(SarvikCSSStyleDeclaration, StyleDeclaration, "com.tolvane.sarvik.components.uiHelpers");

SarvikCSSStyleDeclaration::SarvikCSSStyleDeclaration() {
  addEventListener("styleChanged"_n, {this, &SarvikCSSStyleDeclaration::styleChanged});
}

void SarvikCSSStyleDeclaration::styleChanged(PropertyChangeEvent& event) {
  if (event.newValue().isUndefined() && event.oldValue().isNone()) return;
  if (const Ref<Component> owner = owner_.get()) owner->notifyStyleChangeInChildren(event.property(), true);
}

Value HeaderStyling::getHeaderRendererFactory() {
  return KvDataGridItemRenderer3::staticClass();
}

void HeaderStyling::setHeaderStyle(size_t entry, const Value& value) {
  const Value typed = entries[entry].isNumber ? Value(value.toUInt()) : Value(fromValue<QString>(value));
  const Value old = std::exchange(values_[entry], typed);
  // Marked even when the value is the same, so the next commit writes it.
  wasSet_.set(entry);
  headerStylingChanged(entries[entry].property, old, typed);
}

void HeaderStyling::setUseDefaultHeaderSkin(bool use) {
  const bool old = std::exchange(useDefaultHeaderSkin_, use);
  skinChanged_ = true;
  headerStylingChanged("useDefaultHeaderSkin"_n, old, use);
}

void HeaderStyling::commitHeaderStyling(const Component& widget, DataGrid& grid) {
  // The flag starts as true, so the first commit sets a skin, and a grid that replaces another
  // gets one as well.
  if (std::exchange(skinChanged_, false) || (declaration_ && declaration_->owner() != &grid))
    grid.setStyle("headerBackgroundSkin"_n,
                  useDefaultHeaderSkin_ ? KvSkinedDataGridHeaderBGSkin::staticClass() : Skin::staticClass());
  if (!declaration_) {
    declaration_ = make<SarvikCSSStyleDeclaration>();
    // This must come before the marks are taken below: it marks what it fills, so the first commit
    // writes all eight styles.
    takeUnsetStyles(widget);
  }
  // The owner is set before the styles are written, since styleChanged() tells nobody without one.
  if (declaration_->owner() != &grid) {
    declaration_->setOwner(&grid);
    grid.setStyle("headerStyleName"_n, declaration_);
  }
  const auto due = std::exchange(wasSet_, {});
  for (size_t entry = 0; entry < entries.size(); ++entry)
    if (due[entry]) declaration_->setStyle(entries[entry].style, values_[entry]);
}

void HeaderStyling::takeUnsetStyles(const Component& widget) {
  const Ref<StyleDeclaration> named = declarationOf(widget.getStyle("headerStyleName"_n));
  for (size_t entry = 0; entry < entries.size(); ++entry) {
    if (wasSet_[entry]) continue;
    const Name style = entries[entry].style;
    Value value = named ? named->getStyle(style) : Value();
    // The named header style wins over the widget's own: bold there and normal here gives bold.
    if (value.isNone()) value = widget.getStyle(style);
    setHeaderStyle(entry, style == "color"_n ? Value(toColorNumber(value)) : value);
  }
}

}  // namespace sarvik
