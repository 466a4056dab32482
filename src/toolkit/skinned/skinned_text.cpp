/*
 * Copies colours from a global style declaration to a control's text field, and draws a red frame.
 * Skinned controls take the three global colours as a set, while others weigh their own styles
 * against them.
 */
#include "toolkit/skinned/skinned_text.h"

#include "core/class_info.h"

namespace sarvik {

void applyGlobalSelectionColors(const TextControl& control) {
  const StyleDeclaration* global = StyleSheet::instance().find(QStringLiteral(".globalSelectionColors"));
  if (!global || global->getStyle("useFilter"_n).toText() != QLatin1String("true")) return;
  auto globalColor = [global](Name style) { return toColorNumber(global->getStyle(style)); };
  auto apply = [&control](uint32_t text, uint32_t selection, uint32_t selectedText) {
    // A disabled control keeps the text colour it has; the selection colours are set regardless.
    if (control.enabled()) control.textField().setColor(text);
    control.textField().setSelectionColors(selection, selectedText);
  };
  if (control.flag("isKvSkinedStyle"_n)) {
    // One missing colour leaves the field untouched instead of half recoloured.
    for (const Name style : {"textColor"_n, "selectionRectColor"_n, "selectedTextColor"_n})
      if (global->getStyle(style).isNone()) return;
    return apply(globalColor("textColor"_n), globalColor("selectionRectColor"_n),
                 globalColor("selectedTextColor"_n));
  }
  // Black counts as not set, and so does the default of the class.
  auto chosen = [&](Name style, uint32_t otherwise) {
    const StyleInfo* declared = TextControl::staticClass().style(style);
    // A style set on the control itself counts as given even when it equals the class default.
    const bool isGiven = control.isOwnStyle(style) || !same(control.getStyle(style), declared->initial);
    if (isGiven && control.color(style)) return control.color(style);
    return globalColor(style) ? globalColor(style) : otherwise;
  };
  const uint32_t text = control.color("textColor"_n);
  apply(text ? text : control.color("color"_n), chosen("selectionRectColor"_n, 0xFFFFFF),
        chosen("selectedTextColor"_n, 0x000000));
}

void drawRedBorder(Drawing& drawing, QSizeF size) {
  drawing.lineStyle(1, 0xFF0000);
  // Half a pixel outside, so that the line covers the pixels just around the control.
  drawing.rect(-0.5, -0.5, size.width() + 1, size.height() + 1);
  drawing.noLine();
}

}  // namespace sarvik
