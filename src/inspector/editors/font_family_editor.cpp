/*
 * Builds one sorted list of font names, shared by all font family editors, from fixed names and
 * those of the device.
 */
#include "inspector/editors/font_family_editor.h"

#include "core/class_info.h"
#include "toolkit/text/fonts.h"

namespace sarvik {

KV_REGISTER(FontFamilyEditor, EnumEditor, "com.tolvane.propertyInspector.editors");

static QStringList& sharedFamilies() {
  static QStringList families;
  return families;
}

const QStringList& FontFamilyEditor::getFontLists() {
  if (sharedFamilies().isEmpty()) initFonts();
  return sharedFamilies();
}

void FontFamilyEditor::initFonts() {
  QStringList families = {"Arial", "ArialEmbedded", "Courier", "Times New Roman", "Verdana", "MS Gothic"};
  families += fontFamilies();
  // The device may report a fixed name again, which would otherwise be offered twice.
  families.removeDuplicates();
  families.sort();
  sharedFamilies() = families;
}

}  // namespace sarvik
