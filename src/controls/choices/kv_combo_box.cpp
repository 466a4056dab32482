/*
 * Turns a text into the items of a combo box, one for each line, and picks the default value when
 * it is among them. New lines replace the source of the existing item list, or create one when
 * there is none. The stripe colours of the drop-down come from the box itself or from the style
 * sheet, and are handed to the list when it is prepared.
 */
#include "controls/choices/kv_combo_box.h"

#include <QRegularExpression>

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/metadata/property_features.h"

namespace sarvik {

KV_REGISTER(KvComboBox, ComboBox, "com.tolvane.sarvik.components")
    .element("components", "KvComboBox")
    .feature(DataBinder{.defaultStringProperty = "kvDataProvider",
                        .defaultNumericProperty = "selectedIndex",
                        .acceptedDataType = DataType::RealTime})
    .feature(InspectableClass{})
    .feature(MxLabel{"Combo Box"})
    .feature(KvComponentEvents{{"change"}})
    .feature(MxExcludeProperty{{"editable", "minWidth", "minHeight"}})
    .feature(describeMember("dataProvider", storedUnless<KvComboBox>([](const KvComboBox& box) {
                              // A box with lines rebuilds its items from them, so the data
                              // provider is stored only while the lines are null. An empty text
                              // that is not null still counts as lines.
                              return !box.kvDataProvider().isNull();
                            })))
    .property("kvDataProvider", &KvComboBox::kvDataProvider, &KvComboBox::setKvDataProvider)
    .with(PropertyType{"TextAreaEditor"})
    .property("selectedIndex", &KvComboBox::selectedIndex, &KvComboBox::setSelectedIndex)
    .property("dropDownAlternatingItemColors", &KvComboBox::dropDownAlternatingItemColors,
              &KvComboBox::setDropDownAlternatingItemColors)
    .with(storedUnless<KvComboBox>([](const KvComboBox& box) { return !box.hasOwnStripes(); }))
    .property("haveDropdownAlternatingItemColors", &KvComboBox::haveDropdownAlternatingItemColors)
    .silent();

KvComboBox::KvComboBox() {
  holdMinimumSize();
}

void KvComboBox::holdMinimumSize() {
  setMinWidth(40);
  setMinHeight(15);
}

void KvComboBox::measure() {
  ComboBox::measure();
  // Runs after the inherited measuring, so that the fixed minimum of 40 by 15 has the last word.
  holdMinimumSize();
}

void KvComboBox::setKvDataProvider(const QString& lines) {
  assign(lines_, lines, "kvDataProvider"_n, [this] {
    // One or two break characters make one separator, so "a\r\nb" gives two items and no empty one
    // between them.
    static const QRegularExpression lineBreak(QStringLiteral("[\r\n]{1,2}"));
    // Splitting an empty text would yield one empty item, hence the separate case for an empty
    // list.
    const QStringList texts = lines_.isEmpty() ? QStringList() : lines_.split(lineBreak);
    auto source = make<List>();
    for (const QString& text : texts) source->add(text.isNull() ? QStringLiteral("") : text);
    if (items())
      items()->setSource(source);
    else
      setDataProvider(source);
    // Has to follow the new source, because the default is looked up among the current items.
    selectDefault();
  });
}

void KvComboBox::selectDefault() {
  // A default that is null or not among the items leaves the selection as it is.
  if (!defaultValue_.isNull() && items() && items()->contains(defaultValue_)) setSelectedItem(defaultValue_);
}

// In a document the default may stand after the items.
void KvComboBox::createChildren() {
  ComboBox::createChildren();
  // A selection or a text that is already there wins over the default.
  if (selectedIndex() < 0 && text().isEmpty()) selectDefault();
}

// --- stripes ---

Ref<List> KvComboBox::dropDownAlternatingItemColors() const {
  // Colours set on the box come first; otherwise a style name such as "menu" is looked up as
  // ".menu". The result is null if neither leads to a list.
  if (stripes_) return stripes_;
  const Value name = dropDownStyleName();
  const StyleDeclaration* styles =
      name.isText() ? StyleSheet::instance().find(u'.' + name.toText()) : nullptr;
  return styles ? styles->getStyle("alternatingItemColors"_n).as<List>() : nullptr;
}

void KvComboBox::setDropDownAlternatingItemColors(const Ref<List>& colors) {
  assign(stripes_, colors, "dropDownAlternatingItemColors"_n);
}

bool KvComboBox::haveDropdownAlternatingItemColors() const {
  const Ref<List> colors = dropDownAlternatingItemColors();
  return colors && colors->size() > 0;
}

void KvComboBox::prepareDropDown(ListBase& list) {
  // Without colours the list is left untouched and keeps its own style.
  if (haveDropdownAlternatingItemColors())
    list.setStyle("alternatingItemColors"_n, dropDownAlternatingItemColors());
}

}  // namespace sarvik
