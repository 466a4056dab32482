#pragma once

#include "toolkit/controls/text/text_control.h"

// What the text input and the text area of dialogs have in common.
namespace sarvik {

inline constexpr double skinnedHeight = 21;  // of inputs and combo boxes with the style isKvSkinedStyle

// Gives the field the colours of text, selection and selected text that the declaration
// ".globalSelectionColors" asks for, if its "useFilter" is true.
void applyGlobalSelectionColors(const TextControl& control);
void drawRedBorder(Drawing& drawing, QSizeF size);

}  // namespace sarvik
