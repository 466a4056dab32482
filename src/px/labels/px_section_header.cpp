#include "px/labels/px_section_header.h"

#include "core/class_info.h"
#include "px/attributes/font_setter.h"
#include "px/attributes/px_attribute_value_manager.h"

namespace sarvik {

KV_REGISTER(PxSectionHeader, PxLabel, "com.tolvane.px.components.panes")
    .element("pxPanes", "PxSectionHeader")
    .feature(PxElement{"SectionHeader"})
    .feature(PxLabel::textBinder());

PxSectionHeader::PxSectionHeader() {
  static const auto& font =
      *new MemberMap(FontSetter::decodeFromString(QStringLiteral("bold 18pt Tahoma"))->members());
  for (const auto& [style, value] : font) setDefaultStyle(style, value);
  setHalign(PxHAlign::HALIGN_LEFT);
  setClipContent(false);  // its text stands lower than it measures
}

// A station graphic cannot change the font.
void PxSectionHeader::registerSetters() {
  SetterRegistrator(*this).registerSetter<BaseVisualSetter>({"font"});
}

}  // namespace sarvik
