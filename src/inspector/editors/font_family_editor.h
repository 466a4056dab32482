#pragma once

#include "inspector/editors/enum_editor.h"

namespace sarvik {

// Offers the font families in place of an enumeration.
class FontFamilyEditor : public EnumEditor {
  KV_OBJECT(FontFamilyEditor)

 public:
  static const QStringList& getFontLists();  // the built-in names and the device's, sorted; made at first use
  static void initFonts();                   // makes the list again

 protected:
  QStringList makeChoices() const override { return getFontLists(); }
};

}  // namespace sarvik
